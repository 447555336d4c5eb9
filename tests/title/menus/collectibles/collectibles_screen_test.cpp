// How the player gets from page to page of the collectibles screen, and what closing it undoes.
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/maths/random_numbers.h"
#include "title/menus/collectibles/collectibles_screen_opening.h"
#include "title/menus/collectibles/collectibles_screen_resources.h"
#include "title/menus/collectibles/held_item_page.h"
#include "title/menus/collectibles/inventory_page.h"
#include "title/menus/collectibles/presentation_player.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/menus/collectibles/tracked_entry_page.h"
#include "title/models/model_system.h"
#include "title/progress/progress_block.h"
#include "title/scene/camera_node.h"
#include "title/scene/light_node.h"
#include "title/scene/node_type.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/player_progress.h"

#include "support/heap_test.h"

using namespace title;

namespace {

// Drives the collectibles screen through its update function with a made-up pad, and checks the
// shared state, cursors and progress it leaves behind. SetUp starts the cache, node types and
// models before it loads the screen's resources, and TearDown releases these before the heap test
// ends. A test sets the state itself or calls an opening function, lets wait() run the frames that
// an animation takes, and then uses press() for a single update.
class CollectiblesScreenTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        start_resource_cache();
        random_seed();
        node_type_start_module();
        camera_node_register_type();
        light_node_register();
        model_system_start(0);
        model_system_start_posing(50);
        *active_pad = heap_new<InputDevice>();
        (*active_pad)->controls = heap_new<InputControl>(PadControl::count);
        u32 number = 0;
        // Each control gets a number of its own. If two shared one, a single press would set off
        // two actions at once.
        for (const Ptr<PadControl> control :
             {action_control, next_page_control, previous_page_control, close_screen_control, confirm_control,
              extra_menu_control, menu_left_control, menu_right_control, menu_up_control, menu_down_control,
              menu_vertical_control, menu_horizontal_control, back_control, first_spell_control, second_spell_control,
              third_spell_control, fourth_action_control}) {
            *control = static_cast<PadControl>(number++);
        }
        collectibles_screen_resources_load();
    }
    void TearDown() override {
        collectibles_screen_resources_release();
        HeapTest::TearDown();
    }

    // Runs a fixed number of updates without looking at the state, so a test has to check for
    // itself that the screen got where it should.
    static void wait(int frames = 100) {
        for (int i = 0; i < frames; ++i) {
            collectibles_screen_update();
        }
    }
    // The press lasts for exactly one update; left on, it would act again in the next one. What
    // follows a press, such as a turning page, needs a wait() afterwards.
    static void press(Ptr<PadControl> control) {
        (*active_pad)->controls[*control].press = 1;
        collectibles_screen_update();
        (*active_pad)->controls[*control].press = 0;
    }

    // Bound when the fixture is constructed, which is before SetUp runs, so player_progress must
    // be valid by then.
    ProgressBlock& progress = *player_progress;
};

TEST_F(CollectiblesScreenTest, ThePagesFormARing) {
    using namespace CollectiblesStates;
    collectibles_screen_update();
    // A page is checked before the press that leaves it, so held_items at both ends shows that the
    // ring closes. The last press moves on to inventory, where the way back begins.
    for (const CollectiblesState page : {held_items, inventory, tasks, tracked_entries, map, held_items}) {
        EXPECT_EQ(*collectibles_state, page);
        press(next_page_control);
    }
    for (const CollectiblesState page : {inventory, held_items, map, tracked_entries, tasks, inventory}) {
        EXPECT_EQ(*collectibles_state, page);
        press(previous_page_control);
    }
}

