// Switches the 56 named parts of the hero by one mask.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Named part of the hero that a mask switches on and off.
struct HeroPart {
    /// What he has on him while he does something, as bits of hero_part_mask.
    enum Occasion : u32 {
        in_flight = 0x2,
        at_wall = 0x4,
        on_ride = 0x8,
        with_spells = 0x3F0,  // a bit for each spell on his buttons
        gripping = 0x400,
        every_occasion = at_wall | on_ride | with_spells | gripping,
    };

    char suffix[32];          // of the part's name, behind the hero's name
    u32 mask;                 // of the occasions on which he has it
    Ptr<NamedObject> object;  // null when the hero has none of that name
    b8 is_on;
    u8 unknown_41[3];
};
static_assert(sizeof(HeroPart) == 44);

/// Finds the 56 named parts of the hero, switches them off and clears the current mask.
void hero_part_table_load();

/// Switches on every part whose mask shares a bit with the new mask and switches the others off.
void hero_part_table_set_mask(u32 mask);

/// Adds the parts of an occasion to those that he has on him for others.
void hero_part_table_add(HeroPart::Occasion occasion);

/// Returns the current mask.
u32 hero_part_table_get_mask();

/// Forgets the parts when the hero goes; the level frees their objects.
void hero_part_table_forget();

inline constexpr Ptr<u32> hero_part_mask{0x33E230};  // which of the hero's parts are shown

}  // namespace title
