// Only what lies in no room, or near the hero, is watched.
#include "title/script/event_pass.h"

#include <vector>

#include "title/actors/actor_record.h"
#include "title/hud/context_action.h"
#include "title/level_files/level_object_loader.h"
#include "title/objects/named_objects.h"
#include "title/rooms/level_slots.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/script/script_context.h"
#include "title/system/list_records.h"

namespace title {

namespace {

void add_objects(std::vector<Ptr<NamedObject>>& objects, const ListHead& list) {
    for (const Ptr<NamedObject> object : records<NamedObject>(list)) {
        objects.push_back(object);
    }
}

/// The objects in play. Looking for events can move them to other lists, so they are noted first.
std::vector<Ptr<NamedObject>> watched_objects() {
    std::vector<Ptr<NamedObject>> objects;
    if (const Ptr<NamedObject> root = *root_object) {
        objects.push_back(root);
        add_objects(objects, root->node.as_head());
    }
    const Ptr<RoomRecord> hero_room = *current_room;
    if (!hero_room) {
        return objects;
    }
    for (const RoomNeighbour& neighbour :
         items(Ptr<RoomNeighbour>::of(hero_room->neighbours[0]), hero_room->neighbour_count)) {
        const RoomRecord& room = *neighbour.room;
        if (room.is_active) {
            for (const ListHead& list :
                 {room.updated_objects, room.class_4_objects, room.hidden_objects, room.idle_objects, room.sounds}) {
                add_objects(objects, list);
            }
        }
    }
    return objects;
}

/// An event's context action is offered while the event wants it, and taken back after that.
void offer_context_action() {
    if (*prompt_3_is_wanted) {
        context_action_offer(ContextAction::prompt_3);
    }
    if (*prompt_6_is_wanted) {
        context_action_offer(ContextAction::prompt_6);
    }
    if (*prompt_37_is_wanted) {
        context_action_offer(ContextAction::prompt_37);
    } else if (context_action_get() == ContextAction::prompt_37) {
        context_action_offer(ContextAction::none);
    }
    if (!*prompt_3_is_wanted && !*prompt_6_is_wanted) {
        const u32 offered = context_action_get();
        if (offered == ContextAction::prompt_3 || offered == ContextAction::prompt_6) {
            context_action_offer(ContextAction::none);
        }
    }
}

/// Starts the script of an event, if it has one; false when too many run.
bool start_script(const PendingEvent& event) {
    const EventBinding& binding = *event.binding;
    if (!binding.script) {
        return true;
    }
    const Ptr<ScriptContext> script = script_context_start(binding.owner, binding.script);
    if (!script) {
        return false;
    }
    script->parameters.slots[0] = {event.target, Ptr<void>{event.target_value}};
    script->parameters.slots[1] = {Ptr<NamedObject>{event.value}, Ptr<void>{event.value_pointer}};
    return true;
}

/// Events whose script cannot start yet wait for the next pass.
void start_scripts(LevelSlot& slot) {
    u32 waiting = 0;
    for (u32 i = 0; i < slot.pending_count; ++i) {
        const PendingEvent event = slot.pending_events[i];
        if (!start_script(event)) {
            slot.pending_events[waiting] = event;
            slot.pending_events[waiting++].waits_for_script = true;
        }
    }
    slot.pending_count = waiting;
}

}  // namespace

GUEST_FUNCTION(sub_00054700, event_pass_run);
void event_pass_run() {
    *prompt_3_is_wanted = *prompt_6_is_wanted = *prompt_37_is_wanted = *second_ledge_test = false;
    for (const Ptr<NamedObject> object : watched_objects()) {
        event_pass_poll_object(object);  // none of them goes meanwhile
    }
    offer_context_action();
    for (LevelSlot& slot : level_slots.first(*level_slot_count)) {
        start_scripts(slot);
    }
}

// Without a script nothing starts, but some events do more: they show where the hero can stand with his back to a wall.
GUEST_FUNCTION(sub_000546A0, event_pass_poll_object);
void event_pass_poll_object(Ptr<NamedObject> object) {
    if (!object->event_bindings) {
        return;
    }
    for (u32 i = 0; i < object->definition->link_count; ++i) {
        const Ptr<EventBinding> binding = object->event_bindings + i;
        const Ptr<NamedObject> target = binding->target;
        if (!binding->is_active || !target || !target->frame || target->frame->is(SceneFrame::hidden) ||
            binding->type >= *event_type_count) {
            continue;
        }
        if (const auto poll = (*event_types)[binding->type].poll) {
            poll(binding);
        }
    }
}

}  // namespace title
