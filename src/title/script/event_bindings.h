// Ties events on an object to the scripts they start and takes the events that game code posts.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/rooms/level_slots.h"
#include "title/script/property_value.h"

namespace title {

/// Ties an event on an object to the script that it starts.
struct EventBinding {
    u16 is_active;
    u16 type;                 // index in the table of event types
    Ptr<NamedObject> target;  // the object whose events count; null when none had the name
    Ptr<NamedObject> owner;   // runs the script
    Ptr<ScriptProgram> script;
    Ptr<LevelSlot> group;
    /// By type: next check time or last animation frame as a float, or the address of a volume, a value or a room.
    u32 watched;
    Ptr<RoomRecord> second_room;     // of door passages only
    PropertyValue first_parameter;   // by type: distance or interval in seconds, name of an animation, object or room
    PropertyValue second_parameter;  // by type: interval in seconds, animation frame, name of a room
};
static_assert(sizeof(EventBinding) == 60);

/// Event that game code has posted.
struct PendingEvent {
    Ptr<EventBinding> binding;
    Ptr<NamedObject> target;  // becomes the script's first parameter
    u32 target_value;         // never written, handed to the script as it stands
    u32 value;                // mostly an object; becomes the script's second parameter
    u32 value_pointer;        // never written, handed to the script as it stands
    b8 waits_for_script;      // when it was to start, too many ran
    u8 unknown_21[15];
};
static_assert(sizeof(PendingEvent) == 36);

/// Ties the events that the definitions of a level's objects name to their scripts.
void event_bindings_build(Ptr<LevelSlot> slot);

/// Frees the lists of bindings and of posted events when a level ends.
void event_bindings_release(Ptr<LevelSlot> slot);

/// Forgets the bindings of an object that is about to be released, and those that watch it.
void event_bindings_forget_object(Ptr<NamedObject> object);

/// Posts an event to one binding. Nothing happens on hidden objects.
void event_binding_post(Ptr<EventBinding> binding, u32 value);

/// Posts an event to every binding of that type that watches the object; with null, to those that watch nobody.
void event_post(u32 type, Ptr<NamedObject> object, u32 value);
void event_post_unhooked(u32 type, Ptr<NamedObject> object, u32 value);

/// Posts an event to each binding of the level that waits for this type of event and that the test accepts.
template <class Test>
void post_to_bindings(u32 event_type, Test accepts) {
    for (u32 i = 0; i < *level_slot_count; ++i) {
        const LevelSlot& level = level_slots[i];
        for (const Ptr<EventBinding> binding : items(level.bindings, level.binding_count)) {
            if (binding->is_active && binding->type == event_type && accepts(*binding)) {
                event_binding_post(binding, 0);
            }
        }
    }
}

inline constexpr Text health_property{0x203D84, "health"};  // value whose end raises an event
inline constexpr Text hero_object_name{0x203D94, "hero1"};  // five characters; the hero's object
inline constexpr Text parent_prefix{0x203D9C, "parent."};   // seven characters; names an object beside the owner

}  // namespace title
