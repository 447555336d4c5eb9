// The hero's way over the ground.
#include "title/hero/walking/footing.h"

#include <algorithm>

#include "title/actors/actor_record.h"
#include "title/collision/collision_geometry.h"
#include "title/collision/collision_query.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/climbing/hang_placement.h"
#include "title/hero/controller.h"
#include "title/hero/controller_setup.h"
#include "title/hero/update.h"
#include "title/hero/walking/airborne.h"
#include "title/hero/walking/edge_probe.h"
#include "title/hero/walking/edge_target.h"
#include "title/hero/walking/ground_probe.h"
#include "title/hero/walking/locomotion.h"
#include "title/hero/walking/movement_step.h"
#include "title/hero/walking/placement.h"
#include "title/maths/axis_rotation.h"
#include "title/maths/matrix.h"
#include "title/maths/scalar_math.h"
#include "title/obstacles/colliders.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

// For the search for edges, in units.
constexpr f32 edge_clearance = 25, edge_reach = 20;

constexpr Number reach_factor{0x1FAC3C, 1.5};

// An unset marked room matches nothing, even while there is no current room either.
bool hero_is_in(Ptr<Ptr<RoomRecord>> marked_room) {
    return *marked_room && *marked_room == *current_room;
}

// Both directions must have unit length, as their dot product is taken for the cosine of the
// angle. Within the limit, wanted itself is returned, so he does not turn past it.
Vec3 hero_turned_towards(const Vec3& direction, const Vec3& wanted, f64 limit) {
    Vec3 up{0, 1, 0};
    // Rounding can push the product slightly beyond 1, where the arccosine is not defined.
    const f64 angle = math_arccosine(std::clamp<f32>(static_cast<f32>(dot(direction, wanted)), -1, 1));
    if (angle <= limit) {
        return wanted;
    }
    // For a direction of (0, 0, 1) the cross product is (1, 0, 0): a wanted direction towards +x
    // takes -limit, one towards -x takes +limit. Exactly opposite directions give 0 and take
    // +limit.
    const bool lies_beside_first_axis = dot(wanted, cross(up, direction)) > 0;
    Vec3 turned;
    vec3_rotate_about_axis(turned, direction, up, static_cast<f32>(lies_beside_first_axis ? -limit : limit));
    return turned;
}

// start keeps the placement from before the step, to which the later corrections return, while
// place is the one being worked on.
HeroStep::HeroStep(Ptr<ActorRecord> who, Ptr<HeroController> his_controller, HeroFooting& his_footing)
    : hero(who), controller(his_controller), footing(his_footing), start(scene_frame_world(who->frame)), place(start) {}

// An offset from the origin of his frame, not a point: added to the translation of place it gives
// the body's centre in the world.
Vec3 HeroStep::body_centre() const {
    return rotate(hero->volume.centre, place);
}

f32 HeroStep::ground_depth() {
    constexpr Number usual{0x205B4C, 60}, guarded{0x1FABF0, 30};
    return static_cast<f32>(hero_is_in(guarded_room) ? f64{guarded} : f64{usual});
}

// Fills move, which has_lost_ground and publish_ground read, so it has to run before them. The
// height in way is ignored; a constant pull downwards takes its place and keeps him on the ground.
void HeroStep::go(const Vec3& way, f64 height_speed) {
    constexpr Number ground_pull{0x205B58, -10};

    Vec3 whole_way{way.x, static_cast<f32>(ground_pull), way.z};
    if (*hero_is_jolted) {
        whole_way.x += hero_jolt->x;
        whole_way.z += hero_jolt->z;
    }
    // His body stands straight in the world, however he is turned.
    const Mat4 before = place;
    mat4_reset_rotation(place);
    if (hero_is_in(turned_body_room)) {
        // Radians by which the hero's body is turned in turned_body_room.
        constexpr Number turned_body_angle{0x205B54, 0.7853982};
        collision_geometry_turn_matrix(place, {0, 1, 0, static_cast<f32>(turned_body_angle)}, nullptr);
    }
    move = hero_move_request(hero, whole_way);
    movement_step_run(hero, place, move);

    // Limits the change of height per frame in both directions. At a speed of 300 and a frame of
    // 1/60 second that is 5 units, so a rise of 8 is cut to 5; the horizontal way is not cut.
    const f64 limit = *frame_duration * height_speed;
    const f64 rise = std::clamp<f64>(f64{place.translation().y} - before.translation().y, -limit, limit);
    // Gives him back the rotation that was reset for the move.
    mat4_copy_rotation(place, before);
    place.translation().y = static_cast<f32>(before.translation().y + rise);
}

void HeroStep::publish_ground() const {
    constexpr u8 stands = 1, has_frame = 2;
    // Without ground under him the published support keeps its earlier values.
    if (!(move.result_flags & CharacterMoveRecord::stands_on_ground)) {
        return;
    }
    *hero_support_world = move.ground_world;
    *hero_support_flags |= move.ground_frame ? stands | has_frame : stands;
    *hero_support = move.ground_frame;
    *hero_support_object = move.ground_object;
}

