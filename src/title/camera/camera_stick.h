// Lets the player swing the camera around the hero and step its zoom.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> zoom_level{0x210FF4};   // 0 to 3
inline constexpr Ptr<f32> zoom_value{0x320368};   // 0 to 2
inline constexpr Ptr<f32> swing_input{0x320384};  // smoothed
inline constexpr Ptr<f32> zoom_input{0x320388};
inline constexpr Ptr<b8> zoom_in_is_held{0x3203A0};
inline constexpr Ptr<b8> zoom_out_is_held{0x3203A1};

inline constexpr Ptr<const f32> zoom_in_threshold{0x1FAC30};  // stick value below which the camera zooms in

/// 4 entries; by zoom level; half of it is the share of the way from the near to the far distance.
inline constexpr Ptr<const f32> zoom_values{0x210FC8};

/// Swings the camera around the hero with the stick and steps its zoom.
void camera_stick_update();

}  // namespace title
