// A character who acts, hits the hero when he is near and at last vanishes.
#include "title/characters/attackers/vanishing_character.h"

#include "title/actors/action_record.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/hero_bearing.h"
#include "title/actors/hero_request.h"
#include "title/characters/character_action.h"
#include "title/characters/hit_reaction.h"
#include "title/effects/commanded_effect.h"
#include "title/hud/focus_target.h"
#include "title/models/animation/anim_play_record.h"
#include "title/navigation/walker_record.h"
#include "title/navigation/walker_table.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

// Runs a floating character as a state machine whose heap record hangs on character->controller.
// Create builds the record and its walker; each update waits for the models and then takes the
// step that belongs to the current state. While the character acts, its lift moves between two
// limits, the shared character action runs, and touching the hero asks for a hit. A strong hit
// changes the state from outside the update, and later steps wait for an animation or an effect to
// end before they go on. Destroy gives back what the record holds.
GUEST_FUNCTION(sub_00063C00, vanishing_character_create);
void vanishing_character_create(Ptr<ActorRecord> character) {
    constexpr s32 window_size = 21;
    // Three properties of the vanishing character whose values its record keeps; their use is not known.
    constexpr Text vanishing_third_property{0x204A8C, "vanish 3"};
    const auto record = heap_new<VanishingCharacter>();
    character->controller = record;
    // The controller is stored before this test, so after a failed allocation it is null, and
    // update, take_hit and destroy then do nothing.
    if (!record) {
        return;
    }
    ActionRecord& action = record->action;
    record->grid = character->state_grid;
    action.path = character->state_path;
    action_record_construct(character, action);
    action.walker = walker_table_add(*level_walkers, window_size, record->grid, character);
    if (action.walker) {
        action.walker->checks = WalkerRecord::stops_at_hero;
    }
    action.plays_idle_animations = false;
    constexpr Ptr<char> names[] = {Text{0x204AA8, "vanish 1"}, Text{0x204A98, "vanish 2"}, vanishing_third_property};
    std::ranges::transform(names, record->properties,
                           [&](Ptr<char> name) { return named_object_get_property(character, name); });
}

GUEST_FUNCTION(sub_00064050, vanishing_character_destroy);
void vanishing_character_destroy(Ptr<ActorRecord> character) {
    if (const auto record = character->controller.as<VanishingCharacter>()) {
        // The body and the walker are reached through the record, so they go first. The controller
        // is cleared before the memory is freed, so that it does not dangle.
        character_model_release_body(character, record->action);
        walker_table_remove(*level_walkers, record->action.walker);
        character->controller = nullptr;
        heap_free(record);
    }
}

GUEST_FUNCTION(sub_00063CB0, vanishing_character_ramp_step);
// Moves the lift by one step a frame and expects a record to exist, which update has tested before
// act calls this. With the limits 60 and 300, sinking from top to bottom takes 240 / 20 = 12
// frames and rising again 240 / 15 = 16.
Ptr<VanishingCharacter> vanishing_character_ramp_step(Ptr<ActorRecord> character) {
    constexpr Number fall{0x1FBF9C, 20}, rise{0x204AB8, 15};
    constexpr ActionState low_states[] = {ActionState::guard_chase_start,  ActionState::guard_chasing,
                                          ActionState::guard_strike_start, ActionState::guard_striking,
                                          ActionState::guard_lunge_start,  ActionState::guard_lunging};
    const auto record = character->controller.as<VanishingCharacter>();
    f32& lift = record->action.lift;
    if (std::ranges::find(low_states, record->action.state) != std::end(low_states)) {
        lift = std::max(static_cast<f32>(lift - fall), record->lowest_lift);
    } else {
        lift = std::min(static_cast<f32>(lift + rise), record->highest_lift);
    }
    // This comes after both limits, so the lift stays at 0 or above even if a limit is negative.
    lift = std::max(lift, 0.0f);
    return record;
}

// What it does in its states

