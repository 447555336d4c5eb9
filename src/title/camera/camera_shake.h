// Shakes the view when the ground quakes.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Shakes the view for some seconds and sets off falling effects in level 16.
inline constexpr Original<void(f32 duration, f32 strength)> camera_shake_start{0x000BA050};

}  // namespace title
