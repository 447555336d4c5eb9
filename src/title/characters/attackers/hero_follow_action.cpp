// A character that runs after the hero and strikes at him, and walks home when it loses him.
#include "title/characters/attackers/hero_follow_action.h"

#include <limits>

#include "title/actors/action_record.h"
#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_transform.h"
#include "title/actors/character_model.h"
#include "title/actors/character_step.h"
#include "title/actors/hero_awareness.h"
#include "title/actors/node_turn.h"
#include "title/actors/standing_animation.h"
#include "title/characters/action_steps.h"
#include "title/characters/bystanders/path_stroll.h"
#include "title/characters/chase_steps.h"
#include "title/characters/hit_reaction.h"
#include "title/models/animation/anim_play_record.h"
#include "title/navigation/walker_motion_block.h"
#include "title/navigation/walker_path_search.h"
#include "title/navigation/walker_record.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/system/case_table.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"

namespace title {

namespace {

using Frame = ActionFrame;

HeroFollowData& data_of(const Frame& frame) {
    return frame.action->data<HeroFollowData>();
}

// The shared chase steps get these states as a set, so a chase, a lunge, a strike or a lost hero
// leads to a case of this action. Losing the hero leads to the walk home.
constexpr ActionChase pursuit{ActionState::follow_chasing, ActionState::follow_lunge_start,
                              ActionState::follow_strike_start, ActionState::follow_return_start};

// The same distance serves the first search for the hero and each later chase. It is fixed on
// entering, from the size of the character's box.
f32 reach(const Frame& frame) {
    return data_of(frame).goal_distance;
}

/// Sets out for the hero if it can, by way of `notice` when it has an animation for that.
bool sets_out(const Frame& frame, ActionState notice) {
    // The search for a way runs only once the hero has been noticed. When either test fails the
    // state stays as it was, so callers can go on with their own plans.
    if (!action_notices_hero(frame) || !action_find_hero(frame, reach(frame))) {
        return false;
    }
    // A character without a model for noticing skips that stage and starts to run at once.
    frame.action->state =
        character_model(*frame.action, CharacterModel::notice).model ? notice : ActionState::follow_chase_start;
    return true;
}

// The hero comes before the standing animation: when it sets out, the rest of the condition is not
// evaluated and cannot replace the new state. If the pause is not over or no standing animation
// starts, it stays waiting and tries again at the next update. With a notice model it passes
// through idling first, and idle then leads on to the notice.
void wait(const Frame& frame) {
    if (!sets_out(frame, ActionState::follow_idling) && action_pause_is_over(*frame.action) &&
        standing_animation_start(frame.character, frame.action, static_cast<u8>(frame.noticed))) {
        frame.action->state = ActionState::follow_idling;
    }
}

void start(const Frame& frame) {
    action_begin_pause(*frame.action);
    // The state is set before wait is called, because wait may already replace it in this same
    // frame.
    frame.action->state = ActionState::follow_waiting;
    action_play(*frame.action, CharacterModel::stand, PlayMode::loop);
    action_halt(*frame.action);
    wait(frame);
}

// The end of the standing animation sends it back to the start, but the look for the hero comes
// after that and overrides it. A hero noticed in that very frame therefore starts the chase
// instead of another pause.
void idle(const Frame& frame) {
    if (!actor_is_animated(frame.character)) {
        frame.action->state = ActionState::follow_start;
        character_model_attach_variant(frame.character, frame.action);
    }
    sets_out(frame, ActionState::follow_notice_start);
}

void notice(const Frame& frame) {
    if (!actor_is_animated(frame.character)) {
        frame.action->state = ActionState::follow_chase_start;
    }
}

// Calling notice at once means that a character with no animation running goes on to the chase
// without losing a frame.
void start_notice(const Frame& frame) {
    action_play(*frame.action, CharacterModel::notice, PlayMode::once);
    frame.action->state = ActionState::follow_noticing;
    notice(frame);
}

void chase(const Frame& frame) {
    // A chase can also begin without start_chase, as from return_home, which stops the walk first.
    // The run loop is then started here.
    if (!actor_is_animated(frame.character)) {
        action_play(*frame.action, CharacterModel::run, PlayMode::loop, 0);
    }
    action_chase(frame, pursuit, reach(frame), (*hero_actor)->message.is_held);
}

void start_chase(const Frame& frame) {
    action_play(*frame.action, CharacterModel::run, PlayMode::loop);
    action_run_towards_hero(frame);
    // Set before chase runs, so that a change of state made there, such as to a strike, is kept.
    frame.action->state = ActionState::follow_chasing;
    chase(frame);
}

void start_strike(const Frame& frame) {
    action_play(*frame.action, CharacterModel::strike, PlayMode::once);
    // It stands still for the strike. The first call of strike comes with the next update, whereas
    // start_lunge takes its first step in the same frame.
    action_halt(*frame.action);
    frame.action->state = ActionState::follow_striking;
}

void strike(const Frame& frame) {
    action_strike_at_hero(frame, pursuit);
}

void lunge(const Frame& frame) {
    action_lunge(frame, pursuit);
}

void start_lunge(const Frame& frame) {
    action_start_lunge(frame);
    frame.action->state = ActionState::follow_lunging;
    lunge(frame);
}

void return_home(const Frame& frame) {
    ActionRecord& action = *frame.action;
    // On the way home it turns on the hero again only if it notices him, the walker accepts its
    // present position and there is a way to him, tested in that order. On success the walker
    // takes no step towards home in this frame.
    if (action_notices_hero(frame) && walker_motion_test_position(action.walker, action.position) &&
        action_run_after_hero(frame, pursuit, reach(frame))) {
        character_step_stop_animation(frame.character, frame.action);
        return;
    }
    // Arriving begins the whole cycle anew with a pause. Being blocked leads to a turn on the
    // spot, and false makes that turn end in a new start of the return. Other results leave the
    // state alone.
    switch (character_step_walker(frame.character, frame.action, action.walker, 0)) {
        case WalkerRecord::arrived:
            action.state = ActionState::follow_start;
            break;
        case WalkerRecord::blocked:
            action_turn_away(action, false);
            break;
    }
    action_extend_time(action);
    if (!actor_is_animated(frame.character)) {
        action_play(action, CharacterModel::walk, PlayMode::loop);
    }
}

// Tries a path over the grid first and a curve towards home second. If neither is found the state
// stays at the start of the return, so both are tried again at the next update.
void start_return(const Frame& frame) {
    ActionRecord& action = *frame.action;
    const HeroFollowData& data = data_of(frame);
    action_look_around_home(action);
    if (walker_path_to_point(action.walker, data.home) == PathResult::found) {
        // The largest float as the time limit means that a long way home does not run out of time.
        action_walk(action, action_speed(action.walk_speed), action.turn_radius, std::numeric_limits<f32>::max(),
                    &data.home_direction);
        // With the old animation stopped, return_home finds nothing playing and starts the walk
        // loop in the same frame.
        character_step_stop_animation(frame.character, frame.action);
        action.state = ActionState::follow_returning;
        return_home(frame);
    } else if (action_start_curve_near(frame, data.home)) {
        character_step_stop_animation(frame.character, frame.action);
        action.state = ActionState::follow_rejoining;
    }
}

// The end of the curve is not taken for home: it goes back to the start of the return, which plans
// a path from the new place.
void rejoin(const Frame& frame) {
    if (action_follow_curve(frame, 0.1f)) {
        frame.action->state = ActionState::follow_return_start;
    }
}

void turn(const Frame& frame) {
    ActionRecord& action = *frame.action;
    // A turn with after_turn set runs at factor 1 and ends in a chase. Without it the factor is
    // 0.5 and the walk home is planned again.
    if (action_turn_on_spot(action, action.after_turn ? 1 : 0.5)) {
        action.state = action.after_turn ? ActionState::follow_chase_start : ActionState::follow_return_start;
    }
}

// Once the hit animation has ended it goes straight after the hero, and heads home only if there
// is no way to him.
void reel(const Frame& frame) {
    if (!actor_is_animated(frame.character) && !action_run_after_hero(frame, pursuit, reach(frame))) {
        frame.action->state = pursuit.lost;
    }
}

void recover(const Frame& frame) {
    if (!actor_is_animated(frame.character)) {
        action_end_reaction(frame, ActionState::follow_chase_start, CharacterModel::stand, PlayMode::once);
    }
}

void fall(const Frame& frame) {
    // Both focus pointers are cleared together, so that neither goes on naming a character that is
    // about to vanish.
    if (*focus_object == frame.character) {
        *focus_object = *selected_focus_object = nullptr;
    }
    frame.action->state = ActionState::follow_vanishing;
    // Only a character that has the defeat frames property plays the defeat animation; the hold
    // below is started for others as well.
    if (named_object_get_property(frame.character, defeat_frames_property)) {
        action_play(*frame.action, CharacterModel::defeat, PlayMode::once);
    }
    actor_hold_start(frame.character->message, action_defeat_time(frame.character, 1), 1, 1);
}

void vanish(const Frame& frame) {
    action_vanish(frame, ActionState::follow_over);
    // The state becomes over inside action_vanish, and the step for that state does nothing. The
    // character is therefore switched off once, in the frame of the change.
    if (frame.action->state == ActionState::follow_over) {
        named_object_switch_off(frame.character);
    }
}

void nothing(const Frame&) {}

// Turning has no row here because the update handles it before it looks into this table.
constexpr ActionStep steps[] = {
    {0xB3586, ActionState::follow_start, start},
    {0xB35E4, ActionState::follow_waiting, wait},
    {0xB368D, ActionState::follow_idling, idle},
    {0xB3724, ActionState::follow_notice_start, start_notice},
    {0xB3759, ActionState::follow_noticing, notice},

    {0xB377F, ActionState::follow_chase_start, start_chase},
    {0xB37D7, ActionState::follow_chasing, chase},
    {0xB3BF1, ActionState::follow_strike_start, start_strike},
    {0xB3C39, ActionState::follow_striking, strike},
    {0xB3D12, ActionState::follow_lunge_start, start_lunge},
    {0xB3DC9, ActionState::follow_lunging, lunge},

    {0xB3996, ActionState::follow_return_start, start_return},
    {0xB3A0A, ActionState::follow_returning, return_home},
    {0xB407B, ActionState::follow_rejoining, rejoin},

    {0xB3EC2, ActionState::follow_hit, reel},
    {0xB3F42, ActionState::follow_recovering, recover},
    {0xB3F98, ActionState::follow_defeated, fall},
    {0xB404A, ActionState::follow_vanishing, vanish},
    {0xB4186, ActionState::follow_over, nothing},
};

}  // namespace

GUEST_FUNCTION(sub_000B3320, hero_follow_action_enter);
void hero_follow_action_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    action->state = ActionState::follow_start;
    HeroFollowData& data = action->data<HeroFollowData>();
    // Home and the present position start out equal. The action moves the position afterwards,
    // while home stays as the goal of the return.
    data.home = action->position = actor_foot(character);
    data.home_direction = action_direction(character);
    action->heading = heading_of(data.home_direction);
    action_look_around(*action);