namespace {

// The lift is stepped first, so the action record already holds this frame's value when the shared
// action runs.
void act(Ptr<ActorRecord> character, VanishingCharacter& record) {
    constexpr Number damage{0x1FAC38, 0.1};
    vanishing_character_ramp_step(character);
    character_action_update(character, record.action);
    // This is tested anew each frame, so a hit of 0.1 is asked for again as long as the hero
    // touches the character and is not busy.
    if (!actor_is_busy(*hero_actor) && hero_bearing_touches(character)) {
        hero_request_hit(record.action.position, character, damage);
    }
}

// The kind has to be set before character_action_begin, which receives the action. The lift and
// both limits have to be set before act, because the ramp clamps against them in this same frame.
void start(Ptr<ActorRecord> character, VanishingCharacter& record) {
    constexpr Number highest{0x1FAB38, 300}, lowest{0x1FB690, 60};
    record.action.kind = ActionKind::path_guard;
    character_action_begin(character, record.action);
    record.state = VanishingCharacter::acting;
    record.action.hit_class = HitClass::vanishing;
    record.highest_lift = record.action.lift = static_cast<f32>(highest);
    record.lowest_lift = static_cast<f32>(lowest);
    act(character, record);
}

void end_reaction(Ptr<ActorRecord> character, VanishingCharacter& record) {
    if (!actor_is_animated(character)) {
        record.state = VanishingCharacter::reacting;
    }
}

void begin_to_vanish(Ptr<ActorRecord> character, VanishingCharacter& record) {
    // Nothing happens until the running animation is over; from then on this step runs through
    // once, as it changes the state.
    if (actor_is_animated(character)) {
        return;
    }
    event_post(*health_gone_event, character, 0);
    effect_part_command(character, Text{0x204ABC, "vanish"}, EffectCommand::start);
    named_object_hide(character);
    record.state = VanishingCharacter::vanishing;
    focus_target_drop(character);
}

void vanish(Ptr<ActorRecord> character, VanishingCharacter& record) {
    // The name must be the one begin_to_vanish started, since the end of that effect is what lets
    // the character go.
    if (!effect_part_is_idle(character, Text{0x204ABC, "vanish"})) {
        return;
    }
    character->frame->set(SceneFrame::hidden, false);
    // This is the same event that begin_to_vanish posts, so a character that takes both steps
    // posts it twice.
    event_post(*health_gone_event, character, 0);
    named_object_switch_off(character);
    record.state = VanishingCharacter::gone;
}

void recover(Ptr<ActorRecord> character, VanishingCharacter& record) {
    constexpr f32 blend = 0.2f;
    if (!actor_is_animated(character)) {
        character->message = {};
        // The guard chase starts afresh. As this state is among the low states of the ramp, the
        // lift begins to sink with the next act unless the action has changed state by then.
        record.action.state = ActionState::guard_chase_start;
        character_model_play(character_model(record.action, CharacterModel::walk), PlayMode::loop, blend);
        record.state = VanishingCharacter::acting;
    }
}

// Ties a case address to the function that does its work.
struct Step {
    u32 place;
    void (*take)(Ptr<ActorRecord> character, VanishingCharacter& record);
};
constexpr Step steps[] = {
    {0x63D85, start},           {0x63DCB, act},    {0x63E7C, end_reaction},
    {0x63EA1, begin_to_vanish}, {0x63F05, vanish}, {0x63F50, recover},
};

}  // namespace

GUEST_FUNCTION(sub_00063D40, vanishing_character_update);
void vanishing_character_update(Ptr<ActorRecord> character) {
    // Maps each state from 0 to 7 to a case address, which is then looked up in steps. The pairing
    // of states and functions therefore lies in this table and not in the order of steps.
    constexpr Array<const u32, 8> steps_of_states{0x63FB4};
    const auto record = character->controller.as<VanishingCharacter>();
    // The starting state waits here too, so the action does not begin before its models are
    // loaded.
    if (!record || !character_model_all_loaded(character, record->action)) {
        return;
    }
    if (const Step* step = find_case(steps, steps_of_states, static_cast<u32>(record->state))) {
        step->take(character, *record);
    }
}

GUEST_FUNCTION(sub_00063FE0, vanishing_character_take_hit);
void vanishing_character_take_hit(Ptr<ActorRecord> character) {
    constexpr f32 blend = 0.1f;
    const auto record = character->controller.as<VanishingCharacter>();
    if (record && hit_is_strong(character->message)) {
        record->state = VanishingCharacter::is_hit;
        // The animation plays once, because steps that wait for actor_is_animated to turn false
        // need one that ends.
        character_model_play(character_model(record->action, CharacterModel::defeat), PlayMode::once, blend);
    }
    // The message is cleared for weak hits as well, so they are dropped without a reaction.
    character->message = {};
}

}  // namespace title
