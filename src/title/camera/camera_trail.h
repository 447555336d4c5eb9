// Records the hero's way so that the camera can follow him round corners.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// The point of the trail that the camera follows, and sees. It is the anchor itself as long as nothing is in the way.
const Vec3& camera_trail_point();

/// Pulls the camera towards the trail's tail like a spring.
void camera_trail_pull();

/// Moves the camera's height a share of the way to its height above the trail.
void camera_trail_follow_height();

/// Sets the camera's height movement from its gap to the trail, with a rule of its own for one room.
void camera_trail_set_height();

/// The same without shaking.
void camera_trail_keep_height();

/// Pulls the camera towards the trail's tail and to its height above that, without shaking.
void camera_trail_chase();

/// Restarts a trail that has run full at the anchor and places the camera afresh.
void camera_trail_restart();

/// Records the anchor in the trail and moves its tail to the last point that the camera can see.
void camera_trail_update();

inline constexpr Array<Vec4, 100> camera_trail{0x31FB30};  // ring of past anchors
inline constexpr Ptr<u32> trail_head{0x320268};            // newest entry of camera_trail
inline constexpr Ptr<u32> trail_tail{0x320354};            // entry of camera_trail that the camera follows
inline constexpr Ptr<b8> anchor_is_in_sight{0x32038E};     // of the camera

/// In the winglock flight, since the camera follows the trail without a clear view.
inline constexpr Ptr<b8> corrections_are_off{0x3203D8};

}  // namespace title
