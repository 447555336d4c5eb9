// The hero's light spell drives it back, and each while in the light costs it some of its endurance. The last one that
// is worn down ends the encounter.
#include "title/characters/attackers/light_shy_character.h"

#include <bit>

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/character_step.h"
#include "title/characters/action_steps.h"
#include "title/characters/character_action.h"
#include "title/characters/patrols/captor.h"
#include "title/effects/commanded_effect.h"
#include "title/hero/controller.h"
#include "title/hud/timed_icon.h"
#include "title/lights/scene_lights.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_table.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/special_levels/sinking_part.h"
#include "title/spells/spell_cast.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

using Record = LightShyRecord;

// Wearing a character down leaves this sum alone, so that each point costs the icon the same share
// throughout. Two characters with 5 points each make 10, and each point then takes 0.1 of the
// icon.
constexpr Ptr<f32> light_shy_endurance_sum{0x33ED80};  // of all that were made
// Keeps later characters from showing the icon again while the first one's is in use.
constexpr Ptr<b8> light_shy_icon_is_shown{0x33ED84};

GUEST_FUNCTION(sub_000C3F00, light_shy_character_create);
void light_shy_character_create(Ptr<ActorRecord> character) {
    constexpr s16 icon = 5;
    const Ptr<Record> record = heap_new<Record>();
    if (!record) {
        // Without a record the character stays idle: the update, the release and the uncounting
        // all return when the controller is null.
        return;
    }
    // Three state fields arrive holding something else: the bits of a float, a pointer to a grid,
    // and a flag in the low byte. The bit cast keeps the pattern as it is, where a conversion
    // would turn the address into a different number.
    record->walk_size = std::bit_cast<f32>(character->state_grid.address);
    record->grid = character->state_path.as<NavGrid>();
    record->shows_icon = character->state_target.address & 0xFF;
    character->controller = record;
    record->effect = effect_part_find(character, Text{0x20559C, "shade"});

    action_record_construct(character, record->action);
    // The test of the cell size guards the division below. A character without a usable grid gets
    // no walker here.
    if (record->grid && record->grid->cell_size > 0) {
        // The window is twice the walk size, counted in cells, with fractions cut off. A walk size
        // of 300 with cells of 50 gives 300 / 50 * 2 = 12 cells.
        const s32 cells = static_cast<s32>(record->walk_size / record->grid->cell_size * 2);
        record->action.walker = walker_table_add(*level_walkers, cells, record->grid, character);
    }
    // Both properties are kept as pointers and may be null. Without a start value the endurance is
    // 0, and without an interval the light takes nothing off.
    record->start_endurance = named_object_get_property(character, captor_start_property).as<f32>();
    record->wear_interval = named_object_get_property(character, captor_interval_property).as<f32>();
    record->endurance = record->start_endurance ? *record->start_endurance : 0;
    character->flags |= NamedObject::no_focus_target;
    character_model_fill_slot(character, record->first_turn_model, Text{0x20794C, "turn one"});
    character_model_fill_slot(character, record->second_turn_model, Text{0x207940, "turn two"});

    // Count and sum grow together here, and light_shy_character_uncount takes the same two amounts
    // back.
    ++*light_shy_count;
    *light_shy_endurance_sum += record->endurance;
    if (!*light_shy_icon_is_shown && record->shows_icon) {
        timed_icon_show(icon);
        timed_icon_set_callback(nullptr);  // who had the icon before does not come back when the hero falls
        *light_shy_icon_is_shown = true;
    }
}

void light_shy_character_uncount(Ptr<ActorRecord> character) {
    const Ptr<Record> record = character->controller.as<Record>();
    // A vanishing character has already left the count in leave_count, so taking it off again
    // would end the fight one character too early. One that is worn down but still waits for its
    // effect is counted until then.
    if (record && record->state != Record::vanishing) {
        --*light_shy_count;
        *light_shy_endurance_sum -= record->start_endurance ? *record->start_endurance : 0;
    }
}

