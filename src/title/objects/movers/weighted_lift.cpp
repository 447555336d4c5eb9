// Only what is heavy lowers the lift. As soon as it is off, the lift rises again.
#include "title/objects/movers/weighted_lift.h"

#include <cmath>

#include "title/actors/actor_record.h"
#include "title/level_files/level_object_loader.h"
#include "title/objects/movers/linked_mover.h"
#include "title/objects/movers/sliding_object.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/sound/object_sound.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

using Lift = WeightedLiftRecord;

// The place where the lift stands when it is created becomes its top, so the object has to be in
// position before this runs.
GUEST_FUNCTION(sub_000C4D80, weighted_lift_create);
void weighted_lift_create(Ptr<ActorRecord> lift) {
    constexpr Number depth{0x1FAC6C, 10};
    const Ptr<Lift> record = sliding_object_begin<Lift>(lift);
    if (!record) {
        return;
    }
    record->mode = static_cast<s32>(named_object_number(lift, lift_mode_property, 0));
    // The property may be absent, and a name may match no object. Both cases end with a null
    // mover, and has_linked_mover keeps the result, so arrive need not test the pointer.
    const Ptr<char> mover = named_object_text(lift, lift_mover_property);
    record->linked_mover = mover ? named_object_find(mover).as<ActorRecord>() : nullptr;
    record->has_linked_mover = bool{record->linked_mover};
    // Both ends start from the same point and differ only in height: a lift created at y = 50 has
    // top.y 50 and bottom.y 40.
    record->top = record->bottom = scene_frame_world(lift->frame).translation();
    record->bottom.y = static_cast<f32>(record->bottom.y - depth);
    lift->flags |= NamedObject::no_focus_target;
    weighted_lift_list_weights(lift);
}

// Clears the pointer after freeing the record, so that nothing can reach the freed memory through
// the lift.
GUEST_FUNCTION(sub_000C5AA0, weighted_lift_release);
void weighted_lift_release(Ptr<ActorRecord> lift) {
    heap_free(lift->state_grid);
    lift->state_grid = nullptr;
}

// Builds the list from scratch at each call, so objects that have left the table drop out and no
// old pointer stays behind.
GUEST_REGISTERS(sub_000C4AE0, weighted_lift_list_weights, EAX);
void weighted_lift_list_weights(Ptr<ActorRecord> lift) {
    Lift& record = *sliding_object_record<Lift>(lift);
    record.weight_count = 0;
    for (const Ptr<NamedObject> object : named_objects.first(*named_object_count)) {
        // One slot is kept back for the hero. At most 49 heavy objects are taken, further ones are
        // ignored, and the hero then fills the 50th place at the latest.
        if (object && object->class_number == ObjectClass::slippery && record.weight_count < Lift::weight_limit - 1) {
            record.weights[record.weight_count++] = object;
        }
    }
    // The hero must come last, because weighted_lift_find_weight stops at the first match and
    // would otherwise report him while a heavy object stands there too.
    record.weights[record.weight_count++] = *hero_actor;
}

// Compares the origins of the frames, not their boxes, and reads the list as the last call of
// weighted_lift_list_weights left it.
GUEST_REGISTERS(sub_000C49B0, weighted_lift_find_weight, EAX);
Lift::Load weighted_lift_find_weight(Ptr<ActorRecord> lift) {
    constexpr Number half_width{0x1FD058, 40}, half_height{0x1FAC68, 120};
    const Lift& record = *sliding_object_record<Lift>(lift);
    const Vec3& place = scene_frame_world(lift->frame).translation();
    for (const Ptr<NamedObject> object : std::span(record.weights, record.weight_count)) {
        if (!object || !object->frame) {
            continue;
        }
        const Vec3 away = place - scene_frame_world(object->frame).translation();
        // The limits themselves are outside, and height counts both upwards and downwards. An
        // object 39 to the side and 119 above is on the lift, while one exactly 40 to the side is
        // not.
        if (std::abs(away.x) < half_width && std::abs(away.z) < half_width && std::abs(away.y) < half_height) {
            return object == *hero_actor ? Lift::only_hero : Lift::heavy_object;
        }
    }
    return Lift::nothing;
}

namespace {

void play_sound(Ptr<ActorRecord> lift) {
    if (const Ptr<NamedObject> sound = named_object_find_part(lift, lift_sound_suffix)) {
        object_sound_attach(sound.as<ObjectSound>());
    }
}

// Runs once per arrival, because the new state takes the lift out of sinking or rising. The
// callers set the frame to its final height only after this returns.
void arrive(Ptr<ActorRecord> lift, Lift& record, Lift::State state) {
    const bool is_down = state == Lift::down;
    record.state = state;
    play_sound(lift);
    if (record.has_linked_mover) {
        linked_mover_nudge(record.linked_mover, is_down);
    }
    event_post(is_down ? *lift_lowered_event : *lift_raised_event, lift, record.linked_mover.address);
}

// Stops exactly at the bottom even when a long frame would carry the lift past it.
void sink(Ptr<ActorRecord> lift, Lift& record) {
    Vec3 place = scene_frame_world(lift->frame).translation();
    place.y -= sliding_object_steps();
    if (place.y <= record.bottom.y) {
        place.y = record.bottom.y;
        arrive(lift, record, Lift::down);
    }
    scene_frame_place_at(lift->frame, place);
}

// Rises five times as fast as it sinks. If sliding_object_steps gives 1 per frame, the 10 units
// take ten updates down and two up.
void rise(Ptr<ActorRecord> lift, Lift& record) {
    constexpr f32 speed = 5;
    Vec3 place = scene_frame_world(lift->frame).translation();
    place.y += sliding_object_steps() * speed;
    if (place.y >= record.top.y) {
        place.y = record.top.y;
        arrive(lift, record, Lift::up);
    }
    scene_frame_place_at(lift->frame, place);
}

}  // namespace

GUEST_FUNCTION(sub_000C4B50, weighted_lift_update);
void weighted_lift_update(Ptr<ActorRecord> lift) {
    const Ptr<Lift> record = sliding_object_record<Lift>(lift);
    if (!record) {
        return;
    }
    weighted_lift_list_weights(lift);  // heavy objects come and go with their rooms
    const Lift::Load load = weighted_lift_find_weight(lift);
    const bool is_heavy = load == Lift::heavy_object;
    switch (record->state) {
        case Lift::up:
            // A change of state uses up this update, so the lift first moves in the next one.
            if (is_heavy) {
                record->state = Lift::sinking;
            } else if (load == Lift::only_hero) {
                play_sound(lift);
                // The separate state makes the sound play once when the hero steps on, not in each
                // frame that he stays.
                record->state = Lift::holds_hero;
            }
            return;
        case Lift::down:
            // The hero alone does not hold the lift down. It leaves the bottom even while he
            // stands on it.
            if (!is_heavy) {
                record->state = Lift::rising;
            }
            return;
        case Lift::rising:
            // The lift can turn round halfway. It then stands still for one update, and since it
            // reached no end, there is no sound, nudge or event.
            return is_heavy ? void(record->state = Lift::sinking) : rise(lift, *record);
        case Lift::sinking:
            return is_heavy ? sink(lift, *record) : void(record->state = Lift::rising);
        case Lift::holds_hero:
            // A heavy object that joins the hero also leads through the up state, so sinking
            // starts one update later than without him.
            if (load != Lift::only_hero) {
                record->state = Lift::up;
            }
            return;
    }
}

}  // namespace title
