// Works out where the camera behind the hero stands in each frame.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Sets the follow camera's state to its starting values.
inline constexpr Original<void()> follow_camera_reset{0x00012CD0};

/// Adds this frame's movements to the camera position and stops them at the scripted box.
inline constexpr Original<void()> follow_camera_apply_movement{0x00016240};

/// Computes the follow camera's position for this frame from trail, goals, stick and obstructions.
inline constexpr Original<void()> follow_camera_update{0x00017180};

/// Places the camera near its target at once, trying four sides, or remembers the request while a start-up script runs.
inline constexpr Original<void(bool snap)> follow_camera_place{0x000177D0};

}  // namespace title