GUEST_FUNCTION(sub_000C4050, light_shy_character_release);
// The models and the walker are reached through the record, so they go before it is freed. The
// counters are not touched: light_shy_character_uncount does that and needs the record, so it has
// to be called earlier.
void light_shy_character_release(Ptr<ActorRecord> character) {
    const Ptr<Record> record = character->controller.as<Record>();
    if (!record) {
        return;
    }
    multi_part_model_release(record->first_turn_model.model);
    multi_part_model_release(record->second_turn_model.model);
    character_model_release_body(character, record->action);
    walker_table_remove(*level_walkers, record->action.walker);
    heap_free(record);
    character->controller = nullptr;
}

// All three go back together. A sum left over from earlier characters would make each point of the
// next ones cost too little of the icon.
void light_shy_characters_forget() {
    *light_shy_count = 0;
    *light_shy_endurance_sum = 0;
    *light_shy_icon_is_shown = false;
}

GUEST_FUNCTION(sub_000C40A0, light_shy_character_find_retreat);
// The negative length turns the flat forward direction round. Facing (0, 0, 1) at (10, 0, 200), it
// gets the retreat (10, 0, 64). The place is written even when the result is false, so only a true
// result makes it usable. Without a grid the answer is false.
bool light_shy_character_find_retreat(Ptr<ActorRecord> character, Record& record) {
    constexpr f32 way_back = -136;
    const Vec3& ahead = scene_frame_world(character->frame).axis(2);
    record.retreat = record.action.position + normalised(Vec3{ahead.x, 0, ahead.z}) * way_back;
    return record.grid && nav_grid_is_open(record.grid, record.retreat);
}

GUEST_FUNCTION(sub_000C4130, light_shy_character_wear_down);
// Time adds up over lit frames only and is kept when the light goes away in between. One call
// takes one point at most, and time beyond the interval is dropped: with an interval of 0.5 and
// frames of 0.2 seconds, the third lit frame reaches 0.6, takes a point and starts again from 0.
void light_shy_character_wear_down(Ptr<ActorRecord>, Record& record) {
    constexpr f32 blend = 0.1f;
    if (!record.wear_interval) {
        return;
    }
    record.wear_time += *frame_duration;
    if (record.wear_time > *record.wear_interval) {
        record.wear_time = 0;
        record.endurance -= 1;
        // Guards the division. With a sum of 4, a point spends 0.25 of the icon.
        if (*light_shy_endurance_sum > 0) {
            timed_icon_spend(1 / *light_shy_endurance_sum);
        }
    }
    // Tested on each call that gets past the interval check, not just when a point was taken. The
    // comparison also catches fractions: an endurance of 0.5 drops to -0.5 and counts as used up.
    if (record.endurance <= 0) {
        record.state = Record::worn_down;
        character_model_play(character_model(record.action, CharacterModel::defeat), PlayMode::once, blend);
    }
}

GUEST_FUNCTION(sub_000C41E0, light_shy_character_is_lit);
// This test has an effect: each true answer also adds a frame of wear. The steps therefore ask at
// most once per update, or the character would wear down too fast.
bool light_shy_character_is_lit(Ptr<ActorRecord> character, CastPhase cast_phase, Record& record) {
    constexpr Number reach{0x1FABA8, 200};
    constexpr f32 least_cosine = 0.5f;
    if (cast_phase != CastPhase::recovering) {
        return false;
    }
    const Ptr<ActorRecord> hero = *hero_actor;
    Vec3 direction = actor_foot(character) - actor_foot(hero);
    // The reach grows with the strength of the light: at a strength of 0.5 it is 100 units instead
    // of 200. The distance runs from foot to foot and includes height.
    if (!(length(direction) < static_cast<f32>(reach * scene_light_get_strength()))) {
        return false;
    }
    normalise(direction);
    // A cosine of 0.5 is 60 degrees, so the character must be within 60 degrees of the hero's
    // forward axis to either side.
    if (!(dot(scene_frame_world(hero->frame).axis(2), direction) >= least_cosine)) {
        return false;
    }
    light_shy_character_wear_down(character, record);
    return true;
}

