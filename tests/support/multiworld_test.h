// A hero whose game takes part in a multiworld, without a server: the test says what is known, sends the items and sees
// the reports.
#pragma once

#include <deque>
#include <set>
#include <string>
#include <vector>

#include "ap/bridge.h"
#include "extras/trainer/travel.h"
#include "support/input_test.h"
#include "support/level_names.h"
#include "support/level_objects.h"
#include "title/levels/level_change.h"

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
        vexa_ap_enabled = [] { return true; };
        vexa_ap_active = [] { return is_active; };
        vexa_ap_location = [](const std::string& key) { reports.push_back(key); };
        vexa_ap_checked = [](const std::string& key) { return made_checks.contains(key); };
        vexa_ap_known = [](const std::string& key) { return checks.contains(key); };
        vexa_ap_next_item = [](ReceivedItem& item) {
            if (!received.empty()) {
                item = received.front();
            }
            return !received.empty();
        };
        vexa_ap_item_given = [] { received.pop_front(); };
        vexa_ap_has = [](const std::string& name) { return unlocked.contains(name); };
        vexa_ap_tutorial_skip = [] { return skips_tutorial; };
        vexa_ap_cards_goal = [] { return cards_goal; };
        vexa_ap_goal = [] { ++goal_count; };
    }

    ~TestMultiworld() {
        vexa_ap_enabled = vexa_ap_active = [] { return false; };
        vexa_ap_location = [](const std::string&) {};
        vexa_ap_checked = vexa_ap_known = vexa_ap_has = [](const std::string&) { return false; };
        vexa_ap_next_item = [](ReceivedItem&) { return false; };
        vexa_ap_item_given = vexa_ap_goal = [] {};
        vexa_ap_tutorial_skip = [] { return true; };
        vexa_ap_cards_goal = [] { return 0; };
    }

    using Keys = std::vector<std::string>;

    /// What was reported since the last call.
    static Keys take_reports() { return std::exchange(reports, {}); }

    static inline bool is_active, skips_tutorial = true;
    static inline Keys reports;
    static inline std::set<std::string> checks, made_checks, unlocked;  // keys of the catalog, names of its items
    static inline std::deque<ReceivedItem> received;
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
        HeroTest::TearDown();
    }

    /// A level begins, perhaps the same one again.
    static void enter(u32 level) {
        *title::current_level = static_cast<title::Level>(level);
        *title::tick_count = --first_tick_;
        *title::pending_level = 0;
    }

  private:
    static inline u32 first_tick_ = 1'000'000;
};
