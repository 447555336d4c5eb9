// One line for each change, so that a log shows what came last.
#include "extras/traces/state_log.h"

#include <chrono>
#include <cstdio>
#include <optional>

#include "extras/checked_reads.h"
#include "title/cutscenes/cutscene_episode_driver.h"
#include "title/cutscenes/cutscene_episode_start.h"
#include "title/game/top_level_state.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"

namespace extras {

namespace {

// Logs a requested change of level, the start of each cutscene and a change of level that takes
// too long. log_state runs the checks in turn on each call and tells log_cutscene whether a change
// is pending. What earlier calls saw is kept in static variables of the functions.
void log_change() {
    constexpr u32 last_state = 75;
    const u32 state = *title::requested_level;
    // The bounds are tested first, so level_names is read only for numbers from day_0 to 75.
    const bool has_name = state >= title::Level::day_0 && state <= last_state && title::level_names[state];
    const std::string name = has_name ? checked_text(title::level_names[state]) : "";
    std::fprintf(stderr, "[STATE] from %u to %u %s\n", *title::current_level, state,
                 state > last_state ? "which there is not" : name.c_str());
}

/// A cutscene that begins again and again keeps the player from all that follows.
void log_cutscene(bool level_begins) {
    static bool was_running = false;
    static u32 count = 0;  // in this level
    const bool is_running = *title::cutscene_is_running;
    // Comes before the count goes up, so a cutscene that begins in the same pass as a change is
    // number 1.
    count = level_begins ? 0 : count;
    // Only the step from not running to running counts; a cutscene that lasts for many passes
    // gives one line.
    if (is_running && !was_running) {
        std::fprintf(stderr, "[STATE] cutscene %s begins, number %u in this level\n",
                     checked_text(title::cutscene_file_name, 264).c_str(), ++count);
    }
    was_running = is_running;
}

void log_endless_change() {
    using Clock = std::chrono::steady_clock;
    constexpr auto patience = std::chrono::seconds(10);
    static std::optional<Clock::time_point> begin;
    if (*title::game_state != title::GameState::level_change) {
        begin.reset();
    } else if (!begin) {
        begin = Clock::now();
    } else if (Clock::now() - *begin > patience) {
        std::fputs("[STATE] the next level waits for a black picture\n", stderr);
        // The time since this far point is negative and can't exceed the patience, so the line
        // comes once for each wait. Leaving level_change resets it.
        begin = Clock::time_point::max();
    }
}

}  // namespace

void log_state() {
    const bool changes = *title::requested_level != *title::current_level;
    if (changes) {
        log_change();
    }
    log_cutscene(changes);
    log_endless_change();
}

}  // namespace extras
