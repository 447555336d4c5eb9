// A character that idles and roams, chases the hero and strikes at him, and draws back where it cannot reach him.
#include "title/characters/attackers/roam_chase_action.h"

#include "guest/substitute.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_contact.h"
#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/character_step.h"
#include "title/actors/hero_awareness.h"
#include "title/actors/hero_bearing.h"
#include "title/actors/standing_animation.h"
#include "title/characters/action_steps.h"
#include "title/characters/chase_steps.h"
#include "title/characters/hit_reaction.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/walker_motion_block.h"
#include "title/navigation/walker_movement.h"
#include "title/navigation/walker_path_search.h"
#include "title/navigation/walker_record.h"
#include "title/scene/scene_frame.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"

namespace title {

GUEST_FUNCTION(sub_000C78E0, roam_chase_action_enter);
void roam_chase_action_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    constexpr Number running_time{0x1FAC6C, 10};
    action->state = ActionState::roam_start;
    // Begins at 10 rather than 0. The update adds the frame time in whatever state the character
    // is, and chase sets it to 0 when the hero is lost.
    action->data<RoamChaseData>().running_time = static_cast<f32>(running_time);
    action_join_grid(character, *action);
}

GUEST_FUNCTION(sub_000C7950, roam_chase_action_start_curve);
// When no curve can be started, state and animation stay as they are. Callers rely on that:
// start_walk sets up idling first and keeps it if this fails.
void roam_chase_action_start_curve(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    if (action_start_curve({character, action})) {
        action->state = ActionState::roam_rejoining;
        action_play(*action, CharacterModel::walk, PlayMode::loop);
    }
}

