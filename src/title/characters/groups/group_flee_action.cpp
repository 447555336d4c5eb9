// Shy members of a group: they idle until the hero comes near, and run away from him over the walk grid.
#include "title/characters/groups/group_flee_action.h"

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/character_step.h"
#include "title/actors/hero_awareness.h"
#include "title/actors/hero_bearing.h"
#include "title/actors/standing_animation.h"
#include "title/characters/action_steps.h"
#include "title/models/animation/anim_play_record.h"
#include "title/navigation/walker_record.h"
#include "title/scene/scene_frame.h"
#include "title/system/case_table.h"

namespace title {

// Drives a shy character through waiting, idling, flight and defeat. Entering sets the first state
// and the position and joins the grid. Each update then gathers how the hero stands to the
// character, takes the one step that belongs to the state, and closes the frame. The steps pass
// control on by writing action.state, which the next update reads. Flight ends in group_start,
// from which the waiting begins again, whereas defeat leads on to group_over, where nothing more
// happens.
GUEST_FUNCTION(sub_000AEA80, group_flee_action_enter);
void group_flee_action_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    action->state = ActionState::group_start;
    action->position = actor_foot(character);
    action_join_grid(character, *action);
}

namespace {

using Frame = ActionFrame;

/// Sets off when the hero is near, nobody stands in the way, and there is somewhere to go.
bool is_startled(const Frame& frame) {
    // The order matters: looking for a way to run comes last and is done just when the first two
    // tests hold.
    return action_notices_hero(frame) && action_has_room(frame.character, *frame.action, frame.action->position) &&
           action_run_away(frame);
}

void start(const Frame& frame) {
    action_play(*frame.action, CharacterModel::stand, PlayMode::loop);
    frame.action->state = ActionState::group_waiting;
    action_begin_pause(*frame.action);
    action_halt(*frame.action);
}

void wait(const Frame& frame) {
    ActionRecord& action = *frame.action;
    if (is_startled(frame)) {
        // Keeps the state for the next frame; start_flight then looks for a way once more before
        // the run is played.
        action.state = ActionState::group_flee_start;
    } else if (action_pause_is_over(action)) {
        // When no standing animation starts, the character stays in the waiting state and tries
        // again later.
        if (standing_animation_start(frame.character, frame.action, static_cast<u8>(frame.noticed))) {
            action.state = ActionState::group_idling;
        } else {
            action.pause_time = 0;
        }
    }
}

void idle(const Frame& frame) {
    if (!actor_is_animated(frame.character)) {
        frame.action->state = ActionState::group_start;
        character_model_attach_variant(frame.character, frame.action);
    }
    // Tested after the end of the animation, so a fright in that same frame wins over the return
    // to group_start.
    if (is_startled(frame)) {
        frame.action->state = ActionState::group_flee_start;
    }
}

void start_flight(const Frame& frame) {
    // The turn and the recovery lead here without having looked for a way, so the search can fail.
    // The character then goes back to standing.
    if (action_run_away(frame)) {
        action_play(*frame.action, CharacterModel::run, PlayMode::loop);
        frame.action->state = ActionState::group_fleeing;
    } else {
        frame.action->state = ActionState::group_start;
    }
}

void flee(const Frame& frame) {
    ActionRecord& action = *frame.action;
    switch (character_step_walker(frame.character, frame.action, action.walker, 0)) {
        case WalkerRecord::out_of_time:
        case WalkerRecord::arrived:
            // At the end of one way it runs straight on along another while one is found. The
            // running animation is not started again.
            if (!action_run_away(frame)) {
                action.state = ActionState::group_start;
            }
            break;
        case WalkerRecord::blocked:
            action_turn_away(action, true);
            break;
    }
}

void turn(const Frame& frame) {
    ActionRecord& action = *frame.action;
    if (action_turn_on_spot(action)) {
        // The flag after_turn tells whether the turn came during a flight, which then goes on, or
        // while it stood.
        action.state = action.after_turn ? ActionState::group_flee_start : ActionState::group_start;
    }
}

void get_up(const Frame& frame) {
    // Serves both the hit and the recovering state, so it is called again until action_get_up
    // reports the end. Then the character flees.
    if (action_get_up(frame, ActionState::group_recovering)) {
        action_end_reaction(frame, ActionState::group_flee_start, CharacterModel::stand, PlayMode::once);
    }
}

void fall(const Frame& frame) {
    action_play_defeat(frame.character, 1);
    // The defeat is played once, because the state changes in the same frame.
    frame.action->state = ActionState::group_vanishing;
}

void vanish(const Frame& frame) {
    action_vanish(frame, ActionState::group_over);
}

// Gives the final state a step of its own that leaves the character alone.
void nothing(const Frame&) {}

constexpr ActionStep steps[] = {
    {0xAEBB4, ActionState::group_start, start},   {0xAEC17, ActionState::group_waiting, wait},
    {0xAECD7, ActionState::group_idling, idle},   {0xAED73, ActionState::group_flee_start, start_flight},
    {0xAEE0B, ActionState::group_fleeing, flee},  {0xAEED3, ActionState::turning, turn},
    {0xAEF9B, ActionState::group_hit, get_up},    {0xAEFF0, ActionState::group_recovering, get_up},
    {0xAF047, ActionState::group_defeated, fall}, {0xAF0CD, ActionState::group_vanishing, vanish},
    {0xAF0EF, ActionState::group_over, nothing},
};

}  // namespace

GUEST_FUNCTION(sub_000AEB50, group_flee_action_update);
void group_flee_action_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    constexpr Ptr<const u32> places{0xAF1E4};
    constexpr Array<const u8, 176> places_of_states{0xAF210};
    // Taken once before the step, so that what a step tests and where it runs from rest on the
    // same view of the hero.
    const Frame frame{character, action, hero_awareness_flags(character, action->awareness, action->lunge_range),
                      hero_position()};
    // States count from group_start, which is 0 here.
    const u32 state = static_cast<u32>(action->state - ActionState::group_start);
    if (const ActionStep* const step = find_case(steps, places, places_of_states, state)) {
        step->take(frame);
    }
    // Runs even when no step was found for the state.
    action_end_frame(character, action, ActionGround::leaning);
}

}  // namespace title