void HeroStep::stop_at_gap() {
    constexpr Number height{0x1FABD0, 50}, depth{0x1FABB8, 100};
    // Hides the method of the same name; the check here goes 85 deep.
    constexpr f32 ground_depth = 85;

    const Vec3& body = hero->volume.half_extents;
    const auto reach = static_cast<f32>(body.z * reach_factor);
    Mat4 ahead = place;
    ahead.translation() += rotate({hero->volume.centre.x, 0, hero->volume.centre.z + reach}, place);
    const Vec3 extents{static_cast<f32>(body.x * reach_factor), body.y * 0.5f, reach};
    hero_edge_probe_find(ahead, extents, controller->colliders, edge_clearance, edge_reach, edge_reach, edge);

    // The line runs from 50 units above the point ahead to 50 below it. If it hits something, or
    // there is walkable ground, he may go on.
    const Vec3 top = ahead.translation() + Vec3{0, static_cast<f32>(height), 0};
    SegmentHit hit{};
    if (line_hits(top, top - Vec3{0, static_cast<f32>(depth), 0}, controller->colliders, hit) ||
        hero_ground_probe_walkable(hero, controller, ahead, ground_depth, nullptr)) {
        return;
    }
    if (edge.is_found) {
        // Puts the centre of his body half its height above the edge and reach behind it, seen in
        // his own direction. Subtracting body_centre turns that point into the origin of his
        // frame.
        place.translation() = edge.foot + rotate({0, body.y, -reach}, place) - body_centre();
    } else {
        place.translation() = start.translation();
    }
    footing.is_restricted = true;
}

bool HeroStep::has_lost_ground() const {
    using Move = CharacterMoveRecord;
    // Either he met nothing at all, or the flags are exactly those of passable ground; any further
    // flag of the two masks means that he still has hold.
    const u32 met = move.result_flags & (Move::touched_something | Move::stands_on_ground);
    return met == 0 || met == Move::on_passable_ground;
}

void HeroStep::look_for_edge() {
    constexpr Number width_factor{0x205494, 1.2};
    const Vec3 &body = hero->volume.half_extents, &centre = hero->volume.centre;
    // The search is centred on the bottom of his body, where an edge of the ground would be.
    Mat4 feet = place;
    feet.translation() += rotate({centre.x, centre.y - body.y, centre.z}, place);
    const Vec3 extents{static_cast<f32>(body.x * width_factor), body.y * 0.5f, body.z};
    footing.edge_is_found =
        hero_edge_probe_find(feet, extents, controller->colliders, edge_clearance, edge_reach, edge_reach, edge);
    // When none is found, footing.edge keeps the last edge, so edge_is_found has to be tested
    // first.
    if (footing.edge_is_found) {
        footing.edge = edge;
    }
}

// Needs look_for_edge first. place is changed before the room is tested, so after false the caller
// has to take it back.
bool HeroStep::step_onto_edge() {
    if (!footing.edge_is_found) {
        return false;
    }
    place.translation() = edge.foot + Vec3{0, hero->volume.half_extents.y, 0} - body_centre();

    Mat4 body = identity;
    body.translation() = place.translation() + body_centre();
    return body_has_room(body, *upright_half_extents, controller->colliders, 0, *steepest_ground);
}

void HeroStep::take_back() {
    // start takes over the current rotation, so put_hero_back will keep his turn as well.
    mat4_copy_rotation(start, place);
    place = start;
}

void HeroStep::place_hero() const {
    scene_frame_move(hero->frame, place);
}

void HeroStep::put_hero_back() const {
    scene_frame_move(hero->frame, start);
}

bool HeroStep::find_ground(SegmentHit& hit) const {
    const Vec3 middle = transform(hero->volume.centre, place);
    // Measured from the middle of the body: with a half height of 40 the line is 60 long and ends
    // 20 below his feet.
    const Vec3 depth{0, static_cast<f32>(hero->volume.half_extents.y * reach_factor), 0};
    return line_hits(middle, middle - depth, controller->colliders, hit);
}

bool HeroStep::is_too_steep(const CollisionHit& ground) {
    Vec3 normal;
    triangle_normal(ground, normal);
    // The steeper the ground, the smaller the upward part of its normal. Passable surfaces are
    // exempt at any slope.
    return normal.y < math_cosine(*steepest_ground) && !(ground.surface_flags & passable_surface);
}

constexpr Ptr<Ptr<RoomRecord>> forced_move_room{held<0x3389A4>};  // in which the hero is moved by himself; null: none

bool HeroStep::is_moved_by_room() const {
    if (!*forced_move_room || scene_frame_parent(hero->frame) != (*forced_move_room)->frame) {
        return false;
    }
    controller->state = HeroState::start_forced_move;
    return true;
}

bool HeroStep::jumps_across() const {
    EdgeTarget target{};
    // The search starts from the placement of his frame, not from place, so place_hero has to come
    // before. The target is copied to the controller only on success.
    if (!hero_edge_target_search(hero, controller, target, edge) || hero_is_in(guarded_room)) {
        return false;
    }
    controller->edge_target = target;
    controller->state = HeroState::start_crossing;
    return true;
}

bool HeroStep::hangs_from_edge() const {
    // Edges with the surface mark are refused, as are two kinds of rooms, before the costlier
    // placement test.
    if (!edge.is_found || edge.is_marked || hero_is_in(guarded_room) || hero_is_in(no_hanging_room)) {
        return false;
    }
    LedgeHang hang{};
    if (!hero_hang_placement_test(hero, controller, edge, scene_frame_world(hero->frame), hang, false)) {
        return false;
    }
    controller->ledge_hang = hang;
    controller->state = HeroState::start_hanging;
    return true;
}

}  // namespace title
