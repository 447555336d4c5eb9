// A character that walks from waypoint to waypoint, strikes at the hero before it, and falls after a number of hits.
#include "title/characters/attackers/waypoint_follow.h"

#include "title/actors/action_record.h"
#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/character_step.h"
#include "title/actors/hero_awareness.h"
#include "title/characters/action_steps.h"
#include "title/characters/chase_steps.h"
#include "title/characters/hit_reaction.h"
#include "title/models/animation/anim_play_record.h"
#include "title/navigation/waypoint_walk.h"
#include "title/objects/named_object_properties.h"
#include "title/scene/scene_frame.h"
#include "title/script/event_bindings.h"
#include "title/system/case_table.h"

namespace title {

namespace {

using Frame = ActionFrame;

// Drives a character along a waypoint path with a state kept in its action record and a cursor
// kept in the action's data. Each frame the update gathers what the character notices of the hero,
// runs the step for the state, and then handles a pending hit, which may override the state that
// step chose. Walking and striking alternate, while hits lead through a reaction back to walking
// or, when health runs out, through the fall to a state that does nothing.
Ptr<WaypointCursor> cursor_of(const Frame& frame) {
    return Ptr<WaypointCursor>::of(frame.action->data<WaypointFollowData>().cursor);
}

void walk_on(const Frame& frame) {
    action_play(*frame.action, CharacterModel::walk, PlayMode::loop);
    frame.action->state = ActionState::waypoint_walking;
}

void start(const Frame& frame) {
    constexpr s32 for_ever = -2;
    const ActionRecord& action = *frame.action;
    // Without a path or points the state stays at waypoint_start, so the test is repeated each
    // frame. The cursor has to be started before walk_on, because the walking step advances it.
    if (action.path && action.path->point_count > 0) {
        waypoint_walk_start(cursor_of(frame), action.path, action.turn_radius, for_ever,
                            action_speed(action.walk_speed), scene_frame_world(frame.character->frame).translation());
        walk_on(frame);
    }
}

void walk(const Frame& frame) {
    // Seeing the hero ends the walk at once: the character takes no step in this frame, and the
    // strike starts with the next update.
    if (frame.noticed & AwarenessFlag::seen) {
        frame.action->state = ActionState::waypoint_strike_start;
        return;
    }
    character_step_waypoints(frame.character, frame.action, cursor_of(frame));
    action_place(frame.character, *frame.action, ActionGround::leaning);
}

void strike(const Frame& frame) {
    action_strike(frame);
    // The cursor is left alone during a strike, so the walk goes on from where it stopped. If the
    // hero is still seen, the next walking frame leads to another strike.
    if (!actor_is_animated(frame.character)) {
        walk_on(frame);
    }
}

void start_strike(const Frame& frame) {
    action_play(*frame.action, CharacterModel::strike, PlayMode::once);
    frame.action->state = ActionState::waypoint_striking;
    // The first frame of the strike is handled right away, without waiting for the next update.
    strike(frame);
}

// Serves both waypoint_hit and waypoint_recovering. The walk resumes when action_get_up returns
// true.
void get_up(const Frame& frame) {
    if (action_get_up(frame, ActionState::waypoint_recovering)) {
        action_end_reaction(frame, ActionState::waypoint_walking, CharacterModel::walk, PlayMode::loop);
    }
}

void fall(const Frame& frame) {
    action_play_defeat(frame.character, 0.5f);
    frame.action->state = ActionState::waypoint_vanishing;
}

void vanish(const Frame& frame) {
    action_vanish(frame, ActionState::waypoint_over);
}

// Gives waypoint_over a step of its own, so that a character that is over stays as it is.
void nothing(const Frame&) {}

constexpr ActionStep steps[] = {
    {0xAF311, ActionState::waypoint_start, start},
    {0xAF36F, ActionState::waypoint_walking, walk},
    {0xAF432, ActionState::waypoint_strike_start, start_strike},
    {0xAF467, ActionState::waypoint_striking, strike},
    {0xAF4C9, ActionState::waypoint_hit, get_up},
    {0xAF51E, ActionState::waypoint_recovering, get_up},
    {0xAF576, ActionState::waypoint_defeated, fall},
    {0xAF5FC, ActionState::waypoint_vanishing, vanish},
    {0xAF61E, ActionState::waypoint_over, nothing},
};

/// Counts a hit. Only the one that takes the last point of health ends the character; others make it reel.
void take_hit(const Frame& frame) {
    const Ptr<ActorRecord> character = frame.character;
    ActionRecord& action = *frame.action;
    ActorMessage& message = character->message;
    ActorMessage& hold = message;
    // The report needs the source, so it comes before the message is cleared. Clearing is_pending
    // makes each hit count once.
    hit_reaction_report(character, message.source);
    message.is_pending = false;
    message.source = nullptr;

    // The property itself is counted down and compared with exactly 0, so it has to hold a whole
    // number of hits: with 3, the third hit defeats. A character without the property just reacts.
    if (const auto health = named_object_get_property(character, health_property).as<f32>(); health && --*health == 0) {
        action.state = ActionState::waypoint_defeated;
        actor_hold_start(hold, -1, 0, 0);
    } else if (character_model(action, CharacterModel::hit).model) {
        action_play(action, CharacterModel::hit, PlayMode::once);
        action.state = ActionState::waypoint_hit;
        actor_hold_start(hold, -1, 0, 0);
    } else {
        // Without a hit model the standing one is played, and the character goes straight to
        // recovering.
        action_play(action, CharacterModel::stand, PlayMode::once);
        action.state = ActionState::waypoint_recovering;
        actor_hold_start(hold, 1, 1, 1);
    }
}

}  // namespace

GUEST_FUNCTION(sub_000AF2C0, waypoint_follow_update);
void waypoint_follow_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    constexpr Array<const u32, 10> places{0xAF7A0};
    const Frame frame{character, action, hero_awareness_flags(character, action->awareness, action->lunge_range)};
    // States are counted from waypoint_start, so that one has index 0 in the table of places.
    const u32 state = static_cast<u32>(action->state - ActionState::waypoint_start);
    if (const ActionStep* const step = find_case(steps, places, state)) {
        step->take(frame);
    }
    // The hit is handled after the step, so its state and animation replace those the step has
    // just set.
    if (character->message.is_pending) {
        take_hit(frame);
    }
}

}  // namespace title