namespace {

using Frame = ActionFrame;

// This action knows no home, so a lost hero leads to roaming from wherever the character stands.
constexpr ActionChase pursuit{ActionState::roam_chasing, ActionState::roam_lunge_start, ActionState::roam_strike_start,
                              ActionState::roam_walk_start};

/// Who was blocked finds back to the grid after its turn, whatever it did before.
enum AfterTurn : u8 { after_walk = 0, after_flight = 2 };

RoamChaseData& data_of(const Frame& frame) {
    return frame.action->data<RoamChaseData>();
}

// 1 means that the hero is straight ahead, 0 that he is at right angles. It uses the vector which
// the update stores before the step runs, so it holds for the present frame.
f64 cosine_to_hero(const Frame& frame) {
    return dot(normalised(data_of(frame).to_hero), scene_frame_world(frame.character->frame).axis(2));
}

/// Whether an animation still has to end. A loop has no end to wait for.
bool plays_to_end(const Frame& frame) {
    return multi_part_model_is_playing(frame.character->models.last_played) == PlayMode::once;
}

void idle_for_a_while(const Frame& frame) {
    standing_animation_start(frame.character, frame.action, 0);
    frame.action->state = ActionState::roam_idling;
}

void wait(const Frame& frame) {
    constexpr Number idle_chance{0x1FB5F0, 0.75};
    ActionRecord& action = *frame.action;
    // The hero comes before the pause, so a character that notices him does not wait for its pause
    // to end.
    if (action_notices_hero(frame)) {
        action.state = ActionState::roam_deciding;
    } else if (!action_pause_is_over(action)) {
        return;
    } else if (idle_chance > random_f32()) {
        // Three times in four it idles: a draw of 0.6 falls below the chance and idles, one of 0.8
        // starts a walk.
        idle_for_a_while(frame);
    } else {
        action.state = ActionState::roam_walk_start;
        action_begin_pause(action);
    }
}

void start(const Frame& frame) {
    action_halt(*frame.action);
    action_begin_pause(*frame.action);
    // The state is set before wait, which may already replace it in this frame.
    frame.action->state = ActionState::roam_waiting;
    action_play(*frame.action, CharacterModel::stand, PlayMode::loop);
    wait(frame);
}

void idle(const Frame& frame) {
    constexpr Number rest_chance{0x1FAC38, 0.1};
    if (action_notices_hero(frame)) {
        frame.action->state = ActionState::roam_deciding;
    } else if (!actor_is_animated(frame.character)) {
        character_model_attach_variant(frame.character, frame.action);
        // After a standing animation it goes back to the pause one time in ten and otherwise walks
        // on.
        frame.action->state = rest_chance > random_f32() ? ActionState::roam_start : ActionState::roam_walk_start;
    }
}

/// Steps aside from whoever the character touches; false when it touches nobody.
bool step_aside(const Frame& frame) {
    constexpr f32 step = 5;
    ActionRecord& action = *frame.action;
    Vec3 push{};
    // The grid to search comes from the walker's window, so a character without a walker cannot
    // step aside.
    if (!action.walker ||
        !actor_contact_find_occupant(frame.character, action.walker->window.grid, action.position, &push, nullptr)) {
        return false;
    }
    // The push found by the contact test is scaled by 5 and added once per call, so a lasting
    // contact moves it a little in each frame.
    action.position = action.position + push * step;
    return true;
}

void walk(const Frame& frame) {
    constexpr f32 longest_next_way = 4;  // seconds
    ActionRecord& action = *frame.action;
    if (action_notices_hero(frame)) {
        // While it touches somebody it does not decide about the hero yet. It is pushed aside and
        // goes on walking below, and decides in a later frame when it is free.
        if (!step_aside(frame)) {
            action.state = ActionState::roam_deciding;
            return;
        }
    } else if (action_pause_is_over(action) && walker_motion_test_position(action.walker, action.position)) {
        idle_for_a_while(frame);
        return;
    }
    switch (character_step_walker(frame.character, frame.action, action.walker, 1)) {
        case WalkerRecord::out_of_time:
        case WalkerRecord::arrived:
            // At the end of one way it looks for the next, limited to 4 seconds, and keeps walking
            // without a change of state. If there is none it starts over with a pause.
            if (!action_roam(frame, 1, longest_next_way)) {
                action.state = ActionState::roam_start;
            }
            break;
        case WalkerRecord::blocked:
            // A blocked walker turns on the spot first, then finds back to the grid by a curve and
            // walks again.
            action_turn_away(action, after_walk);
            break;
    }
}

void start_walk(const Frame& frame) {
    action_halt(*frame.action);
    action_begin_pause(*frame.action);
    action_play(*frame.action, CharacterModel::walk, PlayMode::loop);
    if (action_roam(frame)) {
        frame.action->state = ActionState::roam_walking;
        walk(frame);
    } else {
        // The order matters. Idling is the fallback, and a curve that can be started then replaces
        // both the state and the animation.
        idle_for_a_while(frame);
        roam_chase_action_start_curve(frame.character, frame.action);
    }
}

// The state that this sets is another than deciding in each branch, so it runs once for each
// decision.
void decide(const Frame& frame) {
    constexpr Number strike_range{0x1FAB38, 300}, lowest_hero{0x205020, -20}, strike_cosine{0x201AC8, 0.6};
    constexpr Number notice_chance{0x1FB5FC, 0.3};
    const Vec3& to_hero = data_of(frame).to_hero;
    // All three must hold: nearer than 300, more than -20 in height, and a cosine above 0.6, which
    // is about 53 degrees to either side. A hero 100 units away but 25 lower is not struck at and
    // falls to the draw below.
    if (length(to_hero) < strike_range && to_hero.y > lowest_hero && cosine_to_hero(frame) > strike_cosine) {
        frame.action->state = ActionState::roam_strike_start;
    } else {
        // Three times in ten it plays the notice first, and otherwise it runs at once.
        frame.action->state =
            notice_chance > random_f32() ? ActionState::roam_notice_start : ActionState::roam_chase_start;
    }
}

/// Goes after the hero as fast as it roams; only its lunge is faster. False when there is no way to him.
bool go_after_hero(const Frame& frame) {
    ActionRecord& action = *frame.action;
    // The state changes only when a path was found, so on false the caller is free to choose
    // another: the chase steps flee, and reel tries to roam.
    if (walker_path_near_point(action.walker, frame.hero, action_sight_range(action)) != PathResult::found) {
        return false;
    }
    action_go_towards_hero(frame, action_speed(action.walk_speed));
    action.state = ActionState::roam_chasing;
    return true;
}

void chase(const Frame& frame) {
    ActionRecord& action = *frame.action;
    // Whether it moved aside makes no difference here; it is done before the chase looks at the
    // position.
    step_aside(frame);
    // On false the walker takes no step in this frame.
    if (!action_runs_on(frame, pursuit, actor_is_busy(*hero_actor))) {
        return;
    }
    // Losing the hero restarts the clock of the data. The walker still takes its step below.
    if (action.state == pursuit.lost) {
        data_of(frame).running_time = 0;
    }
    switch (character_step_walker(frame.character, frame.action, action.walker, 1)) {
        case WalkerRecord::out_of_time:
        case WalkerRecord::arrived:
            // The end of a path is not the end of the chase: it looks around and plans anew to
            // where the hero is now, and flees if no way is found.
            action_look_around(action);
            if (!go_after_hero(frame)) {
                action.state = ActionState::roam_flee_start;
            }
            break;
        case WalkerRecord::blocked:
            action_turn_away(action, after_walk);
            break;
    }
}

void start_chase(const Frame& frame) {
    // An animation that plays once, such as the notice, is allowed to finish. A loop such as
    // walking does not hold it up, as it would never end.
    if (plays_to_end(frame)) {
        return;
    }
    action_play(*frame.action, CharacterModel::run, PlayMode::loop);
    action_halt(*frame.action);
    // Looks around before the path search, as chase does before it plans again.
    action_look_around(*frame.action);
    if (go_after_hero(frame)) {
        chase(frame);
    } else {
        frame.action->state = ActionState::roam_flee_start;
    }
}

// Runs on into the chase in the same frame, so there is no still frame between the notice and the
// run.
void notice(const Frame& frame) {
    if (!plays_to_end(frame)) {
        frame.action->state = ActionState::roam_chase_start;
        start_chase(frame);
    }
}

void start_notice(const Frame& frame) {
    if (!plays_to_end(frame)) {
        action_play(*frame.action, CharacterModel::notice, PlayMode::once);
        frame.action->state = ActionState::roam_noticing;
        // If nothing began to play, notice passes on to the chase at once; otherwise it waits for
        // the animation.
        notice(frame);
    }
}

/// Whether the hero got out of reach of a strike: away, and to the side.
bool hero_has_dodged(const Frame& frame) {
    constexpr Number farthest_strike{0x1FABA8, 200}, widest_strike{0x201130, 0.9};
    // Both are needed. A hero 250 units straight ahead has a cosine of 1 and has not dodged, nor
    // has one 150 units to the side. At 250 units and more than about 26 degrees off, he has.
    return cosine_to_hero(frame) < widest_strike && length(data_of(frame).to_hero) > farthest_strike;
}

void begin_strike(const Frame& frame) {
    action_play(*frame.action, CharacterModel::strike, PlayMode::once);
    // The heading is taken once, as the strike begins. During the strike it turns towards this
    // stored value and does not follow the hero, which gives him the chance to step aside.
    data_of(frame).hero_heading = static_cast<f32>(hero_bearing_heading(frame.character));
}

void strike(const Frame& frame) {
    ActionRecord& action = *frame.action;
    action_strike(frame);
    action_turn(action, data_of(frame).hero_heading, strike_turn_step, negative_strike_turn_step);
    // Checked before the animation, so a dodge breaks off the strike halfway and sends the
    // character into flight.
    if (hero_has_dodged(frame)) {
        action.state = ActionState::roam_flee_start;
    } else if (actor_is_animated(frame.character)) {
        return;
    } else if (frame.noticed & AwarenessFlag::seen) {
        // A hero still in sight is struck at again, with a fresh heading. The state stays the
        // same, so start_strike is not needed.
        begin_strike(frame);
    } else {
        action.state = ActionState::roam_idling;
    }
}

void start_strike(const Frame& frame) {
    begin_strike(frame);
    frame.action->state = ActionState::roam_striking;
    strike(frame);
}

void lunge(const Frame& frame) {
    ActionRecord& action = *frame.action;
    action_strike(frame);
    // The next position is taken only if the walker accepts it. Otherwise it stays in place while
    // the animation and the strike go on.
    if (const Vec3 next = action_lunge_step(frame); walker_motion_test_position(action.walker, next)) {
        action.position = next;
    }
    step_aside(frame);
    if (!actor_is_animated(frame.character)) {
        action.state = ActionState::roam_deciding;
        // The lunge moved the position without the walker, so the walker's motion is finished
        // before the next decision.
        walker_motion_finish(action.walker);
    }
}

void start_lunge(const Frame& frame) {
    ActionRecord& action = *frame.action;
    action.state = ActionState::roam_lunging;
    // Set before lunge is called, which takes the first step in this same frame. The run speed is
    // used here alone; chase and flight use the walk speed.
    action.lunge_speed = action_speed(action.run_speed);
    action_play(action, CharacterModel::lunge, PlayMode::once);
    lunge(frame);
}

void start_flight(const Frame& frame) {
    constexpr f32 longest_flight = 1;  // seconds, before it looks for the hero again
    ActionRecord& action = *frame.action;
    action_look_around(action);
    // If there is no way to flee it simply roams. The flight shows the run animation but moves at
    // walk speed.
    if (walker_path_flee(action.walker, frame.hero) == PathResult::found) {
        action_walk(action, action_speed(action.walk_speed), action.turn_radius, longest_flight);
        action_play(action, CharacterModel::run, PlayMode::loop);
        action.state = ActionState::roam_fleeing;
    } else {
        action.state = ActionState::roam_walk_start;
    }
}

void flee(const Frame& frame) {
    ActionRecord& action = *frame.action;
    switch (walker_movement_update(action.walker, action.position, action.heading, 0)) {
        // Running out of time after the 1 second given in start_flight ends a flight just as
        // arriving does. It then tries the chase again, and where the hero still cannot be reached
        // that leads to the next flight, so the two alternate.
        case WalkerRecord::out_of_time:
        case WalkerRecord::arrived:
            action.state = ActionState::roam_chase_start;
            break;
        case WalkerRecord::blocked:
            action_turn_away(action, after_flight);
            break;
    }
}

void turn(const Frame& frame) {
    if (action_turn_on_spot(*frame.action)) {
        frame.action->state = ActionState::roam_return_start;
    } else {
        // The walker's motion is finished in each frame of the turn, so that it does not carry on
        // with its old way.
        walker_motion_finish(frame.action->walker);
    }
}

void start_return(const Frame& frame) {
    // Without a curve the state is unchanged and the search is repeated at the next update.
    if (action_start_curve(frame)) {
        action_play(*frame.action, CharacterModel::walk, PlayMode::loop);
        frame.action->state = ActionState::roam_returning;
    }
}

void return_to_grid(const Frame& frame) {
    // The curve is not followed while an animation that plays once is still running, since the
    // second half of the condition is then skipped. Two states share this step.
    if (!plays_to_end(frame) && action_follow_curve(frame)) {
        frame.action->state = ActionState::roam_walk_start;
    }
}

// After the hit animation it tries the hero first, then a way to roam, then a curve back to the
// grid. If all three fail the hit state remains and the next update tries them again.
void reel(const Frame& frame) {
    ActionRecord& action = *frame.action;
    if (actor_is_animated(frame.character)) {
        return;
    }
    action_halt(action);
    action_look_around(action);
    if (go_after_hero(frame)) {
        // go_after_hero sets the state but no animation, so the run is started here; start_chase,
        // which normally does it, is passed over.
        action_play(action, CharacterModel::run, PlayMode::loop);
    } else if (action_roam(frame)) {
        action_begin_pause(action);
        action_play(action, CharacterModel::walk, PlayMode::loop);
        action.state = ActionState::roam_walking;
    } else {
        roam_chase_action_start_curve(frame.character, frame.action);
    }
}

void fall(const Frame& frame) {
    action_fall(frame, ActionState::roam_vanishing);
}

void vanish(const Frame& frame) {
    action_vanish(frame, ActionState::roam_over);
}

void nothing(const Frame&) {}

// Turning has a row of its own here, and the two states of returning share one method.
constexpr ActionStep steps[] = {
    {0xC7B23, ActionState::roam_start, start},
    {0xC7B7E, ActionState::roam_waiting, wait},
    {0xC7C10, ActionState::roam_idling, idle},
    {0xC7C6B, ActionState::roam_walk_start, start_walk},
    {0xC7D27, ActionState::roam_walking, walk},

    {0xC8A3F, ActionState::roam_deciding, decide},
    {0xC7EDC, ActionState::roam_notice_start, start_notice},
    {0xC7F28, ActionState::roam_noticing, notice},
    {0xC7F49, ActionState::roam_chase_start, start_chase},
    {0xC7FF0, ActionState::roam_chasing, chase},
    {0xC81E3, ActionState::roam_strike_start, start_strike},
    {0xC8224, ActionState::roam_striking, strike},
    {0xC8385, ActionState::roam_lunge_start, start_lunge},
    {0xC83D4, ActionState::roam_lunging, lunge},

    {0xC84EB, ActionState::roam_flee_start, start_flight},
    {0xC859C, ActionState::roam_fleeing, flee},
    {0xC888C, ActionState::turning, turn},

    {0xC8ADE, ActionState::roam_return_start, start_return},
    {0xC8783, ActionState::roam_return_pause, return_to_grid},
    {0xC87C1, ActionState::roam_returning, return_to_grid},

    {0xC8601, ActionState::roam_hit, reel},
    {0xC8982, ActionState::roam_defeated, fall},
    {0xC8A14, ActionState::roam_vanishing, vanish},
    {0xC87D9, ActionState::roam_over, nothing},
};

void update(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    constexpr Ptr<const u32> places{0xC8B5C};
    // The 76 entries stand for the states counted from roam_start, 0 to 75. They lead to the
    // places by way of this byte table, as only some of those states have a step.
    constexpr Array<const u8, 76> places_of_states{0xC8BBC};
    const Frame frame{character, action,
                      hero_awareness_flags_any_level(character, action->awareness, action->lunge_range),
                      actor_foot(*hero_actor)};
    RoamChaseData& data = data_of(frame);
    // The data is refreshed before the step, because the distance and angle tests read the vector
    // to the hero from it.
    data.running_time += *frame_duration;
    data.hero_position = hero_position();
    data.to_hero = data.hero_position - action->position;
    // A hit is handled before the state is read below, so its reaction already takes its first
    // step in this frame.
    if (character->message.is_pending) {
        hit_reaction_handle(character, action);
    }
    const u32 state = static_cast<u32>(action->state - ActionState::roam_start);
    if (const ActionStep* const step = find_case(steps, places, places_of_states, state)) {
        step->take(frame);
    }
    // Placement comes last, when the step has settled position and heading.
    action_place(character, *action, ActionGround::upright);
    action_tell_position(*action);
}
GUEST_SUBSTITUTE(sub_000C7A10, update);

}  // namespace

}  // namespace title
