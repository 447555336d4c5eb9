// The crab: it wanders, bites who comes near, shoots at who stays away, and tumbles back when a spell hits it.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/creatures/crab.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_spatial_queries.h"
#include "title/actors/actor_transform.h"
#include "title/actors/character_model_names.h"
#include "title/actors/hero_awareness.h"
#include "title/characters/bystanders/linked_grid_character.h"
#include "title/characters/character_states.h"
#include "title/creatures/crab_movement.h"
#include "title/creatures/opponents/quake_creature_behaviour.h"
#include "title/effects/scenery/effect_launcher.h"
#include "title/maths/axis_rotation.h"
#include "title/maths/planar_maths.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/arc_motion.h"
#include "title/navigation/curve_follower.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_movement.h"
#include "title/navigation/walker_record.h"
#include "title/navigation/walker_table.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

using Crab = CreatureController;

constexpr f32 blend = 0.2f;  // seconds
constexpr f32 slow_rate = 24, fast_rate = 30;

void play(Ptr<MultiPartModel> model, PlayMode mode, f32 rate) {
    multi_part_model_play_whole(model, mode, rate, blend);
}

bool has_ended(Ptr<ActorRecord> crab) {
    return !actor_is_animated(crab);
}

// Clears step and state_time because idle reads both: a step left at 1 would be taken for a
// running fidget, and an old time would cut the pause short.
void stand(Crab& crab, f32 rate) {
    play(crab.idle_model, PlayMode::loop, rate);
    crab.state = Crab::idle;
    crab.step = 0;
    crab.state_time = 0;
}

// Call it after crab_movement_start_approach has succeeded, as its callers do. state_time is left
// alone, so a crab that noticed the hero while idle or walking stays ready during the chase.
void chase(Crab& crab) {
    play(crab.chase_model, PlayMode::loop, slow_rate);
    crab.state = Crab::chasing;
    crab.walker->speed_factor = 0;
}

// The order matters: the approach is started by the last operand, so it is not begun for a crab
// that is not ready or has neither seen nor heard the hero. True means that the approach is
// already under way.
bool notices_hero(Crab& crab, u32 awareness, bool is_ready) {
    return is_ready && (awareness & (AwarenessFlag::ahead | AwarenessFlag::heard)) &&
           crab_movement_start_approach(crab);
}

void idle(Ptr<ActorRecord> actor, Crab& crab) {
    constexpr f32 pause = 5;  // seconds
    constexpr u8 fidgets = 1;
    // While a fidget runs, its end decides; otherwise the pause of 5 seconds does.
    if (crab.step & fidgets ? !has_ended(actor) : !(crab.state_time > pause)) {
        return;
    }
    // An odd number gives a fidget, an even one a walk. If no walk can be started nothing changes,
    // so the number is drawn again in the next update.
    if (random_u32() % 2) {
        crab.step |= fidgets;
        play(crab.fidget_model, PlayMode::once, fast_rate);
    } else if (crab_movement_start_wander(crab)) {
        play(crab.walk_model, PlayMode::loop, slow_rate);
        crab.state = Crab::walking;
        crab.step = 0;
        crab.state_time = 0;
        // The walk begins at speed factor 0, from which walk also derives the rate of the
        // animation.
        crab.walker->speed_factor = 0;
    }
}

void bite(Ptr<ActorRecord> actor, Crab& crab, bool is_ready) {
    const Ptr<ActorRecord> hero = *hero_actor;
    // A crab stopped by something other than the hero, or by a hero who is busy, bites nobody, but
    // still turns away below once it is ready.
    if (crab.walker->blocker == hero && !actor_is_busy(hero)) {
        // Replaces the hero's whole message, so one that was still pending is lost. The damage is
        // a value shared by the crabs, which create writes.
        hero->message = {.source = actor, .is_pending = true, .damage = *crab_bite_damage};
    }
    if (is_ready) {
        crab_movement_leave_hero(actor, crab);
    }
}

