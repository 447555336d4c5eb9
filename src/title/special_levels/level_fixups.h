// Set-up steps that only certain levels need, such as cutting the links between rooms.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Forgets the captors of the level before.
void level_fixup_reset_counter();

/// The same, and parts rooms that do not see one another.
void level_fixup_unlink_rooms();

/// Lets the staged encounter begin anew; nothing calls it.
void level_fixup_reset_pickups();

/// Removes seven room links of one level and lets four rooms see another one.
void level_fixup_patch_room_links();

/// Takes the hero's equipment away for a level.
void level_fixup_remove_hero_equipment();

}  // namespace title
