// Set-up steps that only certain levels need, such as cutting the links between rooms.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Level set-up that only restarts the counting of the class 1 characters.
void level_fixup_reset_counter();

/// Level set-up that restarts the counter and removes six room links.
void level_fixup_unlink_rooms();

/// Lets the staged encounter begin anew; nothing calls it.
void level_fixup_reset_pickups();

/// Removes seven room links of one level and lets four rooms see another one.
void level_fixup_patch_room_links();

/// Takes the hero's equipment away for a level.
void level_fixup_remove_hero_equipment();

}  // namespace title
