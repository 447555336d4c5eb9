// Watches the buttons and the bars that close around a cutscene.
//
// Only the speed changes here. The game's clock, the picture and the sound follow app::fast_forward_scale.
#include "extras/cutscene_skip.h"

#include <chrono>
#include <cstdio>
#include <mutex>
#include <optional>

#include "app/cutscene_fast_forward.h"
#include "app/input_clock.h"
#include "app/settings.h"
#include "title/cutscenes/cutscene_bars.h"
#include "title/system/game_state.h"

namespace extras {

namespace {

using namespace std::chrono_literals;
using std::chrono::milliseconds;

constexpr u16 start_or_back = 0x30;
constexpr milliseconds hold = 500ms;
constexpr milliseconds short_press = 50ms;
constexpr milliseconds longest_run = 180s;      // a cutscene that never ends is not run through
constexpr milliseconds longest_break = 1999ms;  // between two parts of a cutscene

struct {
    std::mutex lock;  // for all
    std::optional<milliseconds> held_since;
    milliseconds begin{};
    std::optional<milliseconds> end;  // when the last run ended with its cutscene

    u16 down = 0;    // of the two buttons, at the last reading
    u16 hidden = 0;  // of those, from the game
    milliseconds hidden_since{};
    u16 late = 0;  // short presses that the game gets until `late_end`
    milliseconds late_end{};
} skip;

milliseconds now() {
    return std::chrono::duration_cast<milliseconds>(app::input_time());
}

/// The bars close around scripted shots of a level too, in which the player can open menus. When he quits from there to
/// the main menu, or such a shot is the game's last, they stay closed.
bool shows_menu_or_credits() {
    const title::GameState state = *title::game_state;
    const title::Level level = *title::current_level;
    return state == title::GameState::paused || state == title::GameState::collectibles ||
           state == title::GameState::level_save || level < title::Level::day_0 || level > title::Level::last_cutscene;
}

bool is_running() {
    return app::game_speed() > 1;
}

void begin_run() {
    skip.begin = now();
    skip.end.reset();
    skip.held_since.reset();
    app::fast_forward_scale = app::greatest_fast_forward;
}

void begin_in_time(bool can_begin, u16 buttons) {
    const bool is_held = can_begin && buttons & start_or_back;
    skip.held_since = is_held ? skip.held_since.value_or(now()) : std::optional<milliseconds>();
    if (can_begin && skip.end && now() - *skip.end <= longest_break) {
        begin_run();
        std::fputs("[SKIP] cutscene fast-forward goes on into the next part\n", stderr);
    } else if (skip.held_since && now() - *skip.held_since >= hold) {
        begin_run();
        std::fprintf(stderr, "[SKIP] cutscene fast-forward, %dx\n", app::greatest_fast_forward);
    }
}

/// The buttons also open menus, at once. So in a cutscene the game gets a press only when that has turned out short.
u16 hide_from_game(bool is_in_cutscene, u16 buttons) {
    const u16 down = buttons & start_or_back, pressed = down & ~skip.down, released = skip.hidden & ~down;
    skip.down = down;
    if (pressed && is_in_cutscene) {
        skip.hidden_since = skip.hidden ? skip.hidden_since : now();  // one press of both, as for the fast-forward
        skip.hidden |= pressed;
    }
    if (released) {
        skip.hidden &= down;
        skip.late = now() - skip.hidden_since < hold ? released : 0;
        skip.late_end = now() + short_press;
    }
    const u16 late = now() <= skip.late_end ? skip.late : 0;
    return static_cast<u16>((buttons & ~skip.hidden) | late);
}

}  // namespace

bool is_in_cutscene() {
    const title::CutsceneBarsState bars = *title::cutscene_bars_state;
    return (bars == title::CutsceneBarsState::closed || bars == title::CutsceneBarsState::closing) &&
           !shows_menu_or_credits();
}

u16 cutscene_skip_pad(u16 buttons) {
    cutscene_skip_end_in_time();
    const std::scoped_lock lock(skip.lock);
    const bool can_begin = app::settings().cutscene_skip && is_in_cutscene();
    if (!is_running()) {
        begin_in_time(can_begin, buttons);
    }
    return hide_from_game(can_begin, buttons);
}

void cutscene_skip_end_in_time() {
    if (!is_running()) {
        return;
    }
    const std::scoped_lock lock(skip.lock);
    const milliseconds time = now(), passed = time - skip.begin;
    const bool has_cutscene = is_in_cutscene();
    if (!is_running() || (has_cutscene && passed <= longest_run)) {
        return;
    }
    app::fast_forward_scale = 1;
    if (!has_cutscene) {
        skip.end = time;
    }
    std::fprintf(stderr, "[SKIP] cutscene fast-forward ended after %lld ms (bars state %u)\n",
                 static_cast<long long>(passed.count()), u32{*title::cutscene_bars_state});
}

}  // namespace extras