void walk(Ptr<ActorRecord> actor, Crab& crab, bool is_ready) {
    constexpr Number rate_factor{0x1FABB4, 15}, longest_walk{0x1FAC6C, 10};
    const u32 result = walker_movement_update(crab.walker, crab.position, crab.heading, 0);
    // Ties the legs to the ground speed: factor 1 plays at rate 15, factor 0.5 at 7.5.
    multi_part_model_set_rate(actor->models.last_played, crab.walker->speed_factor * rate_factor);
    if (result == WalkerRecord::blocked) {
        return bite(actor, crab, is_ready);
    }
    if (result != WalkerRecord::arrived) {
        return;
    }
    // A crab that arrives within 10 seconds goes on to another way, which follow_curve takes up
    // from step 0. After a longer walk the first test fails, no new way is started and the crab
    // stands.
    if (!(crab.state_time > longest_walk) && crab_movement_start_wander(crab)) {
        crab.state = Crab::following_curve;
        crab.step = 0;
    } else {
        stand(crab, fast_rate);
    }
}

void run_at_hero(Ptr<ActorRecord> actor, Crab& crab, bool is_ready) {
    const auto self = Ptr<Crab>::of(crab);
    const u32 result = walker_movement_update(crab.walker, crab.position, crab.heading, 0);
    if (result == WalkerRecord::blocked) {
        bite(actor, crab, is_ready);
    } else if (result != WalkerRecord::moving && !crab_movement_start_approach(*self)) {
        // Reached when the walker neither moves nor is blocked and no new approach can be started.
        // The crab then falls back to wandering, and to standing if that fails too.
        const bool wanders = crab_movement_start_wander(*self);
        play(wanders ? crab.walk_model : crab.idle_model, PlayMode::loop, slow_rate);
        crab.state = wanders ? Crab::walking : Crab::idle;
        crab.step = 0;
        crab.state_time = 0;
    }
}

// Turning to the hero

/// The turn from where the crab looks to the hero, and the direction in which it begins.
Vec4 turn_to_hero(Ptr<ActorRecord> actor, const Crab& crab, Vec3& start) {
    Vec3 direction = normalised(actor_position(*hero_actor) - crab.position);
    // Both directions lose their height, so that the crab turns over the ground and does not tilt
    // towards a hero who stands higher or lower.
    direction.y = 0;
    start = scene_frame_world(actor->frame).axis(2);
    start.y = 0;
    Vec4 turn;
    vec3_turn_between(start, direction, turn);
    return turn;
}

// Turns from the stored start by the whole angle reached so far, not from the last heading, so
// rounding errors do not add up over the frames.
f32 heading_in_turn(const Vec3& start, Vec3& axis, f32 angle) {
    Vec3 direction;
    vec3_rotate_about_axis(direction, start, axis, angle);
    return heading_of(direction);
}

// Being hit

void tumble(Crab& crab) {
    constexpr f32 way_end = 3;  // seconds
    const auto& data = crab.data<CrabTumbleState>();
    crab.state_time += *frame_duration;
    // Past 3 the time stands still, so the crab stays at the end of its way. Without the limit the
    // negative acceleration would carry it back again.
    const f32 time = std::min(crab.state_time, way_end);
    crab.position = data.start + data.direction * ((data.acceleration * time * 0.5f + data.start_speed) * time);
}

// Moves the crab while the hit animation plays. state_time is not reset on the change to tumbling,
// so the movement goes on without a jump.
void throw_back(Ptr<ActorRecord> actor, Crab& crab) {
    tumble(crab);
    if (has_ended(actor)) {
        play(crab.tumble_model, PlayMode::loop, fast_rate);
        crab.state = Crab::tumbling;
    }
}

