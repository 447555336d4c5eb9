// Set-up steps that only certain levels need, such as cutting the links between rooms.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Level set-up that only restarts the counting of the class 1 characters.
inline constexpr Original<void()> level_fixup_reset_counter{0x000D5F70};

/// Level set-up that restarts the counter and removes six room links.
inline constexpr Original<void()> level_fixup_unlink_rooms{0x000D6660};

/// Forwards to the reset of the pickup module's words.
inline constexpr Original<void()> level_fixup_reset_pickups{0x0014ACF0};

/// Removes seven room links of one level and adds one room to four others' lists.
inline constexpr Original<void()> level_fixup_patch_room_links{0x0014AD00};

/// Prepares the hero's equipment for a level and switches seven of the hero's named parts off.
inline constexpr Original<void()> level_fixup_remove_hero_equipment{0x0014AE00};

}  // namespace title
