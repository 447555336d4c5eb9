// A character that stands, and strikes when the hero comes before it.
#include "title/characters/bystanders/watch_and_react.h"

#include <algorithm>
#include <cmath>

#include "title/actors/action_record.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_strike.h"
#include "title/actors/character_model.h"
#include "title/actors/hero_awareness.h"
#include "title/actors/node_turn.h"
#include "title/actors/standing_animation.h"
#include "title/characters/action_steps.h"
#include "title/characters/hit_reaction.h"
#include "title/maths/angles.h"
#include "title/maths/planar_maths.h"
#include "title/maths/scalar_math.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/objects/named_object_properties.h"
#include "title/scene/scene_frame.h"
#include "title/scene/typed_object.h"
#include "title/script/event_bindings.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"

namespace title {

/// The node gets to the edge of the cone in half a strike.
static void choose_turn_step(ActionRecord& action) {
    const CharacterModelSlot& strike = character_model(action, CharacterModel::strike);
    const Ptr<PoseAnimation> animation = strike.model ? strike.model->pose_animation : nullptr;
    const f64 frames = animation ? anim_play_last_frame(animation) : 0;
    WatchAndReactData& data = action.data<WatchAndReactData>();
    // Frames divided by the rate are the seconds of the strike. For 30 frames at a rate of 30,
    // half a strike is 0.5 seconds; with an angle of 0.785 and frames of 1/30 second the step is
    // about 0.052 radians, which reaches the edge in 15 frames. Without an animation the step is
    // 0, and the division is avoided.
    data.node_turn_step =
        static_cast<f32>(frames > 0 ? data.watch_angle / (0.5 * frames / strike.rate) * *frame_duration : 0);
}

// Sets up the data that the update reads, so it has to run before it. The turn step is worked out
// after the watch angle, on which it depends.
GUEST_FUNCTION(sub_000ADE50, watch_and_react_enter);
void watch_and_react_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    constexpr Number usual_angle{0x2050A4, 0.7853982};
    WatchAndReactData& data = action->data<WatchAndReactData>();
    action->state = ActionState::watch_start;
    data.has_noticed = false;
    data.node_angle = 0;
    const Ptr<f32> degrees = named_object_get_property(character, Text{0x206FDC, "watch angle"}).as<f32>();
    // The property is in degrees, so 90 becomes about 1.571 radians; without it the angle is 45
    // degrees. It is measured from straight ahead to either side, so the whole cone is twice as
    // wide.
    data.watch_angle = static_cast<f32>(degrees ? *degrees * radians_per_degree : f64{usual_angle});
    data.watch_cosine = static_cast<f32>(math_cosine(data.watch_angle));
    choose_turn_step(*action);
    // Nothing has turned the node yet, so relax_node leaves it alone until a strike does.
    action->node_is_released = true;
}

namespace {

constexpr f32 blend = 0.2f;  // seconds

/// A character in one frame of its action.
struct Watcher {
    Ptr<ActorRecord> character;
    Ptr<ActionRecord> action;
    u32 noticed;  // AwarenessFlags; `seen` is for the hero in the cone
    // Set when the strike turns the node, to keep relax_node from taking part of the turn back in
    // the same frame.
    bool has_turned_node = false;

