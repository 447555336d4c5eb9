// Each object has its bindings in an array of its own; a level's list names them all. Posted events wait for the next
// event pass.
#include "title/script/event_bindings.h"

#include <bit>
#include <cstdio>
#include <initializer_list>
#include <string>

#include "title/actors/actor_record.h"
#include "title/hero/controller.h"
#include "title/hero/walking/door_passage.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/object_type_file.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/rooms/level_slots.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/script/event_types.h"
#include "title/script/event_volumes.h"
#include "title/script/property_value.h"
#include "title/script/value_reading.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/hero_state.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

constexpr u32 pending_limit = 25;

// ---- Building ----

bool begins_with(Ptr<char> text, Ptr<char> prefix, u32 length) {
    return text_compare_start(text, prefix, length) == 0;
}

/// The full name of the object that a link concerns.
std::string target_name(Ptr<NamedObject> owner, Ptr<char> target) {
    constexpr u32 parent_length = 7, hero_length = 6;
    std::string name = owner->name.get();
    if (!target || !*target) {
        return name;
    }
    if (begins_with(target, parent_prefix, parent_length)) {
        name.resize(name.rfind('.') + 1);  // nothing is left without a dot
        return name + (target + parent_length).get();
    }
    if (begins_with(target, hero_keyword, hero_length)) {
        return std::string(hero_object_name.get()) + (target + hero_length).get();
    }
    return name + (name.empty() ? "" : name_separator.get()) + target.get();
}

bool is_any_of(u32 type, std::initializer_list<Ptr<u32>> types) {
    return std::ranges::any_of(types, [&](Ptr<u32> each) { return type == *each; });
}

/// A parameter that is a text, which only its event type tells; else an empty one.
Ptr<char> text_parameter(const EventBinding& binding, u32 slot) {
    constexpr s32 text_kind = 1;
    const PropertyValue& value = slot ? binding.second_parameter : binding.first_parameter;
    const Ptr<char> text = value_text(value);
    return text && event_type_get_slot_kind(binding.type, slot) == text_kind ? text : empty_text;
}

/// Finds what the poll routine of the binding's type looks at.
void set_watched(EventBinding& binding) {
    if (is_any_of(binding.type, {volume_inside_event, event_type_16, ledge_volume_event, prompt_3_event, prompt_6_event,
                                 volume_outside_event, action_in_volume_event, hazard_box_event, prompt_37_event})) {
        binding.watched = named_object_find_volume(binding.owner, text_parameter(binding, 0)).address;
    } else if (binding.type == *health_gone_event) {
        binding.watched = binding.target ? named_object_get_property(binding.target, health_property).address : 0;
    } else if (binding.type == *door_passage_event) {
        binding.watched = room_find_by_name(text_parameter(binding, 0)).address;
        binding.second_room = room_find_by_name(text_parameter(binding, 1));
    } else {
        binding.watched = std::bit_cast<u32>(-1.0f);  // a time, long past
    }
}

/// These are posted for nobody: an object that there is not stands in their links.
bool happens_to_nobody(u32 type) {
    return type == *patrol_search_event || type == *patrol_chase_event || type == *patrol_return_event ||
           type == *knock_down_over_event;
}

/// Most others need their target, and none starts a script that there is not.
void report_useless(const EventBinding& binding, const TypeLink& link) {
    const bool lacks_script = !binding.script && link.script_name && *link.script_name;
    if ((!binding.target && !happens_to_nobody(binding.type)) || lacks_script) {
        std::fprintf(stderr, "[EVENTS] %s: an event of %s cannot start %s: there is no such %s\n",
                     binding.owner->name.get(),
                     link.target_name && *link.target_name ? link.target_name.get() : "itself", link.script_name.get(),
                     binding.script ? "object" : "script");
    }
}

void bind(EventBinding& binding, const TypeLink& link, Ptr<NamedObject> owner, Ptr<LevelSlot> slot) {
    binding.is_active = true;
    binding.type = link.event_type;
    binding.target = named_object_find(GuestText(target_name(owner, link.target_name)));
    binding.owner = owner;
    binding.script = named_object_find_script(owner, link.script_name);
    binding.group = slot;
    binding.first_parameter = link.first_parameter;
    binding.second_parameter = link.second_parameter;
    set_watched(binding);
    report_useless(binding, link);
}

// ---- Posting ----

