// What the game's own awards do in a multiworld.
#include "ap/milestones.h"
#include "support/multiworld_test.h"
#include "title/cutscenes/cutscene_selection.h"
#include "title/hero/touching/pickup.h"
#include "title/hero/touching/usable_places.h"
#include "title/input/active_pad.h"
#include "title/menus/collectibles/card_album.h"
#include "title/progress/card_award.h"
#include "title/progress/item_award.h"
#include "title/spells/spell_buttons.h"

using namespace title;

namespace {

using ApAwardTest = MultiworldTest;

// Runs the title's own award, purchase, pickup, search and cutscene functions, and checks what the
// player gets and which keys are reported to the multiworld. Each test sets up progress, hero,
// controller or actors by hand, calls the function and compares player_progress or take_reports().
// Some tests also write a few machine instructions into the title's code, so that an award comes
// from there and not from a direct call.
TEST_F(ApAwardTest, LeaveOutWhatTheMultiworldOwns) {
    const auto& cards = player_progress->card_counts;
    // The active round has to come first: the other one really gives the cards and items, and they
    // would still be there.
    for (const bool active : {true, false}) {
        is_active = active;
        card_award(7);
        item_award(Item{150});  // card 50
        // Card numbers start at 1 and the counts at 0, so card 7 is in cards[6] and card 50 in
        // cards[49].
        EXPECT_EQ(cards[6] + cards[49], active ? 0 : 2);
        for (const s16 item : {1, 12, 20, 21}) {
            // An item counts as given if the award returns more than 0 or if it is owned
            // afterwards.
            EXPECT_EQ(item_award(Item{item}) > 0 || item_is_owned(Item{item}), !active) << item;
        }
    }
    is_active = true;
    item_award(Item::throwable);
    EXPECT_TRUE(item_is_owned(Item::throwable));
    EXPECT_EQ(take_reports(), Keys{});
}

TEST_F(ApAwardTest, CostNothingWhereNothingIsGiven) {
    player_progress->bean_count = 30;
    item_buy(Item{150}, 20);  // card 50
    item_buy(Item{21}, 20);
    item_buy(Item{27}, 20);  // any card
    // Three purchases at 20 each were refused without a charge. The next one is granted, and 30 -
    // 20 leaves 10.
    EXPECT_EQ(player_progress->bean_count, 30);
    item_buy(Item::throwable, 20);
    EXPECT_EQ(player_progress->bean_count, 10);

    put_code(0x93630, {0x6A, 0x32, 0xB8, 0xA0, 0xE9, 0x03, 0x00, 0xFF, 0xD0,  // push 50; call 3E9A0
                       0x59, 0xC3});                                          // pop ecx; ret
    const Ptr<ActorRecord> place = make_actor("place");
    place->class_number = ObjectClass::paid_card_place;
    controller->scratch<HeroCardState>().source = place;
    ap::Milestones milestones;
    // Looks at the progress before the pickup, so that the second update would notice a card that
    // the pickup had added.
    milestones.update(false);
    hero_pickup_card_update(hero, controller);
    // From 10 to 20: the pickup returns ten beans for the card that he does not get.
    EXPECT_EQ(player_progress->bean_count, 20) << "he has paid before";
    milestones.update(false);
    EXPECT_EQ(take_reports(), Keys{}) << "he has found none of them";
}

TEST_F(ApAwardTest, GiveBackWhatWasOnlyExchanged) {
    *received_card = 3;
    *traded_card = 4;
    *trade_is_pending = true;
    // The player holds the received card 3, at index 2. The undo has to bring back the traded card
    // 4, at index 3.
    player_progress->card_counts[2] = 1;
    EXPECT_TRUE(card_trade_undo());
    EXPECT_EQ(player_progress->card_counts[3], 1);

    *second_spell_control = PadControl::y;
    controller->first_vessel_fill = heap_new<f32>();
    *controller->first_vessel_fill = 2;
    controller->state = HeroState::on_foot;
    item_award(Item::full_first_vessel);
    player_progress->spell_buttons[1] = Item::full_first_vessel;
    // A press of the second spell button uses the full vessel up. Its empty form has to arrive
    // although the multiworld is active.
    pad_control(second_spell_control).press = 1;
    hero_spell_button_dispatch(hero, controller);
    EXPECT_FALSE(item_is_owned(Item::full_first_vessel));
    EXPECT_TRUE(item_is_owned(Item::first_vessel));
}

TEST_F(ApAwardTest, ReportWhereTheHeroHasSearched) {
    enter(Level::day_2);
    // The key is the part after the dot in small letters, or the whole name if there is no dot:
    // "Hall.Chest02" gives "chest02", "Desk" gives "desk". Nothing is reported if that part is
    // empty or not plain ASCII, or if the content is no prize.
    const struct {
        const char* name;
        Ptr<char> content;
        Keys keys;
    } cases[] = {
        {"Hall.Chest02", card_prize_name, {"search:chest02", "search:11:chest02"}},
        {"Hall.Chest02", card_pack_prize_name, {"search:chest02", "search:11:chest02"}},
        {".X", item_18_prize_name, {"search:x", "search:11:x"}},
        {"Desk", item_18_prize_name, {"search:desk", "search:11:desk"}},
        {"Hall.", item_18_prize_name, {}},
        {"Hall.\xE4", item_18_prize_name, {}},
        {"Hall.Empty", make_text("nothing"), {}},
    };
    for (const auto& [name, content, keys] : cases) {
        auto& search = controller->scratch<HeroSearchState>();
        // The scratch memory is the same in each round, so it is cleared of the last search.
        search = {};
        search.object = make_actor(content.get());
        search.object->name = make_text(name);
        end_animation();
        hero_pickup_search_update(hero, controller);
        EXPECT_EQ(take_reports(), keys) << name;
    }
    item_award(Item::throwable);
    EXPECT_EQ(take_reports(), Keys{}) << "he does not search any more";
}

TEST_F(ApAwardTest, ReportASearchByTheGamesOwnCode) {
    enter(Level::day_2);
    put_code(0x942E0, {0x6A, 0x32, 0xB8, 0xA0, 0xE9, 0x03, 0x00, 0xFF, 0xD0,  // push 50; call 3E9A0
                       0x59, 0xC3});                                          // pop ecx; ret
    controller->scratch<HeroSearchState>().object = make_actor("Hall.Desk");
    *search_place_count = 3;
    // The third of three places, whose flag is search_place_flags[2].
    controller->search_offer.index = 2;
    hero_pickup_search_update(hero, controller);
    EXPECT_EQ(take_reports(), (Keys{"search:desk", "search:11:desk"}));
    EXPECT_EQ(search_place_flags[2], is_searched) << "nobody finds anything there twice";
    // The routine above asks for card 50, which would be counted at index 49.
    EXPECT_EQ(player_progress->card_counts[49], 0);
}

TEST_F(ApAwardTest, CutscenesAreChecksAndPlay) {
    *cutscene_count.as<u32>() = 1;
    // The table holds the small form and the selection asks in capitals. The entry at index 0 has
    // to be found all the same, and the key uses small letters.
    Ptr<Ptr<char>>{cutscene_names.address}[0] = make_text("ride");
    cutscene_select_by_name(GuestText("RIDE"));
    EXPECT_EQ(take_reports(), Keys{"cutscene:ride"});
    EXPECT_EQ(*current_cutscene, 0);
}

}  // namespace