/// Throws the crab through the air or back over the ground. False while the arc has yet to place it.
bool take_hit(Ptr<ActorRecord> actor, Crab& crab) {
    constexpr Number crab_tumble_speed_factor{0x204E80, 0.6666667};  // times the length: start speed of a tumble
    constexpr Number crab_tumble_braking{0x204E7C, -0.33333334};     // times the start speed: acceleration of a tumble
    const auto self = Ptr<Crab>::of(crab);
    auto& data = crab.data<CrabTumbleState>();
    data.start = crab.position;
    // crab_update_unhooked stores in step whether the crab was tumbling when it was hit. Only such
    // a second hit can throw it through the air.
    const bool tumbles_already = crab.step & 1;
    if (tumbles_already) {
        const GuestLocal<CrabThrowTarget> target;
        const s32 way = crab_movement_choose_throw(actor, self, *target);
        if (way == 1 || way == 2) {
            // Ways 1 and 2 become variants 0 and 1, which decide in fly how the flight ends.
            const u8 variant = static_cast<u8>(way - 1);
            crab_throw_start(actor, self, *target, variant);
            crab.state = Crab::flying;
            crab.throw_variant = variant;
            // The arc has not moved yet in this frame, so the caller leaves the crab where it is
            // drawn.
            return false;
        }
        // Another positive answer leaves the state at hit, so the choice is made again in the next
        // update. Zero or less goes on to a tumble over the ground.
        if (way > 0) {
            return true;
        }
    }
    play(tumbles_already ? crab.second_hit_model : crab.hit_model, PlayMode::once, fast_rate);
    crab_movement_find_jump_end(actor, self, data.end);
    crab.state = Crab::thrown_back;
    crab.state_time = 0;
    data.length = static_cast<f32>(distance(data.start, data.end));
    // Speed and braking are chosen so that the crab comes to rest exactly at the end when the time
    // is 3. For a length of 90 the start speed is 60 and the acceleration -20, which gives (-20 *
    // 3 * 0.5 + 60) * 3 = 90 and a speed of 60 - 60 = 0.
    data.start_speed = data.length * crab_tumble_speed_factor;
    data.acceleration = data.start_speed * crab_tumble_braking;
    data.direction = normalised(data.end - data.start);
    // Makes the first step of the movement in the same frame as the hit.
    throw_back(actor, crab);
    return true;
}

void tumble_on(Ptr<ActorRecord> actor, Crab& crab) {
    constexpr Number longest_tumble{0x1FAE78, 15};
    tumble(crab);
    // The way itself ends at a time of 3; from then until 15 the crab tumbles on the spot.
    if (crab.state_time > longest_tumble) {
        play(crab.landing_model, PlayMode::once, fast_rate);
        crab.state = Crab::turning_to_hero;
        auto& data = crab.data<CrabTumbleState>();
        // The turn is measured once, to where the hero is now. If he moves during the landing, the
        // crab still ends facing this place.
        const Vec4 turn = turn_to_hero(actor, crab, data.turn_start);
        data.turn_axis = turn.xyz();
        data.turn_angle = turn.w;
    }
}

void land(Ptr<ActorRecord> actor, Crab& crab) {
    constexpr f32 first_frame = 3;
    constexpr Number last_frame{0x1FBF9C, 20};  // counted from the first one
    // Share of the turn after a tumble in a frame of the animation.
    constexpr Number crab_landing_turn_step{0x204E78, 0.05};
    auto& data = crab.data<CrabTumbleState>();
    const f64 frame = actor_animation_frame(actor) - first_frame;
    // Spreads the turn over 20 frames of the animation that begin at frame 3. At frame 13 the
    // difference is 10 and the share 1 - 10 * 0.05 = 0.5; before frame 3 it is 0 and from frame 23
    // on it stays 1.
    const f64 share = frame < 0 ? 0 : std::min(1 - (last_frame - frame) * crab_landing_turn_step, 1.0);
    crab.heading = heading_in_turn(data.turn_start, data.turn_axis, static_cast<f32>(data.turn_angle * share));
    if (has_ended(actor)) {
        play(crab.recover_model, PlayMode::once, slow_rate);
        crab.state = Crab::recovering;
    }
}

void fly(Ptr<ActorRecord> actor, Crab& crab) {
    constexpr f32 wait = 3;  // seconds after the end of the arc
    auto& arc = crab.data<ArcMotion>();
    arc_motion_step(arc, *frame_duration);
    crab.position = arc.position;
    // Variant 0 falls out of the air into a tumble at the end of its arc. The other one flies on
    // beyond the end for 3 more seconds before the event tells that it is lost.
    if (crab.throw_variant == 0) {
        if (arc.duration <= arc.time) {
            play(crab.second_hit_model, PlayMode::once, fast_rate);
            crab.state = Crab::tumbling;
            crab.state_time = 0;
            crab.step = 0;
            // With everything but the start at zero, tumble adds no movement and keeps the crab
            // where the arc ended until it lands.
            crab.data<CrabTumbleState>() = {.start = crab.position};
        }
    } else if (arc.duration + wait < arc.time) {
        event_post(*thrown_thing_lost_event, actor, 0);
    }
}

// Shooting