    const Vec3& half = character->volume.half_extents;
    // Only the width and depth of the box count for the distance to keep; its height is left out.
    data.goal_distance = action_goal_distance(*action, {half.x, half.z});
    action_join_grid(character, *action);
}

GUEST_FUNCTION(sub_000B3510, hero_follow_action_update);
void hero_follow_action_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    constexpr Ptr<const u32> places{0xB426C};
    // Built once for the frame, so that steps which call one another work with the same awareness
    // flags and the same place of the hero.
    const Frame frame{character, action, hero_awareness_flags(character, action->awareness, action->lunge_range),
                      actor_foot(*hero_actor)};
    // This copy is taken before the step runs. The subtraction below makes follow_start case 0,
    // and the turning node further down still sees the state in which the frame began.
    const ActionState state = action->state;
    if (state == ActionState::turning) {
        turn(frame);
    } else if (const ActionStep* const step =
                   find_case(steps, places, static_cast<u32>(state - ActionState::follow_start))) {
        step->take(frame);
    }
    action_place(character, *action, ActionGround::upright);
    if (action->turning_node) {
        const bool chases = state == ActionState::follow_chase_start || state == ActionState::follow_chasing;
        node_turn_update(character, action, chases);
    }
    // A hit is handled after the step and the placement, so the state that it brings is first
    // acted on in the next update.
    if (character->message.is_pending) {
        hit_reaction_handle(character, action);
    }
    action_tell_position(*action);
}

}  // namespace title
