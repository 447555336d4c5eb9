// What the player owns: cards, items, the inventory, tracked entries and spells on buttons.
#include "title/progress/progress_block.h"

#include "support/stand_in.h"
#include "support/title_test.h"
#include "title/hero/part_table.h"
#include "title/maths/random_numbers.h"
#include "title/progress/collectible_texts.h"
#include "title/system/player_progress.h"

using namespace title;

namespace {

// The picks are random, so the generator is seeded before each test. The reference is bound at
// construction, before SetUp.
class ProgressBlockTest : public TitleTest {
  protected:
    void SetUp() override {
        TitleTest::SetUp();
        random_seed();
    }
    ProgressBlock& progress = *player_progress;
};

TEST_F(ProgressBlockTest, MissingCardsArePickedUntilAllAreOwned) {
    // Each round owns one card more, so the pick has to avoid a growing set. The assertion comes
    // before the write, because a card picked twice would otherwise go unnoticed until the next
    // count.
    for (u32 owned = 0; owned < std::size(progress.card_counts); ++owned) {
        EXPECT_EQ(progress_block_count_cards(), owned);
        const u32 card = progress_block_pick_missing_card();
        ASSERT_FALSE(progress_block_is_card_owned(card));
        progress.card_counts[card] = 1;
    }
    // With nothing missing the pick still returns an index. The last card has index 100, and 101
    // is past the end and counts as not owned.
    EXPECT_LT(progress_block_pick_missing_card(), 100u);
    EXPECT_TRUE(progress_block_is_card_owned(100));
    EXPECT_FALSE(progress_block_is_card_owned(101));

    EXPECT_FALSE(progress_block_has_duplicate_card());
    ++progress.card_counts[100];
    EXPECT_TRUE(progress_block_has_duplicate_card());
    // Removal takes card numbers from 1, not indices. Numbers 0 and 102 are ignored, while 101 is
    // index 100 and goes from two cards to one.
    progress_block_remove_card(0);
    progress_block_remove_card(102);
    progress_block_remove_card(101);
    EXPECT_EQ(progress.card_counts[100], 1);
}

TEST_F(ProgressBlockTest, TheInventoryHasThreeGroups) {
    // Each pair is an entry and the slot it must get. The groups begin at slots 0, 7 and 13, and
    // each fills from its own start: entry 7 takes slot 13 and entry 14 the next one. A second 3
    // and the unknown entries 0 and 17 give -1.
    for (const auto& [entry, slot] : {std::pair{3, 0}, {4, 1}, {3, -1}, {0, -1}, {17, -1}, {9, 7}, {7, 13}, {14, 14}}) {
        EXPECT_EQ(progress_block_add_inventory_entry(static_cast<s16>(entry)), slot) << entry;
    }
    EXPECT_EQ(progress_block_find_inventory_entry(9), 7);
    // Using entry 3 takes it out of the inventory, so a second use fails. Entry 14 can be used and
    // is kept.
    EXPECT_TRUE(progress_block_use_inventory_entry(3));
    EXPECT_FALSE(progress_block_use_inventory_entry(3));
    EXPECT_FALSE(progress_block_has_inventory_entry(3));
    EXPECT_TRUE(progress_block_use_inventory_entry(14));
    EXPECT_TRUE(progress_block_has_inventory_entry(14)) << "it stays";

    // No slot is free now, whatever the entries in them are.
    std::ranges::fill(progress.inventory, s16{99});
    EXPECT_EQ(progress_block_add_inventory_entry(3), -1) << "full";
}

TEST_F(ProgressBlockTest, TrackedEntriesKeepTheirOrder) {
    // The answer is the place in the list, in the order of adding. Entry 4 keeps place 0 when it
    // is added again. The states are indexed by the number of the entry instead, and adding sets
    // them to 1.
    EXPECT_EQ(progress_block_add_tracked_entry(4), 0);
    EXPECT_EQ(progress_block_add_tracked_entry(2), 1);
    EXPECT_EQ(progress_block_add_tracked_entry(4), 0);
    EXPECT_EQ(progress.tracked_states[2], 1);
    // Entries are numbered 1 to 6 and places run from 0 to 5, so an answer of 6 can't be mistaken
    // for a place.
    for (const s32 unknown : {0, 7, -1}) {
        EXPECT_EQ(progress_block_add_tracked_entry(unknown), 6) << unknown;
        EXPECT_EQ(progress_block_set_tracked_state(unknown, 2), 6u) << unknown;
    }
    EXPECT_EQ(progress_block_set_tracked_state(2, 3), 3u);
    // State 4 is answered with 4 but not stored: the entry stays at 3.
    EXPECT_EQ(progress_block_set_tracked_state(2, 4), 4u);
    EXPECT_EQ(progress.tracked_states[2], 3);
    EXPECT_EQ(progress_block_set_tracked_state(1, 3), 6u) << "not tracked";
}

TEST_F(ProgressBlockTest, FoundThingsAreListedWithoutThree) {
    // Items 34, 35 and 36 are marked as found but left out of the list, so item 38 moves up to
    // place 1. Places outside the list give -1.
    for (const u32 item : {2, 34, 35, 36, 38}) {
        progress.found_quest_items[item] = 1;
    }
    EXPECT_EQ(progress_block_count_found_entries(), 2u);
    EXPECT_EQ(progress_block_get_found_entry(0), 2);
    EXPECT_EQ(progress_block_get_found_entry(1), 38);
    EXPECT_EQ(progress_block_get_found_entry(2), -1);
    EXPECT_EQ(progress_block_get_found_entry(-1), -1);

    // Only state 2 counts as completed, so the first task adds nothing.
    progress.task_states[0] = 1;
    progress.task_states[63] = 2;
    EXPECT_EQ(progress_block_count_completed_tasks(), 1u);
}

TEST_F(ProgressBlockTest, SpellsOnButtonsSwitchTheHerosParts) {
    *hero_part_mask = 0x7F1;
    progress.spell_buttons[0] = Spell::fire;
    progress.spell_buttons[2] = Spell::light;
    progress.spell_buttons[1] = Item::every_button;
    progress_block_refresh_spell_parts();
    // Bits 0x400 and 0x001 belong to no spell and must survive. Of the spell bits, 0x200 and 0x010
    // stay for the two spells on buttons, while 0x1E0 is cleared. The item on the middle button
    // brings no bit.
    EXPECT_EQ(*hero_part_mask, 0x401u | 0x200 | 0x010);
    EXPECT_TRUE(progress_block_is_spell_on_button(Spell::light));
    EXPECT_FALSE(progress_block_is_spell_on_button(Spell::unlock));
}

TEST_F(ProgressBlockTest, EveryCollectibleHasItsTexts) {
    collectible_texts_load();
    // A missing text fails here before it is read.
    const auto ends_with = [](Ptr<char> text, u32 number) {
        return text && std::string_view(text.get()).ends_with(std::to_string(number));
    };
    // The texts are numbered from 1 and the arrays from 0, so index 0 holds the text that ends in
    // 1.
    for (u32 card = 0; card < 101; ++card) {
        for (const auto& texts :
             std::initializer_list<Ptr<Ptr<char>>>{card_names, card_descriptions, card_second_lines}) {
            ASSERT_TRUE(ends_with(texts[card], card + 1)) << card;
        }
    }
    for (u32 entry = 0; entry < 14; ++entry) {
        // The names have two more elements in front than the descriptions, hence the shift by 2.
        ASSERT_TRUE(ends_with(entry_names[2 + entry], entry)) << entry;
        ASSERT_TRUE(ends_with(entry_descriptions[entry], entry)) << entry;
    }
    EXPECT_EQ(item_names[26], item_names[21]);
    // Index 101 is past the 101 cards and holds the name of an item.
    EXPECT_EQ(card_second_lines[101], item_names[40]);
    EXPECT_FALSE(item_names[22]);
}

}  // namespace
