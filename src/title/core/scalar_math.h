// Square roots, angles and rounding exactly as the console's game computed them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns x without its sign.
inline constexpr Original<f64(f32 x)> math_absolute{0x00159C70};

/// Returns the square root; a negative number gives NaN.
inline constexpr Original<f64(f32 x)> math_square_root{0x00159C80};

/// Returns the sine of an angle in radians.
inline constexpr Original<f64(f32 angle)> math_sine{0x00159C90};

/// Returns the inverse sine in radians, unrounded.
inline constexpr Original<f64(f32 x)> math_arcsine{0x00159CA0};

/// Returns the cosine of an angle in radians.
inline constexpr Original<f64(f32 angle)> math_cosine{0x00159CB0};

/// Returns the inverse cosine in radians, unrounded.
inline constexpr Original<f64(f32 x)> math_arccosine{0x00159CC0};

/// Stores the sine and the cosine of an angle in radians.
inline constexpr Original<void(f32 angle, f32& sine, f32& cosine)> math_sine_cosine{0x00159CD0};

/// Returns 1.0 for every angle, as on the console; the real tangent is never used by the callers.
inline constexpr Original<f64(f32 angle)> math_tangent{0x00159CF0};

/// Returns the largest whole number not above x; numbers out of range give 0 or -1.
inline constexpr Original<s32(f32 x)> math_floor_to_int{0x00159D60};

/// Returns the smallest whole number not below x.
inline constexpr Original<s32(f32 x)> math_ceiling_to_int{0x00159DA0};

/// Returns x rounded to a whole number, halves upward.
inline constexpr Original<s32(f32 x)> math_round_to_int{0x00159DF0};

/// Builds the arctangent table and seeds the random numbers; called once at start.
inline constexpr Original<void()> math_set_up{0x00159E40};

/// Returns the inverse tangent in radians from the table.
inline constexpr Original<f64(f32 x)> math_arctangent{0x00159ED0};

/// Returns the angle of the direction (x, y) in radians, from -pi to pi, from the table.
inline constexpr Original<f64(f32 y, f32 x)> math_arctangent_2{0x00159F90};

}  // namespace title
