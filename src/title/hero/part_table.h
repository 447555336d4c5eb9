// Switches the 56 named parts of the hero by one mask.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Named part of the hero that a mask switches on and off.
struct HeroPart {
    char suffix[32];          // of the part's name, behind the hero's name
    u32 mask;                 // bits of hero_part_mask that switch it on: 0x10 to 0x200 spells, 0x400 grip
    Ptr<NamedObject> object;  // null when the hero has none of that name
    b8 is_on;
    u8 unknown_41[3];
};
static_assert(sizeof(HeroPart) == 44);

/// Finds the 56 named parts of the hero, switches them off and clears the current mask.
void hero_part_table_load();

/// Switches on every part whose mask shares a bit with the new mask and switches the others off.
void hero_part_table_set_mask(u32 mask);

/// Returns the current mask.
u32 hero_part_table_get_mask();

/// Forgets the parts when the hero goes; the level frees their objects.
void hero_part_table_forget();

inline constexpr Ptr<u32> hero_part_mask{0x33E230};  // which of the hero's parts are shown

}  // namespace title
