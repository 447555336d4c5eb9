// Throws the hero along a fixed arc until he lands.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/hero/walking/launched_flight.h"

#include <algorithm>
#include <cmath>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/walking/airborne.h"
#include "title/hero/walking/movement_step.h"
#include "title/hud/context_action.h"
#include "title/models/animation/anim_play_record.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

namespace title {

using Flight = LaunchFlightState;

constexpr f64 animation_rate = 36;

// Starts the take-off and stores what later frames measure from: start_root for the drift of the
// animation, start_position for the way flown. The phase then goes from taking_off through flying
// to landing.
GUEST_FUNCTION(sub_0009BA10, hero_launched_flight_enter);
void hero_launched_flight_enter(Ptr<ActorRecord> hero, LaunchFlightState& flight) {
    constexpr f32 speed = 600;
    constexpr Number launch_direction_x{0x20638C, 0.5}, launch_direction_z{0x206388, 0.5};
    context_action_offer(ContextAction::none);
    hero_play_at(HeroModel::taking_off, PlayMode::once, animation_rate);
    flight.start_root = hero_node_place(hero, 0);
    flight.phase = Flight::taking_off;
    // Equal parts of x and z give about 424 units a second along each. The speed has no height at
    // first; gravity alone bends the path.
    flight.velocity = normalised(Vec3{launch_direction_x, 0, launch_direction_z}) * speed;
    flight.start_position = scene_frame_world(hero->frame).translation();
    flight.start_height = flight.start_position.y;
    flight.displacement = {};
    flight.body_scale = hero->volume.half_extents.z / *body_depth_unit;
    flight.has_landed = false;
}

// Takes the animation's own travel out of the frame's place: what the root node has moved since
// the take-off is turned into world space and subtracted. A drift of 5 upwards thus lowers the
// frame by 5.
GUEST_FUNCTION(sub_0009B950, hero_launched_flight_place_root);
void hero_launched_flight_place_root(Ptr<ActorRecord> hero, Ptr<LaunchFlightState> flight) {
    Mat4 place = scene_frame_world(hero->frame);
    const Vec3 drift = rotate(hero_node_place(hero, 0) - flight->start_root, place);
    const Vec3& start = flight->start_position;
    place.translation() = Vec3{start.x, start.y, 0} - drift;
    scene_frame_move(hero->frame, place);
}

namespace {

/// Objects that the hero can pass through do not stop him.
void drop_passable(GatherBuffer& colliders) {
    // Entries are emptied where they stand and the count stays, so the others keep their index.
    for (u32 i = 0; i < colliders.count; ++i) {
        if (!colliders.entries[i].frame) {
            colliders.entries[i] = {};
        }
    }
}

/// The animation of the landing leads his body away from his frame, which follows at its end.
void follow_root(Ptr<ActorRecord> hero, Flight& flight) {
    flight.landing_offset = rotate(hero_node_place(hero, 0) - flight.start_root, scene_frame_world(hero->frame));
    // Once he has landed, the height of his frame is settled by the ground, and the animation may
    // shift it over level ground only.
    if (flight.contact == 1 || flight.has_landed) {
        flight.landing_offset.y = 0;
    }
}

/// Lets him land, a little behind the place that he has touched.
void land(Flight& flight, Mat4& place) {
    constexpr f32 set_back = -4;
    flight.has_landed = true;
    // Changes the place that fly is still working on, so it has to happen before fly hands that
    // place to the frame.
    place.translation() += place.axis(2) * set_back;
    hero_play(HeroModel::landing, PlayMode::once);
    flight.phase = Flight::landing;
}

void fly(Ptr<ActorRecord> hero, Flight& flight) {
    constexpr Number gravity{0x204454, 1000};
    constexpr Number least_stop{0x1FAC38, 0.1};
    constexpr u32 moves_in_air = 40;

    // Height that decides whether the hero moves as in the air or as on the ground.
    constexpr Number launched_flight_low_height{0x205444, -500};
    f32& rise = flight.velocity.y;
    // From rest the fall reaches its limit of -1500 after one and a half seconds.
    rise = static_cast<f32>(std::max(rise - *frame_duration * gravity, f64{launched_flight_fall_limit}));
    Mat4 place = scene_frame_world(hero->frame);
    CharacterMoveRecord move = hero_move_request(hero, flight.velocity * *frame_duration);
    // Uses the displacement of the frame before. Once he is more than 500 below his start, the
    // flags of the plain request stay in force.
    if (!(flight.displacement.y < launched_flight_low_height)) {
        move.request_flags = moves_in_air;
    }
    move.colliders = Ptr<GatherBuffer>::of(flight.colliders);
    hero_move(hero, place, move);
    const f32 height = scene_frame_world(hero->frame).translation().y;
    // The frame has not been moved yet and still gives the old height. If move.move.y is -10 and
    // he came down by 4, the difference of 6 shows that something stopped him.
    const bool is_stopped = std::fabs(place.translation().y - height - move.move.y) > least_stop;
    const bool has_ground =
        (move.result_flags & CharacterMoveRecord::stands_on_ground) == CharacterMoveRecord::on_firm_ground;
    // During the take-off this merely cancels the fall, so that gravity does not pile up while he
    // is on the ground. Landing needs the flying phase.
    if (rise < 0 && has_ground && is_stopped) {
        rise = 0;
        if (flight.phase == Flight::flying) {
            land(flight, place);
        }
    }
    if (flight.contact == 2) {
        flight.contact = 0;
    }
    flight.displacement = place.translation() - flight.start_position;
    scene_frame_move(hero->frame, place);
}

u8 update_flight(Ptr<ActorRecord> hero, Ptr<Flight> flight) {
    drop_passable(flight->colliders);
    if (flight->phase == Flight::landing) {
        follow_root(hero, *flight);
        if (actor_is_animated(hero)) {
            return 0;
        }
        hero_play(HeroModel::standing, PlayMode::loop);
        // The standing animation has no such offset, so the frame takes over the place to which
        // the landing has led his body. Skipping the blend keeps the jump of the frame from
        // showing as a slide.
        scene_frame_move(hero->frame, scene_frame_world(hero->frame).translation() + flight->landing_offset);
        scene_frame_skip_blend(hero->frame);
        return 1;
    }
    // The change of phase does not cost a frame: fly moves him in both phases.
    if (flight->phase == Flight::taking_off && !actor_is_animated(hero)) {
        flight->phase = Flight::flying;
        hero_play_at(HeroModel::launched, PlayMode::once, animation_rate);
    }
    fly(hero, *flight);
    return 0;
}
GUEST_SUBSTITUTE(sub_0009BB40, update_flight);

}  // namespace

}  // namespace title
