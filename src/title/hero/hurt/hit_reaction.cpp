// Plays the reaction to a hit: thrown back, shocked or merely shaken.
#include "title/hero/hurt/hit_reaction.h"

#include <algorithm>

#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/collision/collision_geometry.h"
#include "title/effects/commanded_effect.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/hero/walking/animated_moves.h"
#include "title/hero/walking/movement_step.h"
#include "title/maths/matrix.h"
#include "title/maths/scalar_math.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model_control.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/spells/beam_effects.h"
#include "title/spells/effect_spawn.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"
#include "title/system/player_progress.h"

namespace title {

namespace {

using Hero = Ptr<ActorRecord>;
using Hit = HeroHitState;

// Throw, shock and plain hit share this phase, which moves on only when the running animation has
// ended. A plain hit never reaches collapses.
enum Phase : u8 { reels = 0, gets_up = 1, collapses = 2 };

/// When he has come to rest he gets up, or falls for good without health.
void get_up_or_collapse(Hero hero, Hit& hit) {
    constexpr f32 safe_time = 2;  // seconds
    // The exact comparison works because hero_health_update clamps the health to 0 and never
    // leaves it below.
    if (player_progress->health != 0) {
        hero_play(HeroModel::getting_up, PlayMode::once);
        actor_hold_start(hero->message, safe_time, 1, 0);
        hit.phase = gets_up;
    } else {
        hero_play(HeroModel::collapsing_from_hit, PlayMode::once);
        hit.phase = collapses;
    }
}

// Called only when no animation is running: the first call starts getting up, the next one returns
// him to his feet. Health is not looked at on this path.
void shake(HeroController& controller, Hit& hit) {
    constexpr f64 rate = 24;
    if (hit.phase == reels) {
        hero_play_at(HeroModel::getting_up, PlayMode::once, rate);
        hit.phase = gets_up;
    } else if (hit.phase == gets_up) {
        controller.state = HeroState::start_on_foot;
    }
}

/// The ground below the flight may move on meanwhile, and takes him along.
void follow_ground(Hit& hit, Mat4& place) {
    if (!hit.ground_frame) {
        return;
    }
    // The pose is first expressed relative to where the ground was at the start, then carried to
    // where it is now. With the ground moved from x 10 to 12, a place at x 15 is 5 from the ground
    // and becomes 17.
    hit.pose_on_ground = place * rigid_inverse(hit.ground_start);
    place = hit.pose_on_ground * scene_frame_world(hit.ground_frame);
    *hero_support = hit.ground_frame;
    *hero_support_placement = Ptr<Mat4>::of(hit.pose_on_ground);
}

// Computes the whole flight anew from start_pose for the present time, which stops at 1. Nothing
// accumulates between frames, so the shift of moving ground is applied once and not added up.
void fly_back(Hero hero, Hit& hit) {
    const f32 time = hit.throw_time = std::min<f32>(hit.throw_time + *frame_duration, 1);
    const f32 eased = std::min(2 * time, 1.0f);

    Mat4 place = hit.start_pose;
    // Distance under constant acceleration: speed times time plus half the acceleration times time
    // squared.
    const f64 way = (f64{hit.throw_acceleration} * time * 0.5 + hit.throw_speed) * time;
    place.translation() += hit.throw_direction * static_cast<f32>(way);
    // This replaces whatever height the throw direction added. The landing height is reached at
    // time 0.5: from 100 to 60, time 0.25 gives 80.
    place.translation().y = hit.start_height + (hit.landing_height - hit.start_height) * eased;

    // The turn grows by 2 per unit of time in either direction until turn_angle is reached. An
    // angle of 0.6 is complete at time 0.3, while -3 gets no further than -2.
    const f32 angle = hit.turn_angle > 0 ? std::min(hit.turn_angle, 2 * time) : std::max(hit.turn_angle, -2 * time);
    const Vec3& axis = hit.turn_axis;
    collision_geometry_turn_matrix(place, {axis.x, axis.y, axis.z, angle}, nullptr);
    follow_ground(hit, place);
    scene_frame_move(hero->frame, place);
}

void update_throw(Hero hero, HeroController& controller, Hit& hit) {
    // A throw_time of -0.5 or less turns the flight off. Since only fly_back advances the time
    // here, it stays off and just the animations play.
    if (hit.phase == reels && hit.throw_time > -0.5f) {
        fly_back(hero, hit);
    }
    if (actor_is_animated(hero)) {
        return;
    }
    switch (hit.phase) {
        case reels:
            get_up_or_collapse(hero, hit);
            break;
        case gets_up:
            controller.state = HeroState::start_on_foot;
            break;
        // The state changes only after the collapsing animation has ended, unlike after a shock.
        case collapses:
            controller.state = HeroState::collapsing;
            break;
    }
}

constexpr Ptr<b8> shock_shows_beam{0x338AE8};                  // a shock starts its effect on the hero
constexpr Ptr<Ptr<ActorRecord>> shock_caster{held<0x33E0B4>};  // from whom the beam of a shock comes

void start_beam(Hero hero, const HeroController& controller) {
    if (*shock_shows_beam && controller.shock_effect) {
        effect_spawn_set_aiming_entity(hero);
        beam_effect_set_caster(*shock_caster);
        effect_object_launch_with_strength(controller.shock_effect, nullptr, 1);
    }
}

/// He is pushed on by as much as the curve rises, slowly at its top.
void push_on(Hero hero, Hit& hit) {
    constexpr Number slow_until{0x1FAC6C, 10}, slower{0x1FAC38, 0.1};
    constexpr Number slowest{0x1FB5F4, 0.25}, faster{0x1FABE4, 0.2};
    constexpr Number usual_rate{0x1FABB4, 15};
    constexpr f64 slow_from = 6, slow_push = 3;

    const f64 height = hero_hit_reaction_sample_height(hero), frame = actor_animation_frame(hero);
    // Only the change since the last call moves him, so a falling curve gives a negative push and
    // draws him back. A rise from 12 to 15 pushes by 3, or by 9 within the slow frames.
    f64 push = height - hit.curve_height;
    hit.curve_height = static_cast<f32>(height);
    if (frame >= slow_from && frame <= slow_until) {
        // The factor changes per call, not by elapsed time: from 1 it takes eight calls to reach
        // 0.25, a rate of 3.75, and four calls to return to 1.
        hit.playback_factor = static_cast<f32>(std::max(hit.playback_factor - slower, f64{slowest}));
        push *= slow_push;
    } else {
        hit.playback_factor = static_cast<f32>(std::min(hit.playback_factor + faster, 1.0));
    }
    multi_part_model_set_rate(hero->models.last_played, static_cast<f32>(hit.playback_factor * usual_rate));

    Mat4 place = scene_frame_world(hero->frame);
    const Mat4 upright = place;
    CharacterMoveRecord move = hero_move_request(hero, hit.hit_direction * static_cast<f32>(push));
    movement_step_run(hero, place, move);
    // The step may alter the whole matrix; putting the earlier rotation back lets it change only
    // his position.
    mat4_copy_rotation(place, upright);
    scene_frame_move(hero->frame, place);
}

void update_shock(Hero hero, HeroController& controller, Hit& hit) {
    if (hit.phase == reels) {
        push_on(hero, hit);
    }
    if (actor_is_animated(hero)) {
        return;
    }
    if (hit.phase == gets_up) {
        controller.state = HeroState::start_on_foot;
        return;
    }
    get_up_or_collapse(hero, hit);
    // The state changes in the same call that starts the collapse, so this routine does not wait
    // for that animation.
    if (hit.phase == collapses) {
        controller.state = HeroState::collapsing;
    }
}

/// He waits on moving ground.
void wait_on_ground(Hero hero, HeroController& controller, Hit& hit) {
    // The stored pose is used as it stands; only the flight recomputes it.
    if (hit.ground_frame) {
        *hero_support = hit.ground_frame;
        *hero_support_placement = Ptr<Mat4>::of(hit.pose_on_ground);
    }
    if (!actor_is_animated(hero)) {
        controller.state = HeroState::start_on_foot;
    }
}

}  // namespace

// Steps the reaction by its kind until one of the helpers sets another hero state. The scratch
// memory holds other records in other states, such as carrying or pushing, so it must contain a
// HeroHitState here.
GUEST_FUNCTION(sub_00089A00, hero_hit_reaction_update);
void hero_hit_reaction_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    auto& hit = controller->scratch<HeroHitState>();
    switch (hit.kind) {
        case Hit::thrown_back:
            update_throw(hero, *controller, hit);
            break;
        case Hit::waiting:
            wait_on_ground(hero, *controller, hit);
            break;
        case Hit::shocked:
            start_beam(hero, *controller);
            // Changing the kind makes the beam start once, and falling through lets the push begin
            // in the same frame.
            hit.kind = Hit::pushed_by_shock;
            [[fallthrough]];
        case Hit::pushed_by_shock:
            update_shock(hero, *controller, hit);
            break;
        case Hit::plain:
            if (!actor_is_animated(hero)) {
                shake(*controller, hit);
            }
            break;
    }
}

constexpr Array<const f32, 60> shock_heights{0x214E18};  // height of a shocked hero by animation frame

// Interpolates linearly between the two nearest values: frame 6.25 gives value 6 plus a quarter of
// the step to value 7. From frame 59 on, the last value holds, as there is no next one to read.
GUEST_FUNCTION(sub_00089920, hero_hit_reaction_sample_height);
f64 hero_hit_reaction_sample_height(Ptr<ActorRecord> hero) {
    constexpr Number count{0x1FAC54, 60};  // of the curve's values
    const f64 frame = actor_animation_frame(hero);
    // The lower bound of 0 keeps the limits of the clamp in order even with a count of 0.
    const s32 last = std::max(static_cast<s32>(count) - 1, 0);
    const s32 index = std::clamp(math_floor_to_int(static_cast<f32>(frame)), 0, last), next = index + 1;
    const f64 height = shock_heights[index];
    return next < count ? height + (frame - index) * (shock_heights[next] - height) : height;
}

}  // namespace title
