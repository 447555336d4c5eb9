// Supplies the title's locks, threads with their per-thread data, events and interval timers.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Runs the record's thread function with its argument and returns 0, which ends the thread.
inline constexpr Original<u32(Ptr<TitleThreadRecord> record), Stdcall> title_thread_entry{0x001627E0};

/// Starts a title thread and enters it in the thread table.
inline constexpr Original<Ptr<TitleThreadRecord>(AnyCallback function, u32 argument, u32 stack_size)>
    title_thread_create{0x00162800};

/// Returns the calling thread's record, or 0 when it is not registered.
inline constexpr Original<Ptr<TitleThreadRecord>()> title_thread_get_current{0x00162890};

/// Sets a thread's priority on the title's scale, where lower levels run first.
inline constexpr Original<u32(Ptr<TitleThreadRecord> record, s32 level)> title_thread_set_priority{0x001628F0};

/// Takes an ended thread out of the table, closes its handle and frees its record.
inline constexpr Original<void(Ptr<TitleThreadRecord> record)> title_thread_remove{0x00162980};

/// Returns the calling thread's data block with its folder string and heap stack, or 0.
inline constexpr Original<Ptr<ThreadDataBlock>()> title_thread_get_data{0x00162A20};

}  // namespace title