/// Looks from time to time whether nothing stands between it and the hero.
void look_for_shot(Ptr<ActorRecord> actor, Crab& crab) {
    constexpr f32 interval = 5, retry = 4;  // seconds
    constexpr f32 reach = 350;
    constexpr Number greatest_distance{0x204E88, 340};
    constexpr Number crab_least_shot_distance{0x204E84, 150};
    // The time is not reset when the hero is too near, too far or not hit by the line, so the test
    // is made again in the next update.
    if (!(crab.sight_test_time > interval)) {
        return;
    }
    Vec3 ahead = scene_frame_world(actor->frame).axis(2);
    const f64 hero_distance = crab_movement_measure_hero(actor, crab, ahead);
    if (!(hero_distance < greatest_distance && hero_distance > crab_least_shot_distance)) {
        return;
    }
    const Vec3 from = actor_position(actor), to = actor_position(*hero_actor);
    const GuestLocal<GatherBuffer> colliders;
    const GuestLocal<SegmentHit> hit;
    // Gathers around the middle of the line. The hero is less than 340 away, so both ends lie
    // within 170 of it and well inside the reach.
    collider_gather((from + to) * 0.5f, reach, *colliders, actor);
    const SegmentQuery line{.start = {from.x, from.y, from.z, 1}, .end = {to.x, to.y, to.z, 1}, .colliders = colliders};
    if (!collider_segment_query(line, *hit)) {
        return;
    }
    // If the line meets the hero, the way is free. If it meets something else, the time is set to
    // 4 instead of 0, so the next test comes about 1 second later and not 5.
    if (hit->object == *hero_actor) {
        crab.state = Crab::shooting;
        crab.step = CrabShotState::beginning;
    } else {
        crab.sight_test_time = retry;
    }
}

/// Frame of the aim animation at which the turn begins; it ends at 0x1FAE78.
constexpr Ptr<const f64> crab_shot_turn_start_frame{0x204E68};

void aim(Ptr<ActorRecord> actor, Crab& crab, CrabShotState& data) {
    constexpr Number turn_end{0x1FAE78, 15}, turn_step{0x204E60, 0.16666667};
    const f64 frame = actor_animation_frame(actor);
    // The turn takes the six frames before frame 15: frame 12 gives 1 - 3 * 0.16666667 = 0.5, and
    // frame 9 would give 0. After 15 the share stays 1.
    const f64 share = frame < *crab_shot_turn_start_frame ? 0
                      : frame <= turn_end                 ? 1 - (turn_end - frame) * turn_step
                                                          : 1;
    crab.heading = heading_in_turn(data.turn_start, data.turn_axis, static_cast<f32>(data.turn_angle * share));
    if (has_ended(actor)) {
        play(crab.aim_wait_model, PlayMode::loop, slow_rate);
        crab.step = CrabShotState::waiting;
        crab.state_time = 0;
    }
}

void wait_to_shoot(Crab& crab, CrabShotState& data) {
    constexpr Number chance{0x1FABBC, 0.05};
    constexpr f32 longest_wait = 4;  // seconds
    // The chance is drawn in every update, so the average wait depends on the length of a frame:
    // 20 updates at 0.05.
    if (random_f32() < chance) {
        play(crab.shoot_model, PlayMode::once, slow_rate);
        crab.step = CrabShotState::firing;
        data.has_fired = false;
    } else if (crab.state_time > longest_wait) {
        // Clearing the sight time keeps the crab from aiming again for 5 seconds.
        crab.sight_test_time = 0;
        crab.state_time = 0;
        crab.step = 0;
        if (crab_movement_start_approach(crab)) {
            chase(crab);
        } else {
            stand(crab, slow_rate);
        }
    }
}

void fire(Ptr<ActorRecord> actor, Crab& crab, CrabShotState& data) {
    constexpr f32 shot_frame = 3;
    // The effect starts once per animation, at the first update beyond frame 3; has_fired stops
    // the later frames from starting it again. wait_to_shoot clears it for the next shot.
    if (!data.has_fired && actor_animation_frame(actor) > shot_frame) {
        data.has_fired = true;
        // A crab without a shot part plays the animation all the same, but nothing is fired.
        if (crab.shot_object) {
            effect_launcher_fire(crab.shot_object->frame.as<EffectLauncher>());
        }
    }
    if (has_ended(actor)) {
        play(crab.aim_wait_model, PlayMode::loop, slow_rate);
        crab.step = CrabShotState::waiting;
    }
}

