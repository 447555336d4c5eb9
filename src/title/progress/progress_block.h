// What the player has collected and achieved: items, cards, tasks and the spells on the buttons.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

namespace Spells {
enum Spell : u8 {
    none = 0,
    knock_back = 1,
    light = 2,
    cutting = 5,
    bounce = 8,
    fire = 10,
    unlock = 12,
    beam = 47,  // only duellists cast it, without a button
};
}  // namespace Spells
using Spells::Spell;

namespace Items {
/// What the player owns, below 16 the spells. Those whose picture the HUD has can stand on a spell button.
enum Item : s16 {
    first_vessel = 21,
    bean_bag = 22,
    second_vessel = 26,
    throwable = 30,
    follower = 31,  // the hero throws it, and it comes back
    flight = 32,
    full_second_vessel = 33,
    full_first_vessel = 34,
    every_button = 45,  // stands on all three spell buttons at once
};
}  // namespace Items
using Items::Item;

inline constexpr s32 progress_word_count = 25;  // that scripts and rewards write, from ProgressBlock::reward_keys on

/// Stores one of these words.
void progress_block_set_word(s32 index, s16 value);

/// Lets the player turn to further pages of the collectibles screen.
void progress_block_extend_pages();

/// Returns the index of a random card that the player does not own, or of any of the first hundred when he owns all.
u32 progress_block_pick_missing_card();

/// Empties held items, inventory and cards for a new game and sets the bean capacity to 50.
void progress_block_reset_collectibles();

/// Takes an entry out of the inventory, except 7 and 14, which stay; false when it was not there.
bool progress_block_use_inventory_entry(s32 entry);

/// Returns the slot of a held item, 0 to 11, or -1.
s32 progress_block_find_held_item(u16 item);

/// Returns the slot of an inventory entry, 0 to 16, or -1.
s32 progress_block_find_inventory_entry(u16 entry);

/// Tells whether the inventory holds an entry.
bool progress_block_has_inventory_entry(u16 entry);

/// Switches the hero's parts on and off by the spells on the three spell buttons.
void progress_block_refresh_spell_parts();

/// Loads the hero's props for the spells on the three spell buttons and drops those of other spells.
void progress_block_refresh_spell_props();

/// Tells whether a spell is on one of the three spell buttons.
bool progress_block_is_spell_on_button(u32 spell);

/// Tells whether the player owns the card of an index; false above 100.
bool progress_block_is_card_owned(u32 card_index);

/// Returns how many of the 64 tasks are complete.
u32 progress_block_count_completed_tasks();

/// Returns how many collectible entries have been found, leaving out 34 to 36.
u32 progress_block_count_found_entries();

/// Returns the found entry at a position of the list of found entries, or -1.
s32 progress_block_get_found_entry(s32 position);

/// Enters an id in the list of tracked entries in state 1 unless it is there, and returns its slot.
s32 progress_block_add_tracked_entry(s32 id);

/// Sets the state of a tracked entry when it is below 4 and returns it; returns 6 for an id that is not tracked.
u32 progress_block_set_tracked_state(s32 id, u32 state);

/// Returns how many different cards the player owns.
u32 progress_block_count_cards();

/// Takes one copy of a card away; numbers outside 1 to 101 do nothing.
void progress_block_remove_card(u32 card_number);

/// Tells whether the player owns any card more than once.
bool progress_block_has_duplicate_card();

/// Sorts a list of numbers in ascending order, in place.
void progress_block_sort_card_indices(Ptr<s32> indices, s32 count);

/// Puts the spells that the hero has from the start on the first two spell buttons.
void progress_block_set_starting_spells();

/// Puts an entry into the first free slot of its inventory group and returns the slot, or -1 when it is there already
/// or unknown.
s32 progress_block_add_inventory_entry(s16 entry);

}  // namespace title
