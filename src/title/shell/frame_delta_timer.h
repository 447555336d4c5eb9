// Tells a caller how much time has passed since his last frame.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Adds one to the title's frame counter.
inline constexpr Original<void()> frame_delta_timer_advance_counter{0x0013F760};

/// Marks a frame timer as not started.
inline constexpr Original<void(Ptr<FrameDeltaTimer> timer)> frame_delta_timer_reset{0x0013F770};

/// Returns the time since the caller's previous frame, worked out once per frame and limited.
inline constexpr Original<f64(Ptr<FrameDeltaTimer> timer)> frame_delta_timer_get{0x0013F790};

}  // namespace title