void shoot(Ptr<ActorRecord> actor, Crab& crab) {
    auto& data = crab.data<CrabShotState>();
    switch (crab.step) {
        // The turn is stored here before aim reads it. look_for_shot sets this step before
        // run_state is called, so aiming starts in the very update in which the hero was seen.
        case CrabShotState::beginning: {
            play(crab.aim_model, PlayMode::once, slow_rate);
            const Vec4 turn = turn_to_hero(actor, crab, data.turn_start);
            data.turn_axis = turn.xyz();
            data.turn_angle = turn.w;
            crab.step = CrabShotState::aiming;
            return;
        }
        case CrabShotState::aiming:
            return aim(actor, crab, data);
        case CrabShotState::waiting:
            return wait_to_shoot(crab, data);
        case CrabShotState::firing:
            return fire(actor, crab, data);
        default:
            return;
    }
}

// Being moved

void slide(Crab& crab, CrabSlideState& data) {
    constexpr Number crab_slide_speed{0x204E70, 200};  // units a second
    data.distance += *frame_duration * crab_slide_speed;
    const bool is_over = data.length <= data.distance;
    data.distance = std::min(data.distance, data.length);
    // The place is worked out from the start and the distance covered, not added up, and the
    // distance is cut to the length, so the crab does not slide past the end.
    crab.position = data.start + normalised(data.end - data.start) * data.distance;
    if (is_over) {
        stand(crab, slow_rate);
    }
}

void turn(Crab& crab, const CrabSlideState& data) {
    constexpr Number crab_turn_speed{0x204E74, 3};  // radians a second
    // In this step start.x holds the wanted heading, not a place.
    const f32 wanted = data.start.x, step = *frame_duration * crab_turn_speed;
    const f64 way = planar_angle_difference(crab.heading, wanted);
    // Turns by at most one step in the direction of the signed difference. With frames of 1/30
    // second a step is 0.1 radians; a smaller rest is taken by setting the wanted heading, so the
    // crab does not swing to and fro around it.
    if (way > step) {
        crab.heading += step;
    } else if (way < -step) {
        crab.heading -= step;
    } else {
        crab.walker->speed_factor = 0;
        crab.heading = wanted;
        play(crab.idle_model, PlayMode::loop, slow_rate);
        crab.state = Crab::idle;
    }
}

void be_moved(Crab& crab) {
    auto& data = crab.data<CrabSlideState>();
    if (crab.step == CrabSlideState::sliding) {
        slide(crab, data);
    } else if (crab.step == CrabSlideState::turning) {
        turn(crab, data);
    }
}

void follow_curve(Ptr<ActorRecord> actor, Crab& crab) {
    constexpr f32 speed = 36.8f, turn_radius = 100;
    CurveFollower& curve = crab.data<CurveFollower>();
    if (crab.step == 0) {
        Vec3 forward = scene_frame_world(actor->frame).axis(2);
        // Step stays 0 while no curve to the grid can be laid, so the attempt is repeated in the
        // next update. Step 1 then follows the curve to its end.
        if (curve_follower_start_to_grid(crab.grid, curve, crab.position, forward, speed, 0, turn_radius, 0)) {
            play(crab.walk_model, PlayMode::loop, slow_rate);
            crab.step = 1;
        }
    } else if (crab.step == 1 && curve_follower_step(curve, crab.position, crab.heading)) {
        stand(crab, slow_rate);
    }
}

/// False when the crab is not to be placed in this frame.
bool run_state(Ptr<ActorRecord> actor, Crab& crab, u32 awareness, bool is_ready) {
    // One function per state; a change of state is acted on in the next update. Idle and walking
    // look for the hero first, so a crab that notices him starts the chase instead of its usual
    // step.
    switch (crab.state) {
        case Crab::idle:
            notices_hero(crab, awareness, is_ready) ? chase(crab) : idle(actor, crab);
            return true;
        case Crab::walking:
            notices_hero(crab, awareness, is_ready) ? chase(crab) : walk(actor, crab, is_ready);
            return true;
        case Crab::hit:
            return take_hit(actor, crab);
        case Crab::thrown_back:
            throw_back(actor, crab);
            return true;
        case Crab::tumbling:
            tumble_on(actor, crab);
            return true;
        case Crab::turning_to_hero:
            land(actor, crab);
            return true;
        case Crab::recovering:
            if (has_ended(actor)) {
                stand(crab, fast_rate);
            }
            return true;
        case Crab::chasing:
            run_at_hero(actor, crab, is_ready);
            return true;
        case Crab::moved_by_others:
            be_moved(crab);
            return true;
        case Crab::shooting:
            shoot(actor, crab);
            return true;
        case Crab::following_curve:
            follow_curve(actor, crab);
            return true;
        case Crab::flying:
            fly(actor, crab);
            return true;
    }
    // A state without a case does nothing, but the crab is still placed.
    return true;
}

