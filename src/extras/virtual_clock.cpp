// Keeps the clock that the game's own timers follow.
//
// The game makes up to ten steps in a frame. When the clock asks for more, it puts the clock back. In play the time is
// lost, but the sound of a cutscene runs on, and its actors would speak too late from then on. So there each frame gets
// no more time than it can use, and the next ones get the rest.
#include <algorithm>
#include <mutex>
#include <utility>

#include "app/cutscene_fast_forward.h"
#include "extras/cutscene_skip.h"
#include "hle/extras.h"
#include "kernel/clock.h"
#include "title/system/game_state.h"

namespace hle {
namespace {

constexpr u64 second = 733'333'333;       // ticks
constexpr u64 longest_debt = 4 * second;  // a title that shows no frames gets all its time

struct {
    std::mutex lock;
    u64 time = 0;                  // as the game counts it
    u64 last_host = 0;             // time of the last reading; 0: none yet
    u64 debt = 0;                  // time that the game has not been given yet
    u64 frame_share = 0;           // how much of it this frame can still use
    bool was_in_cutscene = false;  // at the last reading
} virtual_clock;

void run_on(u64 passed) {
    auto& [lock, time, last_host, debt, frame_share, was_in_cutscene] = virtual_clock;
    const bool is_in_cutscene = extras::is_in_cutscene();
    const bool can_wait = std::exchange(was_in_cutscene, is_in_cutscene) && is_in_cutscene;
    if (!can_wait) {
        debt = 0;  // or play would leap ahead behind the cutscene, and its actors by the time that it took to load
    }
    debt += passed * static_cast<u64>(app::game_speed());
    const u64 given = can_wait && debt < longest_debt ? std::min(debt, frame_share) : debt;
    frame_share -= std::min(given, frame_share);
    debt -= given;
    time += given;
}

}  // namespace

GUEST_STDCALL(sub_0018DD83, virtual_clock_read);
u32 virtual_clock_read(u64& ticks) {
    extras::cutscene_skip_end_in_time();
    const std::scoped_lock guard(virtual_clock.lock);
    const u64 now = kernel::read_time_stamp_counter();
    if (now > virtual_clock.last_host) {
        const u64 before = std::exchange(virtual_clock.last_host, now);
        run_on(now - before);
    }
    ticks = virtual_clock.time;
    return 1;
}

void virtual_clock_begin_frame() {
    constexpr u64 steps = 9;  // one less than the game can make, since it may be late
    const std::scoped_lock guard(virtual_clock.lock);
    virtual_clock.frame_share = steps * second / std::max<u32>(*title::ticks_per_second, 1);
    s32 speed = app::game_speed();
    if (speed > 1) {
        const bool is_late = virtual_clock.debt > second;
        const s32 next_speed = std::clamp(is_late ? speed - 1 : speed + 1, 2, app::greatest_fast_forward);
        app::fast_forward_scale.compare_exchange_strong(speed, next_speed);  // it may just have ended
    }
}

}  // namespace hle
