// A character that guards its path: it chases the hero when it notices him, and comes back when it has lost him.
#include "title/characters/patrols/path_guard_action.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/character_step.h"
#include "title/actors/hero_awareness.h"
#include "title/actors/standing_animation.h"
#include "title/characters/action_steps.h"
#include "title/characters/chase_steps.h"
#include "title/characters/path_walk_steps.h"
#include "title/models/animation/anim_play_record.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_motion_block.h"
#include "title/navigation/walker_placement.h"
#include "title/navigation/walker_record.h"
#include "title/scene/scene_frame.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"

namespace title {

// Each update first works out how far the hero is noticed, then takes the step of the current
// state, sets the character's height and ends the frame. The guard walks its path with idle pauses
// until it notices the hero, plays its notice animation, and then runs after him, with strikes and
// lunges on the way. When he is lost, a return by walker or curve leads back to the path. The
// chase steps shared with other characters learn this guard's states from one table of four,
// pursuit.
GUEST_FUNCTION(sub_000B4A80, path_guard_action_enter);
void path_guard_action_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    action->state = ActionState::guard_start;
    const s32 nearest = action_nearest_path_point(*action, scene_frame_world(character->frame).translation());
    // Without a nearest point the result is negative, and the guard starts at the first one.
    action->data<PathGuardData>().path_parameter = static_cast<f32>(std::max(nearest, 0));
    action_join_grid(character, *action);
    // place reads this flag: without it the character would be placed without any ground.
    action->stands_on_ground = true;
}

