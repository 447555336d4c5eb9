// Puts actors on the ground, and tells what they can see.
#include "title/actors/actor_spatial_queries.h"

#include <cmath>

#include "title/actors/actor_record.h"
#include "title/maths/axis_rotation.h"
#include "title/objects/shown_as.h"
#include "title/obstacles/colliders.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

namespace title {

GUEST_FUNCTION(sub_000A2E60, actor_direction_turn_toward);
void actor_direction_turn_toward(const Vec3& target, Vec3& direction, f32 max_turn) {
    Vec4 turn;
    vec3_turn_between(target, direction, turn);
    if (turn.w == 0) {
        return;
    }
    // Written as a negation so that an angle that is not a number also ends at the target instead
    // of going into the rotation.
    if (!(std::fabs(turn.w) > max_turn)) {
        direction = target;
    } else {
        // The rotation writes its result into direction, so its input comes from a copy.
        const Vec3 from = direction;
        vec3_rotate_about_axis(direction, from, turn.xyz(), std::copysign(max_turn, turn.w));
    }
}

namespace {

// The room is the one that belongs to the parent of the actor's frame. An actor without a frame or
// a parent has none, and the callers then leave his height as it is.
Ptr<RoomRecord> room_of(Ptr<ActorRecord> actor) {
    const Ptr<ParentLink> link = actor->frame ? actor->frame->parent_link() : nullptr;
    return link ? room_find_by_frame(link->frame) : nullptr;
}

/// Actors stand on rooms and on objects that show, but not on plain boxes.
bool carries_actors(const GatherEntry& entry) {
    return entry.frame && (!entry.owner || entry.owner->shown == ShownAs::shape);
}

/// Finds the ground below a point.
bool find_ground(Ptr<ActorRecord> actor, const Vec3& from, f32 lift, SegmentHit& hit) {
    constexpr Number ground_depth{0x206780, -300};
    constexpr f32 reach = 500;
    const Ptr<RoomRecord> room = room_of(actor);
    if (!room) {
        return false;
    }
    const GuestLocal<GatherBuffer> colliders;
    collider_gather_in_room(room, from, reach, *colliders, actor);
    for (GatherEntry& entry : std::span(colliders->entries, colliders->count)) {
        if (!carries_actors(entry)) {
            // Unfit entries are emptied in place, so the count and the places of the others stay
            // valid.
            entry = {};
        }
    }
    // An actor who floats by lift starts that much higher above the ground, so the line is longer
    // by it: a lift of 20 makes it 320 long.
    const f32 depth = static_cast<f32>(ground_depth - lift);
    const SegmentQuery down{
        .start = {from.x, from.y, from.z, 0}, .end = {from.x, from.y + depth, from.z, 0}, .colliders = colliders};
    return collider_segment_query(down, hit);
}

/// Puts the matrix on the ground, and lets the actor lean with it.
void settle(Ptr<ActorRecord> actor, Mat4& matrix, const Vec3& from, f32 lift, Vec3* up, f32 turn) {
    SegmentHit hit{};
    // Without ground below, the actor turns back upright by this normal, and the matrix keeps its
    // height.
    Vec3 normal{0, 1, 0};
    if (find_ground(actor, from, lift, hit)) {
        matrix.translation().y = hit.point.y + lift;
        const Vec4* const corners = hit.triangle.corners;
        // The normal is the cross product of two edges of the triangle, so the order of its
        // corners decides which way it points.
        normal = normalised(cross(corners[1].xyz() - corners[0].xyz(), corners[2].xyz() - corners[0].xyz()));
    }
    if (up) {
        actor_direction_turn_toward(normal, *up, turn);
    }
}

/// Lets the height follow that of the matrix by one step.
void follow_height(Mat4& matrix, Vec3& position, f32 step) {
    // Leaves matrix and position at the same height. From 10 toward 18 with a step of 3, both end
    // at 13; a difference within the step is taken over whole.
    const f32 rise = matrix.translation().y - position.y;
    if (rise > step) {
        matrix.translation().y = position.y + step;
    } else if (rise < -step) {
        matrix.translation().y = position.y - step;
    }
    position.y = matrix.translation().y;
}

}  // namespace

// The search starts half the actor's height above the position, and position.y holds the height
// reached so far. With a step of 2, ground 12 higher is approached by 2 in this call, but ground
// 40 higher is taken at once, as a step of 0 does for any difference.
GUEST_FUNCTION(sub_000A3220, actor_ground_align);
void actor_ground_align(Ptr<ActorRecord> actor, Mat4& matrix, Vec3& position, f32 lift, Vec3* up, f32 step, f32 turn) {
    constexpr Number jump{0x1FBC88, 30};  // greater changes of height happen at once
    settle(actor, matrix, position + Vec3{0, actor->volume.half_extents.y, 0}, lift, up, turn);
    if (step == 0 || std::fabs(matrix.translation().y - position.y) >= jump) {
        position.y = matrix.translation().y;
    } else {
        follow_height(matrix, position, step);
    }
}

// Starts 100 above the position whatever the actor's size, so higher ground is found too. Here a
// large difference is also worked off step by step, unless the step is 0.
GUEST_FUNCTION(sub_000A35C0, actor_ground_align_strict);
void actor_ground_align_strict(Ptr<ActorRecord> actor, Mat4& matrix, Vec3& position, f32 lift, Vec3* up, f32 step,
                               f32 turn) {
    constexpr Number start_height{0x1FABB8, 100};
    settle(actor, matrix, {position.x, static_cast<f32>(position.y + start_height), position.z}, lift, up, turn);
    if (step == 0) {
        position.y = matrix.translation().y;
    } else {
        follow_height(matrix, position, step);
    }
}

// Works on the frame itself, not on a matrix of the caller. The line runs from the top of the box
// down by half its height; without a hit in that stretch, or without a room, the frame is not
// moved.
GUEST_FUNCTION(sub_000A38E0, actor_ground_align_frame);
void actor_ground_align_frame(Ptr<ActorRecord> actor, f32 lift) {
    constexpr f32 reach = 250;
    const Ptr<RoomRecord> room = room_of(actor);
    if (!room) {
        return;
    }
    Mat4 matrix = scene_frame_world(actor->frame);
    const Vec3& centre = actor->volume.centre;
    const f32 half_height = actor->volume.half_extents.y;
    const Vec3 top = transform({centre.x, centre.y + half_height, centre.z}, matrix);

    const GuestLocal<GatherBuffer> colliders;
    // The count comes back as the return value and has to be put into the buffer here.
    colliders->count = collider_gather_models(top, reach, *colliders, room);
    SegmentHit hit{};
    if (collider_segment_test(top, top - Vec3{0, half_height, 0}, *colliders, hit, 1)) {
        matrix.translation().y = rotate(hit.point, matrix).y + lift;
        scene_frame_move(actor->frame, matrix);
    }
}

/// Whether a line from the actor's middle to a point meets nothing, or first the object that it looks for.
static bool sees(Ptr<ActorRecord> actor, const Vec3& point, Ptr<ActorRecord> object) {
    constexpr f32 reach = 2000;
    constexpr Number raise{0x1FBC88, 30};  // above the point
    const Vec3 eyes = actor_position(actor);
    const GuestLocal<GatherBuffer> colliders;
    // With nothing gathered in reach there is nothing to block the view, so the line test is
    // skipped.
    if (collider_gather(eyes, reach, *colliders, actor) == 0) {
        return true;
    }
    SegmentHit hit{};
    const Vec3 to{point.x, static_cast<f32>(point.y + raise), point.z};
    // The first hit decides: if it belongs to the object looked for, the view counts as free.
    return !collider_segment_test(eyes, to, *colliders, hit, 0) || hit.object == object;
}

// There must be a hero, since his volume and frame are read without a check.
GUEST_FUNCTION(sub_000A3010, actor_sees_hero);
bool actor_sees_hero(Ptr<ActorRecord> actor) {
    return sees(actor, actor_position(*hero_actor), *hero_actor);
}

GUEST_FUNCTION(sub_000A3130, actor_sees_point);
bool actor_sees_point(Ptr<ActorRecord> actor, const Vec3& point, Ptr<ActorRecord> object) {
    return sees(actor, point, object);
}

}  // namespace title