void place(Ptr<ActorRecord> actor, Crab& crab) {
    const Vec3& centre = actor->volume.centre;
    Mat4 world = identity;
    actor_transform_build(world, {centre.x, 0, centre.z}, crab.position, crab.heading, &crab.up);
    // A flying crab is left out, as aligning it to the ground would spoil the height that the arc
    // gives it.
    if (crab.state != Crab::flying) {
        actor_ground_align(actor, world, crab.position);
    }
    scene_frame_move(actor->frame, world);
    // An index below 0 means that the crab has no obstacle in the grid. Otherwise the obstacle
    // moves along with it, so that the grid does not keep its old place.
    if (crab.obstacle_index >= 0 && crab.grid) {
        crab.grid->obstacles[crab.obstacle_index].position = crab.position;
    }
}

}  // namespace

// Runs one update in a fixed order: count the times, take in a hit, look for a shot, run the state
// and then place the crab. The state functions change position and heading, and place carries both
// over to the frame. Without a controller, a walker or a hero nothing happens.
void crab_update_unhooked(Ptr<ActorRecord> actor) {
    const auto controller = actor->controller.as<Crab>();
    if (!controller || !controller->walker || !*hero_actor) {
        return;
    }
    constexpr f32 reaction_time = 0.5f;  // seconds in a state before the hero matters
    Crab& crab = *controller;
    crab.sight_test_time += *frame_duration;
    crab.state_time += *frame_duration;
    const u32 awareness = hero_awareness_flags(actor, Ptr<AwarenessSettings>::of(crab.awareness), 0);
    const bool is_ready = !(crab.state_time < reaction_time);
    const ActorMessage& message = actor->message;
    // A hit is ignored while the crab is already being thrown back, so a second one cannot restart
    // that movement.
    if (message.is_pending && message.kind == ActorMessage::hit && crab.state != Crab::thrown_back) {
        // Has to come before the state is overwritten: it keeps whether the crab was tumbling,
        // which take_hit reads from step.
        crab.step = crab.state == Crab::tumbling;
        crab.state = Crab::hit;
    }
    // The message is dropped even when it was ignored, so it cannot take effect in a later state.
    // The reference above shows the same record and is not to be read after this.
    actor->message = {};
    if (is_ready && (crab.state == Crab::idle || crab.state == Crab::walking || crab.state == Crab::chasing)) {
        look_for_shot(actor, crab);
    }
    if (run_state(actor, crab, awareness, is_ready)) {
        place(actor, crab);
    }
}

GUEST_FUNCTION(sub_000664F0, crab_release);
// The walker is taken out of the table while the controller that holds its address still exists.
// Clearing the controller at the end makes a later update or a second release return at once.
void crab_release(Ptr<ActorRecord> actor) {
    const auto crab = actor->controller.as<Crab>();
    if (!crab) {
        return;
    }
    walker_table_remove(*level_walkers, crab->walker);
    multi_part_model_release(crab->idle_model);  // the others go with the object
    multi_part_model_release(crab->walk_model);
    heap_free(crab);
    actor->controller = nullptr;
}

