// Supplies the title's locks, threads with their per-thread data, events and interval timers.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes an auto-reset event that is not signalled.
inline constexpr Original<Ptr<TitleEvent>()> title_event_create{0x00162A90};

/// Signals or resets an event.
inline constexpr Original<u32(Ptr<TitleEvent> event, bool signalled)> title_event_set{0x00162AC0};

/// Waits for an event, without limit when the timeout is negative; returns 1 only when the time ran out.
inline constexpr Original<u32(Ptr<TitleEvent> event, f32 timeout)> title_event_wait{0x00162AF0};

/// Closes an event and frees its record.
inline constexpr Original<void(Ptr<TitleEvent> event)> title_event_destroy{0x00162B40};

}  // namespace title
