// Members of a group that wander about, and run away when the hero comes near.
#include "title/characters/groups/wander_flee_action.h"

#include "guest/substitute.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/hero_awareness.h"
#include "title/actors/standing_animation.h"
#include "title/characters/action_steps.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/navigation/walker_movement.h"
#include "title/navigation/walker_record.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"

namespace title {

// Drives a character through a chain of states, with at most one step taken per frame. Each update
// gathers the hero flags, lets the step of the present state act on them, and then ends the frame;
// a state that a step sets is acted on in the next frame. The usual round is start, wait, perhaps
// an idle animation, walk, and start again, and noticing the hero breaks it off through
// is_startled. The states for a hit and a defeat come from hit_reaction_handle. Entering must come
// before the first update, since it sets the first state.
GUEST_FUNCTION(sub_000B27E0, wander_flee_action_enter);
void wander_flee_action_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    action->state = ActionState::wander_start;
    action_join_grid(character, *action);
}

namespace {

using Frame = ActionFrame;

// Without a standing model no pause is begun, and the walk follows in the next frame.
void start(const Frame& frame) {
    ActionRecord& action = *frame.action;
    action_halt(action);
    if (character_model(action, CharacterModel::stand).model) {
        action_play(action, CharacterModel::stand, PlayMode::loop);
        action_begin_pause(action);
        action.state = ActionState::wander_waiting;
    } else {
        action.state = ActionState::wander_walk_start;
    }
}

// When action_run_away returns false, state, animation and data stay as they were, so the caller
// can carry on or choose another state.
bool begin_flight(const Frame& frame) {
    if (!action_run_away(frame)) {
        return false;
    }
    frame.action->data<WanderFleeData>().is_wandering = false;
    action_play(*frame.action, CharacterModel::run, PlayMode::loop);
    frame.action->state = ActionState::wander_fleeing;
    return true;
}

// True means that the state is already wander_fleeing, so a caller must not set another one
// afterwards. A hero who is noticed while no flight can begin counts as not startling.
bool is_startled(const Frame& frame) {
    return action_notices_hero(frame) && begin_flight(frame);
}

void wait(const Frame& frame) {
    ActionRecord& action = *frame.action;
    // The hero is tested first, so that he can cut a pause short.
    if (is_startled(frame) || !action_pause_is_over(action)) {
        return;
    }
    // An even number asks for an idle animation. After an odd one, or when the animation does not
    // start, the character walks.
    const bool idles = random_u32() % 2 == 0;
    if (idles && standing_animation_start(frame.character, frame.action, static_cast<u8>(frame.noticed))) {
        action.state = ActionState::wander_idling;
    } else {
        action.state = ActionState::wander_walk_start;
    }
}

void idle(const Frame& frame) {
    if (!is_startled(frame) && !actor_is_animated(frame.character)) {
        character_model_attach_variant(frame.character, frame.action);
        frame.action->state = ActionState::wander_start;
    }
}

// If action_roam finds nothing, the state stays wander_walk_start, and the next frame halts and
// tries again.
void start_walk(const Frame& frame) {
    ActionRecord& action = *frame.action;
    action_halt(action);
    if (action_roam(frame)) {
        action_play(action, CharacterModel::walk, PlayMode::loop);
        action_begin_pause(action);
        action.data<WanderFleeData>().is_wandering = true;
        action.state = ActionState::wander_walking;
    }
}

/// Goes on for a frame; true at the end of the way.
bool has_arrived(const Frame& frame) {
    ActionRecord& action = *frame.action;
    const u32 result = walker_movement_update(action.walker, action.position, action.heading, 0);
    // Being blocked is not an arrival: the character is turned away and the result is false.
    if (result == WalkerRecord::blocked) {
        action_turn_away(action, action.state == ActionState::wander_fleeing);
    }
    return result == WalkerRecord::out_of_time || result == WalkerRecord::arrived;
}

void walk(const Frame& frame) {
    ActionRecord& action = *frame.action;
    if (is_startled(frame)) {
        return;
    }
    if (has_arrived(frame)) {
        // Going back to wander_start rather than to the next walk gives a character with a
        // standing model its pause.
        action.state = ActionState::wander_start;
    } else if (action_pause_is_over(action) &&
               standing_animation_start(frame.character, frame.action, static_cast<u8>(frame.noticed))) {
        action.state = ActionState::wander_idling;
    }
}

// Does not ask whether the hero is noticed, because a hit or a turn can lead here too. If no
// flight begins, the character wanders on.
void start_flight(const Frame& frame) {
    if (!begin_flight(frame)) {
        frame.action->state = ActionState::wander_walk_start;
    }
}

void flee(const Frame& frame) {
    // A new flight is asked for only at the end of the present way. If there is one, the state and
    // the running animation simply go on.
    if (has_arrived(frame) && !action_run_away(frame)) {
        frame.action->state = ActionState::wander_walk_start;
    }
}

void turn(const Frame& frame) {
    if (action_turn_on_spot(*frame.action)) {
        frame.action->state =
            frame.action->after_turn ? ActionState::wander_flee_start : ActionState::wander_walk_start;
    }
}

// The state holds until the hit animation has ended; only then does the character try to run.
void reel(const Frame& frame) {
    if (!actor_is_animated(frame.character)) {
        frame.action->state = ActionState::wander_flee_start;
    }
}

void fall(const Frame& frame) {
    action_fall(frame, ActionState::wander_vanishing);
}

void vanish(const Frame& frame) {
    action_vanish(frame, ActionState::wander_over);
}

// Two places lead to the same flight step, so both rows are needed to match either one.
constexpr ActionStep steps[] = {
    {0xB288D, ActionState::wander_start, start},
    {0xB28F9, ActionState::wander_waiting, wait},
    {0xB2A0F, ActionState::wander_idling, idle},
    {0xB2B79, ActionState::wander_walk_start, start_walk},
    {0xB2C37, ActionState::wander_walking, walk},
    {0xB2A86, ActionState::wander_flee_start, start_flight},
    {0xB312E, ActionState::wander_flee_start, start_flight},
    {0xB2E20, ActionState::wander_fleeing, flee},
    {0xB2F91, ActionState::turning, turn},
    {0xB3108, ActionState::wander_hit, reel},
    {0xB3048, ActionState::wander_defeated, fall},
    {0xB30DD, ActionState::wander_vanishing, vanish},
};

void update(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    constexpr Ptr<const u32> places{0xB325C};
    constexpr Array<const u8, 136> places_of_states{0xB328C};
    const Frame frame{character, action, hero_awareness_flags(character, action->awareness, 0),
                      actor_foot(*hero_actor)};
    // States count from wander_start, so wander_start itself gives 0. A lower state wraps around
    // to a huge unsigned number.
    const u32 state = static_cast<u32>(action->state - ActionState::wander_start);
    if (const ActionStep* const step = find_case(steps, places, places_of_states, state)) {
        step->take(frame);
    }
    // Runs even when no step was found for the state.
    action_end_frame(character, action, ActionGround::leaning);
}
GUEST_SUBSTITUTE(sub_000B2840, update);

}  // namespace

}  // namespace title
