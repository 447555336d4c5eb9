// Switches the 56 named parts of the hero by one mask.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Finds the 56 named parts of the hero, switches them off and clears the current mask.
inline constexpr Original<void()> hero_part_table_load{0x0009C9D0};

/// Switches on every part whose mask shares a bit with the new mask and switches the others off.
inline constexpr Original<void(u32 mask)> hero_part_table_set_mask{0x0009CA20};

/// Returns the current mask.
inline constexpr Original<u32()> hero_part_table_get_mask{0x0009CA70};

}  // namespace title
