// Lets the player swing the camera around the hero and step its zoom.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Swings the camera around the hero with the stick and steps its zoom.
void camera_stick_update();

/// The same, but held calmly by the walls of a room.
void camera_stick_turn_view();

inline constexpr Ptr<f32> swing_input{0x320384};  // smoothed
inline constexpr Ptr<u32> zoom_level{0x210FF4};   // 0 to 3
inline constexpr Ptr<f32> zoom_value{0x320368};   // 0 to 2

/// By zoom level; half of it is the share of the way from the near to the far distance.
inline constexpr Array<const f32, 4> zoom_values{0x210FC8};

}  // namespace title
