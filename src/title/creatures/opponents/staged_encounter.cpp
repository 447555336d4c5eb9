// The weaker the hero gets in the large encounter, the more help he has: a thing to catch, or a hopper that runs by.
#include "title/creatures/opponents/staged_encounter.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/creatures/hopper.h"
#include "title/creatures/opponents/staged_encounter_states.h"
#include "title/creatures/projectile_pool.h"
#include "title/creatures/thrower.h"
#include "title/creatures/thrower_actions.h"
#include "title/effects/rings/quake_ring.h"
#include "title/effects/screen/screen_tint.h"
#include "title/hero/hurt/health.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/models/multi_part_model.h"
#include "title/navigation/arc_motion.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/progress/item_award.h"
#include "title/progress/progress_block.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

/// The opponent, by his name where the game's own code has not noted him.
static Ptr<ActorRecord> find_opponent() {
    constexpr Text encounter_name{0x1FAE8C, "stinger"};
    // The result of the search by name is not stored, so it is repeated on each call until
    // encounter_object is set.
    return *encounter_object ? *encounter_object : named_object_find(encounter_name).as<ActorRecord>();
}

// Null both for a missing opponent and for one without a record, so callers need only one check.
static Ptr<EncounterData> data_of(Ptr<ActorRecord> opponent) {
    return opponent ? opponent->controller.as<EncounterData>() : nullptr;
}

constexpr Ptr<const f32> encounter_health_steps{0x2123A4};  // by stage, from 1 to 4: the health below which it begins

// The stage falls as far as the hero's health allows but rises by one in a call, and only a rise
// brings help. If the steps were 40, 30, 20 and 10, a hero at health 15 in stage 0 would reach
// stage 3 in three calls, with a chance of help in each. Back at 35, he would drop to stage 1 in a
// single call.
GUEST_FUNCTION(sub_0005B210, staged_encounter_check_health);
void staged_encounter_check_health() {
    constexpr s32 last_stage = 4;
    const Ptr<ActorRecord> object = find_opponent();
    const Ptr<EncounterData> data = data_of(object);
    if (!data) {
        return;
    }
    const f32 health = *hero_health_target;
    s32& stage = *encounter_stage;
    // A health exactly on a step still belongs to that stage, as only a higher one leaves it.
    while (stage > 0 && encounter_health_steps[stage] < health) {
        --stage;
    }
    // The check for the last stage comes first, which keeps stage + 1 within the table.
    if (stage >= last_stage || encounter_health_steps[stage + 1] < health) {
        return;
    }
    ++stage;
    // An odd number asks for a throw, but only while no other throw is in progress; otherwise the
    // hopper is tried. If it is missing or already switched on, this rise brings nothing, though
    // the stage has gone up all the same.
    if (random_u32() % 2 == 1 && data->throw_phase == EncounterData::nothing_thrown) {
        staged_encounter_throw_start(object, data);
    } else if (data->hopper && data->hopper->flags & NamedObject::switched_off) {
        hopper_start_run(data->hopper);
    }
}

// An item in flight is moved along its arc until its time is up, then lies where it landed until
// the hero comes near. Landing and catching take separate calls, so it cannot be caught in the
// call that ends its flight. In other phases nothing happens.
GUEST_FUNCTION(sub_0005B2A0, staged_encounter_throw_update);
void staged_encounter_throw_update(Ptr<ActorRecord>, Ptr<EncounterData> data) {
    // Compared with a squared distance, which saves the root: 4000 is a reach of about 63 units.
    constexpr Number catching_distance_squared{0x204530, 4000};
    constexpr f32 full = 2;
    constexpr auto emptied_item = Item::first_vessel;
    constexpr auto prize = Item::full_first_vessel;
    const Ptr<NamedObject> item = data->item;
    if (data->throw_phase == EncounterData::thrown) {
        ArcMotion& flight = data->item_flight;
        arc_motion_step(flight, static_cast<f32>(*frame_duration));
        scene_frame_place_at(item->frame, flight.position);
        if (flight.time >= flight.duration) {
            data->throw_phase = EncounterData::landed;
        }
    } else if (data->throw_phase == EncounterData::landed) {
        const Ptr<ActorRecord> hero = *hero_actor;
        if (!(catching_distance_squared > distance_squared(scene_frame_world(item->frame).translation(),
                                                           scene_frame_world(hero->frame).translation()))) {
            return;
        }
        // From here on staged_encounter_check_health may throw again.
        data->throw_phase = EncounterData::nothing_thrown;
        named_object_switch_off(item);
        item_award(prize);
        item_use_up(emptied_item);
        // The hero may lack this property, so it is written only if it was found.
        if (const auto fill = named_object_get_property(hero, Text{0x200FC8, "fill 21"}).as<f32>()) {
            *fill = full;
        }
    }
}

