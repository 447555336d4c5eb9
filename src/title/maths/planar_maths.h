// Angles and vectors on the ground plane.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns the signed difference of two angles, brought within half a turn of zero.
f64 planar_angle_difference(f32 from, f32 to);

/// Scales a vector to unit length; one without length stays as it is.
void planar_normalise(Vec2& vector);
f64 planar_length(const Vec2& vector);

/// The vector turned by a quarter.
constexpr Vec2 planar_quarter_turned(const Vec2& vector, bool clockwise) {
    return clockwise ? Vec2{vector.y, -vector.x} : Vec2{-vector.y, vector.x};
}

/// Turns a vector counter-clockwise by an angle in radians and keeps its length.
void planar_rotate(Vec2& vector, f32 angle);

}  // namespace title
