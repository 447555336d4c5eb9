// Hands out everything the player can own, such as spells, beans and quest items, tells what he has, and takes it when
// it is used up or paid for.
#pragma once

#include "guest/guest.h"
#include "title/progress/progress_block.h"
#include "title/records.h"

namespace title {

/// Tells whether the player has an item, also for the bean bag and the items kept as inventory entries.
bool item_is_owned(Item item);

/// Whether the player can hold several of an item.
bool item_can_be_stacked(s16 item);

/// Takes one unit of an item away and tells whether there was one. Item::every_button clears the spell buttons.
bool item_use_up(u16 item);

/// Gives an item, or card n for n + 100; returns a held-item slot, 0 or -1. In a multiworld some items come from
/// elsewhere: what only gives an item back calls the second one.
s32 item_award(Item item);
s32 item_award_unhooked(Item item);

/// Takes the price in beans and awards the item, or refuses with a spoken line when there are too few beans. What a
/// multiworld holds back costs nothing.
void item_buy(Item item, s32 price);
void item_buy_unhooked(Item item, s32 price);

}  // namespace title
