// What the hero's states share.
#include "title/hero/acting.h"

#include <algorithm>
#include <cmath>

#include "title/actors/actor_record.h"
#include "title/files/resource_cache.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/hero/touching/contact_notice.h"
#include "title/hero/walking/movement_step.h"
#include "title/hud/context_action.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/maths/matrix.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/obstacles/colliders.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

namespace title {

// Gives the hero's states their common tools: starting animations and measuring their progress,
// placing him, reading the stick as a direction in the world, and moving him against obstacles.
// The play calls all end in hero_play_frames, which looks the model up in hero_models. For a step,
// a state builds a request with hero_move_request and passes it to hero_move, which updates the
// caller's matrix; hero_put writes such a matrix to his scene frame.
void hero_play(HeroModel model, PlayMode mode, f32 blend) {
    hero_play_at(model, mode, hero_models[model].rate, blend);
}

void hero_play_at(HeroModel model, PlayMode mode, f64 rate, f32 blend) {
    hero_play_frames(model, mode, 0, last_animation_frame, rate, blend);
}

void hero_play_frames(HeroModel model, PlayMode mode, u32 first_frame, u32 last_frame, f64 rate, f32 blend) {
    const Ptr<MultiPartModel> animation = hero_models[model].model;
    if (!animation && mode == PlayMode::once) {
        (*hero_actor)->models.last_played = nullptr;  // his state must not wait for the end of the one before
        return;
    }
    multi_part_model_play(animation, mode, first_frame, last_frame, static_cast<f32>(rate), blend);
}

f64 hero_animation_share(Ptr<ActorRecord> hero, HeroModel model) {
    // With a last frame of 40, frame 10 gives 0.25 and frame 50 is capped at 1. A last frame of 0
    // counts as finished, which also avoids dividing by zero.
    const f64 last = hero_models[model].last_frame;
    return last == 0 ? 1 : std::min(actor_animation_frame(hero) / last, 1.0);
}

f64 hero_move_share(Ptr<ActorRecord> hero, u32 model, f64 speed) {
    const HeroModelSlot& slot = hero_models[model];
    // For a slot from frame 10 to 30, frame 20 gives 1 - 10 / 20 = 0.5; a speed of 1.5 makes that
    // 0.75, and a speed of 3 is capped at 1. An empty range counts as a completed move.
    const f64 range = slot.last_frame - slot.first_frame;
    if (range == 0) {
        return 1;
    }
    const f64 share = 1 - (slot.last_frame - actor_animation_frame(hero)) / range;
    return std::min(share * speed, 1.0);
}

void hero_put(Ptr<ActorRecord> hero, const Mat4& place) {
    scene_frame_move(hero->frame, place);
    scene_frame_skip_blend(hero->frame);
}

// Turns him half round while node 0 ends up at root. The turn and the unblended switch to standing
// come first, because the correction is measured from where node 0 lies after them. If it lies at
// (3, 1, 0) and root is (5, 2, 0), he shifts by (2, 1, 0), or by (2, 0, 0) when the height is
// kept.
void hero_stand_turned(Ptr<ActorRecord> hero, Mat4& place, const Vec3& root, bool keeps_height) {
    place_face(place, -place.axis(2));
    hero_play(HeroModel::standing, PlayMode::loop, 0);
    Vec3 way = root - transform(hero_node_place(hero, 0), place);
    if (keeps_height) {
        way.y = 0;
    }
    place.translation() += way;
    hero_put(hero, place);
}

bool body_has_room(const Mat4& place, const Vec3& half_extents, const GatherBuffer& colliders, u32 passed_surfaces,
                   f32 steepest, Ptr<ActorRecord> owner) {
    // The test works on a copy, so the caller's matrix stays as it was; the answer is what
    // collider_body_resolve returns.
    const GuestLocal<Mat4> body(place);
    BodyMoveRecord test{};
    test.mover = owner;
    test.placement = body;
    test.half_extents = half_extents;
    test.colliders = Ptr<const GatherBuffer>::of(colliders);
    test.pass_limit = 1;
    test.steepest_ground = steepest;
    test.excluded_surfaces = passed_surfaces;
    return collider_body_resolve(test);
}

// The result is relative to the hero's own placement; hero_stand_turned transforms it by place to
// get a world position.
Vec3 hero_node_place(Ptr<ActorRecord> hero, s32 node) {
    Mat4 matrix;
    pose_object_get_node_matrix(hero->models.pose, node, matrix);
    return matrix.translation();
}

// Any value other than exactly 0 on either axis counts, as no threshold is applied here.
bool stick_is_pushed() {
    return pad_control(move_horizontal_control).value != 0 || pad_control(move_vertical_control).value != 0;
}

static Vec3 read_stick() {
    return {pad_control(move_horizontal_control).value, 0, pad_control(move_vertical_control).value};
}

/// Where a push of the stick leads in the world, as the player sees it.
static Vec3 in_world(const Vec3& stick) {
    // Compared with the height part of the view's third axis; for a unit axis, 0.8 is a tilt of
    // about 53 degrees.
    constexpr f32 steep = 0.8f;
    const Mat4& view = scene_frame_world((*view_camera).as<SceneFrame>());
    if (std::fabs(view.axis(2).y) < steep) {
        return rotate(stick, view);
    }
    // Seen from above, a push ahead would lead into the ground, and the least push to the side would outweigh it.
    const Vec3& right = view.axis(0);
    // The cross product with the upward axis is level whatever the tilt: a right axis of (1, 0, 0)
    // gives (0, 0, 1) as ahead.
    return right * stick.x + cross(right, Vec3{0, 1, 0}) * stick.z;
}

// Keeps the height part and the full length of the push, which stick_direction removes and limits.
Vec3 stick_push() {
    return in_world(read_stick());
}

Vec3 stick_direction() {
    const Vec3 stick = read_stick();
    // Kept apart from the direction because flattening shortens the vector. A push of (0.3, 0,
    // 0.4) gives 0.5, and a diagonal (1, 0, 1) is capped at 1. The early return keeps a zero
    // vector from being normalised.
    const f64 reach = std::min(length(stick), 1.0);
    if (reach == 0) {
        return {};
    }
    Vec3 direction = in_world(stick);
    direction.y = 0;  // he walks as fast when the camera looks down on him
    return normalised(direction) * static_cast<f32>(reach);
}

void hero_offer_action(ContextAction action) {
    // States can call this repeatedly, since an action that is already current is not offered
    // again.
    if (context_action_get() != action) {
        context_action_offer(action);
    }
}

CharacterMoveRecord hero_move_request(Ptr<ActorRecord> hero, const Vec3& move) {
    constexpr u32 walks_on_foot = 57;

    CharacterMoveRecord request{};
    request.request_flags = walks_on_foot;
    request.move = move;
    request.step_share = *step_share;
    request.half_width = hero->volume.half_extents.x;
    request.half_depth = hero->volume.half_extents.z;
    request.steepest_ground = *steepest_ground;
    request.on_contact = hero_contact_notice_post;
    // Without a controller, or below without a current room, the fields keep their empty initial
    // value. The colliders are pointed to inside the controller, so the request must not outlive
    // it.
    if (const auto controller = hero->controller.as<HeroController>()) {
        request.colliders = Ptr<GatherBuffer>::of(controller->colliders);
    }
    if (const Ptr<RoomRecord> room = *current_room) {
        request.volumes = room->volumes.first;
    }
    return request;
}

void hero_move(Ptr<ActorRecord> hero, Mat4& place, CharacterMoveRecord& move) {
    // Saves the rotation, since the step runs with it reset and the half extents then lie along
    // the world's axes. Afterwards only the rotation is copied back, so the new position stays.
    const Mat4 before = place;
    mat4_reset_rotation(place);
    movement_step_run(hero, place, move);
    mat4_copy_rotation(place, before);
}

}  // namespace title
