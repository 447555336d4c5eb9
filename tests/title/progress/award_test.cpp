// What becomes of cards and items that the player is given, uses up and buys.
#include "app/settings.h"
#include "title/hud/run_counter.h"
#include "title/maths/random_numbers.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/progress/card_award.h"
#include "title/progress/item_award.h"
#include "title/progress/progress_block.h"
#include "title/sound/speech.h"
#include "title/system/player_progress.h"

#include "support/heap_test.h"

using namespace title;

namespace {

// The reference to the progress is bound when the fixture is constructed, before SetUp runs, so
// player_progress must lead to its block by then. The limits set here are the starting values that
// the tests measure against.
class AwardTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        random_seed();
        progress.maximum_health = progress.health = 100;
        progress.bean_capacity = 50;
    }
    ProgressBlock& progress = *player_progress;
};

TEST_F(AwardTest, EveryTwentiethNewCardGivesHealth) {
    // Only different cards count towards the health. After the loop he has 19 of them, and the
    // second card 19 makes 20 awards but still 19 different cards, so the maximum stays at 100.
    // Card numbers begin at 1 and the counts at index 0, hence card 19 in card_counts[18].
    for (u32 card = 1; card < 20; ++card) {
        card_award(card);
    }
    card_award(19);
    EXPECT_EQ(progress.card_counts[18], 2);
    EXPECT_EQ(progress.maximum_health, 100);
    card_award(20);
    EXPECT_GT(progress.maximum_health, 100);
    const f32 health = progress.maximum_health;
    card_award(20);
    EXPECT_EQ(progress.maximum_health, health) << "he had this card";
    // Card 5 has been given once already, so this would make 21, but the count stops at 9.
    for (int i = 0; i < 20; ++i) {
        card_award(5);
    }
    EXPECT_EQ(progress.card_counts[4], 9) << "nobody needs more";
    EXPECT_TRUE(progress_block_has_inventory_entry(3)) << "the album";
}

TEST_F(AwardTest, ACardCanBeRandomAndMustExist) {
    // There are 101 cards, so 102 is the first number past the end. Neither number may change a
    // count.
    for (const u32 unknown : {102u, ~0u}) {
        card_award(unknown);
    }
    EXPECT_EQ(progress_block_count_cards(), 0u);
    card_award(0);
    EXPECT_EQ(progress_block_count_cards(), 1u);
    // Item numbers above 100 reach the cards too: item 150 is card 50, which is counted at index
    // 49.
    item_award(static_cast<Item>(150));
    EXPECT_EQ(progress.card_counts[49], 1);
}

TEST_F(AwardTest, ItemsFillTheirHalf) {
    // Each pair is an item and the slot it must get. The second half begins at slot 6. An item
    // that is already held answers with its old slot, and -1 means that it takes no slot at all.
    for (const auto& [item, slot] : {std::pair{1, 0}, {2, 1}, {1, 0}, {30, 6}, {30, 6}, {32, 7}, {38, -1}, {36, -1}}) {
        EXPECT_EQ(item_award(static_cast<Item>(item)), slot) << item;
    }
    EXPECT_EQ(progress.held_item_counts[6], 2) << "these can be stacked";
    EXPECT_EQ(progress.held_item_counts[0], 1);
    EXPECT_TRUE(progress_block_has_inventory_entry(8)) << "item 38";
    // Two are in the slot already, and thirty more would make 32, but a stack ends at 20.
    for (int i = 0; i < 30; ++i) {
        item_award(Item::throwable);
    }
    EXPECT_EQ(progress.held_item_counts[6], 20);
}

TEST_F(AwardTest, KindsOfBeansAreNamedAsThePlayerWants) {
    constexpr Item bean{7};
    u32 spoken = 0;
    stand_in(speech_speak, [&](Ptr<ActorRecord>, Ptr<char>) { ++spoken; });
    for (const bool wanted : {true, false}) {
        app::settings().bean_names = wanted;
        item_award(bean);
    }
    // The settings outlive this test, so they go back to their defaults for the tests that follow.
    app::settings() = {};
    EXPECT_EQ(progress.bean_count, 2);
    EXPECT_EQ(spoken, 1u);
}

TEST_F(AwardTest, AVesselIsEmptyOrFull) {
    item_award(Item::first_vessel);
    EXPECT_TRUE(item_is_owned(Item::first_vessel));
    // The full vessel takes the place of the empty one. While he has it, an empty one is refused
    // with -1, so he never holds both.
    item_award(Item::full_first_vessel);
    EXPECT_FALSE(item_is_owned(Item::first_vessel));
    EXPECT_EQ(item_award(Item::first_vessel), -1);
    EXPECT_FALSE(item_is_owned(Item::first_vessel));
}

TEST_F(AwardTest, UsedUpItemsLeaveTheButtons) {
    item_award(Item::throwable);
    item_award(Item::throwable);
    // With two in the slot, the first use leaves one and the button keeps it. The second use
    // empties the slot and must clear the button as well, and the third finds nothing to use.
    progress.spell_buttons[2] = Item::throwable;
    EXPECT_TRUE(item_use_up(Item::throwable));
    EXPECT_EQ(progress.spell_buttons[2], Item::throwable);
    EXPECT_TRUE(item_use_up(Item::throwable));
    EXPECT_EQ(progress.spell_buttons[2], 0);
    EXPECT_FALSE(item_use_up(Item::throwable));

    progress.bean_capacity = 150;
    EXPECT_TRUE(item_is_owned(Item::bean_bag));
    EXPECT_FALSE(item_use_up(Item::bean_bag)) << "it stands in no slot";
}

TEST_F(AwardTest, BeansFillTheBagAndPay) {
    constexpr Item bean{7}, light{2};
    progress.found_quest_items[0] = 1;
    progress.bean_count = 49;
    item_award(bean);
    item_award(bean);
    EXPECT_EQ(progress.bean_count, 50);
    // A price of 51 is more than the 50 beans he has, so nothing is bought. A price of exactly 50
    // is accepted and leaves none.
    item_buy(light, 51);
    EXPECT_FALSE(item_is_owned(light));
    item_buy(light, 50);
    EXPECT_TRUE(item_is_owned(light));
    EXPECT_EQ(progress.bean_count, 0);
}

}  // namespace