// Strength chooses the mode and the wait: 9 or more gives 3, 5 to 8 gives 2, and 1 to 4 gives 1.2.
// At 0 or below, mode and wait stay as they are. The two modes tested first are not overruled by
// strength, so something else has to end them.
GUEST_FUNCTION(sub_0005CC50, staged_encounter_mode_update);
void staged_encounter_mode_update(Ptr<EncounterData> data, bool count_time) {
    constexpr Number weak_wait{0x1FB5A0, 1.2};
    if (data->mode == EncounterData::sending_rings || data->mode == EncounterData::exhausted) {
        return;
    }
    // A mode before strong becomes a huge number when unsigned, so the one comparison with the
    // size rejects modes on both sides of the timed ones.
    const u32 timer = static_cast<u32>(data->mode - EncounterData::strong);
    if (count_time && data->state != EncounterData::partner_is_near && timer < std::size(data->mode_timers)) {
        // Counted before the mode is chosen anew, so the frame in which it changes still goes to
        // the old mode.
        data->mode_timers[timer].time += *frame_duration;
    }
    if (data->strength >= 9) {
        data->mode = EncounterData::strong;
        data->wait_limit = 3;
    } else if (data->strength >= 5) {
        data->mode = EncounterData::weakened;
        data->wait_limit = 2;
    } else if (data->strength >= 1) {
        data->mode = EncounterData::weak;
        data->wait_limit = static_cast<f32>(weak_wait);
    }
}

// Brings the fight back to full strength without touching the stage of help. The two globals at
// the end are cleared even if no opponent is found.
GUEST_FUNCTION(sub_0005CD40, staged_encounter_reset);
void staged_encounter_reset() {
    if (const Ptr<EncounterData> data = data_of(find_opponent())) {
        data->mode_clock = 0;
        data->strength = math_floor_to_int(data->full_strength);
        for (EncounterModeTimer& timer : data->mode_timers) {
            timer.time = 0;
            timer.step = 0;
        }
        // This also leaves sending_rings and exhausted, which staged_encounter_mode_update would
        // keep; its next call picks a mode from the restored strength.
        data->mode = EncounterData::unchosen;
        data->uses_second_idle = data->watches_first_ring = data->rings_are_running = false;
        data->wait_limit = 3;
    }
    *encounter_hits_hero = false;
    *encounter_ring = 0;
}

constexpr Ptr<u8> encounter_level_flag{0x331C08};  // cleared when a level is entered; its use is not known

// Needs no opponent, as it touches only globals.
GUEST_FUNCTION(sub_0005CDE0, staged_encounter_clear_steps);
void staged_encounter_clear_steps() {
    *encounter_level_flag = 0;
    *encounter_ring = 0;
}

GUEST_FUNCTION(sub_0005BF80, staged_encounter_end);
void staged_encounter_end(Ptr<EncounterData> data) {
    data->state = EncounterData::ending;
}

// Undoes what create set up. A second call does nothing, because the controller is null by then.
GUEST_FUNCTION(sub_0005B460, staged_encounter_destroy);
void staged_encounter_destroy(Ptr<ActorRecord> object) {
    constexpr u32 models[] = {0, 1, 2, 3, 4, 7, 12}, models_of_active[] = {22, 23, 24, 25, 26, 27, 28, 29};
    const auto data = object->controller.as<EncounterData>();
    if (!data) {
        return;
    }
    // Pairs with the acquire in create, which is likewise reached only when a record exists.
    screen_tint_grab_release();
    const auto release = [&](u32 index) {
        if (const Ptr<MultiPartModel> model = data->models[index].model) {
            multi_part_model_release(model);
        }
    };
    std::ranges::for_each(models, release);
    // The second group of models is released only for an active opponent. For an inactive one, the
    // companion loses its no_focus_target flag instead, while its other flags are kept.
    if (data->is_active) {
        std::ranges::for_each(models_of_active, release);
    } else if (data->companion) {
        data->companion->flags &= static_cast<u8>(~NamedObject::no_focus_target);
    }
    thrower_release_helper(data->first_helper_models);
    thrower_release_helper(data->second_helper_models);
    // The links to the record are cut before it is freed, so data_of finds null even if the
    // opponent can still be found by name.
    object->controller = nullptr;
    *encounter_object = nullptr;
    heap_free(data);
}

// What follows stands in for code of the game that nobody knows.

