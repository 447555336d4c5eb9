// The game's tick, the fraction between two ticks, and the time in seconds that all movement is measured on.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Time since its owner's last frame.
struct FrameDeltaTimer {
    u32 frame;  // frame_count when delta was worked out
    f32 time;   // frame time then; negative: not started
    f32 delta;  // seconds since the owner's frame before
};
static_assert(sizeof(FrameDeltaTimer) == 12);

/// Adds one to the title's frame counter.
void frame_delta_timer_advance_counter();

/// Marks a frame timer as not started.
void frame_delta_timer_reset(Ptr<FrameDeltaTimer> timer);

/// Returns the time since the caller's previous frame, worked out once per frame and limited.
f64 frame_delta_timer_get(Ptr<FrameDeltaTimer> timer);

// These set one number of the clock and work out the time anew.

void frame_clock_set_rate(f32 ticks_per_second);
void frame_clock_set_stamp(u32 tick);
void frame_clock_set_fraction(f32 fraction);

inline constexpr Ptr<f32> tick_rate{0x31CE58};            // ticks in a second
inline constexpr Ptr<u32> frame_count{0x3562E8};          // frames that the game has shown; never reset
inline constexpr Ptr<u32> frame_stamp{0x36EA98};          // number of the current tick
inline constexpr Ptr<f32> frame_fraction{0x36EA94};       // how far drawing is between this tick and the next, 0 to 1
inline constexpr Ptr<f32> frame_clock_seconds{0x36EA9C};  // seconds: (stamp + fraction) / rate

}  // namespace title