    WatchAndReactData& data() const { return action->data<WatchAndReactData>(); }
    bool sees_hero() const { return noticed & AwarenessFlag::seen; }
};

void play(const Watcher& watcher, CharacterModel model, ActionState next, PlayMode mode = PlayMode::once) {
    character_model_play(character_model(*watcher.action, model), mode, blend);
    watcher.action->state = next;
}

bool is_animated(const Watcher& watcher) {
    return actor_is_animated(watcher.character);
}

void hold(const Watcher& watcher, f32 seconds, u8 first, u8 second) {
    actor_hold_start(watcher.character->message, seconds, first, second);
}

/// Whether the hero is within the range and the angle in which the character watches.
bool is_in_cone(Ptr<ActorRecord> character, const ActionRecord& action, f32 cosine) {
    // Without an awareness record there is no range, and the character does not see the hero at
    // all.
    if (!action.awareness) {
        return false;
    }
    const Mat4& world = scene_frame_world(character->frame);
    // The way from the character's centre to the hero, turned into the character's own axes, so
    // that z is the part straight ahead.
    Vec3 way = unrotate(actor_position(*hero_actor) - transform(character->volume.centre, world), world);
    way.y = 0;
    const f64 distance = length(way);
    // The part ahead divided by the distance is the cosine of the angle to the hero. For a way of
    // 3 to the side and 4 ahead it is 0.8, which is above the 0.707 of a 45 degree cone, so he is
    // seen if 5 is within the range.
    return action.awareness->front_range > distance && way.z * static_cast<f32>(1 / distance) > cosine;
}

void watch(Watcher& watcher) {
    constexpr u32 near = AwarenessFlag::ahead | AwarenessFlag::heard;
    ActionRecord& action = *watcher.action;
    const bool is_over = action_pause_is_over(action);
    // A hero in the cone comes before everything else: neither an idle animation nor a notice is
    // begun.
    if (watcher.sees_hero()) {
        action.state = ActionState::watch_strike_start;
        return;
    }
    if (is_over && standing_animation_start(watcher.character, watcher.action, static_cast<u8>(watcher.noticed))) {
        action.state = ActionState::watch_idling;
        // An idle animation makes the character ready to notice again. Until one has begun, a hero
        // who stays near is noticed once.
        watcher.data().has_noticed = false;
    }
    // Comes after the idle test and may replace its state, so with the hero near the character
    // notices him instead of idling.
    if (!watcher.data().has_noticed && (watcher.noticed & near)) {
        action.state = ActionState::watch_notice_start;
    }
}

void start(Watcher& watcher) {
    ActionRecord& action = *watcher.action;
    action_begin_pause(action);
    play(watcher, CharacterModel::stand, ActionState::watching, PlayMode::loop);
    // Looks at once, so that a hero already in the cone is struck at without a frame's delay. It
    // must follow play, which would overwrite the state that watch chooses.
    watch(watcher);
}

/// Waits for the end of an animation; true when the character stands again.
bool finish(Watcher& watcher) {
    // A hero in the cone cuts the animation short for a strike, and the answer is then false
    // although the animation is broken off.
    const bool is_over = !watcher.sees_hero() && !is_animated(watcher);
    if (watcher.sees_hero()) {
        watcher.action->state = ActionState::watch_strike_start;
    } else if (is_over) {
        watcher.action->state = ActionState::watch_start;
    }
    return is_over;
}

void idle(Watcher& watcher) {
    if (finish(watcher)) {
        // Only an idle animation that ran to its end brings a new variant, not one cut short by a
        // strike.
        character_model_attach_variant(watcher.character, watcher.action);
    }
}

void start_noticing(Watcher& watcher) {
    play(watcher, CharacterModel::notice, ActionState::watch_noticing);
    watcher.data().has_noticed = true;
}

void notice(Watcher& watcher) {
    finish(watcher);
}

void start_strike(Watcher& watcher) {
    choose_turn_step(*watcher.action);  // anew: the strike may not have been loaded when the character began
    play(watcher, CharacterModel::strike, ActionState::watch_striking);
}

void get_over_hit(Watcher& watcher) {
    if (!is_animated(watcher)) {
        ActorMessage& message = watcher.character->message;
        message.is_pending = false;
        message.source = nullptr;
        // react_to_hit asked for a hold of -1 seconds, and is_held is cleared by hand here when
        // the hit animation is over.
        message.is_held = false;
        watcher.action->state = ActionState::watch_start;
    }
}

/// The angle, a step nearer to another one.
f32 turned(f32 angle, f32 target, f32 step) {
    const f64 difference = planar_angle_difference(angle, target);
    // Within a step of the target the target itself is returned, so the angle does not swing past
    // it. From 0 to 0.12 with a step of 0.05 it goes 0.05, 0.10, 0.12.
    return difference > step ? angle + step : difference < -step ? angle - step : target;
}

void show_node(const Watcher& watcher) {
    const s32 node = pose_object_find_node(watcher.character->models.pose, *watcher.action->watching_node_name);
    node_turn_show(watcher.character, node, watcher.data().node_angle);
}

void turn_node_to_hero(Watcher& watcher) {
    const WatchAndReactData& data = watcher.data();
    f64 angle = turned(data.node_angle, node_turn_angle_to_hero(watcher.character), data.node_turn_step);
    // The angle is stored from 0 to a full turn, but the clamp needs it on both sides of 0. A
    // stored 6.15 becomes about -0.13, which is within 0.785, and goes back as 6.15; unfolded it
    // would be clamped to 0.785, on the wrong side.
    if (angle > half_turn) {
        angle -= full_turn;
    }
    if (angle < minus_half_turn) {
        angle += full_turn;
    }
    // The absolute value keeps the lower bound below the upper one, as std::clamp requires, even
    // if the property is negative.
    angle = std::clamp<f64>(angle, -std::fabs(data.watch_angle), std::fabs(data.watch_angle));
    watcher.data().node_angle = static_cast<f32>(angle < 0 ? angle + full_turn : angle);
    // Tells relax_node that there is a turn to take back once the strike no longer turns the node.
    watcher.action->node_is_released = false;
    watcher.has_turned_node = true;
    show_node(watcher);
}

/// Lets the node go back to where the animation has it.
void relax_node(const Watcher& watcher) {
    f32& angle = watcher.data().node_angle;
    if (!watcher.action->watching_node_name || watcher.action->node_is_released) {
        return;
    }
    // The comparison with 0 is exact because turned returns the target itself for the last step.
    // The overrides are cleared in the frame after, and from then on the test above returns at
    // once.
    if (angle == 0) {
        watcher.action->node_is_released = true;
        pose_object_clear_node_overrides(watcher.character->models.pose);
        return;
    }
    angle = turned(angle, 0, watcher.data().node_turn_step);
    show_node(watcher);
}

void strike(Watcher& watcher) {
    const Mat4 world = scene_frame_world(watcher.character->frame);
    // While the hero is busy the node is not turned, and relax_node begins to take it back in the
    // same frame.
    if (watcher.action->watching_node_name && !actor_is_busy(*hero_actor)) {
        turn_node_to_hero(watcher);
    }
    // Tried in every frame of the strike; without a volume the strike is mere animation.
    if (const Ptr<Ptr<char>> volume = watcher.action->strike_volume) {
        actor_strike_hero(watcher.character, world, *volume);
    }
    if (!is_animated(watcher)) {
        watcher.action->state = ActionState::watch_start;
    }
}

bool has_defeat(const Watcher& watcher) {
    return static_cast<bool>(character_model(*watcher.action, CharacterModel::defeat).model);
}

void start_defeat(Watcher& watcher) {
    // Without a defeat animation the one second hold begins now, because fall goes straight to
    // vanish. With one, fall begins the hold when the animation is over.
    if (!has_defeat(watcher)) {
        hold(watcher, 1, 1, 1);
    }
    play(watcher, CharacterModel::defeat, ActionState::watch_defeated);
}

void vanish(Watcher& watcher) {
    // Waits until the hold is over, so the character stays visible for that time.
    if (!watcher.character->message.is_held) {
        scene_frame_set_visible(watcher.character->frame, false);
        watcher.action->state = ActionState::watch_over;
    }
}

void fall(Watcher& watcher) {
    if (!has_defeat(watcher)) {
        vanish(watcher);
    } else if (!is_animated(watcher)) {
        hold(watcher, 1, 1, 1);
        watcher.action->state = ActionState::watch_vanishing;
    }
}

void rest(Watcher&) {}

constexpr StateStep<ActionState, Watcher&> steps[] = {
    {0xAE0BF, ActionState::watch_start, start},
    {0xAE10F, ActionState::watching, watch},
    {0xAE18A, ActionState::watch_idling, idle},
    {0xAE1CE, ActionState::watch_notice_start, start_noticing},
    {0xAE20F, ActionState::watch_noticing, notice},
    {0xAE249, ActionState::watch_strike_start, start_strike},
    {0xAE2BB, ActionState::watch_striking, strike},
    {0xAE283, ActionState::watch_hit, get_over_hit},
    {0xAE5FD, ActionState::watch_defeat_start, start_defeat},
    {0xAE662, ActionState::watch_defeated, fall},
    {0xAE6DC, ActionState::watch_vanishing, vanish},
    {0xAE5B0, ActionState::watch_over, rest},
};

void react_to_hit(const Watcher& watcher) {
    ActorMessage& message = watcher.character->message;
    ActionState& state = watcher.action->state;
    // Cleared first, so that one message is handled once.
    message.is_pending = false;
    message.source = nullptr;
    hit_reaction_report(watcher.character, nullptr);
    // This points to the property itself, so the subtraction changes the character's health in
    // place. A character without the property can be hit but not defeated.
    if (const auto health = named_object_get_property(watcher.character, health_property).as<f32>()) {
        *health -= message.damage;
        // Less than half a point counts as none: 2 less a damage of 1.6 leaves 0.4, which becomes
        // 0 and starts the defeat.
        if (*health < 0.5) {
            *health = 0;
            state = ActionState::watch_defeat_start;
            hold(watcher, -1, 0, 0);
        }
    }
    // Keeps the hit animation from replacing a defeat that has just begun.
    if (state == ActionState::watch_defeat_start) {
        return;
    }
    if (character_model(*watcher.action, CharacterModel::hit).model) {
        play(watcher, CharacterModel::hit, ActionState::watch_hit);
        hold(watcher, -1, 0, 0);
    } else {
        state = ActionState::watch_start;
        // With no animation to wait for, a hold of half a second takes its place and the character
        // goes back to watching.
        hold(watcher, 0.5f, 1, 1);
    }
}

}  // namespace

/// What the character does in each state, as a place in the game's own code; 12 entries from watch_start on.
constexpr Ptr<const u32> watch_state_entries{0xAE96C};

GUEST_FUNCTION(sub_000ADF40, watch_and_react_update);
void watch_and_react_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    constexpr u32 seen = AwarenessFlag::seen;
    // The general test's own `seen` is removed and set again below from the cone, so in the steps
    // it means that the hero is in the cone and nothing else.
    Watcher watcher{character, action, hero_awareness_flags(character, action->awareness, action->lunge_range) & ~seen};
    if (is_in_cone(character, *action, watcher.data().watch_cosine)) {
        watcher.noticed |= seen;
    }
    if (const auto* const step =
            find_case(steps, watch_state_entries, static_cast<u32>(action->state - ActionState::watch_start))) {
        step->take(watcher);
    }
    // Done in every state, so the node also goes back when a hit or a defeat has ended the strike.
    if (!watcher.has_turned_node) {
        relax_node(watcher);
    }
    // Comes last, so that the state chosen by a hit stands against whatever the step has set in
    // this frame.
    if (character->message.is_pending) {
        react_to_hit(watcher);
    }
}

}  // namespace title
