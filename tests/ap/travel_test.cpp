// Where the player of a multiworld may travel, and how he gets there.
#include "ap/travel.h"

#include "ap/script_checks.h"
#include "support/multiworld_test.h"
#include "title/game/top_level_state.h"

using namespace title;
using namespace ap;
using namespace std::chrono_literals;

namespace {

using ApTravelTest = MultiworldTest;

// Asks for entry 0, 1, 2 and so on until travel_entry refuses. The length of the list is the next
// index to ask for, so a position in it is also the number that travel_request takes.
std::vector<app::TravelEntry> places() {
    std::vector<app::TravelEntry> all;
    for (app::TravelEntry entry; travel_entry(static_cast<u32>(all.size()), entry);) {
        all.push_back(entry);
    }
    return all;
}

// A name that is not in the list gives its length, one past the last place; at() in is_open then
// throws, and the test fails.
u32 index_of(std::string_view name) {
    const std::vector<app::TravelEntry> all = places();
    return static_cast<u32>(std::ranges::find(all, name, &app::TravelEntry::name) - all.begin());
}

bool is_open(std::string_view name) {
    return places().at(index_of(name)).is_owned;
}

TEST_F(ApTravelTest, ListsSetPiecesBelowTheirDays) {
    const std::vector<app::TravelEntry> all = places();
    ASSERT_EQ(all.size(), 26u);
    const auto name = [&](u32 i) { return std::string_view(all[i].name); };
    EXPECT_EQ(name(0), "Day 0");
    const u32 day_5 = index_of("Day 5"), night_5 = index_of("Night 5");
    EXPECT_EQ(name(day_5 + 1), "Ingredients");
    EXPECT_EQ(name(day_5 + 2), "Skyvane");
    EXPECT_TRUE(all[day_5 + 1].is_indented);
    EXPECT_EQ(night_5, day_5 + 3);
    // The set pieces below Night 5 carry the levels 26 to 29, in the order of the list.
    for (u32 i = 1; i <= 4; ++i) {
        EXPECT_EQ(all[night_5 + i].level, 25 + static_cast<s32>(i));
    }
    EXPECT_EQ(name(25), "Day 6");
}

TEST_F(ApTravelTest, PlacesOpenAsTheirItemsCome) {
    EXPECT_EQ(std::ranges::count(places(), true, &app::TravelEntry::is_owned), 1);
    EXPECT_TRUE(is_open("Day 0"));
    unlocked = {"Skyvane Pass", "Vosk Pass"};
    // Skyvane needs its day as well as its pass, while Vosk opens by its pass alone.
    EXPECT_FALSE(is_open("Skyvane"));
    EXPECT_TRUE(is_open("Vosk"));
    unlocked.insert("Day 5 Unlock");
    EXPECT_TRUE(is_open("Skyvane"));
}

TEST_F(ApTravelTest, GoesToThePlaceChosenLast) {
    enter(Level::night_1);
    extras::travel_enter_level();  // a level of another day time needs its hub
    enter(Level::day_1);
    unlocked = {"Day 2 Unlock", "Day 6 Unlock"};
    // Neither request may lead anywhere: no item has opened Night 1, and the other number lies far
    // behind the 26 places.
    travel_request(index_of("Night 1"));
    travel_depart();
    travel_request(4'000'000'000);
    travel_depart();
    EXPECT_EQ(*pending_level, 0u);

    // The second request replaces the first. Departing uses it up, so the next departure leaves
    // the pending level at 0.
    travel_request(index_of("Day 6"));
    travel_request(index_of("Day 2"));
    travel_depart();
    EXPECT_EQ(*pending_level, u32{Level::day_2});
    *pending_level = 0;
    travel_depart();
    EXPECT_EQ(*pending_level, 0u);

    EXPECT_FALSE(last_scene_is_visited);
    travel_request(index_of("Day 6"));
    travel_depart();
    EXPECT_EQ(*pending_level, u32{Level::night_5}) << "the hub of the last duel";
    EXPECT_TRUE(last_scene_is_visited);
}

TEST_F(ApTravelTest, IsForgottenInTheMainMenu) {
    last_scene_is_visited = true;
    unlocked = {"Day 2 Unlock"};
    travel_request(index_of("Day 2"));
    *current_level = *requested_level = Level{5};  // while a level begins anew
    top_level_state_step();
    EXPECT_TRUE(last_scene_is_visited) << "he travels there from the last duel itself";
    *current_level = *requested_level = Level{0};
    // With level 0 this step drops both the request and the mark, so the departure below goes
    // nowhere though Day 2 is open.
    top_level_state_step();
    enter(Level::day_1);
    travel_depart();
    EXPECT_EQ(*pending_level, 0u);
    EXPECT_FALSE(last_scene_is_visited) << "the next victory counts";
}

TEST_F(ApTravelTest, ChordOpensThePageOnce) {
    constexpr u16 start = 0x10, back = 0x20;
    // One chord goes through all rows, so their order matters; later counts from the row before.
    // Back pressed under both triggers at 40 ms gives Start, still at 159 ms though the triggers
    // are up by then, and no longer at 160, 120 ms after the press. Back is hidden at 539 ms and
    // comes through again at 540, 500 ms after the press.
    const struct {
        std::chrono::milliseconds later;
        u8 left, right;
        u16 buttons, seen;
    } steps[] = {
        {0ms, 200, 0, back, 0},          {10ms, 200, 200, back, 0},  // it was held before
        {10ms, 0, 0, back, back},        {10ms, 200, 200, 0, 0},    {10ms, 200, 200, back, start},
        {119ms, 0, 0, back, start},      {1ms, 0, 0, back, 0},      {379ms, 0, 0, back, 0},
        {1ms, 0, 0, back | 1, back | 1},
    };
    TravelChord chord;
    for (const auto& step : steps) {
        now += step.later;
        app::PadState pad{.buttons = step.buttons};
        pad.analog[app::PadLeftTrigger] = step.left;
        pad.analog[app::PadRightTrigger] = step.right;
        chord.update(pad);
        EXPECT_EQ(pad.buttons, step.seen) << &step - steps;
    }
}

}  // namespace
