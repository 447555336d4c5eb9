// A character that roams, and chases a hero it notices until it has lost him or the time is over.
#include "title/characters/attackers/timed_chase_action.h"

#include "guest/substitute.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/character_step.h"
#include "title/actors/hero_awareness.h"
#include "title/actors/standing_animation.h"
#include "title/characters/action_steps.h"
#include "title/characters/chase_steps.h"
#include "title/characters/simple_character.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_motion_block.h"
#include "title/navigation/walker_movement.h"
#include "title/navigation/walker_record.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"

namespace title {

// Runs a character that roams its grid and, on noticing the hero, chases him for a limited time,
// with strikes, lunges, flights and reactions to hits. In each frame the update gathers what is
// known of the hero, lets the handler of the current state act, then places the character and
// closes the frame. Several handlers that begin a state also run its first frame at once. The
// action record and its TimedChaseData carry state and timers between frames, so enter must fill
// them before the first update.
GUEST_FUNCTION(sub_000B5D90, timed_chase_action_enter);
void timed_chase_action_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    // Not 0: the character's height changes by small steps only.
    constexpr Text strict_ground_property{0x2070C4, "strict ground"};
    action->state = ActionState::chase_start;
    action_join_grid(character, *action);
    action->stands_on_ground = true;
    TimedChaseData& data = action->data<TimedChaseData>();
    constexpr Number first_running_time{0x1FAC6C, 10};
    // Ten seconds is more than the 3.5 that notices_hero asks for, so a new character can chase at
    // once instead of resting first.
    data.running_time = first_running_time;
    // A throwing character sets this to true after its action has begun.
    data.is_thrower = false;
    data.keeps_ground_strictly = named_object_number(character, strict_ground_property, 0) != 0;
}

GUEST_FUNCTION(sub_000B5D50, timed_chase_action_release);
void timed_chase_action_release(Ptr<ActorRecord> character) {
    simple_character_release_with_walker(character);
}

