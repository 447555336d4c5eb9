// Animates and draws a list of points whose counters advance at random; the game itself leaves this list empty.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Empties the module and sets its add-entries flag.
inline constexpr Original<void()> random_counter_list_init{0x000F4930};

/// Frees the entry buffer, the draw object and the texture use.
inline constexpr Original<void()> random_counter_list_shutdown{0x000F4950};

/// Draws the entries in world space from the camera; nothing while the list is empty.
inline constexpr Original<void()> random_counter_list_draw{0x000F4990};

/// Raises each entry's counter at random and wraps it past the limit.
inline constexpr Original<void()> random_counter_list_update{0x000F4A20};

}  // namespace title
