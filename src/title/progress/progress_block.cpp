// Cards, items and tracked entries stand in short lists of numbers, in which 0 is a free place.
#include "title/progress/progress_block.h"

#include <algorithm>
#include <cstdlib>
#include <iterator>
#include <vector>

#include "title/actors/actor_record.h"
#include "title/hero/animations.h"
#include "title/hero/part_table.h"
#include "title/maths/random_numbers.h"
#include "title/progress/spell_button_content.h"
#include "title/progress/task_list.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"

namespace title {

namespace {

// Keeps the lists in player_progress: cards, held items, inventory entries, tasks, tracked ids and
// the spells on the buttons. Most lookups go through find, which gives a slot or -1, and a search
// for 0 finds a free place. Two functions turn the spells on the buttons into masks for the hero's
// parts and props through with_spells. Card functions differ in what they take: an index counts
// from 0, a card number from 1.
constexpr s32 card_count = std::size(ProgressBlock{}.card_counts);
constexpr s32 none = -1;

// Gives the first match only. As 0 marks a free place, searching for 0 gives the first free slot,
// which progress_block_add_tracked_entry uses.
template <class List>
s32 find(const List& list, s32 value) {
    const auto place = std::ranges::find(list, value);
    return place == std::end(list) ? none : static_cast<s32>(place - std::begin(list));
}

/// What a spell on one of the buttons switches on.
struct SpellBits {
    Spell spell;
    // The same spell has a different bit in each mask: light is 0x010 among the parts and 0x080
    // among the props.
    u32 part, prop;  // of the hero
};
constexpr SpellBits spell_bits[] = {
    {Spell::knock_back, 0x040, 0x008}, {Spell::light, 0x010, 0x080}, {Spell::cutting, 0x100, 0x020},
    {Spell::bounce, 0x080, 0x100},     {Spell::fire, 0x200, 0x010},  {Spell::unlock, 0x020, 0x040},
};

/// The mask with the bits of the spells on the buttons, and without those of all others.
u32 with_spells(u32 mask, u32 SpellBits::*bit) {
    for (const SpellBits& bits : spell_bits) {
        // Bits that belong to no spell in the table pass through unchanged. With only light on the
        // buttons, the part mask 0x041 becomes 0x011: 0x040 of knock_back goes, 0x010 of light
        // comes, and 0x001 stays.
        mask = progress_block_is_spell_on_button(bits.spell) ? mask | bits.*bit : mask & ~(bits.*bit);
    }
    return mask;
}

/// 34 to 36 are no items of their own.
bool is_listed(s32 quest_item) {
    // Does not check the index; the loop in progress_block_get_found_entry keeps it within the
    // array.
    return player_progress->found_quest_items[quest_item] && (quest_item < 34 || quest_item > 36);
}

}  // namespace

// ---- Cards ----

GUEST_FUNCTION(sub_00033580, progress_block_pick_missing_card);
u32 progress_block_pick_missing_card() {
    constexpr s32 first_hundred = 100;
    std::vector<u32> missing;
    for (s32 card = 0; card < card_count; ++card) {
        if (player_progress->card_counts[card] == 0) {
            missing.push_back(static_cast<u32>(card));
        }
    }
    // A single missing card is returned without drawing a random number.
    if (missing.size() == 1) {
        return missing[0];
    }
    const s32 number = static_cast<s32>(random_u32());
    // The remainder is taken before std::abs, because the most negative s32 has no positive
    // counterpart. A number of -7 with 5 cards missing gives -2 and so place 2 of the list. When
    // no card is missing, the result is an index from 0 to 99.
    return missing.empty() ? static_cast<u32>(std::abs(number % first_hundred))
                           : missing[static_cast<u32>(std::abs(number % static_cast<s32>(missing.size())))];
}

GUEST_FUNCTION(sub_000343A0, progress_block_is_card_owned);
bool progress_block_is_card_owned(u32 card_index) {
    return card_index < card_count && player_progress->card_counts[card_index] > 0;
}

GUEST_FUNCTION(sub_00036950, progress_block_count_cards);
u32 progress_block_count_cards() {
    // Subtracts the cards with a count of 0 from all cards, so several copies of one card count
    // once.
    return static_cast<u32>(card_count - std::ranges::count(player_progress->card_counts, 0));
}

GUEST_FUNCTION(sub_00036970, progress_block_remove_card);
void progress_block_remove_card(u32 card_number) {
    if (card_number >= 1 && card_number <= card_count) {
        // Card 1 stands at index 0, unlike in progress_block_is_card_owned, which takes the index
        // itself.
        --player_progress->card_counts[card_number - 1];
    }
}

GUEST_FUNCTION(sub_00036990, progress_block_has_duplicate_card);
bool progress_block_has_duplicate_card() {
    return std::ranges::any_of(player_progress->card_counts, [](s16 count) { return count > 1; });
}

GUEST_FUNCTION(sub_000369B0, progress_block_sort_card_indices);
void progress_block_sort_card_indices(Ptr<s32> indices, s32 count) {
    // Also stops a negative count, which would become a huge length when made unsigned.
    if (count > 1) {
        std::ranges::sort(items(indices, static_cast<u32>(count)));
    }
}

// ---- Items and the inventory ----

GUEST_FUNCTION(sub_00033A20, progress_block_reset_collectibles);
void progress_block_reset_collectibles() {
    constexpr s16 first_capacity = 50;
    std::ranges::fill(player_progress->held_items, u16{0});
    std::ranges::fill(player_progress->held_item_counts, s16{0});
    std::ranges::fill(player_progress->inventory, s16{0});
    std::ranges::fill(player_progress->card_counts, s16{0});
    // The bag's capacity is 150, so with 50 item_is_owned tells that the player has no bag.
    player_progress->bean_capacity = first_capacity;
}

GUEST_FUNCTION(sub_000341C0, progress_block_find_held_item);
// Pass a real item: 0 would give the first free slot instead of -1.
s32 progress_block_find_held_item(u16 item) {
    return find(player_progress->held_items, item);
}

GUEST_FUNCTION(sub_000341F0, progress_block_find_inventory_entry);
s32 progress_block_find_inventory_entry(u16 entry) {
    return find(player_progress->inventory, static_cast<s16>(entry));
}

GUEST_FUNCTION(sub_00034220, progress_block_has_inventory_entry);
bool progress_block_has_inventory_entry(u16 entry) {
    return progress_block_find_inventory_entry(entry) != none;
}

GUEST_FUNCTION(sub_00034180, progress_block_use_inventory_entry);
bool progress_block_use_inventory_entry(s32 entry) {
    constexpr s32 lasting[] = {7, 14};
    const s32 slot = find(player_progress->inventory, entry);
    // Entries 7 and 14 still give true when they are there, but keep their slot; mark_used_up in
    // the item code flags them instead.
    if (slot != none && !std::ranges::count(lasting, entry)) {
        player_progress->inventory[slot] = 0;
    }
    return slot != none;
}

GUEST_FUNCTION(sub_00037FD0, progress_block_add_inventory_entry);
s32 progress_block_add_inventory_entry(s16 entry) {
    constexpr s16 last_entry = 16;
    constexpr Ptr<const u8> groups{0x38098};  // of entries 1 to 16: which of the cases
    constexpr Ptr<const u32> group_cases{0x3808C};
    constexpr s32 group_begins[] = {0, 7, 13};
    // Entry 0 must be refused because it would look like a free place, and an entry that is
    // already there is not added twice.
    if (entry < 1 || entry > last_entry || find(player_progress->inventory, entry) != none) {
        return none;
    }
    const s32* const begin = find_ranked(group_begins, group_cases, groups[entry - 1]);
    // The search runs from the start of the group to the end of the inventory and does not turn
    // back. An entry whose group begins at 7 goes into slot 13 when 7 to 12 are taken, and gives
    // -1 when all from 7 on are taken, even if an earlier slot is free.
    for (s32 slot = begin ? *begin : 0; slot < std::ssize(player_progress->inventory); ++slot) {  // a full group spills
        if (player_progress->inventory[slot] == 0) {
            player_progress->inventory[slot] = entry;
            return slot;
        }
    }
    return none;
}

// ---- Spells on the buttons ----

GUEST_FUNCTION(sub_00037480, progress_block_set_starting_spells);
void progress_block_set_starting_spells() {
    // Sets buttons 0 and 1 and leaves the third as it is.
    spell_button_set(0, Spell::knock_back);
    spell_button_set(1, Spell::light);
}

GUEST_FUNCTION(sub_00034370, progress_block_is_spell_on_button);
bool progress_block_is_spell_on_button(u32 spell) {
    return std::ranges::count(player_progress->spell_buttons, spell) != 0;
}

GUEST_FUNCTION(sub_00034250, progress_block_refresh_spell_parts);
void progress_block_refresh_spell_parts() {
    // Starts from the mask in use, so that parts which belong to no spell keep their state.
    hero_part_table_set_mask(with_spells(hero_part_table_get_mask(), &SpellBits::part));
}

GUEST_FUNCTION(sub_000342E0, progress_block_refresh_spell_props);
void progress_block_refresh_spell_props() {
    // Without a hero there is nothing to load props for, so the call does nothing.
    if (*hero_actor) {
        hero_animations_select(*hero_actor, with_spells(hero_animations_get_mask(), &SpellBits::prop));
    }
}

// ---- Tasks, found and tracked things ----

GUEST_FUNCTION(sub_00036610, progress_block_count_completed_tasks);
u32 progress_block_count_completed_tasks() {
    // States above completed count as well.
    return static_cast<u32>(
        std::ranges::count_if(player_progress->task_states, [](s8 state) { return state >= TaskState::completed; }));
}

GUEST_FUNCTION(sub_00036650, progress_block_count_found_entries);
u32 progress_block_count_found_entries() {
    u32 count = 0;
    // Positions have no gaps, so the first one without an entry equals the number of entries.
    while (progress_block_get_found_entry(static_cast<s32>(count)) != none) {
        ++count;
    }
    return count;
}

GUEST_FUNCTION(sub_000366C0, progress_block_get_found_entry);
s32 progress_block_get_found_entry(s32 position) {
    for (s32 item = 0; item < std::ssize(player_progress->found_quest_items); ++item) {
        // The position goes down only at listed items, because && skips the decrement for the
        // others. With 2, 5, 35 and 40 found, position 2 passes 2 and 5, skips 35 and gives 40. A
        // negative position never meets 0 and gives -1.
        if (is_listed(item) && position-- == 0) {
            return item;
        }
    }
    return none;
}

constexpr s32 untracked = std::size(ProgressBlock{}.tracked_ids);  // told instead of a slot or a state

GUEST_FUNCTION(sub_00036730, progress_block_add_tracked_entry);
s32 progress_block_add_tracked_entry(s32 id) {
    constexpr s16 begun = 1;
    if (id < 1 || id >= std::ssize(player_progress->tracked_states)) {
        return untracked;
    }
    // An id that is already tracked keeps its state; only a new one starts in state 1.
    if (const s32 slot = find(player_progress->tracked_ids, id); slot != none) {
        return slot;
    }
    const s32 slot = find(player_progress->tracked_ids, 0);
    if (slot == none) {
        return untracked;
    }
    // tracked_ids is filled by slot, while tracked_states is indexed by the id itself. Both are
    // set here, so a new id does not show an old state.
    player_progress->tracked_ids[slot] = static_cast<s16>(id);
    player_progress->tracked_states[id] = begun;
    return slot;
}

GUEST_FUNCTION(sub_00036790, progress_block_set_tracked_state);
u32 progress_block_set_tracked_state(s32 id, u32 state) {
    constexpr u32 state_count = 4;
    // The range is tested first, since the id serves as an index into tracked_states below.
    if (id < 1 || id >= std::ssize(player_progress->tracked_states) || find(player_progress->tracked_ids, id) == none) {
        return untracked;
    }
    // A state of 4 or more is not stored, yet it is returned all the same.
    if (state < state_count) {
        player_progress->tracked_states[id] = static_cast<s16>(state);
    }
    return state;
}

// ---- What scripts write ----

static_assert(offsetof(ProgressBlock, reward_keys) + progress_word_count * sizeof(s16) == sizeof(ProgressBlock));

GUEST_FUNCTION(sub_00029200, progress_block_set_word);
void progress_block_set_word(s32 index, s16 value) {
    if (index >= 0 && index < progress_word_count) {
        // Indexes beyond reward_keys reach the fields that follow it. The assertion above ties
        // index 24 to the last 16-bit word of the block, so adding or moving fields there changes
        // what scripts write.
        Ptr<s16>::of(player_progress->reward_keys[0])[index] = value;
    }
}

GUEST_FUNCTION(sub_00031C50, progress_block_extend_pages);
void progress_block_extend_pages() {
    player_progress->has_extended_pages = 1;
}

}  // namespace title
