// Timers over the performance counter, so that they follow the clock of a cutscene that is played faster.
#include "title/system/title_timer.h"

#include <algorithm>

#include "hle/extras.h"
#include "hle/system_calls.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

// Adds up ticks of the virtual clock and turns them into units only when a timer is read. Each
// read of a running timer adds the ticks since last_reading and moves that mark to now. Setting
// and pausing move the mark too, or time they should skip would be counted by the next read.
static u64 read_counter() {
    u64 ticks = 0;
    hle::virtual_clock_read(ticks);
    return ticks;
}

GUEST_FUNCTION(sub_00162B60, title_timer_create);
Ptr<TitleTimer> title_timer_create(f32 rate) {
    const Ptr<TitleTimer> timer = heap_new<TitleTimer>();
    if (timer) {
        u64 frequency = 0;
        hle::sdk_counter_get_frequency(frequency);
        // With 1,000,000 ticks a second and a rate of 60 this gives 16,666. The minimum of 1 keeps
        // the division in title_timer_read from dividing by zero.
        timer->ticks_per_unit = std::max<u64>(static_cast<u64>(static_cast<f64>(frequency) / rate), 1);
        timer->last_reading = read_counter();
    }
    return timer;
}

GUEST_FUNCTION(sub_00162BC0, title_timer_read);
u64 title_timer_read(Ptr<TitleTimer> timer) {
    if (!timer) {
        return 0;
    }
    if (!timer->is_frozen) {
        const u64 now = read_counter();
        timer->elapsed += now - std::exchange(timer->last_reading, now);
    }
    // The remainder stays in elapsed: at 100 ticks per unit, 150 ticks read as 1 and 50 more as 2.
    return timer->elapsed / timer->ticks_per_unit;
}

GUEST_FUNCTION(sub_00162C30, title_timer_set);
void title_timer_set(Ptr<TitleTimer> timer, u32 units) {
    if (timer) {
        timer->last_reading = read_counter();
        timer->elapsed = timer->ticks_per_unit * units;
    }
}

void title_timer_pause(Ptr<TitleTimer> timer, bool pause) {
    title_timer_read(timer);  // counts up to now
    if (timer) {
        // When a frozen timer resumes, this drops the ticks that passed during the pause.
        timer->last_reading = read_counter();
        timer->is_frozen = pause;
    }
}

GUEST_FUNCTION(sub_00162C80, title_timer_destroy);
void title_timer_destroy(Ptr<TitleTimer> timer) {
    heap_free(timer);
}

f64 title_clock_seconds() {
    return static_cast<f64>(title_timer_read(*title_clock)) / *stopwatch_rate;
}

}  // namespace title
