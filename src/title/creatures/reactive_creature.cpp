// Objects that react in their own way when a spell strikes them: they open and close, grow and shrink, burst, or wait
// until a script frees them.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/creatures/reactive_creature.h"

#include "guest/format.h"
#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/creatures/spilled_pickups.h"
#include "title/hud/focus_target.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/movers/linked_mover.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/progress/progress_block.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/script/property_value.h"
#include "title/script/script_context.h"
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
        multi_part_def_swap_and_play(object->models, PlayMode::once, value->words[0], value->words[1], *rate, 0);
    }
}

}  // namespace

GUEST_FUNCTION(sub_00068B20, reactive_creature_release);
void reactive_creature_release(Ptr<ActorRecord> object) {
    const auto data = object->controller.as<Data>();
    if (!data || data->state != Data::held) {
        return;
    }
    play_property(object, Text{0x204EA8, "release"});
    data->state = Data::released;
    object->flags &= static_cast<u8>(~NamedObject::no_focus_target);
}

constexpr Text weak_animation_property{0x204F00, "weak reaction"};
constexpr Text strong_animation_property{0x204F14, "strong reaction"};

GUEST_FUNCTION(sub_00068B70, reactive_creature_switch_growing);
void reactive_creature_switch_growing(Ptr<ActorRecord> object, f32 value) {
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

GUEST_FUNCTION(sub_000690C0, reactive_creature_switch);
void reactive_creature_switch(Ptr<ActorRecord> object, f32 value) {
    const auto data = object->controller.as<Data>();
    if (!data) {
        return;
    }
    if (data->kind == growing_kind) {
        return reactive_creature_switch_growing(object, value);
    }
    const bool closes = value < *low_limit;
    multi_part_def_swap_and_play(object->models, closes ? PlayMode::once_backward : PlayMode::once, 0, 1, 30, 0);
    data->state = closes ? Data::closed : Data::open;
}

// What follows stands in for code of the game that nobody knows. Only the tables that choose what each kind does are
// the game's own.

namespace {

constexpr s32 kind_count = 17;

/// How a creature begins, by the numbers of creature_start_numbers.
enum class Start : u8 { closed, small, linked, full, whole, bouncing, fixed, held, plain };

/// What it answers to, by the numbers of reaction_case_numbers.
enum class Reaction : u8 { cut, script, turn, change_size, spill, burst, bounce, loosen, answer, none };

bool has_kind(const Data& data) {
    return data.kind >= 1 && data.kind <= kind_count;
}

/// The object that a property names. Some are numbered parts, whose names need the item's text around them.
Ptr<NamedObject> find_linked_object(Ptr<ActorRecord> object) {
    // Name of the object that a reactive creature acts on; the end of another text in the image.
    constexpr Text linked_name_property{0x204F6C, "lnk"};
    const Ptr<char> name = named_object_text(object, linked_name_property);
    if (!name) {
        return nullptr;
    }
    if (const Ptr<NamedObject> linked = named_object_find(name)) {
        return linked;
    }
    const u32 text = name.address;
    return named_object_find(GuestText(format_text(spilled_item_property, Arguments{&text})));
}

/// By kind from 1 on, in which of nine ways it begins.
constexpr Array<const u8, 17> creature_start_numbers{0x69350};

void begin(Ptr<ActorRecord> object, Data& data) {
    switch (has_kind(data) ? Start{creature_start_numbers[data.kind - 1]} : Start::plain) {
        case Start::closed:
            reactive_creature_switch(object, 0);
            data.linked_object = find_linked_object(object);
            data.has_linked_object = data.linked_object != nullptr;
            data.state = Data::closed;
            return;
        case Start::small:
            data.state = Data::small;
            return;
        case Start::linked:
            data.linked_object = find_linked_object(object);
            return;
        case Start::full:
            data.state = Data::full;
            return;
        case Start::whole:
            data.state = Data::whole;
            return;
        case Start::bouncing:
            data.state = Data::bouncing;
            return;
        case Start::fixed:
            data.state = Data::fixed;
            return;
        case Start::held:
            data.state = Data::held;
            object->flags |= NamedObject::no_focus_target;
            return;
        case Start::plain:
            data.state = Data::plain;
            return;
    }
}

void create(Ptr<ActorRecord> object) {
    constexpr Text kind_property{0x204F90, "adopted"};
    constexpr Text creature_number_property{0x204F7C, "creature number"};  // kept in its record; the use is not known
    const auto data = heap_new<Data>();
    object->controller = data;
    if (!data) {
        return;
    }
    data->start_place = scene_frame_world(object->frame);
    data->kind = static_cast<s32>(named_object_number(object, kind_property, 0));
    if (const auto animation = named_object_get_property(object, point_position_property).as<Data::Animation>()) {
        data->animation = *animation;
    }
    data->number = named_object_number(object, creature_number_property, 0);
    begin(object, *data);
    data->unknown_160 = data->unknown_176 = -1;
    data->start_position = data->start_place.rows[3];
}
GUEST_SUBSTITUTE(sub_00069130, create);

/// The linked object runs the script that has the event's name, unless it is at it already.
void run_script(Ptr<ActorRecord> object, Ptr<NamedObject> linked, u32) {
    event_post(*creature_spell_1_event, object, hero_actor->address);
    const Ptr<ScriptProgram> script = linked ? named_object_find_script(linked, creature_spell_1_event_name) : nullptr;
    if (script && !script_context_is_running(linked, script)) {
        script_context_start(linked, script);
    }
}
GUEST_SUBSTITUTE(sub_0009FAA0, run_script);

void play_own(Ptr<ActorRecord> object, const Data& data) {
    const Data::Animation& animation = data.animation;
    if (animation.last_frame > 0) {
        multi_part_def_swap_and_play(object->models, PlayMode::once, animation.first_frame, animation.last_frame,
                                     animation.rate, 0);
    }
}

void spill(Ptr<ActorRecord> object) {
    constexpr u32 most = 3;
    Mat4 place = scene_frame_world(object->frame);
    place.translation() = actor_position(object);
    spilled_pickups_burst_out(scene_frame_parent(object->frame), place, random_u32() % most + 1, true);
}

/// Goes from one of two states to its counterpart, and stays in any other.
void react_in_pair(Ptr<ActorRecord> object, Data& data, Reaction reaction) {
    const auto go_on = [&](Data::State next, Ptr<char> animation) {
        data.state = next;
        play_property(object, animation);
    };
    if (reaction == Reaction::turn) {
        data.state = data.state == Data::closed ? Data::opening : data.state == Data::open ? Data::closing : data.state;
        data.reaction_time = 0;
    } else if (data.state == Data::small) {
        go_on(Data::struck_growing, strong_animation_property);
    } else if (data.state == Data::large) {
        go_on(Data::struck_shrinking, weak_animation_property);
    }
}

/// Every hit moves it a little further, a charged one twice as far.
void loosen(Ptr<ActorRecord> object, Data& data) {
    play_own(object, data);
    if (data.state == Data::loose) {
        data.reaction_time += *cast_mark ? 2 : 1;
    } else {
        data.state = Data::loose;
    }
}

constexpr Text spill_animation_property{0x204EF0, "spill"};  // of a creature out of which pickups burst

void react_to_knock_back(Ptr<ActorRecord> object, Data& data, Reaction reaction) {
    switch (reaction) {
        case Reaction::script:
            return reactive_creature_run_script(object, data.linked_object, 0);
        case Reaction::turn:
        case Reaction::change_size:
            return react_in_pair(object, data, reaction);
        case Reaction::spill:
            if (data.state == Data::full) {  // else it would never run dry
                data.state = Data::emptied;
                data.reaction_time = 0;
                play_property(object, spill_animation_property);
                spill(object);
            }
            return;
        case Reaction::burst:
            if (data.state == Data::whole) {
                data.state = Data::burst;
                spilled_pickups_play_stand_in(object, 0);
                spill(object);
                focus_target_drop(object);
            }
            return;
        case Reaction::loosen:
            return loosen(object, data);
        case Reaction::answer:
            if (data.state == Data::freed) {
                event_post(*creature_spell_1_event, object, hero_actor->address);
                play_own(object, data);
            }
            return;
        default:
            return;
    }
}

constexpr Array<const u8, 17> reaction_case_numbers{0x68B04};  // by kind from 1 on, which of ten reactions it has

void react(Ptr<ActorRecord> object, u8 flag) {
    const auto data = object->controller.as<Data>();
    if (!data) {
        return;
    }
    data->reaction_flag = flag;
    data->reaction_word = 0;
    const Reaction reaction = has_kind(*data) ? Reaction{reaction_case_numbers[data->kind - 1]} : Reaction::none;
    if (*current_spell == Spell::knock_back) {
        react_to_knock_back(object, *data, reaction);
    } else if (*current_spell == Spell::bounce && reaction == Reaction::bounce && data->state == Data::bouncing) {
        play_own(object, *data);
    } else if (*current_spell == Spell::cutting && reaction == Reaction::cut && *cast_mark <= 1) {
        event_post(*cast_mark == 0 ? *creature_spell_5_event : *creature_spell_5_second_event, object,
                   hero_actor->address);
    }
}
GUEST_SUBSTITUTE(sub_00068670, react);

/// Scripts and the linked mover learn of a hit once; the animation before it comes to its end.
void turn_over(Ptr<ActorRecord> object, Data& data, bool is_playing) {
    const bool opens = data.state == Data::opening;
    if (data.reaction_time == 0) {
        data.reaction_time = *game_clock;
        event_post(*creature_spell_1_event, object, hero_actor->address);
        if (data.linked_object) {
            linked_mover_nudge(data.linked_object.as<ActorRecord>(), opens);
        }
    }
    if (!is_playing) {
        reactive_creature_switch(object, opens);
    }
}

/// It stays as the end of the animation shows it.
void stay_empty(Ptr<ActorRecord> object, Data& data) {
    MultiPartModelDef& models = object->models;
    const Ptr<PropertyValue> animation = named_object_get_property(object, spill_animation_property);
    if (data.reaction_time != 0) {
        return;
    }
    data.reaction_time = *game_clock;
    multi_part_def_stop(models);
    if (animation) {
        multi_part_def_set_frame(models, static_cast<f32>(animation->words[1]));
    }
    event_post(*creature_emptied_event, object, hero_actor->address);
}

/// Ends what a reaction or a script has begun, and sends the linked mover along.
void update(Ptr<ActorRecord> object) {
    const auto data = object->controller.as<Data>();
    if (!data) {
        return;
    }
    const bool is_playing = multi_part_def_is_playing(object->models);
    if (data->state == Data::opening || data->state == Data::closing) {
        return turn_over(object, *data, is_playing);
    }
    if (is_playing) {
        return;
    }
    switch (data->state) {
        case Data::struck_growing:
        case Data::growing:
            data->state = Data::large;
            return;
        case Data::struck_shrinking:
        case Data::shrinking:
            data->state = Data::small;
            return;
        case Data::emptied:
            return stay_empty(object, *data);
        case Data::released:
            data->state = Data::freed;
            return;
        default:
            return;
    }
}
GUEST_SUBSTITUTE(sub_00068BE0, update);

}  // namespace

}  // namespace title
