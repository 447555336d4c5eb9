// Reads the event kinds from their file at start-up and gives game code their numbers.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Reads the event-type file, stores the 99 type indices and attaches fifteen poll routines.
inline constexpr Original<void()> event_definitions_load{0x00055300};

}  // namespace title
