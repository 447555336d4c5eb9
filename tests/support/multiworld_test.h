// A hero whose game takes part in a multiworld, without a server: the test says what is known, sends the items and sees
// the reports.
#pragma once

#include <deque>
#include <set>
#include <string>
#include <vector>

#include "ap/bridge.h"
#include "extras/level_start.h"
#include "extras/trainer/travel.h"
#include "support/input_test.h"
#include "support/level_names.h"
#include "support/level_objects.h"
#include "title/levels/level_change.h"
#include "title/system/current_play.h"
#include "title/system/released.h"

/// The multiworld as the game sees it, while it lives.
class TestMultiworld {
  public:
    TestMultiworld() {
        is_active = true;
        reports.clear();
        checks.clear();
        made_checks.clear();
        received.clear();
        unlocked.clear();
        goal_count = cards_goal = 0;
        app::multiworld_is_enabled = [] { return true; };
        app::multiworld_is_active = [] { return is_active; };
        ap::report_check = [](const std::string& key) { reports.push_back(key); };
        ap::is_checked = [](const std::string& key) { return made_checks.contains(key); };
        ap::is_known = [](const std::string& key) { return checks.contains(key); };
        ap::next_item = [](ap::ReceivedItem& item) {
            if (!received.empty()) {
                item = received.front();
            }
            return !received.empty();
        };
        ap::note_item_given = [] { received.pop_front(); };
        ap::has_item = [](const std::string& name) { return unlocked.contains(name); };
        ap::tutorial_is_skipped = [] { return skips_tutorial; };
        ap::cards_goal = [] { return cards_goal; };
        ap::report_goal = [] { ++goal_count; };
    }

    ~TestMultiworld() {
        app::multiworld_is_enabled = app::multiworld_is_active = [] { return false; };
        ap::report_check = [](const std::string&) {};
        ap::is_checked = ap::is_known = ap::has_item = [](const std::string&) { return false; };
        ap::next_item = [](ap::ReceivedItem&) { return false; };
        ap::note_item_given = ap::report_goal = [] {};
        ap::tutorial_is_skipped = [] { return true; };
        ap::cards_goal = [] { return 0; };
    }

    using Keys = std::vector<std::string>;

    /// What was reported since the last call.
    static Keys take_reports() { return std::exchange(reports, {}); }

    static inline bool is_active, skips_tutorial = true;
    static inline Keys reports;
    static inline std::set<std::string> checks, made_checks, unlocked;  // keys of the catalog, names of its items
    static inline std::deque<ap::ReceivedItem> received;
    static inline s32 cards_goal, goal_count;
};

class MultiworldTest : public HeroTest, protected InputDesk, protected TestMultiworld {
  protected:
    void SetUp() override {
        HeroTest::SetUp();
        name_levels();
    }
    void TearDown() override {
        extras::travel_cancel();
        release_objects();
        HeroTest::TearDown();
    }

    /// A level begins, perhaps the same one again.
    static void enter(u32 level) {
        *title::current_level = static_cast<title::Level>(level);
        *title::tick_count = --first_tick_;
        *title::pending_level = 0;
        *title::game_state = title::GameState::playing;
        extras::LevelStart::look();
    }

    /// They go with their level, or with a part of it, and leave their places to others.
    static void release_objects() {
        const title::Release release;
        *title::named_object_count = 0;
        title::heap_free(title::heap_new<u32>());
    }

  private:
    static inline u32 first_tick_ = 1'000'000;
};
