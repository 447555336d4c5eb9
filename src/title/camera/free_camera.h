// Lets the view fly freely under pad control.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<f32> free_camera_pitch{0x33F8B8};  // radians
inline constexpr Ptr<f32> free_camera_yaw{0x33F8BC};    // radians
inline constexpr Ptr<Vec3> free_camera_position{0x33F8C0};
inline constexpr Ptr<u8> free_camera_switch{0x33F8CC};  // toggled by a button

inline constexpr Ptr<const f32> free_camera_dead_zone{0x1FAC5C};  // of a stick

/// Takes position and angles over from the current view when the free camera starts.
inline constexpr Original<void()> free_camera_enter{0x000CC130};

/// Lets the screen fade open again when the free camera ends.
inline constexpr Original<void()> free_camera_exit{0x000CC1A0};

/// Flies the view under pad control for one frame.
inline constexpr Original<void()> free_camera_update{0x000CC1B0};

}  // namespace title
