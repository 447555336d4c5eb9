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

inline constexpr Ptr<f32> tick_rate{0x31CE58};            // ticks in a second
inline constexpr Ptr<u32> frame_count{0x3562E8};          // frames that the game has shown; never reset
inline constexpr Ptr<f32> frame_fraction{0x36EA94};       // how far drawing is between this tick and the next, 0 to 1
inline constexpr Ptr<f32> frame_clock_seconds{0x36EA9C};  // seconds: (stamp + fraction) / rate

/// Adds one to the title's frame counter.
void frame_delta_timer_advance_counter();

/// Marks a frame timer as not started.
void frame_delta_timer_reset(Ptr<FrameDeltaTimer> timer);

/// Returns the time since the caller's previous frame, worked out once per frame and limited.
f64 frame_delta_timer_get(Ptr<FrameDeltaTimer> timer);

/// Sets the clock's ticks per second and recomputes the time.
inline constexpr Original<void(f32 rate)> frame_clock_set_rate{0x00177550};

/// Sets the number of the current tick and recomputes the time.
inline constexpr Original<void(u32 stamp)> frame_clock_set_stamp{0x00177590};

/// Sets how far drawing has moved from this tick to the next and recomputes the time.
inline constexpr Original<void(f32 fraction)> frame_clock_set_fraction{0x001775C0};

}  // namespace title