static void start_throw(Ptr<ActorRecord>, Ptr<EncounterData> data) {
    constexpr f32 distance = 200, speed = 400, gravity = 400;
    const Ptr<NamedObject> start = named_object_find(Text{0x20451C, "throw start"});
    const Ptr<NamedObject> target = named_object_find(Text{0x204504, "throw target"});
    // Without all three objects no throw begins and the phase stays unchanged, so a later rise in
    // stage can try again.
    if (!data->item || !start || !target) {
        return;
    }
    named_object_switch_on(data->item);
    Mat4 place = scene_frame_world(start->frame);
    // The flight begins 200 units in front of the start object, along its third axis.
    place.translation() += place.axis(2) * distance;
    scene_frame_place(data->item->frame, place);
    // The item has just jumped here from wherever it was, so there is no movement to blend.
    scene_frame_skip_blend(data->item->frame);

    // The launch velocity points straight from start to target at a speed of 400, and the arc is
    // to end at the target's height.
    const Vec3 from = place.translation(), to = scene_frame_world(target->frame).translation();
    const ArcLaunch launch{.flags = 1,
                           .start = from,
                           .velocity = normalised(to - from) * speed,
                           .end_height = to.y,
                           .gravity = gravity,
                           .target = to};
    arc_motion_start(data->item_flight, launch);
    // Set last, so that staged_encounter_throw_update steps only a flight that has been filled in.
    data->throw_phase = EncounterData::thrown;
}
GUEST_SUBSTITUTE(sub_0005B080, start_throw);

/// The objects that only take part in the fight later. The image has the name of the first.
static void find_linked_objects(Ptr<ActorRecord> object, EncounterData& data) {
    constexpr std::string_view second_object_name = "encounter 2";
    data.hopper = named_object_find(Text{0x2047A0, "encounter 1"}).as<ActorRecord>();
    data.second_object = named_object_find(GuestText(second_object_name));
    // Looked up as a part of the opponent, unlike the two above, which are found by name alone.
    data.item = named_object_find_part(object, thrower_prop_name);
    // Switching the hopper off matters later: staged_encounter_check_health starts only one that
    // is switched off.
    for (const Ptr<NamedObject> linked : {Ptr<NamedObject>(data.hopper), data.second_object, data.item}) {
        named_object_switch_off(linked);
    }
}

static void find_rings(Ptr<ActorRecord> object, EncounterData& data) {
    const GuestText third("_ring3"), fourth("_ring4");
    const Ptr<char> suffixes[] = {thrower_ring_1_suffix, thrower_ring_2_suffix, third, fourth};
    for (u32 i = 0; i < std::size(suffixes); ++i) {
        const Ptr<NamedObject> ring = named_object_find_part(object, suffixes[i]);
        // A missing ring leaves null in its own place, so the index still matches the suffix.
        data.rings[i] = ring ? ring->frame.as<QuakeRing>() : nullptr;
    }
}

// The controller is set even if the allocation fails, and is then null, which the other functions
// take as no encounter. The globals and the screen tint are touched only once there is a record.
static void create(Ptr<ActorRecord> object) {
    const auto data = heap_new<EncounterData>();
    object->controller = data;
    if (!data) {
        return;
    }
    *encounter_object = object;
    *encounter_stage = 0;
    screen_tint_grab_acquire();
    find_linked_objects(object, *data);
    find_rings(object, *data);
    data->companion = named_object_find_part(object, thrower_companion_suffix).as<ActorRecord>();

    action_record_construct(object, data->action);
    // The loader receives the first slot of the model table that staged_encounter_destroy later
    // releases by index.
    thrower_load_models(object, Ptr<CharacterModelSlot>::of(data->models[0]));
    data->first_helper =
        thrower_find_helper(object, thrower_helper_1_suffix, data->first_helper_models).as<ActorRecord>();
    thrower_find_helper(object, thrower_helper_2_suffix, data->second_helper_models);

    const Mat4& world = scene_frame_world(object->frame);
    data->forward = world.axis(2);
    // Both begin as the object's first axis, at right angles to forward.
    data->across = data->side = world.axis(0);
    data->partner = *hero_actor;
    // Makes staged_encounter_destroy release the second group of models as well.
    data->is_active = true;
    data->full_strength = named_object_number(object, thrower_count_property, 10);
    data->strength = static_cast<s32>(data->full_strength);
    data->hit_loss = 1;
    data->wait_limit = 3;
    // The limit varies with the draw: 0.5 gives 4.5.
    data->idle_limit = static_cast<f32>(3 + 3 * random_f32());
    data->timed_effect_time = -1;
    data->timed_effect_limit = static_cast<f32>(random_f32());
}
GUEST_SUBSTITUTE(sub_0005CDF0, create);

}  // namespace title
