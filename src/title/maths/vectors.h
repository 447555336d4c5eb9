// Adds, scales, measures and turns small vectors for every other module.
//
// C++ code adds, subtracts and scales with the operators of guest/vectors.h; the functions for that are here
// for the title's own code. Measures come in two precisions, as the title has them: lengths and distances are
// rounded to single precision at every step, squares and dot products are not rounded at all.
#pragma once

#include "guest/guest.h"
#include "title/maths/scalar_math.h"

namespace title {

// Dot products add from the last component towards the first.
constexpr f64 vec2_dot(const Vec2& a, const Vec2& b) {
    return f64{a.x} * b.x + f64{a.y} * b.y;
}
constexpr f64 vec3_dot(const Vec3& a, const Vec3& b) {
    return f64{a.x} * b.x + (f64{a.y} * b.y + f64{a.z} * b.z);
}
constexpr f64 vec4_dot(const Vec4& a, const Vec4& b) {
    return f64{a.x} * b.x + (f64{a.y} * b.y + (f64{a.z} * b.z + f64{a.w} * b.w));
}

constexpr f64 vec3_length_squared(const Vec3& v) {
    return f64{v.x} * v.x + f64{v.y} * v.y + f64{v.z} * v.z;
}
f64 vec2_distance_squared(const Vec2& a, const Vec2& b);
f64 vec3_distance_squared(const Vec3& a, const Vec3& b);
f64 vec4_distance_squared(const Vec4& a, const Vec4& b);

inline f64 vec2_length(const Vec2& v) {
    return math_square_root(v.x * v.x + v.y * v.y);
}
inline f64 vec3_length(const Vec3& v) {
    return math_square_root(v.x * v.x + v.y * v.y + v.z * v.z);
}
inline f64 vec4_length(const Vec4& v) {
    return math_square_root(v.x * v.x + v.y * v.y + v.z * v.z + v.w * v.w);
}
inline f64 vec2_distance(const Vec2& a, const Vec2& b) {
    return vec2_length(a - b);
}
inline f64 vec3_distance(const Vec3& a, const Vec3& b) {
    return vec3_length(a - b);
}
inline f64 vec4_distance(const Vec4& a, const Vec4& b) {
    return vec4_length(a - b);
}

/// Scales v to length 1, a zero vector to the unit vector of its last axis, and returns the length it had.
f64 vec2_normalise_in_place(Vec2& v);
f64 vec3_normalise_in_place(Vec3& v);
f64 vec4_normalise_in_place(Vec4& v);

/// Stores v at length 1 in out, (0, 0, 1) for a zero vector, and returns the length of v.
f64 vec3_normalise(Vec3& out, const Vec3& v);

/// Stores the point between a (weight 0) and b (weight 1) in out.
void vec3_interpolate(Vec3& out, const Vec3& a, const Vec3& b, f32 weight);
void vec4_interpolate(Vec4& out, const Vec4& a, const Vec4& b, f32 weight);

/// Replaces a by the cross product a x b.
void vec3_cross_in_place(Vec3& a, const Vec3& b);

/// Stores the cross product a x b in out, which must be neither a nor b.
void vec3_cross(Vec3& out, const Vec3& a, const Vec3& b);

void vec3_add(Vec3& out, const Vec3& a, const Vec3& b);
void vec4_add(Vec4& out, const Vec4& a, const Vec4& b);
void vec3_add_in_place(Vec3& a, const Vec3& b);
void vec4_add_in_place(Vec4& a, const Vec4& b);
void vec3_subtract(Vec3& out, const Vec3& a, const Vec3& b);
void vec4_subtract(Vec4& out, const Vec4& a, const Vec4& b);
void vec3_subtract_in_place(Vec3& a, const Vec3& b);
void vec4_subtract_in_place(Vec4& a, const Vec4& b);
void vec3_scale(Vec3& out, const Vec3& v, f32 factor);
void vec4_scale(Vec4& out, const Vec4& v, f32 factor);
void vec2_scale_in_place(Vec2& v, f32 factor);
void vec3_scale_in_place(Vec3& v, f32 factor);
void vec4_scale_in_place(Vec4& v, f32 factor);
void vec3_clear(Vec3& v);
void vec4_clear(Vec4& v);

}  // namespace title
