// A patrol that dashes to where it noticed the hero, and then finds its way back to its path.
#include "title/characters/patrols/dash_patrol.h"

#include <algorithm>

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/character_step.h"
#include "title/actors/hero_bearing.h"
#include "title/characters/action_steps.h"
#include "title/characters/path_walk_steps.h"
#include "title/models/animation/anim_play_record.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_record.h"
#include "title/scene/scene_frame.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"

namespace title {

// Each update builds a frame with the hero's current position, takes the one step that fits the
// action's state, and ends the frame. The steps hand over to each other by setting that state,
// mostly for the next frame. Walking stores where the dash begins and ends, the dash moves between
// those two points, and the return brings the patrol back to its path by walker or by curve. A
// stun ends in the same return, while a hit leads through falling to vanishing.
GUEST_FUNCTION(sub_000B0F90, dash_patrol_enter);
void dash_patrol_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    action->state = ActionState::dash_start;
    const s32 nearest = action_nearest_path_point(*action, scene_frame_world(character->frame).translation());
    // A negative result would put the parameter before the path's first point, so it becomes 0: -1
    // gives 0.0, while 3 gives 3.0.
    action->data<DashPatrolData>().path_parameter = static_cast<f32>(std::max(nearest, 0));
    action_join_grid(character, *action);
}

