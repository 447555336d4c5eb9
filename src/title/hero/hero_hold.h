// Freezes the hero while a script, camera shot or level object needs him still, and gives him back as he was.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Holds the hero for a script or camera shot: ends his spell, saves his controller and animation and puts him into
/// state 29; in states 26 and 60 only notes the wish.
inline constexpr Original<void()> hero_hold_start{0x0008BC40};

/// Gives the held hero his saved controller and animation back.
inline constexpr Original<void()> hero_hold_end{0x0008BD80};

}  // namespace title
