// Angles and vectors on the ground plane.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns the signed difference of two angles, brought within half a turn of zero.
inline constexpr Original<f64(f32 from, f32 to)> planar_angle_difference{0x00056DA0};

/// Scales a two-component vector in place to unit length.
inline constexpr Original<void(Vec2& vector)> planar_normalise{0x00057950};

/// Returns the length of a two-component vector.
inline constexpr Original<f64(const Vec2& vector)> planar_length{0x000579A0};

/// Turns a two-component vector counter-clockwise in place by an angle in radians, keeping its length.
inline constexpr Original<void(Vec2& vector, f32 angle)> planar_rotate{0x000579E0};

}  // namespace title
