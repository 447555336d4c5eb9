// Lets level scripts confine the camera to a box.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Ends scripted placement and gives the camera back to the chase.
void camera_bounds_end();

/// Keeps the camera inside its scripted box and tells whether it had to move.
bool camera_bounds_clamp();

/// Puts the camera beside the hero at the scripted height and into its box when scripted placement begins.
void camera_bounds_place();

/// Confines the camera to a box, or to the hero's room when it is 0, on a given side and height.
void camera_bounds_start(Ptr<VolumeDef> bounds, u32 side, f32 height);

inline constexpr Ptr<f32> camera_side_height{0x210FF8};  // of the camera above its anchor

inline constexpr Ptr<b8> camera_side_is_active{0x320392};  // a script holds the camera at a side of the anchor

/// 0: +x, 1: +z, 2: -x, 3: -z of the anchor, above: over the hero.
inline constexpr Ptr<u32> camera_side{0x3203B0};

}  // namespace title
