// Square roots, angles and rounding exactly as the console's game computed them. Angles are in radians.
//
// Most results are rounded to single precision, though they are returned as f64 like all float results.
#pragma once

#include <cmath>

#include "guest/guest.h"

namespace title {

/// Returns x without its sign.
inline f64 math_absolute(f32 x) {
    return std::fabs(x);
}

/// Returns the square root; a negative number gives NaN.
inline f64 math_square_root(f32 x) {
    return std::sqrt(x);
}

/// The scalar product, rounded at every step, where the game has it so: dot() rounds nothing.
inline f32 single_dot(const Vec3& a, const Vec3& b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}

f64 math_sine(f32 angle);
f64 math_cosine(f32 angle);
void math_sine_cosine(f32 angle, f32& sine, f32& cosine);

/// Returns 1.0 for every angle, as on the console; no caller ever sees the real tangent.
f64 math_tangent(f32 angle);

/// Inverse sine and cosine, unrounded; NaN outside -1 to 1.
f64 math_arcsine(f32 x);
f64 math_arccosine(f32 x);

/// Returns the inverse tangent from a table of 4096 steps.
f64 math_arctangent(f32 x);

/// Returns the angle of the direction (x, y), from -pi to pi, from the same table; (0, 0) gives pi / 2.
f64 math_arctangent_2(f32 y, f32 x);

/// Returns the largest whole number not above x; numbers out of range give 0 or -1.
s32 math_floor_to_int(f32 x);

/// Returns the smallest whole number not below x.
s32 math_ceiling_to_int(f32 x);

/// Returns x rounded to a whole number, halves upward.
s32 math_round_to_int(f32 x);

/// Builds the arctangent table and seeds the random numbers; called once at start.
void math_set_up();

}  // namespace title
