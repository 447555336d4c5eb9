// A creature that puffs out air which makes the hero dizzy, until he strikes it down and takes what it guarded.
#include "title/characters/attackers/cloud_puffer.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/actors/behaviour_state.h"
#include "title/actors/character_model_names.h"
#include "title/actors/hero_bearing.h"
#include "title/characters/character_states.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/screen/screen_tint.h"
#include "title/files/file_path.h"
#include "title/hero/controller_setup.h"
#include "title/hero/update.h"
#include "title/hud/focus_target.h"
#include "title/level_files/level_object_loader.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/borrowed_objects.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/progress/item_award.h"
#include "title/progress/progress_block.h"
#include "title/scene/scene_frame.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

// Runs one creature per actor from a record that create hangs on the actor's controller and
// destroy frees. Update does nothing until the models are ready; then it tests how near the hero
// is, takes a waiting hit and runs the step of the present state, in that order, so a hit already
// decides the step of the same frame. Unhurt, the creature goes back and forth between resting and
// puffing. A hit sends it to falling and on to lying, where it waits for its part's property to be
// cleared. The screen tint is shared: the first creature acquires it and the last one destroyed
// releases it.
GUEST_FUNCTION(sub_0009D250, cloud_puffer_ready);
bool cloud_puffer_ready(Ptr<CloudPuffer> record) {
    // all_of stops at the first model that is not ready, so model 5 is asked first and those after
    // a failure are not asked in that call.
    constexpr u32 order[] = {5, 0, 1, 2, 3, 4, 6};
    return std::ranges::all_of(order, [&](u32 i) { return multi_part_model_is_ready(record->models[i]); });
}