TEST_F(CollectiblesScreenTest, CursorsStayOnTheirPage) {
    // Held items stand in rows of six, so down from 3 gives 9, and from 9 there is nowhere to go.
    // The inventory has uneven steps: down from 6 adds 6 but from 12 adds 3, and up from 14 takes
    // away 5 but from 12 takes away 7. A single row length would not do there.
    const struct {
        CollectiblesState page;
        Ptr<s8> cursor;
        Ptr<PadControl> control;
        s8 from, to;
    } moves[] = {
        {CollectiblesState::held_items, held_item_cursor, menu_left_control, 0, 0},
        {CollectiblesState::held_items, held_item_cursor, menu_right_control, 11, 11},
        {CollectiblesState::held_items, held_item_cursor, menu_down_control, 3, 9},
        {CollectiblesState::held_items, held_item_cursor, menu_down_control, 9, 9},
        {CollectiblesState::held_items, held_item_cursor, menu_up_control, 9, 3},
        {CollectiblesState::inventory, inventory_cursor, menu_right_control, 15, 15},
        {CollectiblesState::inventory, inventory_cursor, menu_down_control, 6, 12},
        {CollectiblesState::inventory, inventory_cursor, menu_down_control, 12, 15},
        {CollectiblesState::inventory, inventory_cursor, menu_down_control, 13, 13},
        {CollectiblesState::inventory, inventory_cursor, menu_up_control, 14, 9},
        {CollectiblesState::inventory, inventory_cursor, menu_up_control, 12, 5},
        {CollectiblesState::tracked_entries, tracked_entry_cursor, menu_right_control, 2, 3},
        {CollectiblesState::tracked_entries, tracked_entry_cursor, menu_down_control, 2, 5},
        {CollectiblesState::tracked_entries, tracked_entry_cursor, menu_up_control, 2, 2},
    };
    // Page and cursor are written directly, so no move depends on the one before it.
    for (const auto& move : moves) {
        *collectibles_state = move.page;
        *move.cursor = move.from;
        press(move.control);
        // An s8 would be printed as a character, hence the int.
        EXPECT_EQ(*move.cursor, move.to) << move.page << " from " << int{move.from};
    }
}

/// In a multiworld the last spells may come first.
TEST_F(CollectiblesScreenTest, TheSpellBookHasThePagesOfLearntSpells) {
    // The names tell the place in the book, the values are the spells' numbers in held_items.
    // Pages count from 0, so these two spells have pages 2 and 4.
    constexpr u16 third = 12, fifth = 5;
    presentation_scene_open_row();
    wait();
    press(first_spell_control);
    EXPECT_EQ(progress.spell_buttons[0], 0) << "he has no spell yet";

    progress.held_items[0] = third;
    progress.held_items[1] = fifth;
    presentation_scene_open_row();
    wait();
    // The book opens at the first learnt spell, although pages 0 and 1 come before it.
    EXPECT_EQ(*selected_entry, 2);
    // Page 3 is skipped because its spell is not learnt. The second press in each direction finds
    // no further spell and stays, without going round.
    for (const auto& [control, page] : {std::pair{next_page_control, 4},
                                        {next_page_control, 4},
                                        {previous_page_control, 2},
                                        {previous_page_control, 2}}) {
        press(control);
        wait();
        EXPECT_EQ(*selected_entry, page);
    }
    // The last turn left the book at page 2, so the button gets the third spell.
    press(first_spell_control);
    EXPECT_EQ(progress.spell_buttons[0], third);
}

TEST_F(CollectiblesScreenTest, ScriptsOpenEachBookAtAnyPage) {
    // The grid counts its pages in grid_page, while the other books share selected_entry, so each
    // row says where to look.
    const struct {
        u32 kind;
        CollectiblesState state;
        Ptr<s16> page;
    } books[] = {
        {0, CollectiblesState::grid, grid_page},
        {1, CollectiblesState::card_album, selected_entry},
        {2, CollectiblesState::card_album, selected_entry},
        {3, CollectiblesState::spell_book, selected_entry},
        {4, CollectiblesState::marked, selected_entry},
        {5, CollectiblesState::item_detail, selected_entry},
    };
    for (const auto& book : books) {
        // Scripts count pages from 1: number 3 opens page 2. Both 0 and 99, which name no page,
        // open the first one.
        for (const auto& [number, page] : {std::pair{3, 2}, {1, 0}, {0, 0}, {99, 0}}) {
            collectibles_screen_open_presentation(book.kind, number);
            // The game state changes at once, before any update of the screen.
            EXPECT_EQ(*game_state, GameState::collectibles);
            wait();
            EXPECT_EQ(*collectibles_state, book.state);
            // The item detail has no pages to turn, so its entry stays 0 whatever number is asked
            // for.
            const bool has_pages = book.state != CollectiblesState::item_detail;
            EXPECT_EQ(*book.page, has_pages ? page : 0) << book.kind << ' ' << number;
            collectibles_screen_close();
            // Closing takes further updates, and the next round must begin with a closed screen.
            wait(2);
            EXPECT_TRUE(collectibles_screen_take_finished());
        }
    }
    // Entry 2 was shown when the marked book, kind 4, opened at number 3.
    EXPECT_TRUE(progress.marked_entries[2]) << "what a script shows is known from now on";
}

