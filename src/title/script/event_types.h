// Holds the kinds of events that level objects can raise.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Grammar handler: empties the event-type table and returns 0.
inline constexpr Original<Ptr<void>(Ptr<void> record)> event_types_reset{0x00053D90};

/// Grammar handler: appends an event type and returns it.
inline constexpr Original<Ptr<EventType>(Ptr<void> record)> event_type_append{0x00053DA0};

/// Grammar handler: stores the kind of one parameter slot.
inline constexpr Original<void(Ptr<EventType> type, Ptr<Ptr<char>> words)> event_type_set_slot_kind{0x00053DE0};

/// Returns the index of the event type of that name, else 0, and attaches a poll routine when given.
inline constexpr Original<u32(Ptr<char> name, AnyCallback poll)> event_type_find{0x000540B0};

/// Returns the kind of a parameter slot of an event type.
inline constexpr Original<s32(u32 type, u32 slot)> event_type_get_slot_kind{0x00054110};

}  // namespace title