namespace {

using Frame = ActionFrame;

// The shared chase steps change the state themselves, to one of these four. The last one is where
// a lost hero leads: back to the path.
constexpr ActionChase pursuit{ActionState::guard_chasing, ActionState::guard_lunge_start,
                              ActionState::guard_strike_start, ActionState::guard_return_start};

PathGuardData& data_of(const Frame& frame) {
    return frame.action->data<PathGuardData>();
}

/// It only chases a hero who stands on its grid.
bool hero_is_in_reach(const Frame& frame) {
    const Ptr<WalkerRecord> walker = frame.action->walker;
    // A character without a walker has no grid, so the hero counts as out of reach.
    return walker && nav_grid_is_open(walker->window.grid, frame.hero);
}

bool notices_hero(const Frame& frame) {
    ActionRecord& action = *frame.action;
    if (!action_notices_hero(frame) || !action_has_room(frame.character, action, action.position)) {
        return false;
    }
    // The window is centred on the guard's place on the path before the search, which would
    // otherwise work with the window's earlier place. It stays moved even if the search then
    // fails, so this is more than a plain test.
    walker_set_window_centre(action.walker, data_of(frame).path_position);
    return action_find_hero(frame, action_sight_range(*frame.action)) && hero_is_in_reach(frame);
}

void walk(const Frame& frame) {
    ActionRecord& action = *frame.action;
    // Noticing goes before idling. An idle animation is tried only when the pause is over and the
    // character has such animations, and the state changes only if one really starts.
    if (notices_hero(frame)) {
        action_play(action, CharacterModel::notice, PlayMode::once);
        action.state = ActionState::guard_noticing;
    } else if (action_pause_is_over(action) && action.plays_idle_animations &&
               standing_animation_start(frame.character, frame.action, static_cast<u8>(frame.noticed))) {
        action.state = ActionState::guard_idling;
    }
    // The path is followed even in the frame that leaves this state. The noticing and idling steps
    // do not follow it, so the guard then stands.
    action_follow_path(frame, data_of(frame));
}

void walk_on(const Frame& frame) {
    action_play(*frame.action, CharacterModel::walk, PlayMode::loop);
    frame.action->state = ActionState::guard_walking;
    // The pause starts anew with each return from idling, which keeps idle animations apart.
    action_begin_pause(*frame.action);
}

void start(const Frame& frame) {
    walk_on(frame);
    walk(frame);
}

void idle(const Frame& frame) {
    if (!actor_is_animated(frame.character)) {
        character_model_attach_variant(frame.character, frame.action);
        walk_on(frame);
    }
}

void notice(const Frame& frame) {
    if (!actor_is_animated(frame.character)) {
        // The hero may have got away during the animation, so start_chase tests again whether he
        // can be reached.
        frame.action->state = ActionState::guard_chase_start;
    }
}

void start_chase(const Frame& frame) {
    // The grid is asked first, so no way is searched to a hero who is off it.
    if (hero_is_in_reach(frame) && action_find_hero(frame, action_sight_range(*frame.action))) {
        action_play(*frame.action, CharacterModel::run, PlayMode::loop);
        action_run_towards_hero(frame);
        frame.action->state = pursuit.chasing;
    } else {
        frame.action->state = pursuit.lost;
    }
}

void chase(const Frame& frame) {
    if (!actor_is_animated(frame.character)) {
        action_play(*frame.action, CharacterModel::run, PlayMode::loop);
    }
    // The last argument is true when the hero is held or has left the grid. Being held is not
    // tested in start_chase, so such a chase can begin and is judged here in the next frame.
    action_chase(frame, pursuit, action_sight_range(*frame.action),
                 (*hero_actor)->message.is_held || !hero_is_in_reach(frame));
}

void start_strike(const Frame& frame) {
    action_play(*frame.action, CharacterModel::strike, PlayMode::once);
    frame.action->state = ActionState::guard_striking;
}

void strike(const Frame& frame) {
    action_strike_at_hero(frame, pursuit);
    // The shared step tells its outcome only through the state. While the strike still plays, the
    // walker is left alone; once the chase resumes, its old motion would lead to where the hero
    // stood before.
    if (frame.action->state == pursuit.chasing) {
        walker_motion_finish(frame.action->walker);  // the hero has moved meanwhile
    }
}

void lunge(const Frame& frame) {
    action_lunge(frame, pursuit);
}

void start_lunge(const Frame& frame) {
    action_start_lunge(frame);
    // The state is set before lunge runs, because that step may already change it; set afterwards,
    // it would overwrite the outcome.
    frame.action->state = ActionState::guard_lunging;
    lunge(frame);
}

void start_return(const Frame& frame) {
    // The two states are the two ways back: returning follows the walker, rejoining follows a
    // curve.
    action_return_to_path(frame, data_of(frame), ActionState::guard_returning, ActionState::guard_rejoining);
}

void return_to_path(const Frame& frame) {
    ActionRecord& action = *frame.action;
    if (!actor_is_animated(frame.character)) {
        action_play(action, CharacterModel::walk, PlayMode::loop, 0.1f);
    }
    // Other results leave the state alone, and the walker goes on in the next frame.
    switch (character_step_walker(frame.character, frame.action, action.walker, 0)) {
        case WalkerRecord::arrived:
            action_resume_path(frame, data_of(frame));
            action.state = ActionState::guard_walking;
            break;
        case WalkerRecord::blocked:
            action_turn_away(action, false);
            break;
    }
}

void rejoin(const Frame& frame) {
    if (action_follow_curve(frame)) {
        character_step_stop_animation(frame.character, frame.action);
        // The curve's end is not yet the path: start_return chooses the way again from there.
        // Stopping the animation lets return_to_path start the walk.
        frame.action->state = ActionState::guard_return_start;
    }
}

void turn(const Frame& frame) {
    ActionRecord& action = *frame.action;
    // One flag sets both the speed and the goal: with after_turn the guard turns at 1 and starts a
    // chase, without it at 0.5 and returns to its path.
    if (action_turn_on_spot(action, action.after_turn ? 1 : 0.5)) {
        walker_motion_finish(action.walker);
        action.state = action.after_turn ? ActionState::guard_chase_start : ActionState::guard_return_start;
    }
}

void reel(const Frame& frame) {
    // The run after the hero is tried only when the animation has ended. If it succeeds, the next
    // state is left to that call; if not, the guard goes back to its path.
    if (!actor_is_animated(frame.character) &&
        !action_run_after_hero(frame, pursuit, action_sight_range(*frame.action))) {
        frame.action->state = pursuit.lost;
    }
}

void fall(const Frame& frame) {
    action_play_defeat(frame.character, 1);
    // The state moves on at once, so the defeat is started a single time.
    frame.action->state = ActionState::guard_vanishing;
}

void vanish(const Frame& frame) {
    action_vanish(frame, ActionState::guard_over);
}

void nothing(const Frame&) {}

// The turning state serves both the chase and the return, so it has one row here and after_turn
// tells the two apart.
constexpr ActionStep steps[] = {
    {0xB4C6B, ActionState::guard_start, start},
    {0xB4CBC, ActionState::guard_walking, walk},
    {0xB4DFF, ActionState::guard_idling, idle},

    {0xB4E76, ActionState::guard_noticing, notice},
    {0xB4E9C, ActionState::guard_chase_start, start_chase},
    {0xB501D, ActionState::guard_chasing, chase},
    {0xB5583, ActionState::guard_strike_start, start_strike},
    {0xB55BD, ActionState::guard_striking, strike},
    {0xB56C3, ActionState::guard_lunge_start, start_lunge},
    {0xB574A, ActionState::guard_lunging, lunge},

    {0xB521F, ActionState::guard_return_start, start_return},
    {0xB545B, ActionState::guard_returning, return_to_path},
    {0xB598A, ActionState::guard_rejoining, rejoin},
    {0xB4F5D, ActionState::turning, turn},

    {0xB5843, ActionState::guard_hit, reel},
    {0xB58E0, ActionState::guard_defeated, fall},
    {0xB5969, ActionState::guard_vanishing, vanish},
    {0xB59EA, ActionState::guard_over, nothing},
};

// The first case that fits wins. A character of the vanishing class that also has the path_guard
// behaviour is therefore placed by its own lift and 20, not by the height of 110 and 5.
void place(Ptr<ActorRecord> character, ActionRecord& action) {
    constexpr f32 floating_height = 110;
    if (!action.stands_on_ground) {
        action_place(character, action, ActionGround::none);
    } else if (action.hit_class == HitClass::vanishing) {
        action_place_by_steps(character, action, action.lift, 20, true);
    } else if (character->behaviour_state == Behaviour::path_guard) {
        action_place_by_steps(character, action, floating_height, 5, false);
    } else {
        action_place(character, action, ActionGround::upright);
    }
}

void update(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    constexpr Ptr<const u32> places{0xB5B94};
    constexpr Array<const u8, 226> places_of_states{0xB5BDC};
    // Characters of the vanishing class notice the hero on any level. The function is chosen once
    // and called below for each frame, whatever the state, with lunge_range as its range.
    const auto notice =
        action->hit_class == HitClass::vanishing ? hero_awareness_flags_any_level : hero_awareness_flags;
    const Frame frame{character, action, notice(character, action->awareness, action->lunge_range),
                      actor_position(*hero_actor)};
    const u32 state = static_cast<u32>(action->state - ActionState::guard_start);
    if (const ActionStep* const step = find_case(steps, places, places_of_states, state)) {
        step->take(frame);
    }
    // The height is set after the step, which may have moved the character, and before the frame
    // is ended. It is set even if no step was found.
    place(character, *action);
    action_end_frame(character, action);
}
GUEST_SUBSTITUTE(sub_000B4BA0, update);

}  // namespace

}  // namespace title