/// While the hero goes through a door, nothing happens to him.
bool is_hero_in_door(Ptr<NamedObject> object) {
    return object == *hero_actor && hero_controller_get()->state == HeroState::door && *door_passage_step < 3;
}

bool is_hidden(Ptr<NamedObject> object) {
    return object->frame && object->frame->is(SceneFrame::hidden);
}

void post(Ptr<EventBinding> binding, u32 value) {
    const Ptr<NamedObject> target = binding->target;
    LevelSlot& slot = *binding->group;
    if ((target && (is_hidden(target) || is_hero_in_door(target))) || !slot.pending_events) {
        return;
    }
    const auto waits = [&](const PendingEvent& event) {
        return event.waits_for_script && event.binding == binding && event.value == value;
    };
    if (std::ranges::any_of(items(slot.pending_events, slot.pending_count), waits)) {
        return;  // some events happen in every tick: they would push out all others
    }
    if (slot.pending_count >= pending_limit) {
        std::fprintf(stderr, "[EVENTS] An event of %s is lost: too many happen at once\n",
                     target ? target->name.get() : "nobody");
        return;
    }
    PendingEvent& event = slot.pending_events[slot.pending_count++];
    event.binding = binding;
    event.target = target;
    event.value = value;
    event.waits_for_script = false;
}

}  // namespace

GUEST_FUNCTION(sub_00054130, event_bindings_build);
void event_bindings_build(Ptr<LevelSlot> slot) {
    slot->pending_count = slot->binding_count = 0;
    slot->bindings = nullptr;
    slot->pending_events = nullptr;
    u32 count = 0;
    const auto objects = items(named_objects + slot->first_object, slot->end_object - slot->first_object);
    for (const Ptr<NamedObject> object : objects) {
        if (object && object->definition->link_count) {
            object->event_bindings = heap_new<EventBinding>(object->definition->link_count);
            count += object->event_bindings ? object->definition->link_count : 0;
        }
    }
    slot->bindings = heap_new<Ptr<EventBinding>>(count);
    slot->pending_events = heap_new<PendingEvent>(pending_limit);
    if (!slot->bindings) {
        return;
    }
    for (const Ptr<NamedObject> object : objects) {
        if (!object || !object->event_bindings) {
            continue;
        }
        for (u32 i = 0; i < object->definition->link_count; ++i) {
            const Ptr<EventBinding> binding = object->event_bindings + i;
            bind(*binding, object->definition->links[i], object, slot);
            slot->bindings[slot->binding_count++] = binding;
        }
    }
}

GUEST_FUNCTION(sub_00054530, event_bindings_release);
void event_bindings_release(Ptr<LevelSlot> slot) {
    heap_free(slot->pending_events);
    heap_free(slot->bindings);
    slot->pending_events = nullptr;
    slot->bindings = nullptr;
    slot->pending_count = slot->binding_count = 0;
    *ledge_volume = nullptr;
}

void event_bindings_forget_object(Ptr<NamedObject> object) {
    for (LevelSlot& slot : level_slots.first(*level_slot_count)) {
        const auto bindings = items(slot.bindings, slot.binding_count);
        const auto events = items(slot.pending_events, slot.pending_count);
        const auto rest = std::ranges::remove(bindings, object, [](Ptr<EventBinding> each) { return each->owner; });
        slot.binding_count -= static_cast<u32>(rest.size());
        for (const Ptr<EventBinding> binding : items(slot.bindings, slot.binding_count)) {
            if (binding->target == object) {
                binding->target = nullptr;
                binding->script = nullptr;  // a link without target starts its script whenever it is asked to
            }
        }
        const auto lost = std::ranges::remove_if(events, [&](const PendingEvent& event) {
            return event.target == object || event.binding->owner == object;
        });
        slot.pending_count -= static_cast<u32>(lost.size());
    }
}

GUEST_FUNCTION(sub_00054570, event_binding_post);
void event_binding_post(Ptr<EventBinding> binding, u32 value) {
    if (binding->is_active) {
        post(binding, value);
    }
}

void event_post_unhooked(u32 type, Ptr<NamedObject> object, u32 value) {
    if (!object && !happens_to_nobody(type)) {
        return;
    }
    for (const LevelSlot& slot : level_slots.first(*level_slot_count)) {
        for (const Ptr<EventBinding> binding : items(slot.bindings, slot.binding_count)) {
            if (binding->is_active && binding->target == object && binding->type == type) {
                post(binding, value);
            }
        }
    }
}

}  // namespace title
