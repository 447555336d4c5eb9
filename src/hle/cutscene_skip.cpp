// Watches the buttons and the bars that close around a cutscene.
//
// Only the speed changes here. The game's clock, the picture and the sound follow fast_forward_scale.
#include "hle/cutscene_skip.h"

#include <chrono>
#include <cstdio>
#include <mutex>
#include <optional>

#include "app/cutscene_fast_forward.h"
#include "app/settings.h"
#include "hle/lasting.h"
#include "title/cutscenes/cutscene_bars.h"
#include "title/system/game_state.h"

namespace {

using namespace std::chrono_literals;
using std::chrono::milliseconds;

constexpr milliseconds hold = 500ms;
constexpr milliseconds longest_run = 180s;      // a cutscene that never ends is not run through
constexpr milliseconds longest_break = 1999ms;  // between two parts of a cutscene

struct {
    std::mutex lock;  // for all
    hle::Lasting held;
    milliseconds begin{};
    std::optional<milliseconds> end;  // when the last run ended with its cutscene
} skip;

milliseconds now() {
    return std::chrono::duration_cast<milliseconds>(app::input_time());
}

/// The bars close around scripted shots of a level too, in which the player can open menus.
bool menu_is_open() {
    const title::GameState state = *title::game_state;
    return state == title::GameStates::paused || state == title::GameStates::collectibles ||
           state == title::GameStates::level_save;
}

bool is_in_cutscene() {
    const title::CutsceneBarsState bars = *title::cutscene_bars_state;
    return (bars == title::CutsceneBarsStates::closed || bars == title::CutsceneBarsStates::closing) && !menu_is_open();
}

bool is_running() {
    return vexa_FastForward() > 1;
}

void begin_run() {
    skip.begin = now();
    skip.end.reset();
    skip.held.begin_anew();
    fast_forward_scale = greatest_fast_forward;
}

}  // namespace

void vexa_SkipPad(u16 buttons) {
    constexpr u16 start_or_back = 0x30;
    hle::cutscene_skip_end_in_time();
    const std::scoped_lock lock(skip.lock);
    if (is_running()) {
        return;
    }
    const bool can_begin = app_CutsceneSkip() && is_in_cutscene();
    if (can_begin && skip.end && now() - *skip.end <= longest_break) {
        begin_run();
        std::fputs("[SKIP] cutscene fast-forward goes on into the next part\n", stderr);
    } else if (skip.held.has_lasted(can_begin && (buttons & start_or_back), hold)) {
        begin_run();
        std::fprintf(stderr, "[SKIP] cutscene fast-forward, %dx\n", greatest_fast_forward);
    }
}

void hle::cutscene_skip_end_in_time() {
    if (!is_running()) {
        return;
    }
    const std::scoped_lock lock(skip.lock);
    const milliseconds time = now(), passed = time - skip.begin;
    const bool has_cutscene = is_in_cutscene();
    if (!is_running() || (has_cutscene && passed <= longest_run)) {
        return;
    }
    fast_forward_scale = 1;
    if (!has_cutscene) {
        skip.end = time;
    }
    std::fprintf(stderr, "[SKIP] cutscene fast-forward ended after %lld ms (bars state %u)\n",
                 static_cast<long long>(passed.count()), u32{*title::cutscene_bars_state});
}
