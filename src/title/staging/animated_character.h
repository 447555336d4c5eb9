// Four characters that play queued animation steps.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Init entry of the animated-character module at 0x349D40: clears its entity and sets a flag by level; not all
/// explained yet.
inline constexpr Original<void()> animated_character_init{0x000E9290};

/// Pushes step 0 into the ten-step queue of an animated character when it may take it and has room.
inline constexpr Original<void(u32 index)> animated_character_queue_step_0{0x000E92E0};

/// Pushes step 1 into the ten-step queue of an animated character when it may take it and has room.
inline constexpr Original<void(u32 index)> animated_character_queue_step_1{0x000E9350};

/// Stores the flag and asks each of the four animated characters to stop its animation.
inline constexpr Original<void(u8 flag)> animated_characters_stop{0x000E9520};

/// Last routine of the animated-character module; not explained yet.
inline constexpr Original<void()> animated_character_last_routine{0x000E95B0};

}  // namespace title
