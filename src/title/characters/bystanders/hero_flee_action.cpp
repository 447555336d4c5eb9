// A shy character that runs away when the hero comes near.
#include "title/characters/bystanders/hero_flee_action.h"

#include <limits>

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/character_step.h"
#include "title/actors/hero_awareness.h"
#include "title/actors/hero_bearing.h"
#include "title/actors/standing_animation.h"
#include "title/characters/action_steps.h"
#include "title/characters/hit_reaction.h"
#include "title/models/animation/anim_play_record.h"
#include "title/navigation/curve_follower.h"
#include "title/navigation/walker_path_search.h"
#include "title/navigation/walker_placement.h"
#include "title/navigation/walker_record.h"
#include "title/scene/scene_frame.h"
#include "title/system/case_table.h"

namespace title {

// Drives a character that stands and idles at its place, runs when it notices the hero, and can
// walk back home. Entering the action stores the home point and direction; after that each update
// picks one step by the action's state, and the step does its work and may choose the next state.
// A flight ends in flee_start, which begins the waiting anew. The states for returning, being hit
// and being defeated are not entered by the steps for waiting and fleeing.
GUEST_FUNCTION(sub_000B42C0, hero_flee_action_enter);
void hero_flee_action_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    action->state = ActionState::flee_start;
    // The point goes through the walker's grid, if there is a walker, before it is stored, so
    // home, position and the window's centre all get the same place.
    Vec3 place = actor_foot(character);
    if (action->walker) {
        nav_grid_settle_point(action->walker->window.grid, place);
    }
    HeroFleeData& data = action->data<HeroFleeData>();
    data.home = action->position = place;
    data.home_direction = action_direction(character);
    walker_set_window_centre(action->walker, place);
}

