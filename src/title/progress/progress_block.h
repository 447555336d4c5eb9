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

/// Stores one 16-bit word of the saved progress.
void progress_block_set_word(s32 index, s16 value);

/// Sets the progress byte that raises the page limit of the collectibles screen.
void progress_block_extend_pages();

/// Returns the index of a random card that the player does not own, or of any of the first hundred when he owns all.
inline constexpr Original<u32()> progress_block_pick_missing_card{0x00033580};

/// Empties held items, inventory and cards for a new game and sets the bean capacity to 50.
inline constexpr Original<void()> progress_block_reset_collectibles{0x00033A20};

/// Takes an entry out of the inventory, except 7 and 14, which stay; false when it was not there.
inline constexpr Original<bool(s32 entry)> progress_block_use_inventory_entry{0x00034180};

/// Returns the slot of a held item, 0 to 11, or -1.
inline constexpr Original<s32(u16 item)> progress_block_find_held_item{0x000341C0};

/// Returns the slot of an inventory entry, 0 to 16, or -1.
inline constexpr Original<s32(u16 entry)> progress_block_find_inventory_entry{0x000341F0};

/// Tells whether the inventory holds an entry.
inline constexpr Original<bool(u16 entry)> progress_block_has_inventory_entry{0x00034220};

/// Switches the hero's parts on and off by the spells on the three spell buttons.
inline constexpr Original<void()> progress_block_refresh_spell_parts{0x00034250};

/// Loads the hero's props for the spells on the three spell buttons and drops those of other spells.
inline constexpr Original<void()> progress_block_refresh_spell_props{0x000342E0};

/// Tells whether a spell is on one of the three spell buttons.
inline constexpr Original<bool(u32 spell)> progress_block_is_spell_on_button{0x00034370};

/// Tells whether the player owns the card of an index; false above 100.
inline constexpr Original<bool(u32 card_index)> progress_block_is_card_owned{0x000343A0};

/// Returns how many of the 64 tasks are complete.
inline constexpr Original<u32()> progress_block_count_completed_tasks{0x00036610};

/// Returns how many collectible entries have been found, leaving out 34 to 36.
inline constexpr Original<u32()> progress_block_count_found_entries{0x00036650};

/// Returns the found entry at a position of the list of found entries, or -1.
inline constexpr Original<s32(s32 position)> progress_block_get_found_entry{0x000366C0};

/// Enters an id in the list of tracked entries in state 1 unless it is there, and returns its slot.
inline constexpr Original<s32(s32 id)> progress_block_add_tracked_entry{0x00036730};

/// Sets the state of a tracked entry when it is below 4 and returns it; returns 6 for an id that is not tracked.
inline constexpr Original<u32(s32 id, u32 state)> progress_block_set_tracked_state{0x00036790};

/// Returns how many different cards the player owns.
inline constexpr Original<u32()> progress_block_count_cards{0x00036950};

/// Takes one copy of a card away; numbers outside 1 to 101 do nothing.
inline constexpr Original<void(u32 card_number)> progress_block_remove_card{0x00036970};

/// Tells whether the player owns any card more than once.
inline constexpr Original<bool()> progress_block_has_duplicate_card{0x00036990};

/// Sorts a list of numbers in ascending order, in place.
inline constexpr Original<void(Ptr<s32> indices, s32 count)> progress_block_sort_card_indices{0x000369B0};

/// Puts spell 1 on the first spell button and spell 2 on the second.
void progress_block_set_starting_spells();

/// Puts an entry into the first free slot of its inventory group and returns the slot, or -1 when it is there already
/// or unknown.
inline constexpr Original<s32(s16 entry)> progress_block_add_inventory_entry{0x00037FD0};

}  // namespace title
