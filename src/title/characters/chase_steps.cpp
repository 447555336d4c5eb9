// Characters that run after the hero.
#include "title/characters/chase_steps.h"

#include <algorithm>

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_strike.h"
#include "title/actors/character_model.h"
#include "title/actors/character_step.h"
#include "title/actors/hero_awareness.h"
#include "title/actors/hero_bearing.h"
#include "title/characters/action_steps.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/navigation/walker_motion_block.h"
#include "title/navigation/walker_path_search.h"
#include "title/navigation/walker_record.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"

namespace title {

// Picks a way to the hero over the walk grid and turns it into running, lunging and striking. The
// steps get the hero's position and what was noticed of him in the ActionFrame, and the states to
// enter in an ActionChase, so that actions with different states can share them. What they decide
// goes into action.state, which the caller acts on later. A chase goes from running to a lunge or
// a strike and back to running, or ends in the lost state.
bool action_find_hero(const ActionFrame& frame, f32 reach) {
    action_look_around_home(*frame.action);
    return walker_path_near_point(frame.action->walker, frame.hero, reach) == PathResult::found;
}

// When there is no way, action.state stays as it was, so the caller has to choose what comes
// instead.
bool action_run_after_hero(const ActionFrame& frame, const ActionChase& chase, f32 reach) {
    if (!action_find_hero(frame, reach)) {
        return false;
    }
    ActionRecord& action = *frame.action;
    action_walk(action, action_speed(action.run_speed), action.turn_radius, 0.5f);
    action.state = chase.chasing;
    return true;
}

void action_go_towards_hero(const ActionFrame& frame, f32 speed) {
    const ActionRecord& action = *frame.action;
    // A negative speed counts as 0: the walker's motion is finished rather than given a target.
    if (speed > 0) {
        walker_motion_set_target(action.walker, speed, *frame_duration, action.turn_radius, 0.5f, frame.hero);
    } else {
        walker_motion_finish(action.walker);
    }
}

void action_run_towards_hero(const ActionFrame& frame) {
    action_go_towards_hero(frame, action_speed(frame.action->run_speed));
}

bool action_run_to_hero(const ActionFrame& frame, f32 reach) {
    if (walker_path_near_point(frame.action->walker, frame.hero, reach) != PathResult::found) {
        return false;
    }
    action_run_towards_hero(frame);
    return true;
}

bool action_runs_on(const ActionFrame& frame, const ActionChase& chase, bool gives_up) {
    constexpr Number lunging_speed{0x1FB5F0, 0.75};  // share of its full speed
    ActionRecord& action = *frame.action;
    const auto can = [&](CharacterModel model) { return static_cast<bool>(character_model(action, model).model); };
    // Where the walker's test of the present position fails, nothing is decided and the run goes
    // on, even if gives_up is set.
    if (walker_motion_test_position(action.walker, action.position)) {
        // A lunge needs a model for it and enough speed: a walker at 0.8 of its full speed may
        // leap, one at 0.5 may not. The result is still true, so the walker moves on in this frame
        // too.
        if (frame.noticed & AwarenessFlag::faced && can(CharacterModel::lunge) &&
            action.walker->speed_factor >= lunging_speed) {
            action.state = chase.lunge_start;
        }
        // Tested after the lunge, so a strike replaces a lunge that was chosen just above.
        if (frame.noticed & AwarenessFlag::seen && can(CharacterModel::strike)) {
            action.state = chase.strike_start;
            return false;
        }
        // A hero on another level ends the chase even when the caller does not ask for it. This
        // too replaces a chosen lunge.
        if (gives_up || !(frame.noticed & AwarenessFlag::same_level)) {
            character_step_stop_animation(frame.character, frame.action);
            action.state = chase.lost;
        }
    }
    return true;
}

void action_chase(const ActionFrame& frame, const ActionChase& chase, f32 reach, bool gives_up) {
    ActionRecord& action = *frame.action;
    if (!action_runs_on(frame, chase, gives_up)) {
        return;
    }
    switch (character_step_walker(frame.character, frame.action, action.walker, 0)) {
        case WalkerRecord::out_of_time:
        // Out of time or arrived, the walker needs a new way, and without one the chase is lost.
        case WalkerRecord::arrived:
            action_look_around_home(action);
            if (!action_run_to_hero(frame, reach)) {
                action.state = chase.lost;
            }
            break;
        case WalkerRecord::blocked:
            action_turn_away(action, true);
            break;
    }
}

void action_strike(const ActionFrame& frame) {
    if (const Ptr<Ptr<char>> volume = frame.action->strike_volume) {
        actor_strike_hero(frame.character, scene_frame_world(frame.character->frame), *volume);
    }
}

static void run_on(const ActionFrame& frame, const ActionChase& chase, f32 fade) {
    action_play(*frame.action, CharacterModel::run, PlayMode::loop, fade);
    frame.action->state = chase.chasing;
}

void action_strike_at_hero(const ActionFrame& frame, const ActionChase& chase) {
    // The heading is taken anew in every frame, so the blow follows a hero who moves.
    const f32 to_hero = static_cast<f32>(hero_bearing_heading(frame.character));
    action_turn(*frame.action, to_hero, strike_turn_step, negative_strike_turn_step);
    // The hit is tried for as long as the animation plays. Once it is over, a hero still in sight
    // gets another strike.
    if (actor_is_animated(frame.character)) {
        action_strike(frame);
    } else if (frame.noticed & AwarenessFlag::seen) {
        frame.action->state = chase.strike_start;
    } else {
        run_on(frame, chase, 0.2f);
    }
}

void action_start_lunge(const ActionFrame& frame) {
    constexpr Number least_speed{0x201134, 0.85};  // share of its full speed
    ActionRecord& action = *frame.action;
    // The random number is drawn just when there is a second lunge; that one is then taken half
    // the time.
    const bool takes_second = character_model(action, CharacterModel::lunge_2).model && random_u32() % 2;
    action_play(action, takes_second ? CharacterModel::lunge_2 : CharacterModel::lunge, PlayMode::once, 0.1f);
    const f64 share = action.walker ? action.walker->speed_factor : 0;
    // A walker at 0.75 leaps at 0.85 of the running speed, one at 0.95 at 0.95. Without a walker
    // the share is 0 and the least speed holds. The factor is read before the walker's motion is
    // finished.
    action.lunge_speed = static_cast<f32>(action_speed(action.run_speed) * std::max(share, f64{least_speed}));
    walker_motion_finish(action.walker);
    action_halt(action);
}

Vec3 action_lunge_step(const ActionFrame& frame) {
    // Scaled by the frame's length: at speed 300, a frame of 0.04 moves it 12 units along its
    // facing.
    const f32 step = frame.action->lunge_speed * *frame_duration;
    return frame.action->position + scene_frame_world(frame.character->frame).axis(2) * step;
}

void action_lunge(const ActionFrame& frame, const ActionChase& chase) {
    ActionRecord& action = *frame.action;
    const Vec3 next = action_lunge_step(frame);
    // Both tests look at the next place, not the present one. If either fails, the character stays
    // where it is while the leap plays to its end.
    if (action_has_room(frame.character, action, next) && walker_motion_test_position(action.walker, next)) {
        action.position = next;
    }
    if (!actor_is_animated(frame.character)) {
        run_on(frame, chase, 0.1f);
    }
}

}  // namespace title
