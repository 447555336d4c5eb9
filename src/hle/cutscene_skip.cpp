// Watches the buttons and the bars that close around a cutscene.
//
// Only the speed changes here. The game's clock, the picture and the sound follow fast_forward_scale.
#include "hle/cutscene_skip.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <mutex>
#include <optional>
#include <utility>

#include "app/cutscene_fast_forward.h"
#include "app/settings.h"
#include "hle/lasting.h"
#include "title/cutscenes/cutscene_bars.h"
#include "title/system/game_state.h"

namespace {

using namespace std::chrono_literals;
using std::chrono::milliseconds;

constexpr s32 greatest_speed = 16;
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

bool is_in_cutscene() {
    const title::CutsceneBarsState bars = *title::cutscene_bars_state;
    return bars == title::CutsceneBarsStates::closed || bars == title::CutsceneBarsStates::closing;
}

bool is_running() {
    return vexa_FastForward() > 1;
}

void begin_run() {
    skip.begin = now();
    skip.end.reset();
    skip.held.begin_anew();
    fast_forward_scale = greatest_speed;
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
        std::fprintf(stderr, "[SKIP] cutscene fast-forward, %dx\n", greatest_speed);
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

/// The game makes up to ten steps in a frame. When its clock asks for more it puts the clock back, and sound, which
/// would run on, got ahead of the picture.
void hle::cutscene_skip_keep_pace() {
    constexpr f64 steps_in_a_frame = 9;  // one less, since frames differ
    static std::chrono::nanoseconds last_frame{};
    const std::chrono::nanoseconds frame = app::input_time();
    const std::chrono::duration<f64> frame_time = frame - std::exchange(last_frame, frame);
    const std::scoped_lock lock(skip.lock);
    if (is_running() && frame_time.count() > 0) {
        const f64 speed = steps_in_a_frame / *title::ticks_per_second / frame_time.count();
        const s32 next_speed = std::min(vexa_FastForward() + 1, greatest_speed);
        fast_forward_scale = static_cast<s32>(std::clamp<f64>(speed, 2, next_speed));
    }
}
