// Adds, scales, measures and turns small vectors for every other module.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Adds b to a.
inline constexpr Original<void(Vec3& a, const Vec3& b)> vec3_add_in_place{0x0015F180};

/// Adds b to a.
inline constexpr Original<void(Vec4& a, const Vec4& b)> vec4_add_in_place{0x0015F1C0};

/// Stores a + b in out.
inline constexpr Original<void(Vec3& out, const Vec3& a, const Vec3& b)> vec3_add{0x0015F210};

/// Stores a + b in out.
inline constexpr Original<void(Vec4& out, const Vec4& a, const Vec4& b)> vec4_add{0x0015F250};

/// Subtracts b from a.
inline constexpr Original<void(Vec3& a, const Vec3& b)> vec3_subtract_in_place{0x0015F2A0};

/// Subtracts b from a.
inline constexpr Original<void(Vec4& a, const Vec4& b)> vec4_subtract_in_place{0x0015F2E0};

/// Stores a - b in out.
inline constexpr Original<void(Vec3& out, const Vec3& a, const Vec3& b)> vec3_subtract{0x0015F330};

/// Stores a - b in out.
inline constexpr Original<void(Vec4& out, const Vec4& a, const Vec4& b)> vec4_subtract{0x0015F370};

/// Sets all three components to 0.
inline constexpr Original<void(Vec3& v)> vec3_clear{0x0015F3C0};

/// Sets all four components to 0.
inline constexpr Original<void(Vec4& v)> vec4_clear{0x0015F3E0};

/// Returns the distance between two points in the plane.
inline constexpr Original<f64(const Vec2& a, const Vec2& b)> vec2_distance{0x0015F400};

/// Returns the distance between two points.
inline constexpr Original<f64(const Vec3& a, const Vec3& b)> vec3_distance{0x0015F440};

/// Returns the distance over all four components.
inline constexpr Original<f64(const Vec4& a, const Vec4& b)> vec4_distance{0x0015F490};

/// Returns the squared distance in the plane, unrounded.
inline constexpr Original<f64(const Vec2& a, const Vec2& b)> vec2_distance_squared{0x0015F500};

/// Returns the squared distance between two points, unrounded.
inline constexpr Original<f64(const Vec3& a, const Vec3& b)> vec3_distance_squared{0x0015F530};

/// Returns the squared distance over all four components, unrounded.
inline constexpr Original<f64(const Vec4& a, const Vec4& b)> vec4_distance_squared{0x0015F560};

/// Returns the dot product, unrounded.
inline constexpr Original<f64(const Vec2& a, const Vec2& b)> vec2_dot{0x0015F5A0};

/// Returns the dot product, unrounded.
inline constexpr Original<f64(const Vec3& a, const Vec3& b)> vec3_dot{0x0015F5C0};

/// Returns the dot product of all four components, unrounded.
inline constexpr Original<f64(const Vec4& a, const Vec4& b)> vec4_dot{0x0015F5E0};

/// Returns the length.
inline constexpr Original<f64(const Vec2& v)> vec2_length{0x0015F610};

/// Returns the length.
inline constexpr Original<f64(const Vec3& v)> vec3_length{0x0015F640};

/// Returns the squared length, unrounded.
inline constexpr Original<f64(const Vec3& v)> vec3_length_squared{0x0015F680};

/// Scales v to length 1, a zero vector to (0, 1), and returns the length it had.
inline constexpr Original<f64(Vec2& v)> vec2_normalise_in_place{0x0015F6B0};

/// Scales v to length 1, a zero vector to (0, 0, 1), and returns the length it had.
inline constexpr Original<f64(Vec3& v)> vec3_normalise_in_place{0x0015F730};

/// Scales v to length 1, a zero vector to (0, 0, 0, 1), and returns the length it had.
inline constexpr Original<f64(Vec4& v)> vec4_normalise_in_place{0x0015F7D0};

/// Stores v at length 1 in out, (0, 0, 1) for a zero vector, and returns the length of v.
inline constexpr Original<f64(Vec3& out, const Vec3& v)> vec3_normalise{0x0015F890};

/// Multiplies x and y by the factor.
inline constexpr Original<void(Vec2& v, f32 factor)> vec2_scale_in_place{0x0015F940};

/// Multiplies all three components by the factor.
inline constexpr Original<void(Vec3& v, f32 factor)> vec3_scale_in_place{0x0015F970};

/// Multiplies all four components by the factor.
inline constexpr Original<void(Vec4& v, f32 factor)> vec4_scale_in_place{0x0015F9B0};

/// Stores v times the factor in out.
inline constexpr Original<void(Vec3& out, const Vec3& v, f32 factor)> vec3_scale{0x0015FA00};

/// Stores v times the factor in out.
inline constexpr Original<void(Vec4& out, const Vec4& v, f32 factor)> vec4_scale{0x0015FA40};

/// Stores the point between a (weight 0) and b (weight 1) in out.
inline constexpr Original<void(Vec3& out, const Vec3& a, const Vec3& b, f32 weight)> vec3_interpolate{0x0015FA90};

/// Stores the point between a (weight 0) and b (weight 1) in out.
inline constexpr Original<void(Vec4& out, const Vec4& a, const Vec4& b, f32 weight)> vec4_interpolate{0x0015FAF0};

/// Replaces a by the cross product a x b.
inline constexpr Original<void(Vec3& a, const Vec3& b)> vec3_cross_in_place{0x0015FB60};

/// Stores the cross product a x b in out.
inline constexpr Original<void(Vec3& out, const Vec3& a, const Vec3& b)> vec3_cross{0x0015FBC0};

}  // namespace title
