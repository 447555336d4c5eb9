// A character's way through the world: he slides along walls, climbs low steps and stays on the ground.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/hero/walking/movement_step.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/collision/collision_push_out.h"
#include "title/drawing/sprite_batch.h"
#include "title/hero/animations.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/angles.h"
#include "title/objects/named_objects.h"
#include "title/obstacles/colliders.h"
#include "title/rooms/entity_volumes.h"
#include "title/scene/scene_frame.h"
#include "title/system/linked_list.h"

namespace title {

namespace {

using Move = CharacterMoveRecord;

/// The part of a body that walls hold up. What is lower, he steps onto.
struct UpperBody {
    Vec3 centre;  // from the mover's place
    Vec3 half_extents;

    UpperBody(const MovementPass& pass)
        : centre(rotate(pass.centre, *pass.placement)), half_extents(pass.half_extents) {
        constexpr f32 least_share = 0.1f;  // so that the ground on which he stands is no wall
        const f32 lift = pass.half_extents.y * std::max(pass.step_share, least_share) * 0.5f;
        centre.y += lift;
        half_extents.y -= lift;
    }
};

/// Enabled volumes of the room are solid.
Vec3 way_out_of_volumes(const Move& move, const Mat4& body, const Vec3& half_extents) {
    for (Ptr<ListNode> node = move.volumes; node; node = node->next) {
        const EntityVolume& volume = *node->owner.as<EntityVolume>();
        const GuestLocal<ColliderBox> box;
        *box = {volume.placement, volume.half_extents, {}, {}};
        if (volume.is_enabled && collision_push_out_box(body, half_extents, box)) {
            return -rotate(box->push_out, body);
        }
    }
    return {};
}

/// The level way that leads as far out of a wall as a push: zero when the push leads up or down only.
Vec3 levelled(const Vec3& push) {
    constexpr f64 least_share = 0.2;
    const Vec3 level{push.x, 0, push.z};
    const f64 whole = length_squared(push), rest = length_squared(level);
    return rest > whole * least_share ? level * static_cast<f32>(whole / rest) : Vec3{};
}

/// What a level way leads into.
struct Contact {
    Vec3 out_of_volumes;  // level
    Vec3 push;            // out of all else; zero where nothing is in the way
    bool has_way_out;
};

/// `wall` is the last one that he touched.
Contact touch(const Move& move, const MovementPass& pass, const Vec3& way, Ptr<CollisionHit> wall) {
    const UpperBody upper(pass);
    const GuestLocal<Mat4> body(*pass.placement);
    body->translation() += way + upper.centre;
    const Vec3 out = levelled(way_out_of_volumes(move, *body, upper.half_extents));
    body->translation() += out;

    BodyMoveRecord request{};
    request.mover = Ptr<ActorRecord>{pass.body.address - u32{offsetof(NamedObject, volume)}};
    request.placement = body;
    request.half_extents = upper.half_extents;
    request.colliders = move.colliders;
    request.pass_limit = static_cast<u32>(pass.pass_limit);
    request.steepest_ground = move.steepest_ground;
    request.on_contact = move.on_contact;
    request.triangle = wall;
    request.excluded_surfaces = passable_surface;
    const bool has_way_out = collider_body_resolve(request);
    return {out, request.shift, has_way_out};
}

/// Moves him a level way, and out of what he runs into. Without a level way out he stays.
bool try_way(Move& move, const MovementPass& pass, const Vec3& way, Ptr<CollisionHit> wall) {
    const Contact contact = touch(move, pass, way, wall);
    const Vec3 push = levelled(contact.push);
    const bool leads_up_or_down = length_squared(push) == 0 && length_squared(contact.push) != 0;
    if (!contact.has_way_out || leads_up_or_down) {
        return false;
    }
    const Vec3 out = contact.out_of_volumes + push;
    pass.placement->translation() += way + out;
    if (length_squared(out) != 0) {
        move.wall_normal = normalised(out);
        move.result_flags |= Move::blocked_by_wall;
    }
    return true;
}

/// Who stands on a ridge, such as the rail of a boat, touches it whichever way he goes. He gets off where it does not
/// rise.
bool leave_ridge(const Move& move, const MovementPass& pass, const Vec3& way, Ptr<CollisionHit> wall) {
    const Contact here = touch(move, pass, {}, wall), there = touch(move, pass, way, wall);
    const bool is_free = there.has_way_out && there.push.y > 0 && !(there.push.y > here.push.y);
    if (is_free) {
        pass.placement->translation() += way;
    }
    return is_free;
}

/// Where it is narrow he goes along the wall, so that he does not run into it.
void move_across(Move& move, MovementPass& pass) {
    const Vec3 way{pass.move.x, 0, pass.move.z};
    const GuestLocal<CollisionHit> wall;
    if (try_way(move, pass, way, wall) || leave_ridge(move, pass, way, wall)) {
        return;
    }
    const Vec3& corner = wall->corners[0].xyz();
    Vec3 normal = cross(wall->corners[1].xyz() - corner, wall->corners[2].xyz() - corner);
    normal.y = 0;
    normalise(normal);
    const auto against = static_cast<f32>(dot(way, normal));
    if (!try_way(move, pass, way - normal * against, wall)) {
        pass.has_contact = true;
        return;
    }
    move.wall_normal = against > 0 ? -normal : normal;
    move.result_flags |= Move::blocked_by_wall;
}

/// Ground that he can stand on, from the middle of his body down to a depth below his feet. Between steep slopes that
/// let him slide no further he stands on them.
bool find_ground(const Move& move, const Vec3& middle, f64 depth, bool is_wedged, SegmentHit& hit) {
    SegmentQuery down{};
    down.start = {middle.x, middle.y, middle.z, 1};
    down.end = {middle.x, static_cast<f32>(middle.y - depth), middle.z, 1};
    down.colliders = move.colliders;
    if (move.steepest_ground != 0) {
        down.direction = {0, -1, 0};
        down.angle = static_cast<f32>(half_turn - move.steepest_ground);
    }
    if (collider_segment_query(down, hit)) {
        return true;
    }
    down.angle = 0;
    return collider_segment_query(down, hit) && (is_wedged || (hit.triangle.surface_flags & passable_surface));
}

void move_to_ground(Move& move, MovementPass& pass) {
    constexpr u32 stands_firmly = 2;
    Vec3& place = pass.placement->translation();
    if (pass.move.y > 0) {
        place.y += pass.move.y;
    }
    const Vec3 middle = place + rotate(pass.centre, *pass.placement);
    const f64 fall = std::max<f64>(-pass.move.y, 0);
    SegmentHit hit{};
    if (!find_ground(move, middle, pass.half_extents.y + fall, pass.has_contact, hit)) {
        place.y = static_cast<f32>(place.y - fall);
        return;
    }
    place.y += hit.point.y + pass.half_extents.y - middle.y;
    move.result_flags |= stands_firmly;
    pass.has_second_contact = true;
    move.ground_frame = hit.frame;
    move.ground_object = hit.object;
    move.ground_triangle = hit.triangle;
    move.ground_world = hit.frame ? scene_frame_world(hit.frame) : identity;
}

void slide(Move& move, MovementPass& pass) {
    move_across(move, pass);
    move_to_ground(move, pass);
}
GUEST_SUBSTITUTE(sub_000DB080, slide);

/// No piece of a longer way is longer than half of the body's smallest side, so that he never gets through a wall. Only
/// in the last one does he fall: beside an edge he would otherwise be below it when the rest leads him back.
std::vector<Vec3> pieces_of(const Vec3& way, const Vec3& body) {
    constexpr Number short_way{0x1FABC8, 0.01};
    const f64 whole = length(way), longest = std::min({body.x, body.y, body.z}) * 0.5;
    if (!(whole > short_way) || longest <= 0) {
        return {way};
    }
    const f64 full_pieces = std::floor(whole / longest);
    std::vector<Vec3> pieces(static_cast<std::size_t>(full_pieces), way * static_cast<f32>(longest / whole));
    if (const f64 rest = whole - full_pieces * longest; rest > 0) {
        pieces.push_back(way * static_cast<f32>(rest / whole));
    }
    if (way.y < 0) {
        for (Vec3& piece : pieces) {
            piece.y = 0;
        }
        pieces.back().y = way.y;
    }
    return pieces;
}

void take_step(Ptr<ActorRecord> mover, Mat4& place, Move& move) {
    constexpr u32 moves = 8, is_stopped = 1;
    constexpr f32 reach = 250;
    constexpr s32 usual_passes = 5;

    const GuestLocal<GatherBuffer> own_colliders;
    const Ptr<GatherBuffer> given_colliders = move.colliders;
    if (!move.colliders) {
        collider_gather(place.translation(), reach, *own_colliders, mover);
        move.colliders = own_colliders;
    }
    const Vec3 way = move.request_flags & moves ? move.move : Vec3{};
    const Vec3& body = mover->volume.half_extents;
    const GuestLocal<Mat4> moved(place);
    move.result_flags = 0;
    for (const Vec3& piece : pieces_of(way, body)) {
        move.result_flags &= ~u32{Move::stands_on_ground};
        MovementPass pass{};
        pass.placement = moved;
        pass.move = piece;
        pass.body = Ptr<VolumeDef>::of(mover->volume);
        pass.half_extents = body;
        pass.centre = mover->volume.centre;
        pass.step_share = move.step_share;
        pass.pass_limit = move.pass_limit ? move.pass_limit : usual_passes;
        movement_slide_run(move, pass);
        move.result_flags |= (pass.has_contact ? u32{Move::touched_something} : 0) |
                             (pass.has_second_contact ? u32{Move::touched_surface} : 0);
        if (move.result_flags & is_stopped) {
            break;
        }
    }
    place = *moved;
    move.colliders = given_colliders;
}
GUEST_SUBSTITUTE(sub_000DBE40, take_step);

}  // namespace

}  // namespace title