namespace {

using Frame = ActionFrame;

DashPatrolData& data_of(const Frame& frame) {
    return frame.action->data<DashPatrolData>();
}

void walk(const Frame& frame) {
    ActionRecord& action = *frame.action;
    DashPatrolData& data = data_of(frame);
    // The walker is tested first because its grid is read through it. The pause must be exceeded,
    // so at exactly pause_end the patrol still ignores the hero.
    if (action.walker && nav_grid_is_open(action.walker->window.grid, frame.hero) &&
        action.pause_time > action.pause_end) {
        // Both ends are fixed here. The hero may move on during the turn and the dash, but the
        // patrol still heads for this place.
        data.dash_start = action.position;
        data.dash_end = frame.hero;
        data.hero_heading = static_cast<f32>(hero_bearing_heading(frame.character));
        action.state = ActionState::dash_turning;
        action_play(action, CharacterModel::notice, PlayMode::once);
    }
    action.pause_time += *frame_duration;
    // This also runs in the frame in which the hero is noticed, so the position can move on after
    // dash_start was stored; start_dash sets it back. The height is taken after the move, to be
    // the goal of a later climb.
    action_follow_path(frame, data);
    data.path_height = action.position.y;
}

void start(const Frame& frame) {
    data_of(frame).path_height = frame.action->position.y;
    action_play(*frame.action, CharacterModel::walk, PlayMode::loop);
    frame.action->state = ActionState::dash_walking;
    action_begin_wait(*frame.action, 3);
    walk(frame);
}

void turn(const Frame& frame) {
    constexpr Number turn_step{0x1FAC38, 0.1}, negative_turn_step{0x205070, -0.1};
    action_turn(*frame.action, data_of(frame).hero_heading, turn_step, negative_turn_step);
    // The end of the notice animation ends the turn, whether or not the heading has been reached.
    // It is played once; a looping one would keep the patrol turning.
    if (!actor_is_animated(frame.character)) {
        frame.action->state = ActionState::dash_run_start;
    }
}

void start_dash(const Frame& frame) {
    action_play(*frame.action, CharacterModel::strike, PlayMode::loop);
    frame.action->state = ActionState::dash_running;
    data_of(frame).dash_progress = 0;
    frame.action->position = data_of(frame).dash_start;
}

void dash(const Frame& frame) {
    constexpr Number step{0x1FABBC, 0.05};
    DashPatrolData& data = data_of(frame);
    // The position is set before the progress grows, so the first frame stays at dash_start. Over
    // a distance of 200, the next frames stand at 10 and 20. The step counts frames, not seconds:
    // a dash takes about twenty of them.
    frame.action->position = data.dash_start + (data.dash_end - data.dash_start) * data.dash_progress;
    data.dash_progress = static_cast<f32>(data.dash_progress + step);
    if (data.dash_progress >= 1) {
        frame.action->state = ActionState::dash_return_start;
    }
}

void start_return(const Frame& frame) {
    // walk tests this wait, so that a patrol just back on its path does not dash again at once.
    action_begin_wait(*frame.action, 3);
    action_return_to_path(frame, data_of(frame), ActionState::dash_returning, ActionState::dash_rejoining);
}

void return_to_path(const Frame& frame) {
    constexpr Number climb{0x1FAC6C, 10};  // in a frame
    ActionRecord& action = *frame.action;
    DashPatrolData& data = data_of(frame);
    f32& height = action.position.y;
    // Only a patrol below its path is moved, by at most 10 a frame and never past the goal. With
    // the path at 100 and the patrol at 85, it goes to 95 and then to 100.
    if (data.path_height > height) {
        height = static_cast<f32>(std::min<f64>(height + climb, data.path_height));
    }
    if (!actor_is_animated(frame.character)) {
        action_play(action, CharacterModel::walk, PlayMode::loop);
    }
    // Any result but arrival, a blocked way included, keeps the state and tries again in the next
    // frame.
    if (character_step_walker(frame.character, frame.action, action.walker, 0) == WalkerRecord::arrived) {
        action_resume_path(frame, data);
        action.state = ActionState::dash_walking;
    } else {
        action_extend_time(action);
    }
}

void rejoin(const Frame& frame) {
    if (action_follow_curve(frame)) {
        // The end of the curve does not resume the path directly: start_return decides anew from
        // here. With the animation stopped, return_to_path finds nothing playing and starts the
        // walk.
        character_step_stop_animation(frame.character, frame.action);
        frame.action->state = ActionState::dash_return_start;
    }
}

void start_stun(const Frame& frame) {
    action_play(*frame.action, CharacterModel::stun, PlayMode::loop, 0.1f);
    frame.action->state = ActionState::dash_stunned;
    action_begin_wait(*frame.action, 5);
}

void recover(const Frame& frame) {
    if (action_pause_is_over(*frame.action)) {
        // The patrol may have been stunned away from its path, so it goes through the return
        // instead of straight to walking.
        frame.action->state = ActionState::dash_return_start;
    }
}

void take_hit(const Frame& frame) {
    frame.action->state = ActionState::dash_defeated;
}

void fall(const Frame& frame) {
    action_fall(frame, ActionState::dash_vanishing, CharacterModel::strike);
}

void vanish(const Frame& frame) {
    action_vanish(frame, ActionState::dash_over);
}

void nothing(const Frame&) {}

constexpr ActionStep steps[] = {
    {0xB112C, ActionState::dash_start, start},
    {0xB1194, ActionState::dash_walking, walk},

    {0xB12CC, ActionState::dash_turning, turn},
    {0xB16F9, ActionState::dash_run_start, start_dash},
    {0xB1758, ActionState::dash_running, dash},

    {0xB136B, ActionState::dash_return_start, start_return},
    {0xB15D2, ActionState::dash_returning, return_to_path},
    {0xB191C, ActionState::dash_rejoining, rejoin},

    {0xB17D5, ActionState::dash_hit, take_hit},
    {0xB17E4, ActionState::dash_stun_start, start_stun},
    {0xB184B, ActionState::dash_stunned, recover},
    {0xB187F, ActionState::dash_defeated, fall},
    {0xB18FC, ActionState::dash_vanishing, vanish},
    {0xB197B, ActionState::dash_over, nothing},
};

}  // namespace

GUEST_FUNCTION(sub_000B10A0, dash_patrol_update);
void dash_patrol_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    constexpr Array<const u32, 16> places{0xB1A2C};
    const Frame frame{character, action, 0, actor_position(*hero_actor)};
    // As an unsigned number, a state below dash_start becomes a very large index instead of a
    // negative one.
    const u32 state = static_cast<u32>(action->state - ActionState::dash_start);
    if (const ActionStep* const step = find_case(steps, places, state)) {
        step->take(frame);
    }
    // This runs even when no step was found. No ground is asked for, as the steps set the height
    // themselves, in the dash and in the climb back.
    action_end_frame(character, action, ActionGround::none);
}

}  // namespace title
