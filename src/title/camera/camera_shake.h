// Shakes the view when the ground quakes.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Shakes the view for some seconds and sets off falling effects in the cutting lesson.
void camera_shake_start(f32 duration, f32 strength);
void camera_shake_start_unhooked(f32 duration, f32 strength);

// The view trembles in each tick while it is shaken. Before the camera moves, it gets back to where the camera had it.

void camera_shake_tremble();
void camera_shake_hold_still();

inline constexpr Ptr<f32> shake_end{0x356594};  // game clock
inline constexpr Ptr<f32> shake_strength{0x3565AC};

}  // namespace title
