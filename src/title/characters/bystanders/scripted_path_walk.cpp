// Guides who go ahead of the hero: they run when he is close, and stop and wait for him when he falls behind.
#include "title/characters/bystanders/scripted_path_walk.h"

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_spatial_queries.h"
#include "title/actors/actor_transform.h"
#include "title/actors/character_model.h"
#include "title/actors/hero_bearing.h"
#include "title/actors/standing_animation.h"
#include "title/characters/action_steps.h"
#include "title/characters/path_join.h"
#include "title/maths/curve_path.h"
#include "title/maths/planar_maths.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/special_levels/moving_platforms.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"

namespace title {

namespace {

using Data = ScriptedPathWalkData;

// Moves a character along its path with one state step a frame, and lets the distance to the hero
// decide whether it walks, runs or stands. It sleeps until it is placed, waits for the script's
// signal, joins the path and then walks, with stops from which it turns to the hero and resumes,
// until it arrives. A moving platform can interrupt this, and the state from before is kept for
// afterwards. The steps share the action record and its data, which scripted_path_walk_enter must
// have set up. They change position and heading there, and place carries both over to the scene
// frame after the step.
f32 walk_speed(const ActionRecord& action) {
    return action_speed(action.walk_speed);
}

}  // namespace

GUEST_FUNCTION(sub_000ACC50, scripted_path_walk_enter);
void scripted_path_walk_enter(Ptr<ActorRecord>, Ptr<ActionRecord> action) {
    Data& data = action->data<Data>();
    action->state = ActionState::walk_asleep;
    // The speed also tells the gait: later steps compare it with the walk speed to find out
    // whether the character walks or runs.
    data.speed = walk_speed(*action);
    data.start_point = -1;
    // At 0 the walker may stop for a lost hero as soon as its path parameter is above 0; a greater
    // value keeps it going up to that point of the path.
    data.stop_parameter = 0;
    data.unknown_148 = 0;
    data.may_go = false;
}

namespace {

/// A character in one frame of its walk.
struct Walk {
    Ptr<ActorRecord> character;
    Ptr<ActionRecord> record;
    Vec3 hero;  // where he stands

