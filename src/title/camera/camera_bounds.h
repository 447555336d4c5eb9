// Lets level scripts confine the camera to a box.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Ends scripted placement and gives the camera back to the chase.
inline constexpr Original<void()> camera_bounds_end{0x00015190};

/// Keeps the camera inside its scripted box and tells whether it had to move.
inline constexpr Original<bool()> camera_bounds_clamp{0x000151F0};

/// Puts the camera beside the hero at the scripted height and into its box when scripted placement begins.
inline constexpr Original<void()> camera_bounds_place{0x00015A10};

/// Confines the camera to a box, or to the hero's room when it is 0, on a given side and height.
inline constexpr Original<void(Ptr<VolumeDef> bounds, u32 side, f32 height)> camera_bounds_start{0x00016E30};

}  // namespace title
