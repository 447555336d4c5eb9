// Objects that react in their own way when a spell strikes them: they open and close, grow and shrink, burst, or wait
// until a script frees them.
#include "title/creatures/reactive_creature.h"

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/creatures/creature_part_set.h"
#include "title/hero/hero_acting.h"
#include "title/hud/focus_target.h"
#include "title/maths/random_numbers.h"
#include "title/models/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/linked_mover.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/progress/progress_block.h"
#include "title/scene/scene_frame.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/script/property_value.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

namespace {

using Data = ReactiveCreatureData;

constexpr s32 growing_kind = 10;
constexpr Ptr<const f64> low_limit{0x204F28};

/// Plays what a property names, if the object has it: first frame, last frame and rate.
void play_property(Ptr<ActorRecord> object, Ptr<char> property) {
    if (const Ptr<PropertyValue> value = named_object_get_property(object, property)) {
        const Ptr<f32> rate = value.as<f32>() + 2;
        multi_part_def_swap_and_play(Ptr<MultiPartModelDef>::of(object->models), PlayMode::once, value->words[0],
                                     value->words[1], *rate, 0);
    }
}

}  // namespace

GUEST_FUNCTION(sub_00068B20, reactive_creature_release)
void reactive_creature_release(Ptr<ActorRecord> object) {
    const auto data = object->controller.as<Data>();
    if (!data || data->state != Data::held) {
        return;
    }
    play_property(object, release_animation_property);
    data->state = Data::released;
    object->flags &= static_cast<u8>(~NamedObject::no_focus_target);
}

GUEST_FUNCTION(sub_00068B70, reactive_creature_switch_kind_10)
void reactive_creature_switch_kind_10(Ptr<ActorRecord> object, f32 value) {
    const auto data = object->controller.as<Data>();
    if (value < *low_limit) {
        if (data->state != Data::shrinking && data->state != Data::small) {
            data->state = Data::shrinking;
            play_property(object, weak_animation_property);
        }
    } else if (data->state != Data::growing && data->state != Data::large) {
        data->state = Data::growing;
        play_property(object, strong_animation_property);
    }
}

GUEST_FUNCTION(sub_000690C0, reactive_creature_switch)
void reactive_creature_switch(Ptr<ActorRecord> object, f32 value) {
    const auto data = object->controller.as<Data>();
    if (!data) {
        return;
    }
    if (data->kind == growing_kind) {
        return reactive_creature_switch_kind_10(object, value);
    }
    const bool closes = value < *low_limit;
    multi_part_def_swap_and_play(Ptr<MultiPartModelDef>::of(object->models),
                                 closes ? PlayMode::once_backward : PlayMode::once, 0, 1, 30, 0);
    data->state = closes ? Data::closed : Data::open;
}

namespace {

/// Which kind begins in which state only the game's own table tells, but for the growing ones.
void create(Ptr<ActorRecord> object) {
    constexpr Ptr<char> kind_property{0x204F90};
    const auto data = heap_new<Data>();
    object->controller = data;
    if (!data) {
        return;
    }
    data->start_place = scene_frame_world(object->frame);
    data->kind = static_cast<s32>(named_object_number(object, kind_property, 0));
    if (data->kind == growing_kind) {
        data->state = Data::small;
        return;
    }
    if (const auto name = named_object_get_property(object, linked_name_property).as<Ptr<char>>()) {
        reactive_creature_switch(object, 0);
        data->linked_object = named_object_find(*name);
        data->has_linked_object = !!data->linked_object;
    }
}
GUEST_SUBSTITUTE(sub_00069130, create)

void run_script(Ptr<ActorRecord> object, f32, u32) {
    event_post(*creature_spell_1_event, object, hero_actor->address);
}
GUEST_SUBSTITUTE(sub_0009FAA0, run_script)

void spill(Ptr<ActorRecord> object) {
    constexpr u32 most = 3;
    creature_part_set_spill(scene_frame_parent(object->frame), scene_frame_world(object->frame),
                            random_u32() % most + 1, true);
}

void react_to_knock_back(Ptr<ActorRecord> object, Data& data) {
    const auto go_on = [&](Data::State next, Ptr<char> animation) {
        data.state = next;
        play_property(object, animation);
    };
    switch (data.state) {
        case Data::closed:
        case Data::open:
            data.state = data.state == Data::closed ? Data::opening : Data::closing;
            data.reaction_time = 0;
            return;
        case Data::small:
            return go_on(Data::struck_growing, strong_animation_property);
        case Data::large:
            return go_on(Data::struck_shrinking, weak_animation_property);
        case Data::full:
            go_on(Data::emptied, spill_animation_property);
            return spill(object);
        case Data::whole:
            data.state = Data::burst;
            creature_part_set_launch(object, 0);
            spill(object);
            focus_target_drop(object);
            return;
        case Data::freed:
            return event_post(*creature_spell_1_event, object, hero_actor->address);
        default:
            return;
    }
}

/// The game finds the reaction by the kind. Each kind has states of its own, so that these tell as much.
void react(Ptr<ActorRecord> object, u8 flag) {
    const auto data = object->controller.as<Data>();
    if (!data) {
        return;
    }
    data->reaction_flag = flag;
    data->reaction_word = 0;
    if (*current_spell == Spells::knock_back) {
        react_to_knock_back(object, *data);
    } else if (*current_spell == Spells::bounce && data->state == Data::bouncing) {
        play_property(object, strong_animation_property);
    } else if (*current_spell == Spells::cutting && data->state == Data::plain && *cast_mark <= 1) {
        event_post(*cast_mark == 0 ? *creature_spell_5_event : *creature_spell_5_second_event, object,
                   hero_actor->address);
    }
}
GUEST_SUBSTITUTE(sub_00068670, react)

/// Ends what a reaction or a script has begun, and sends the linked mover along.
void update(Ptr<ActorRecord> object) {
    const auto data = object->controller.as<Data>();
    if (!data || multi_part_def_is_playing(Ptr<MultiPartModelDef>::of(object->models))) {
        return;
    }
    switch (data->state) {
        case Data::opening:
        case Data::closing: {
            const bool opens = data->state == Data::opening;
            if (data->linked_object) {
                linked_mover_nudge(data->linked_object.as<ActorRecord>(), opens);
            }
            return reactive_creature_switch(object, opens);
        }
        case Data::struck_growing:
        case Data::growing:
            data->state = Data::large;
            return;
        case Data::struck_shrinking:
        case Data::shrinking:
            data->state = Data::small;
            return;
        case Data::released:
            data->state = Data::freed;
            return;
        default:
            return;
    }
}
GUEST_SUBSTITUTE(sub_00068BE0, update)

}  // namespace

}  // namespace title