namespace {

using Character = Ptr<ActorRecord>;

bool is_lit(Character character, Record& record) {
    const auto hero = hero_controller_get();
    return light_shy_character_is_lit(character, hero->cast_phase, record);
}

// Two states work side by side: the record's own for the retreat, the turns and the end, and the
// action's for roaming and chasing. This hands control back to the shared action at a chosen
// point.
void go_on(Record& record, ActionState state) {
    record.action.state = state;
    record.state = Record::acting;
}

void act(Character character, Record& record) {
    // The shared action goes first, so that the light can override what it has just decided.
    character_action_update(character, record.action);
    const bool retreats = is_lit(character, record);
    const ActionState state = record.action.state;
    // A character that is already fleeing is left to it; a new walk back would interrupt the
    // flight.
    if (retreats && state != ActionState::roam_flee_start && state != ActionState::roam_fleeing) {
        record.state = Record::walk_back_start;
    } else if (state == ActionState::roam_deciding) {
        // The decision is held up until it has turned to the hero. The turn then hands back the
        // deciding state, and because the shared action runs before this check, it gets to decide
        // instead of being sent to turn again.
        record.state = Record::choosing_side;
    }
}

void begin(Character character, Record& record) {
    // Kind and state are set first, since the shared action is begun from this record.
    record.action.kind = ActionKind::roam_chase;
    record.action.state = ActionState::roam_start;
    character_action_begin(character, record.action);
    record.state = Record::acting;
    act(character, record);
}

void walk_back(Character character, Record& record) {
    constexpr f32 blend = 0.1f;
    if (actor_is_animated(character)) {
        return;
    }
    // The position stays where it was during the animation and jumps to the retreat when that has
    // ended.
    record.action.position = record.retreat;
    // If the light still reaches it at the new place, it flees by way of the shared action instead
    // of recovering.
    if (is_lit(character, record)) {
        return go_on(record, ActionState::roam_flee_start);
    }
    record.state = Record::ending_walk;
    action_play(record.action, CharacterModel::recover, PlayMode::once, blend);
}

// With no open place behind it, it flees along the grid instead. The hit animation serves as the
// walk back.
void start_walk_back(Character character, Record& record) {
    if (!light_shy_character_find_retreat(character, record)) {
        return go_on(record, ActionState::roam_flee_start);
    }
    record.state = Record::walking_back;
    action_play(record.action, CharacterModel::hit, PlayMode::once);
    walk_back(character, record);
}

void end_walk(Character character, Record& record) {
    constexpr Number chance_to_notice{0x201130, 0.9};
    if (!actor_is_animated(character)) {
        // Nine times in ten it takes notice of the hero next, and otherwise it idles: a draw of
        // 0.85 gives the notice, one of 0.95 the idling.
        go_on(record, random_f32() < chance_to_notice ? ActionState::roam_notice_start : ActionState::roam_idling);
    }
}

/// Turns to the hero, with the animation for his side.
void choose_side(Character character, Record& record) {
    constexpr f32 blend = 0.1f;
    character_step_stop_animation(character, Ptr<ActionRecord>::of(record.action));
    const Mat4& hero = scene_frame_world((*hero_actor)->frame);
    Vec3 to_hero = hero.translation() - record.action.position;
    to_hero.y = 0;
    // The side is measured along the hero's own first axis, not the character's. With that axis at
    // (1, 0, 0), the hero at x = 50 and the character at x = 20, the product is 30 and the first
    // side is chosen.
    const bool is_first_side = dot(hero.axis(0), to_hero) > 0;
    character_model_play(is_first_side ? record.first_turn_model : record.second_turn_model, PlayMode::once, blend);
    record.state = is_first_side ? Record::turning : Record::turning_other_way;
}

template <int sign>
void turn(Character character, Record& record) {
    constexpr Number first_frame{0x1FAC64, 12};
    // The heading stays put up to frame 12 of the animation. After that each update adds a tenth
    // of a radian, so ten updates turn it by 1 radian. There is no target angle: the length of the
    // animation decides how far it turns.
    if (multi_part_model_get_frame(character->models.last_played) > first_frame) {
        constexpr Number light_shy_turn_step{0x207958, 0.1};  // radians in a frame
        record.action.heading = static_cast<f32>(record.action.heading + sign * light_shy_turn_step);
    }
    if (!actor_is_animated(character)) {
        go_on(record, ActionState::roam_deciding);
    }
}

// Its end

u32 effect_state(const Record& record) {
    // A missing effect reads as idle, so the steps of the end go on without waiting for one.
    return record.effect ? effect_object_get_state(record.effect) : u32{EffectState::idle};
}

// Waits for the defeat animation before the effect starts. Even without an effect it goes on to
// the next state.
void start_effect(Character character, Record& record) {
    if (actor_is_animated(character)) {
        return;
    }
    if (record.effect) {
        effect_object_command(record.effect, EffectCommand::start, 1);
    }
    record.state = Record::leaving_count;
}

void leave_count(Character character, Record& record) {
    const u32 state = effect_state(record);
    if (state != EffectState::stopping && state != EffectState::idle) {
        return;
    }
    // Set before the count drops, because light_shy_character_uncount uses this state to tell that
    // the character has been taken off.
    record.state = Record::vanishing;
    // Only the last character posts the event, empties the icon and sets off the sinking part.
    if (--*light_shy_count == 0) {
        event_post(*worn_down_event, character, 0);
        timed_icon_spend(1);
        sinking_part_start();
    }
    // Hidden as soon as the effect begins to stop, but switched off only in vanish, when the
    // effect is idle, so that its last part can still be seen.
    named_object_hide(character);
}

void vanish(Character character, Record& record) {
    if (effect_state(record) == EffectState::idle) {
        named_object_switch_off(character);
    }
}

constexpr StateStep<Record::State, Character, Record&> steps[] = {
    {0xC43AE, Record::beginning, begin},
    {0xC43D2, Record::acting, act},
    {0xC442D, Record::walk_back_start, start_walk_back},
    {0xC446D, Record::walking_back, walk_back},
    {0xC450A, Record::ending_walk, end_walk},

    {0xC4557, Record::choosing_side, choose_side},
    {0xC45EF, Record::turning, turn<-1>},
    {0xC4661, Record::turning_other_way, turn<1>},

    {0xC46C3, Record::worn_down, start_effect},
    {0xC46FC, Record::leaving_count, leave_count},
    {0xC4791, Record::vanishing, vanish},
};

}  // namespace

GUEST_FUNCTION(sub_000C4340, light_shy_character_update);
void light_shy_character_update(Ptr<ActorRecord> character) {
    const Ptr<Record> record = character->controller.as<Record>();
    // Nothing happens, not even placement, until all models are loaded.
    if (!record || !character_model_all_loaded(character, record->action)) {
        return;
    }
    // Messages are thrown away before the step runs. The roaming action would otherwise find a
    // pending one and react to it as a hit.
    if (character->message.is_pending) {
        character->message = {};
    }
    constexpr Ptr<const u32> places{0xC4860};
    if (const auto* const step = find_case(steps, places, static_cast<u32>(record->state))) {
        step->take(character, *record);
    }
    // Each step only changes the record; its position and heading reach the character here, after
    // the step.
    action_place(character, record->action, ActionGround::upright);
    action_tell_position(record->action);
}

}  // namespace title
