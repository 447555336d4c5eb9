// Shows each frame for as long as the title and the player want, and tells the title of vertical blanks.
#include <algorithm>
#include <atomic>
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>
#include <utility>

#include "app/cutscene_fast_forward.h"
#include "app/settings.h"
#include "gpu/game_window.h"
#include "hle/d3d8/device.h"
#include "kernel/timers.h"

namespace d3d {

namespace {

using Clock = std::chrono::steady_clock;

std::mutex g_blank_mutex;
std::condition_variable& g_blank = *new std::condition_variable;

std::atomic<u32> g_blank_callback;  // guest address
u32 g_frame_blanks = 1;             // for which the title wants each frame to stay
bool g_title_has_waited = false;    // for a blank, in this frame
bool g_title_keeps_pace = false;

void on_vertical_blank() {
    {
        const std::lock_guard lock(g_blank_mutex);  // nobody is between looking and waiting
    }
    g_blank.notify_all();
    if (const Callback<void()> callback{g_blank_callback}) {
        callback();
    }
}

/// Returns at the blank with this number, or in time when there are no blanks.
void wait_for_blank(u32 blank) {
    const auto missing = [blank] { return static_cast<s32>(blank - kernel::vertical_blank_count()); };
    std::unique_lock lock(g_blank_mutex);
    if (const s32 count = missing(); count > 0) {
        g_blank.wait_until(lock, Clock::now() + (count + 1) * kernel::blank_interval, [&] { return missing() <= 0; });
    }
}

}  // namespace

void follow_vertical_blanks(u32 frame_blanks) {
    g_frame_blanks = frame_blanks;
    static std::once_flag is_done;
    std::call_once(is_done, [] { kernel::on_vertical_blank(on_vertical_blank); });
}

u32 useful_frame_rate(u32 wanted, bool is_minimised, u32 unheld_refresh_rate) {
    if (is_minimised) {
        return std::min(wanted, blanks_per_second);  // no display holds it back, and nobody looks
    }
    if (unheld_refresh_rate == 0) {
        return wanted;
    }
    // With one picture for each refresh, some would come just too late and be replaced by the next one at once.
    return std::min(wanted, std::max(2 * unheld_refresh_rate, blanks_per_second));
}

bool title_keeps_pace() {
    return g_title_keeps_pace;
}

/// A late frame moves all that follow: not those of a movie, which would fall behind its sound more and more. For these
/// the title waits by itself.
void pace_frame() {
    static u32 last_blank = 0;
    static Clock::time_point next_frame;

    g_title_keeps_pace = std::exchange(g_title_has_waited, false);
    const app::Settings& settings = app::settings();
    const platform::RefreshRate display = gpu::game_window_refresh_rate();
    const u32 limit = useful_frame_rate(settings.fps_limit, gpu::game_window_is_minimised(),
                                        settings.vsync && !display.holds_back ? display.hertz : 0);
    if (g_title_keeps_pace || limit >= app::fps_unlocked || app::game_speed() > 1) {
        return;
    }
    if (limit <= blanks_per_second) {
        wait_for_blank(last_blank + (limit ? blanks_per_second / limit : g_frame_blanks));
        last_blank = kernel::vertical_blank_count();
        return;
    }
    const auto frame_time = std::chrono::nanoseconds(std::chrono::seconds(1)) / limit;
    std::this_thread::sleep_until(next_frame);
    next_frame = std::max(next_frame, Clock::now() - frame_time) + frame_time;
}

}  // namespace d3d

namespace hle {

GUEST_STDCALL(sub_00192070, d3d_set_vblank_callback);
void d3d_set_vblank_callback(Callback<void()> callback) {
    d3d::g_blank_callback = callback.address;
}

GUEST_STDCALL(sub_00192090, d3d_vblank_wait);
void d3d_vblank_wait() {
    if (app::game_speed() <= 1) {
        d3d::wait_for_blank(kernel::vertical_blank_count() + 1);
        d3d::g_title_has_waited = true;
        // A movie goes on with its sound: where card or display are slower, it leaves out pictures.
        const std::lock_guard lock(d3d::g_lock);
        d3d::g_device.skips_frame = d3d::g_device.backend && d3d::g_device.backend->is_presenting();
    }
}

}  // namespace hle