namespace {

using Frame = ActionFrame;

bool run_away(const Frame& frame) {
    return action_run_away(frame, false);
}

// On failure the state and the animation stay untouched, so each caller decides what follows: wait
// and idle go on, start_flight waits, and reel starts over.
bool begin_flight(const Frame& frame) {
    if (!run_away(frame)) {
        return false;
    }
    action_play(*frame.action, CharacterModel::run, PlayMode::loop);
    frame.action->state = ActionState::flee_running;
    return true;
}

// A flight is tried only once the hero is noticed.
bool is_startled(const Frame& frame) {
    return action_notices_hero(frame) && begin_flight(frame);
}

// Lasts one frame and prepares the wait: new pause, looping stand animation, no movement.
void start(const Frame& frame) {
    action_begin_pause(*frame.action);
    frame.action->state = ActionState::flee_waiting;
    action_play(*frame.action, CharacterModel::stand, PlayMode::loop);
    action_halt(*frame.action);
}

void wait(const Frame& frame) {
    // The order matters: a startled character is already in flee_running and must not start an
    // idle animation. If none can be started after the pause, it tries again in the next frame.
    if (!is_startled(frame) && action_pause_is_over(*frame.action) &&
        standing_animation_start(frame.character, frame.action, static_cast<u8>(frame.noticed))) {
        frame.action->state = ActionState::flee_idling;
    }
}

void idle(const Frame& frame) {
    if (!actor_is_animated(frame.character)) {
        frame.action->state = ActionState::flee_start;
        character_model_attach_variant(frame.character, frame.action);
    }
    // Must come after the check above. When the animation ends in the frame in which the hero is
    // noticed, flee_running has to replace flee_start, not the other way round.
    is_startled(frame);
}

// Does not ask whether the hero is noticed. Without a way out it goes straight to waiting, so no
// new pause begins.
void start_flight(const Frame& frame) {
    if (!begin_flight(frame)) {
        frame.action->state = ActionState::flee_waiting;
    }
}

void flee(const Frame& frame) {
    const bool runs =
        character_step_walker(frame.character, frame.action, frame.action->walker, 0) == WalkerRecord::moving;
    // When the walker stops moving, a further stretch is sought. This calls run_away and not
    // begin_flight, so the run animation goes on without being started again.
    if (!runs && !run_away(frame)) {
        frame.action->state = ActionState::flee_start;  // it has escaped, or is cornered
    }
}

void start_return(const Frame& frame) {
    ActionRecord& action = *frame.action;
    const HeroFleeData& data = action.data<HeroFleeData>();
    action_look_around_home(action);
    // If no path leads home, the state becomes flee_rejoining instead. The stored direction is
    // handed to the walk together with the path.
    if (walker_path_to_point(action.walker, data.home) == PathResult::found) {
        action_walk(action, action_speed(action.walk_speed), action.turn_radius, std::numeric_limits<f32>::max(),
                    &data.home_direction);
        action.state = ActionState::flee_returning;
    } else {
        action.state = ActionState::flee_rejoining;
    }
}

void return_home(const Frame& frame) {
    ActionRecord& action = *frame.action;
    // Only arrival ends this state. The hero is not looked for on the way; that begins again with
    // the waiting.
    if (character_step_walker(frame.character, frame.action, action.walker, 0) == WalkerRecord::arrived) {
        action.state = ActionState::flee_start;
    } else {
        action_extend_time(action);
    }
}

void reel(const Frame& frame) {
    if (!actor_is_animated(frame.character)) {
        // Released as soon as the hit animation ends, before the choice between fleeing and
        // starting over.
        frame.character->message.is_held = false;
        if (!begin_flight(frame)) {
            frame.action->state = ActionState::flee_start;
        }
    }
}

void recover(const Frame& frame) {
    if (!actor_is_animated(frame.character)) {
        // Leads to flee_run_start, so the character tries to run after getting up, even if it has
        // not noticed the hero.
        action_end_reaction(frame, ActionState::flee_run_start, CharacterModel::stand, PlayMode::once);
    }
}

void fall(const Frame& frame) {
    // Done in a single frame; vanish then runs in each frame until the state changes.
    action_play_defeat(frame.character, 1);
    frame.action->state = ActionState::flee_vanishing;
}

void vanish(const Frame& frame) {
    action_vanish(frame, ActionState::flee_over);
}

// Neither flee_rejoining nor flee_over is named here.
constexpr ActionStep steps[] = {
    {0xB4417, ActionState::flee_start, start},           {0xB447A, ActionState::flee_waiting, wait},
    {0xB4563, ActionState::flee_idling, idle},           {0xB4620, ActionState::flee_run_start, start_flight},
    {0xB46C9, ActionState::flee_running, flee},          {0xB474C, ActionState::flee_return_start, start_return},
    {0xB47C5, ActionState::flee_returning, return_home}, {0xB4803, ActionState::flee_hit, reel},
    {0xB489E, ActionState::flee_recovering, recover},    {0xB48F4, ActionState::flee_defeated, fall},
    {0xB497A, ActionState::flee_vanishing, vanish},
};

}  // namespace

GUEST_FUNCTION(sub_000B43D0, hero_flee_action_update);
void hero_flee_action_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    constexpr Ptr<const u32> places{0xB4A54};
    // Awareness and the hero's position are taken once, so the whole step works with the same
    // values.
    const Frame frame{character, action, hero_awareness_flags(character, action->awareness, action->lunge_range),
                      hero_position()};
    // Counted from flee_start, which gives 0. A state just before it wraps round to 4294967295
    // instead of becoming negative.
    const u32 state = static_cast<u32>(action->state - ActionState::flee_start);
    if (const ActionStep* const step = find_case(steps, places, state)) {
        step->take(frame);
    }
    // Placed after the step, so that the character shows this frame's movement. It also happens
    // when no step was found.
    action_place(character, *action, ActionGround::leaning);
    // Handled last, so a state set by the reaction is first acted on in the next frame.
    if (character->message.is_pending) {
        hit_reaction_handle(character, action);
    }
}

}  // namespace title
