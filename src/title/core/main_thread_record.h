// Enters the main thread in the game's thread table before anything allocates memory.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Enters the main thread in the title's thread table and prepares the table's lock; called once before the heap.
inline constexpr Original<void()> main_thread_record_register{0x00162710};

}  // namespace title
