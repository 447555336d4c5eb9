// Gives the title heap its memory block, tells how much memory is in use and reads the date and time.
#pragma once

#include "guest/guest.h"

namespace title {

struct DateTime {
    u16 seconds, minutes, hours;
    u16 day, month, year;  // from 1; four digits
};

/// Allocates the title heap's contiguous block and remembers how much memory is left.
Ptr<void> system_allocate_heap_block(const u32& size);

/// Returns the bytes of console memory used since then.
u32 system_get_memory_used();

/// Writes the local date and time.
void system_read_clock(DateTime& out);

/// Where the player lives, so many seconds after the begin of 1970 in universal time.
DateTime system_local_time(s64 seconds);

}  // namespace title