TEST_F(CollectiblesScreenTest, ItClosesFromEveryPage) {
    // Counts through the states by number, so closing has to come after those that can be closed.
    // They are set without opening their scenes, which means that closing must also work when
    // there is no scene.
    for (u32 state = CollectiblesState::held_items; state < CollectiblesState::closing; ++state) {
        *collectibles_state = static_cast<CollectiblesState>(state);
        *presentation_is_busy = true;
        press(close_screen_control);
        EXPECT_NE(*collectibles_state, CollectiblesState::closing) << "a script shows " << state;
        *presentation_is_busy = false;
        *collectibles_state = static_cast<CollectiblesState>(state);
        // The state was set again because the refused press may have changed it. Now the same
        // press has to close the screen, with one more update to finish.
        press(close_screen_control);
        collectibles_screen_update();
        EXPECT_TRUE(collectibles_screen_take_finished()) << state;
    }
}

TEST_F(CollectiblesScreenTest, ACardIsTradedOnlyWhenThePlayerKeepsTheNewOne) {
    for (const bool keeps : {true, false}) {
        // Card 0 alone has copies to spare and card 57 alone is missing, so the trade can have
        // only one result.
        std::ranges::fill(progress.card_counts, s16{1});
        progress.card_counts[0] = 3;
        progress.card_counts[57] = 0;
        collectibles_screen_open_card_trade();
        wait();
        press(confirm_control);
        ASSERT_EQ(*presentation_step, PresentationStep::asking_to_trade);
        // Confirming straight away would give the answer that is preselected, so the cursor first
        // moves to the other one.
        press(menu_right_control);
        press(confirm_control);
        EXPECT_EQ(progress.card_counts[0], 2);
        EXPECT_EQ(progress.card_counts[57], 1);
        // An album page has ten slots, so page 5 and slot 7 make card 57.
        EXPECT_EQ(*selected_entry * 10 + *album_slot, 57);
        // The counts have already changed at this point. Without this second answer, closing the
        // screen puts them back to 3 and 0.
        if (keeps) {
            press(menu_right_control);
            press(confirm_control);
        }
        press(close_screen_control);
        wait(2);
        EXPECT_EQ(progress.card_counts[0], keeps ? 2 : 3);
        EXPECT_EQ(progress.card_counts[57], keeps);
        EXPECT_EQ(*album_mode, 0) << "the next card counts for health";
    }
}

TEST_F(CollectiblesScreenTest, TheFirstCardIsNotToldAboutAgain) {
    progress.card_counts[0] = progress.card_counts[1] = 1;
    collectibles_screen_show_card(1);
    wait();
    // Left of the first card there is nothing, so the cursor stays and its line remains. Right
    // moves to another card, which ends it. The flag is set before each press, so a change can
    // only come from that press.
    for (const auto& [control, is_still_told] : {std::pair(menu_left_control, true), {menu_right_control, false}}) {
        *card_line_is_spoken = true;
        press(control);
        EXPECT_EQ(*card_line_is_spoken, is_still_told);
    }
}

TEST_F(CollectiblesScreenTest, FiveCardsAreShownInTheirOrder) {
    // The arguments count from 1 and come in any order. They are kept less one and sorted: 30 and
    // 12 become 29 and 11, with 11 first.
    collectibles_screen_show_five_cards(1, 30, 12, 101, 5);
    EXPECT_EQ((std::vector(awarded_cards.begin(), awarded_cards.begin() + 5)), (std::vector<s32>{0, 4, 11, 29, 100}));
    EXPECT_EQ(*collectibles_state, CollectiblesState::awarded_cards);
}

}  // namespace
