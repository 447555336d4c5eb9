// The time between two pictures, as a level keeps it.
#pragma once

#include "title/effects/effect_list.h"
#include "title/system/frame_clock.h"

/// The next picture follows after so many seconds.
inline void pass_picture(f64 seconds) {
    const f32 before = *title::frame_clock_seconds;
    *title::frame_clock_seconds = static_cast<f32>(before + seconds);
    *title::effect_frame_time = *title::frame_clock_seconds - before;
}