namespace {

/// The part of the crab that is the effect of its shots. That it has this name is assumed.
Ptr<NamedObject> find_shot(Ptr<ActorRecord> actor) {
    constexpr Text shot_suffix{0x204C90, "sparkle"};
    const Ptr<NamedObject> part = named_object_find_part(actor, shot_suffix);
    // The type is tested because fire treats the frame as an EffectLauncher; a part of another
    // kind with the same name counts as none.
    return part && part->frame && part->frame->type == *effect_launcher_node_type ? part : nullptr;
}

/// Which name belongs to which move only the game's own code tells, but for three of them.
void load_models(Ptr<ActorRecord> actor, Crab& crab) {
    // The table holds references to the fields of the crab, so the assignment in the loop stores
    // each model in the crab itself.
    const struct {
        Ptr<MultiPartModel>& model;
        Ptr<char> name;
    } models[] = {
        {crab.walk_model, walk_suffix},
        {crab.idle_model, Text{0x204E3C, "c1"}},
        {crab.fidget_model, Text{0x204E34, "c2"}},
        {crab.hit_model, Text{0x204E30, "c4"}},
        {crab.tumble_model, Text{0x204E28, "c5"}},
        {crab.second_hit_model, Text{0x204E10, "c7"}},
        {crab.landing_model, Text{0x204E08, "c8"}},
        {crab.spare_model, Text{0x204DDC, "c13"}},
        {crab.recover_model, recover_suffix},
        {crab.chase_model, run_suffix},
        {crab.aim_model, Text{0x204DFC, "c10"}},
        {crab.aim_wait_model, Text{0x204DF4, "c11"}},
        {crab.shoot_model, Text{0x204DE8, "c12"}},
    };
    for (const auto& [model, name] : models) {
        model = multi_part_model_create_for_object(actor, name);
    }
}

void create(Ptr<ActorRecord> actor) {
    constexpr s32 window_size = 25;                    // cells
    constexpr Text crab_volume_name{0x204DCC, "eye"};  // its half sizes are probably the ranges of crab awareness
    constexpr Text special_crab_name{0x204DC0, "great crab"};  // begins in another state than the others
    const auto crab = heap_new<Crab>();
    // Stored before the test, so that after a failed allocation the controller is null, which
    // crab_update_unhooked and crab_release both check.
    actor->controller = crab;
    if (!crab) {
        return;
    }
    load_models(actor, *crab);
    if (const Ptr<char> name = named_object_text(actor, linked_grid_property)) {
        crab->grid = nav_grid_find(name);
    }
    *crab_bite_damage = named_object_number(actor, damage_property, 0);
    crab->walker = walker_table_add(*level_walkers, window_size, crab->grid, actor);
    // The crab can be left without a walker; it then stays where it is, because the update returns
    // early.
    if (crab->walker) {
        crab->walker->checks = WalkerRecord::stops_at_hero | WalkerRecord::stops_at_actors;
    }
    crab->volume = named_object_find_volume(actor, crab_volume_name);
    if (crab->volume) {
        // The half sizes of a volume serve as ranges: x to the sides, y for hearing and z to the
        // front.
        const Vec3& ranges = crab->volume->half_extents;
        crab->awareness.side_range = ranges.x;
        crab->awareness.hearing_range = ranges.y;
        crab->awareness.front_range = ranges.z;
    }
    const Mat4& world = scene_frame_world(actor->frame);
    crab->position = world.translation();
    crab->heading = heading_of(world.axis(2));
    crab->up = {0, 1, 0};
    // Marks that there is no obstacle yet; 0 would be a valid index for place.
    crab->obstacle_index = -1;
    crab->shot_object = find_shot(actor);
    if (text_equals(actor->name, special_crab_name)) {
        crab->state = Crab::following_curve;  // it comes to its grid from outside
    }
}
GUEST_SUBSTITUTE(sub_00066240, create);

void start_throw(Ptr<ActorRecord>, Ptr<Crab> crab, const CrabThrowTarget& target, u32 variant) {
    constexpr f32 speed = 800;
    constexpr u8 steers = 1, flies_on = 2;
    constexpr Number gravity{0x204E58, 800};
    const Vec3 way = target.place - crab->position;
    // The flat direction and the upward one have equal length, so the launch is at 45 degrees: of
    // the speed of 800 about 566 goes forward and 566 upward. Variant 1 also gets the flag to fly
    // on, which fits fly, where that variant does not end with its arc.
    const GuestLocal<ArcLaunch> launch;
    *launch = {.flags = static_cast<u8>(variant == 1 ? steers | flies_on : steers),
               .start = crab->position,
               .velocity = normalised(normalised(Vec3{way.x, 0, way.z}) + Vec3{0, 1, 0}) * speed,
               .end_height = target.place.y,
               .gravity = gravity,
               .target = target.place};
    arc_motion_start(crab->data<ArcMotion>(), *launch);
}
GUEST_SUBSTITUTE(sub_00066670, start_throw);

}  // namespace

}  // namespace title