namespace {

using Frame = ActionFrame;

// Run, strike and lunge share these states, so they agree on where a chase leads. The lost state
// is also the sign for run that the rest period must begin.
constexpr ActionChase pursuit{ActionState::chase_running, ActionState::chase_lunge_start,
                              ActionState::chase_strike_start, ActionState::chase_walk_start};

/// What follows a turn on the spot.
enum AfterTurn : u8 { roams = 0, chases = 1, flees = 2 };

/// It chases nobody for some seconds after it has lost the hero.
bool notices_hero(const Frame& frame) {
    constexpr Number least_rest{0x2060A0, 3.5};
    ActionRecord& action = *frame.action;
    // After a lost chase both timers must pass: the clock by 3 seconds and running_time beyond
    // 3.5. The search for the hero stands last, so it is made only when the timers, the room
    // around the character and the hero's place on the grid allow a chase.
    return action_notices_hero(frame) && *game_clock > action.next_chase_time &&
           action.data<TimedChaseData>().running_time > least_rest &&
           action_has_room(frame.character, action, action.position) &&
           nav_grid_is_open(action.walker->window.grid, frame.hero) &&
           action_find_hero(frame, action_sight_range(*frame.action));
}

void wait(const Frame& frame) {
    ActionRecord& action = *frame.action;
    if (notices_hero(frame)) {
        multi_part_model_stop(frame.character->models.last_played);
        action.state = ActionState::chase_run_start;
    } else if (*game_clock > action.rest_end) {
        // An even random number asks for a standing animation. If the number is odd, or no
        // animation could be started, the character walks instead.
        const bool idles = random_u32() % 2 == 0;
        const bool is_idling =
            idles && standing_animation_start(frame.character, frame.action, static_cast<u8>(frame.noticed));
        action.state = is_idling ? ActionState::chase_idling : ActionState::chase_walk_start;
    }
}

void start(const Frame& frame) {
    ActionRecord& action = *frame.action;
    // Without idle animations there is nothing to wait for, so the character goes straight on to
    // walking.
    if (!action.plays_idle_animations) {
        action.state = ActionState::chase_walk_start;
        return;
    }
    action_halt(action);
    action_look_around(action);
    // A shortest pause of 2, a spread of 3 and a random value of 0.5 give a rest of 3.5 seconds.
    action.rest_end = static_cast<f32>(*game_clock + action.shortest_pause + random_f32() * action.pause_spread);
    action_play(action, CharacterModel::stand, PlayMode::loop);
    action.state = ActionState::chase_waiting;
    // The first frame of waiting runs now, so a hero already in view is noticed without a frame's
    // delay.
    wait(frame);
}

void idle(const Frame& frame) {
    // The hero is not looked for in this state; the animation plays to its end before the
    // character can notice him.
    if (!actor_is_animated(frame.character)) {
        character_model_attach_variant(frame.character, frame.action);
        frame.action->state = ActionState::chase_start;
    }
}

/// Walks about, or back to the grid; false when there is no way.
bool set_out(const Frame& frame) {
    ActionRecord& action = *frame.action;
    // The pause is started anew for the coming walk; walk later checks whether it is over before
    // it plays a standing animation.
    action_begin_pause(action);
    // Roaming is tried first, and the curve back to the grid only when that fails. If both fail,
    // the state stays as it was and the caller decides what follows.
    if (action_roam(frame)) {
        action.state = ActionState::chase_walking;
    } else if (action_start_curve(frame, true)) {
        action.state = ActionState::chase_returning;
    } else {
        return false;
    }
    action_play(action, CharacterModel::walk, PlayMode::loop);
    return true;
}

void start_walk(const Frame& frame) {
    // The result is not needed: after a failure the state is still chase_walk_start, so the
    // attempt is repeated in the next frame.
    set_out(frame);
}

void walk(const Frame& frame) {
    ActionRecord& action = *frame.action;
    if (notices_hero(frame)) {
        // The walk animation is stopped first because start_notice waits until the character is no
        // longer animated.
        character_step_stop_animation(frame.character, frame.action);
        action.state = ActionState::chase_notice_start;
        return;
    }
    switch (character_step_walker(frame.character, frame.action, action.walker, 0)) {
        // Running out of time counts as an arrival, so a walker that cannot reach its goal gets a
        // new one.
        case WalkerRecord::out_of_time:
        case WalkerRecord::arrived:
            if (!action_roam(frame)) {
                action.state = ActionState::chase_start;
            }
            break;
        case WalkerRecord::blocked:
            action_turn_away(action, AfterTurn::roams);
            // Leaving here keeps the pause check below from replacing the turn with a standing
            // animation.
            return;
    }
    if (action_pause_is_over(action) && walker_motion_test_position(action.walker, action.position) &&
        standing_animation_start(frame.character, frame.action, static_cast<u8>(frame.noticed))) {
        action.state = ActionState::chase_idling;
    }
}

void start_notice(const Frame& frame) {
    if (!actor_is_animated(frame.character)) {
        action_play(*frame.action, CharacterModel::notice, PlayMode::once);
        frame.action->state = ActionState::chase_noticing;
    }
}

void notice(const Frame& frame) {
    if (!actor_is_animated(frame.character)) {
        frame.action->state = ActionState::chase_run_start;
    }
}

void give_up(const Frame& frame) {
    // Both values are read by notices_hero and together keep the character from starting a new
    // chase right away.
    frame.action->next_chase_time = *game_clock + 3;
    frame.action->data<TimedChaseData>().running_time = 0;
}

void run(const Frame& frame) {
    action_chase(frame, pursuit, action_sight_range(*frame.action),
                 actor_is_busy(*hero_actor) || *game_clock > frame.action->chase_end);
    // The rest begins only when the chase was lost; going over to a strike or a lunge leaves the
    // timers alone.
    if (frame.action->state == pursuit.lost) {
        give_up(frame);
    }
}

void start_run(const Frame& frame) {
    constexpr Number longest_chase{0x1FAE78, 15};
    ActionRecord& action = *frame.action;
    // A chase begun at clock 40 ends at 55. Passing through this state again, as after a turn or a
    // flight, grants the full time anew.
    action.chase_end = static_cast<f32>(*game_clock + longest_chase);
    // The run animation starts only if there is a way to the hero; otherwise this counts as a lost
    // chase, with the same rest.
    if (action_run_after_hero(frame, pursuit, action_sight_range(*frame.action))) {
        action_play(action, CharacterModel::run, PlayMode::loop);
        run(frame);
    } else {
        give_up(frame);
        action.state = pursuit.lost;
    }
}

void strike(const Frame& frame) {
    action_strike_at_hero(frame, pursuit);
}

void start_strike(const Frame& frame) {
    action_play(*frame.action, CharacterModel::strike, PlayMode::once);
    frame.action->state = ActionState::chase_striking;
    strike(frame);
}

void lunge(const Frame& frame) {
    action_lunge(frame, pursuit);
}

void start_lunge(const Frame& frame) {
    action_start_lunge(frame);
    frame.action->state = ActionState::chase_lunging;
    lunge(frame);
}

void start_flight(const Frame& frame) {
    if (action_run_away(frame)) {
        action_play(*frame.action, CharacterModel::run, PlayMode::loop);
        frame.action->state = ActionState::chase_fleeing;
    } else {
        frame.action->state = ActionState::chase_walk_start;
    }
}

void flee(const Frame& frame) {
    ActionRecord& action = *frame.action;
    switch (walker_movement_update(action.walker, action.position, action.heading, 0)) {
        case WalkerRecord::out_of_time:
        case WalkerRecord::arrived:
            // After the flight it takes up the chase directly, without the tests of notices_hero.
            action.state = ActionState::chase_run_start;
            break;
        case WalkerRecord::blocked:
            // The character goes on fleeing once it has turned away from the obstacle.
            action_turn_away(action, AfterTurn::flees);
            break;
    }
}

void turn(const Frame& frame) {
    // The turn takes several frames if need be; the state is kept until it is complete.
    if (!action_turn_on_spot(*frame.action)) {
        return;
    }
    switch (frame.action->after_turn) {
        case AfterTurn::chases:
            frame.action->state = ActionState::chase_run_start;
            break;
        case AfterTurn::flees:
            frame.action->state = ActionState::chase_flee_start;
            break;
        default:
            frame.action->state = ActionState::chase_walk_start;
    }
}

void return_to_grid(const Frame& frame) {
    if (action_follow_curve(frame)) {
        frame.action->state = ActionState::chase_walk_start;
    }
}

void reel(const Frame& frame) {
    // The order matters: set_out is tried only after the hit animation has ended. If it finds no
    // way to walk, neither roaming nor back to the grid, the character is switched off.
    if (!actor_is_animated(frame.character) && !set_out(frame)) {
        named_object_switch_off(frame.character);
    }
}

void fall(const Frame& frame) {
    action_fall(frame, ActionState::chase_vanishing);
}

void vanish(const Frame& frame) {
    action_vanish(frame, ActionState::chase_over);
}

void nothing(const Frame&) {}

constexpr ActionStep steps[] = {
    {0xB5F0C, ActionState::chase_start, start},
    {0xB5FE8, ActionState::chase_waiting, wait},
    {0xB6129, ActionState::chase_idling, idle},
    {0xB61C5, ActionState::chase_walk_start, start_walk},
    {0xB6263, ActionState::chase_walking, walk},

    {0xB6556, ActionState::chase_notice_start, start_notice},
    {0xB65A2, ActionState::chase_noticing, notice},
    {0xB65C8, ActionState::chase_run_start, start_run},
    {0xB6648, ActionState::chase_running, run},
    {0xB6978, ActionState::chase_strike_start, start_strike},
    {0xB69D6, ActionState::chase_striking, strike},
    {0xB6B10, ActionState::chase_lunge_start, start_lunge},
    {0xB6B5F, ActionState::chase_lunging, lunge},

    {0xB6E8C, ActionState::chase_flee_start, start_flight},
    {0xB6F4E, ActionState::chase_fleeing, flee},
    {0xB68B3, ActionState::turning, turn},
    {0xB6E2D, ActionState::chase_returning, return_to_grid},

    {0xB6C54, ActionState::chase_hit, reel},
    {0xB6FCA, ActionState::chase_defeated, fall},
    {0xB705C, ActionState::chase_vanishing, vanish},
    {0xB707E, ActionState::chase_over, nothing},
};

void place(Ptr<ActorRecord> character, ActionRecord& action) {
    // Strict ground keeping works only together with stands_on_ground. In the other cases the
    // character is placed upright on the ground, or without regard to it.
    if (!action.stands_on_ground || !action.data<TimedChaseData>().keeps_ground_strictly) {
        action_place(character, action, action.stands_on_ground ? ActionGround::upright : ActionGround::none);
        return;
    }
    constexpr f32 greatest_step = 5;
    action_place_by_steps(character, action, action.lift, greatest_step, true);
}

void update(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    constexpr Ptr<const u32> places{0xB71D4};
    constexpr Array<const u8, 156> places_of_states{0xB7228};
    // The hero's position and the awareness flags are read once, so the handler and its helpers
    // work with the same values throughout the frame.
    const Frame frame{character, action, hero_awareness_flags(character, action->awareness, action->lunge_range),
                      actor_position(*hero_actor)};
    // The time grows in every state, even during a chase; give_up sets it back to 0, so it then
    // measures the time since the hero was lost.
    action->data<TimedChaseData>().running_time += *frame_duration;
    // Counting starts at chase_start. A state below it would wrap to a very large unsigned number,
    // far beyond the 156 entries of the table.
    const u32 state = static_cast<u32>(action->state - ActionState::chase_start);
    if (const ActionStep* const step = find_case(steps, places, places_of_states, state)) {
        step->take(frame);
    }
    // Placement comes after the step, so a position or heading changed by the handler shows in the
    // same frame; it also happens when no step was found.
    place(character, *action);
    action_end_frame(character, action);
}
GUEST_SUBSTITUTE(sub_000B5E50, update);

}  // namespace

}  // namespace title
