// Nudges a blocked camera to the side from which it sees the hero again.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns how far along a line from a to b a viewer still sees, from 0.0 to 1.0.
inline constexpr Original<f64(const Vec3& from, const Vec3& a, const Vec3& b)> camera_sight_recovery_search{0x00014300};

/// Nudges the camera sideways and up or down to the side from which it sees the trail better.
inline constexpr Original<void(const Vec4& position, const Vec4& tail_point, bool anchor_seen)>
    camera_sight_recovery_step{0x00014420};

}  // namespace title
