// Gives the title heap its memory block, tells how much memory is in use and reads the date and time.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Allocates the title heap's contiguous block and takes the memory-status snapshot.
inline constexpr Original<Ptr<void>(const u32& size)> system_allocate_heap_block{0x0015AEA0};

/// Returns the bytes of console memory used since the snapshot.
inline constexpr Original<u32()> system_get_memory_used{0x0015AED0};

/// Writes the local date and time as six 16-bit words, seconds first and the four-digit year last.
inline constexpr Original<void(Ptr<void> date_time)> system_read_clock{0x0015B600};

}  // namespace title
