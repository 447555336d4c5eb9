// Records the hero's way so that the camera can follow him round corners.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Pulls the camera towards the trail's tail like a spring.
inline constexpr Original<void()> camera_trail_pull{0x000140F0};

/// Moves the camera's height a share of the way to its height above the trail.
inline constexpr Original<void()> camera_trail_follow_height{0x00014190};

/// Sets the camera's height movement from its gap to the trail, with a rule of its own for one room.
inline constexpr Original<void()> camera_trail_set_height{0x00014200};

/// Restarts a trail that has run full at the anchor and places the camera afresh.
inline constexpr Original<void()> camera_trail_restart{0x000180A0};

/// Records the anchor in the trail and moves its tail to the last point that the camera can see.
inline constexpr Original<void()> camera_trail_update{0x00018120};

}  // namespace title
