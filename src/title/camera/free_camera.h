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
void free_camera_enter();

/// Lets the screen fade open again when the free camera ends.
void free_camera_exit();

/// Flies the view under pad control for one frame.
void free_camera_update();

}  // namespace title
