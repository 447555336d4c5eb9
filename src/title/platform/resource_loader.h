// Loads asset files at once or on a loader thread by priority and unloads them at once or after a delay.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Runs the type's load handler in the requester's heap, accounts the memory used and returns the data.
inline constexpr Original<Ptr<void>(Ptr<ResourceType> type, Ptr<ResourceRecord> record)> resource_record_load{
    0x00168020};

/// Sets the priority of records that are queued from now on.
inline constexpr Original<void(u8 priority)> resource_queue_set_priority{0x001680D0};

/// Makes a reference idle and unloads the data at once when nobody needs it.
inline constexpr Original<void(Ptr<ResourceRecord> record)> resource_drop_demand{0x001683C0};

/// Makes a reference idle and unloads the data after that many ticks when nobody needs it.
inline constexpr Original<void(Ptr<ResourceRecord> record, u8 delay)> resource_drop_demand_later{0x001684D0};

/// Makes an idle reference need the data and loads it, at once or on the loader thread.
inline constexpr Original<void(Ptr<ResourceRecord> record, bool async)> resource_demand{0x00168560};

/// Counts the delayed unloads down by one tick; returns true while some remain.
inline constexpr Original<bool()> resource_tick_unloads{0x00168700};

/// Waits until the load queue is empty.
inline constexpr Original<void()> resource_queue_wait{0x001687A0};

/// Returns the shared record of a file with one more reference and loads it, at once or on the loader thread.
inline constexpr Original<Ptr<ResourceRecord>(Ptr<char> name, bool async)> resource_acquire{0x00168890};

/// Thread body that loads the queued records one after the other; never returns.
inline constexpr Original<void(u32 argument)> resource_loader_run{0x00168B20};

}  // namespace title