    // The record is held by pointer, so a step that gets a const Walk can still change the state,
    // position and data through this and data().
    ActionRecord& action() const { return *record; }
    Data& data() const { return record->data<Data>(); }
    f64 hero_distance_squared() const { return distance_squared(record->position, hero); }
    bool meets_hero() const { return path_join_meets_hero(character, *record); }
    Ptr<MultiPartModel> shown() const { return character->models.last_played; }
    Ptr<MultiPartModel> model(CharacterModel which) const { return character_model(*record, which).model; }
    void play(CharacterModel which, f32 fade, PlayMode mode = PlayMode::loop) const {
        action_play(*record, which, mode, fade);
    }
    // True when a standing animation could be started. The walking steps stop only on true, so
    // that no character halts while its walking animation goes on.
    bool start_standing() const { return standing_animation_start(character, record, 0); }
};

// Ends the walk. No step is listed for walk_at_end and the platform test passes over it, so from
// here on the update only places the character.
void arrive(const Walk& walk, f32 fade) {
    walk.play(CharacterModel::stand, fade);
    walk.action().state = ActionState::walk_at_end;
    character_model_release_body(walk.character, *walk.record);
}

/// How long the character stands before it looks for something else to do.
void begin_standing(const Walk& walk) {
    constexpr Number seconds{0x1FAC6C, 10};
    action_begin_wait(walk.action(), seconds);
}

// Begins the wait that pass_time renews and sets stop_end, which stand compares with pause_time
// before it lets the character go on.
void stop(const Walk& walk, f32 stop_end) {
    begin_standing(walk);
    walk.data().stop_end = stop_end;
    walk.action().state = ActionState::walk_stopped;
}

// ---- What it does in its states ----

void sleep(const Walk& walk) {
    if (walk.character->flags & NamedObject::placed) {
        walk.play(CharacterModel::stand, 0.1f);
        walk.action().state = ActionState::walk_ready;
        // scripted_path_walk_enter leaves both flags alone, so they get their first values here,
        // before any step reads them. What was set in them while the character slept is lost.
        walk.data().hero_counts_as_near = walk.data().is_held = false;
    }
}

void wait_for_signal(const Walk& walk) {
    if (walk.data().may_go) {
        walk.action().state = ActionState::walk_start;
    }
}

// Undoes what join does when the hero is in the way: once he is not, and the script does not hold
// the character, it walks towards the path again.
void watch(const Walk& walk) {
    if (!walk.data().is_held && !walk.meets_hero()) {
        walk.play(CharacterModel::walk, 0.1f);
        walk.action().state = ActionState::walk_joining;
    }
}

void set_off(const Walk& walk) {
    ActionRecord& action = walk.action();
    Data& data = walk.data();
    const f32 radius = path_join_start(walk.character, action, data.start_point, action.turn_radius);
    // Without a path, or with an empty one, the state stays walk_start, so the whole step is tried
    // again in the next frame.
    if (!action.path || action.path->point_count == 0) {
        return;
    }
    data.asked_radius = radius;
    // Read anew, since the property can have changed since the action was entered and the gait
    // tests need the two to be equal.
    data.speed = walk_speed(action);
    action_begin_pause(action);
    walk.play(CharacterModel::walk, 0.1f);
    action.state = ActionState::walk_joining;
    watch(walk);
}

void join(const Walk& walk) {
    ActionRecord& action = walk.action();
    // The hold and the hero are tested before the step towards the path, so a blocked character
    // does not move in this frame.
    if (walk.data().is_held || walk.meets_hero()) {
        walk.play(CharacterModel::stand, 0.1f);
        action.state = ActionState::walk_watching;
    } else if (path_join_step(action)) {
        action.state = ActionState::walking;
        action_begin_pause(action);
        // The present time means no delay: walk_on may choose a gait as soon as the clock has
        // moved on. After a stop, resume sets half a second instead.
        walk.data().gait_time = *game_clock;
    }
}

/// It hurries while the hero is close behind.
void choose_gait(const Walk& walk) {
    // Both are squares, to be compared with hero_distance_squared without a root: 500 and 100
    // units.
    constexpr Number near_squared{0x205B40, 250000}, far_squared{0x1FBE6C, 10000};
    const ActionRecord& action = walk.action();
    Data& data = walk.data();
    // The gait is not stored but read from the speed. The equality is exact because the speed was
    // copied from the same property; a run speed equal to the walk speed would count as walking.
    const bool walks = data.speed == walk_speed(action);
    const f64 apart = walk.hero_distance_squared();
    if (walks && apart < near_squared) {
        data.speed = action_speed(action.run_speed);
        walk.play(CharacterModel::run, 0.1f);
    } else if (!walks && apart > far_squared) {
        data.speed = walk_speed(action);
        walk.play(CharacterModel::walk, 0.2f);
    }
}

void walk_on(const Walk& walk) {
    constexpr f32 least_stop = 0.5f;  // seconds
    // Squared distance of the hero beyond which a walker stops.
    constexpr Number wait_distance_squared{0x206FD8, 90000};
    ActionRecord& action = walk.action();
    Data& data = walk.data();
    if (!action.path) {
        return arrive(walk, 0.1f);  // the path has gone with its level
    }
    if (action.restarts_walk) {
        const bool walks = data.speed == walk_speed(action);
        // The speed picks the model, but the rate is that of the walk slot for both gaits.
        const CharacterModelSlot shown{.model = walk.model(walks ? CharacterModel::walk : CharacterModel::run),
                                       .rate = character_model(action, CharacterModel::walk).rate};
        character_model_play(shown, PlayMode::loop, 0);
        action.restarts_walk = false;
    }
    action.pause_time += *frame_duration;
    // The standing animation is tried only when there is a reason to stop. If none can be started,
    // the character walks on in this frame.
    if ((data.is_held || walk.meets_hero()) && walk.start_standing()) {
        return stop(walk, *game_clock + least_stop);
    }
    // Chosen before the advance, so that a new speed already counts for this frame's step.
    if (*game_clock > data.gait_time) {
        choose_gait(walk);
    }

    Vec3 place{}, direction{};
    // The new place goes into the position only further down, after the test for a lost hero. A
    // walker that stops there does not take this step.
    path_join_advance(action, data.speed, place, direction);
    // 90000 is 300 squared. With the hero 310 units away the square is 96100 and the walker may
    // stop; at 290 it is 84100 and it goes on.
    const bool lost_hero = walk.hero_distance_squared() > wait_distance_squared;
    if (data.path_parameter > data.stop_parameter && lost_hero && walk.start_standing()) {
        data.stop_heading = action.heading;
        return stop(walk, *game_clock + least_stop);
    }
    action.heading = heading_of(direction);
    // Only x and z come from the path. The height is left to place, which hands the position to
    // actor_ground_align.
    action.position.x = place.x;
    action.position.z = place.z;
    if (data.path_parameter > static_cast<f32>(action.path->point_count) ||
        path_join_is_at_end(walk.character, action)) {
        arrive(walk, 0.1f);
    }
}

void resume(const Walk& walk) {
    constexpr f32 gait_time = 0.5f;  // seconds
    // The speed has to fit the walking animation started below, or choose_gait would take a
    // character that had run before its stop for a runner.
    walk.data().speed = walk_speed(walk.action());
    // For half a second choose_gait is not called, so the character sets off at a walk even with
    // the hero close by.
    walk.data().gait_time = *game_clock + gait_time;
    walk.play(CharacterModel::walk, 0.1f);
    walk.action().state = ActionState::walking;
    character_model_release_body(walk.character, *walk.record);
}

constexpr Ptr<const f64> negative_facing_tolerance{0x206FD0};

// Turns by at most 0.9 radians a frame. With heading 0 and the hero at 2, the heading becomes 0.9,
// then 1.8, and then 2 outright because only 0.2 is left. The state changes to walk_resuming only
// in a frame that begins within the tolerance.
void turn_to_hero(const Walk& walk) {
    constexpr Ptr<const f64> facing_tolerance{0x204F28};
    constexpr Number step{0x201130, 0.9}, negative_step{0x205474, -0.9};
    ActionRecord& action = walk.action();
    Data& data = walk.data();
    data.hero_heading = static_cast<f32>(hero_bearing_heading(walk.character));
    const f64 left = planar_angle_difference(action.heading, data.hero_heading);
    if (left > *negative_facing_tolerance && left < *facing_tolerance) {
        action.heading = data.hero_heading;
        action.state = ActionState::walk_resuming;
    } else if (left > step) {
        action.heading += step;
    } else if (left < negative_step) {
        action.heading -= step;
    } else {
        action.heading = data.hero_heading;  // with stop_heading it might never face him
    }
}

/// Turns to the side on which the hero stands; false when he stands before or behind the character.
bool turn_to_side(const Walk& walk) {
    constexpr Number other_side_cosine{0x2058FC, -0.6};
    constexpr f32 rate = 30;
    constexpr Number side_turn_cosine{0x206E88, 0.6};  // above it the hero stands to one side of a stopped walker
    const Vec3 to_hero = normalised(hero_position() - walk.action().position);
    // The first axis of the frame points to one side of the character. A cosine of 0.6 is about 53
    // degrees, so the hero must be within that angle of the axis, or of its opposite, to count as
    // beside it. His height is part of the direction, so standing far above or below brings the
    // cosine nearer to 0.
    const f64 cosine = dot(to_hero, scene_frame_world(walk.character->frame).axis(0));
    const bool is_on_side = cosine > side_turn_cosine;
    if (!is_on_side && !(cosine < other_side_cosine)) {
        return false;
    }
    const CharacterModel model = is_on_side ? CharacterModel::turn_1 : CharacterModel::turn_2;
    character_model_play(character_model(walk.action(), model), PlayMode::once, 0, rate);
    character_model_release_body(walk.character, *walk.record);
    walk.action().state = is_on_side ? ActionState::walk_side_turn : ActionState::walk_other_side_turn;
    return true;
}

/// Passes the time with idle animations. False when it has begun to stand.
bool pass_time(const Walk& walk) {
    if (walk.action().pause_time > walk.action().pause_end) {
        begin_standing(walk);
    }
    const Ptr<MultiPartModel> stand = walk.model(CharacterModel::stand);
    // While an animation runs nothing new is begun, but the answer is true, so stand may still
    // turn the character to one side.
    if (walk.shown() && multi_part_model_is_playing(walk.shown())) {
        return true;
    }
    // Kept from before the calls below, which can change the model shown. In the frame that brings
    // back the standing model the answer is therefore false, and stand does not try a side turn.
    const bool stands = walk.shown() == stand;
    if (!stands) {
        // Played once and not in a loop, so that it ends and the next call can start another
        // standing animation.
        walk.play(CharacterModel::stand, 0, PlayMode::once);
    } else if (walk.start_standing()) {
        begin_standing(walk);
    }
    // Asked again, since either branch above may have put another model on show.
    if (walk.shown() == stand) {
        character_model_attach_variant(walk.character, walk.record);
    }
    return stands;
}

void stand(const Walk& walk) {
    // Both are squares: about 3.2 units from the last point counts as arrived, and the hero must
    // come within about 28 units before the walk goes on.
    constexpr Number end_squared{0x1FAC6C, 10}, resume_squared{0x2063A0, 800};
    ActionRecord& action = walk.action();
    Data& data = walk.data();
    const CurvePath& path = *action.path;
    if (data.path_parameter > static_cast<f32>(path.point_count) ||
        distance_squared(action.position, path.points[path.point_count - 1].xyz()) < end_squared) {
        return arrive(walk, 0);
    }
    action.pause_time += *frame_duration;
    // The script's flag, or a place on the path before stop_parameter, makes the distance count as
    // 0, so the character goes on without the hero coming to it.
    const bool is_near = data.hero_counts_as_near || data.path_parameter < data.stop_parameter;
    const f64 apart = is_near ? 0 : walk.hero_distance_squared();
    if (!data.is_held && apart < resume_squared && !walk.meets_hero()) {
        if (action.pause_time > data.stop_end) {
            action.state = ActionState::walk_turning;
            // The flag serves for one departure; the next stop waits for the hero himself unless
            // it is set again.
            data.hero_counts_as_near = false;
        }
    } else if (pass_time(walk)) {
        turn_to_side(walk);
    }
}

void side_turn(const Walk& walk) {
    constexpr Number side_turn_step{0x206FC8, 0.03};  // radians in a frame while a turning animation plays
    ActionRecord& action = walk.action();
    // The state gives the direction: walk_side_turn lowers the heading and the other turn raises
    // it. Thirty frames make 0.9 radians, about 52 degrees.
    action.heading += action.state == ActionState::walk_side_turn ? -side_turn_step : f32{side_turn_step};
    const Ptr<MultiPartModel> shown = walk.shown();
    const bool turns =
        shown && (shown == walk.model(CharacterModel::turn_1) || shown == walk.model(CharacterModel::turn_2));
    // When a turning animation is over, turn_to_side looks again and may begin another one, even
    // to the other side. The character resumes once the hero is no longer beside it, or when some
    // other model is on show.
    if (turns && (multi_part_model_is_playing(shown) || turn_to_side(walk))) {
        return;
    }
    walk.play(CharacterModel::stand, 0.2f, PlayMode::once);
    action.state = ActionState::walk_resuming;
}

/// A moving part of the level carries the character along.
void be_held(const Walk& walk) {
    if (moving_platform_holds_character(walk.character)) {
        return;
    }
    ActionRecord& action = walk.action();
    // States without a branch below, such as walk_ready or walk_stopped, simply go on where they
    // were.
    action.state = action.state_before_hold;
    if (action.state == ActionState::walk_joining) {
        // start_hold has put the standing animation on, and join does not start the walking one
        // itself.
        walk.play(CharacterModel::walk, 0.1f);
    } else if (action.state == ActionState::walking && walk.meets_hero() && walk.start_standing()) {
        // With 0 the stop has no least length: stand adds the frame's duration to pause_time
        // before it compares the two.
        stop(walk, 0);
    } else if (action.state == ActionState::walking || action.state == ActionState::walk_resuming) {
        // The platform may have turned or moved the character relative to the hero, so it faces
        // him first and then goes on through walk_resuming.
        action.state = ActionState::walk_turning;
    }
}

void start_hold(const Walk& walk) {
    ActionRecord& action = walk.action();
    const bool turns = action.state == ActionState::walk_side_turn || action.state == ActionState::walk_other_side_turn;
    // The standing animation started below replaces the turning one, so a side turn cannot be
    // taken up again. It is kept as walk_resuming, which be_held turns into walk_turning.
    action.state_before_hold = turns ? ActionState::walk_resuming : action.state;
    action.state = ActionState::walk_held;
    walk.play(CharacterModel::stand, 0.1f);
}

constexpr StateStep<ActionState, const Walk&> steps[] = {
    {0xACE88, ActionState::walk_asleep, sleep},        {0xACED6, ActionState::walk_ready, wait_for_signal},
    {0xACEF2, ActionState::walk_start, set_off},       {0xAD27C, ActionState::walk_watching, watch},
    {0xAD2EA, ActionState::walk_joining, join},        {0xAD519, ActionState::walking, walk_on},
    {0xAD880, ActionState::walk_resuming, resume},     {0xAD8E4, ActionState::walk_turning, turn_to_hero},
    {0xAD9AB, ActionState::walk_stopped, stand},       {0xACD90, ActionState::walk_held, be_held},
    {0xADC83, ActionState::walk_side_turn, side_turn},
};

// Runs in every frame, also at the end of the path and in states without a step. The matrix is
// built and fitted to the ground first, and the frame is moved once with the result.
void place(const Walk& walk) {
    constexpr f32 greatest_step = 7.5f;  // by which its height changes in a frame
    ActionRecord& action = walk.action();
    const Vec3& centre = walk.character->volume.centre;
    Mat4 world = identity;
    actor_transform_build(world, {centre.x, 0, centre.z}, action.position, action.heading, nullptr);
    actor_ground_align(walk.character, world, action.position, action.lift, nullptr, greatest_step, 0);
    scene_frame_move(walk.character->frame, world);
}

}  // namespace

GUEST_FUNCTION(sub_000ACC90, scripted_path_walk_update);
void scripted_path_walk_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    constexpr Array<const u32, 12> walk_state_entries{0xADE1C};
    Walk walk{character, action, {}};
    // Fetched once, so that the distance tests of this frame all use the same point.
    hero_bearing_point(walk.hero);
    // Tested before the step, so be_held already runs in the frame in which the hold begins. A
    // held character is left out because start_hold would store walk_held as the state to go back
    // to, and one at the end stays there.
    if (action->state != ActionState::walk_held && action->state != ActionState::walk_at_end &&
        moving_platform_holds_character(character)) {
        start_hold(walk);
    }
    const u32 state = static_cast<u32>(action->state - ActionState::walk_asleep);
    if (const auto* step = find_case(steps, walk_state_entries, state)) {
        step->take(walk);
    }
    // Comes after the step so that the position and heading it has just set show in this frame.
    place(walk);
}

}  // namespace title
