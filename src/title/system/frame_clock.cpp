// The game's time, and the time between the frames of one owner, however often it asks.
#include "title/system/frame_clock.h"

#include "title/system/game_state.h"
#include "title/system/title_timer.h"

namespace title {

static void work_out_time() {
    *frame_clock_seconds = static_cast<f32>((*frame_stamp + f64{*frame_fraction}) / *tick_rate);
}

// The game's own code multiplies its ticks by the clock's rate, in 32 bits. After hours in one level a coarser clock
// keeps the product within them: else the game would never get out of its loop of ticks.
static u32 coarseness = 1;  // units of the clock in one as it is now

static void coarsen_clock() {
    constexpr u64 largest_product = 0x8000'0000;
    if (u64{*tick_count} * *stopwatch_rate <= largest_product || !*title_clock) {
        return;
    }
    for (const u32 part : {2, 3, 5}) {
        if (*stopwatch_rate % part == 0) {
            *stopwatch_rate /= part;
            (*title_clock)->ticks_per_unit *= part;
            coarseness *= part;
            return;
        }
    }
}

static void refine_clock() {
    if (coarseness > 1 && *title_clock) {
        *stopwatch_rate *= coarseness;
        (*title_clock)->ticks_per_unit /= coarseness;
        coarseness = 1;
    }
}

/// Each level begins with this.
GUEST_FUNCTION(sub_00177550, frame_clock_set_rate);
void frame_clock_set_rate(f32 rate) {
    refine_clock();
    *tick_rate = rate;
    work_out_time();
}

GUEST_FUNCTION(sub_00177590, frame_clock_set_stamp);
void frame_clock_set_stamp(u32 tick) {
    *frame_stamp = tick;
    work_out_time();
}

GUEST_FUNCTION(sub_001775C0, frame_clock_set_fraction);
void frame_clock_set_fraction(f32 fraction) {
    *frame_fraction = fraction;
    work_out_time();
    if (fraction > 0) {
        coarsen_clock();  // each tick begins with 0, while the frame still counts in the clock's units
    }
}

GUEST_FUNCTION(sub_0013F760, frame_delta_timer_advance_counter);
void frame_delta_timer_advance_counter() {
    ++*frame_count;
}

GUEST_FUNCTION(sub_0013F770, frame_delta_timer_reset);
void frame_delta_timer_reset(Ptr<FrameDeltaTimer> timer) {
    timer->time = -1;
}

GUEST_FUNCTION(sub_0013F790, frame_delta_timer_get);
f64 frame_delta_timer_get(Ptr<FrameDeltaTimer> timer) {
    constexpr Number longest_frame{0x1FB4E4, 0.2};

    if (timer->frame == *frame_count) {
        return timer->delta;
    }
    const f32 now = *frame_clock_seconds;
    if (timer->time < 0) {
        timer->time = now;
        return 0;
    }
    const f32 passed = now - timer->time;
    timer->delta = passed > longest_frame ? static_cast<f32>(longest_frame) : passed;
    timer->frame = *frame_count;
    timer->time = now;
    return timer->delta;
}

}  // namespace title