namespace {

using Record = CloudPuffer;

constexpr f32 rate = 30, blend = 0.2f;  // frames a second, seconds

void play(Ptr<MultiPartModel> model, PlayMode mode, f32 speed = rate) {
    multi_part_model_play_whole(model, mode, speed, blend);
}

// The effect is looked up by name in start and may be null; commands are then dropped.
void command(const Record& record, EffectCommand command, f32 value) {
    if (record.effect) {
        effect_object_command(record.effect, command, value);
    }
}

Ptr<f32> is_down(const Record& record) {
    return record.part ? named_object_get_property(record.part, is_down_property).as<f32>() : nullptr;
}

void create(Ptr<ActorRecord> actor) {
    // The order fixes the indices that the steps use: 0 for standing, 1 on waking, 2 for puffing
    // and 3 on a hit.
    constexpr Ptr<char> names[] = {stand_suffix,   strike_suffix,  lunge_suffix,  recover_suffix,
                                   lunge_2_suffix, extra_1_suffix, extra_2_suffix};
    constexpr Text cloud_puffer_part_suffix{0x2063DC, "loot"};
    const auto record = heap_new<Record>();
    actor->controller = record;
    if (!record) {
        return;
    }
    const FileFolder folder(animation_folder);
    std::ranges::transform(names, record->models,
                           [&](Ptr<char> name) { return multi_part_model_create_for_object(actor, name); });
    // The flag keeps it to one share of the tint, however many creatures are created.
    if (!*cloud_puffer_tints_view) {
        screen_tint_grab_acquire();
        *cloud_puffer_tints_view = true;
    }
    record->part = named_object_find_part(actor, cloud_puffer_part_suffix);
    // Kept for lie to read each frame. Without a part it is null, and lie then gives no item.
    record->part_value = is_down(*record);
    *cloud_puffer_damage = named_object_number(actor, damage_property, 0);
}
GUEST_SUBSTITUTE(sub_0009D2D0, create);

/// The air around it makes the hero dizzy.
void tint_view(const Record& record) {
    constexpr Number range_squared{0x204480, 10000}, new_drain_time{0x204AB8, 15};
    constexpr f32 strength = 0.9f, drained = -0.5f;
    Vec3 hero{};
    hero_bearing_point(hero);
    // Near means closer than 100 units: 80 gives 6400 and counts, 120 gives 14400 and does not.
    // The 15 set here is not renewed until the drain time is below -0.5.
    if (record.state_end > *game_clock && distance_squared(record.position, hero) < range_squared &&
        *drain_time < drained) {
        screen_tint_start(strength);
        *drain_time = new_drain_time;
    }
}

void take_hit(Ptr<ActorRecord> actor, Record& record) {
    constexpr f32 hit_rate = 20, effect_rate = 0.5f;
    // A starting, falling or lying creature ignores a hit, and the message is still cleared below,
    // so that hit is lost.
    const bool stands = record.state != Record::starting && record.state < Record::falling;
    if (stands && actor->message.kind == ActorMessage::hit && !record.is_hit) {
        record.is_hit = true;
        command(record, EffectCommand::start, effect_rate);
        play(record.models[3], PlayMode::once, hit_rate);
        record.state = Record::falling;
        if (const Ptr<f32> value = is_down(record)) {
            *value = 1;
        }
    }
    actor->message = {};
}

void start(Ptr<ActorRecord> actor, Record& record) {
    record.effect = effect_part_find(actor, Text{0x204C90, "sparkle"});
    // Taken once, so nearness is measured from this place even if the frame moves later.
    record.position = scene_frame_world(actor->frame).translation();
    record.rests_longer = record.is_hit = record.effect_is_started = false;
    play(record.models[0], PlayMode::loop);
    record.state = Record::waking;
}

bool has_ended(Ptr<ActorRecord> actor) {
    return !actor_is_animated(actor);
}

void wake(Ptr<ActorRecord>, Record& record) {
    play(record.models[1], PlayMode::once);
    record.state = Record::settling;
}

void rest(Ptr<ActorRecord> actor, Record& record) {
    constexpr f32 longest_pause = 5;  // seconds
    constexpr Number added_pause{0x1FAC64, 12};
    // Both must hold. Settle plays the standing model once and not in a loop, which gives
    // has_ended an end to find.
    if (has_ended(actor) && *game_clock > record.state_end) {
        play(record.models[2], PlayMode::once);
        record.effect_is_started = record.rests_longer;
        // At clock 100 with a random value of 0.5 this gives 102.5, or 114.5 when it rests longer.
        // An ordinary puff overwrites it when the cloud comes out, so it lasts only for a puff
        // without a cloud.
        record.state_end =
            static_cast<f32>(*game_clock + longest_pause * random_f32() + (record.rests_longer ? f64{added_pause} : 0));
        record.state = Record::puffing;
    }
}

void settle(Ptr<ActorRecord> actor, Record& record) {
    if (has_ended(actor)) {
        play(record.models[0], PlayMode::once);
        record.state = Record::resting;
    }
}

/// Late in the animation the cloud comes out.
void puff(Ptr<ActorRecord> actor, Record& record) {
    constexpr Number cloud_frame{0x1FC6B0, 56}, cloud_time{0x1FAC6C, 10};
    // The end of the animation counts as late too, so the cloud comes even if no update happens to
    // see a frame above 56.
    const bool is_late = has_ended(actor) || multi_part_model_get_frame(actor->models.last_played) > cloud_frame;
    if (is_late && !record.effect_is_started) {
        command(record, EffectCommand::start, 0.5f);
        record.effect_is_started = true;
        record.state_end = static_cast<f32>(*game_clock + cloud_time);
    }
    // Has to come after the cloud: settle starts another animation and leaves the state, and the
    // cloud would be skipped.
    settle(actor, record);
}

void fall(Ptr<ActorRecord> actor, Record& record) {
    if (has_ended(actor)) {
        // Only the models go. The actor keeps its record and state, because lie has yet to give
        // the item.
        scene_frame_hide_models(actor->frame);
        focus_target_drop(actor);
        record.state = Record::lying;
    }
}

/// The hero takes its part up, which clears the property.
void lie(Ptr<ActorRecord>, Record& record) {
    constexpr Item given_item{43};
    // The hit wrote 1, so a value below 0.5 means that it was cleared. Dropping is_hit afterwards
    // limits the award to one, as a lying creature takes no further hit.
    if (record.is_hit && record.part_value && *record.part_value < 0.5f) {
        item_award(given_item);
        command(record, EffectCommand::stop, 1);
        record.is_hit = false;
    }
}

constexpr StateStep<Record::State, Ptr<ActorRecord>, Record&> steps[] = {
    {0x9D4F5, Record::starting, start},
    {0x9D58F, Record::waking, wake},
    {0x9D67E, Record::settling, settle},
    {0x9D5BC, Record::resting, rest},
    {0x9D62E, Record::puffing, puff},
    {0x9D6C0, Record::falling, fall},
    {0x9D720, Record::lying, lie},
    {0x9D754, Record::State{5}, [](Ptr<ActorRecord>, Record&) {}},  // it never gets there
};

void update(Ptr<ActorRecord> actor) {
    const auto record = actor->controller.as<Record>();
    if (!record || !cloud_puffer_ready(record)) {
        return;
    }
    tint_view(*record);
    if (actor_is_busy(actor)) {
        take_hit(actor, *record);
    }
    constexpr Ptr<const u32> steps_of_states{0x9D75C};
    if (const auto* step = find_case(steps, steps_of_states, record->state)) {
        step->take(actor, *record);
    }
}
GUEST_SUBSTITUTE(sub_0009D3C0, update);

}  // namespace

/// Whether another one still tints the view.
static bool is_picture_needed() {
    const auto tints = [](Ptr<NamedObject> object, Behaviour behaviour) {
        // The exit function tells which objects are of this kind. One with a null controller does
        // not count, which leaves out the actor being destroyed.
        return behaviour_states[behaviour].exit == cloud_puffer_destroy && object.as<ActorRecord>()->controller;
    };
    bool is_needed = false;
    for (const Ptr<NamedObject> object : named_objects.first(*named_object_count)) {
        is_needed |= object && tints(object, object->behaviour_state);
    }
    // A borrowed object is judged by its parked state instead of its present one.
    for (const BorrowedObjectEntry& entry : borrowed_objects) {
        is_needed |= entry.object && tints(entry.object, entry.parked_state);
    }
    return is_needed;
}

GUEST_FUNCTION(sub_0009D780, cloud_puffer_destroy);
void cloud_puffer_destroy(Ptr<ActorRecord> actor) {
    const auto record = actor->controller.as<CloudPuffer>();
    for (const Ptr<MultiPartModel> model : record->models) {
        multi_part_model_release(model);
    }
    // Cleared before is_picture_needed runs; otherwise this actor would count itself and the tint
    // would stay acquired.
    actor->controller = nullptr;
    heap_free(record);
    if (*cloud_puffer_tints_view && !is_picture_needed()) {
        screen_tint_grab_release();
        *cloud_puffer_tints_view = false;
    }
}

}  // namespace title
