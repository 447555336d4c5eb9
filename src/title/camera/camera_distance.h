// Holds the three distances from which the camera watches the hero and blends between near and far.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Lowers the distance blend to match how close the camera has come to its anchor.
inline constexpr Original<void()> camera_distance_blend_lower_to_anchor{0x00013380};

/// Fills the three distance profiles and takes the one that the camera's and the hero's room ask for.
inline constexpr Original<void()> camera_distance_select_profile{0x00013E30};

/// Lowers the distance blend by one step.
inline constexpr Original<void()> camera_distance_blend_lower{0x00013FD0};

/// Raises the distance blend by one step once some time has passed since it last fell.
inline constexpr Original<void()> camera_distance_blend_raise{0x00014050};

}  // namespace title
