// The title's vector functions, over the operators that C++ code uses.
#include "title/maths/vectors.h"

namespace title {

// Gives the title's code its entry points for vector arithmetic. Dot products, lengths and plain
// distances are inline in the header and only registered here; squared distances have their own
// bodies, which widen to f64 before they subtract. The normalising functions measure the vector
// first and share one template for the scaling. Nearly all the others are a single operator
// expression that is complete before it is stored, so their output may also be an input;
// vec3_cross, which stores one component at a time, is the exception.
GUEST_FUNCTION(sub_0015F5A0, vec2_dot)
GUEST_FUNCTION(sub_0015F5C0, vec3_dot)
GUEST_FUNCTION(sub_0015F5E0, vec4_dot)
GUEST_FUNCTION(sub_0015F610, vec2_length)
GUEST_FUNCTION(sub_0015F640, vec3_length)
GUEST_FUNCTION(sub_0015F400, vec2_distance)
GUEST_FUNCTION(sub_0015F440, vec3_distance)
GUEST_FUNCTION(sub_0015F490, vec4_distance)
GUEST_FUNCTION(sub_0015F680, vec3_length_squared)

// The differences keep the precision that a single-precision subtraction would lose.

GUEST_FUNCTION(sub_0015F500, vec2_distance_squared)
f64 vec2_distance_squared(const Vec2& a, const Vec2& b) {
    // Widening comes before the subtraction: 16777216 - 0.5 stays 16777215.5 here, while single
    // precision would round it back to 16777216. The root of this result can therefore differ
    // slightly from vec2_distance.
    const f64 x = f64{a.x} - b.x, y = f64{a.y} - b.y;
    return x * x + y * y;
}

GUEST_FUNCTION(sub_0015F530, vec3_distance_squared)
f64 vec3_distance_squared(const Vec3& a, const Vec3& b) {
    const f64 x = f64{a.x} - b.x, y = f64{a.y} - b.y, z = f64{a.z} - b.z;
    // Adds from x onwards, whereas vec3_dot starts with the last components; another order can
    // change the last bit.
    return x * x + y * y + z * z;
}

GUEST_FUNCTION(sub_0015F560, vec4_distance_squared)
f64 vec4_distance_squared(const Vec4& a, const Vec4& b) {
    const f64 x = f64{a.x} - b.x, y = f64{a.y} - b.y, z = f64{a.z} - b.z, w = f64{a.w} - b.w;
    return x * x + y * y + z * z + w * w;
}

/// Stores v at length 1; `fallback` stands in for a vector without a length.
template <class Vector>
static f64 normalise(Vector& out, const Vector& v, f64 length, const Vector& fallback) {
    // Multiplies by a reciprocal rounded to single precision, which can differ in the last bit
    // from dividing each component: (3, 4) has length 5 and is scaled by 0.2f. Only a length of
    // exactly 0 takes the fallback, so a NaN length spreads into the result.
    out = length == 0 ? fallback : v * (1.0f / static_cast<f32>(length));
    return length;
}

// Here v is input and output at once: its length is taken before anything is stored, and the
// caller gets that old length back.
GUEST_FUNCTION(sub_0015F6B0, vec2_normalise_in_place)
f64 vec2_normalise_in_place(Vec2& v) {
    return normalise(v, v, vec2_length(v), {0, 1});
}

GUEST_FUNCTION(sub_0015F730, vec3_normalise_in_place)
f64 vec3_normalise_in_place(Vec3& v) {
    return normalise(v, v, vec3_length(v), {0, 0, 1});
}

GUEST_FUNCTION(sub_0015F7D0, vec4_normalise_in_place)
f64 vec4_normalise_in_place(Vec4& v) {
    return normalise(v, v, vec4_length(v), {0, 0, 0, 1});
}

GUEST_FUNCTION(sub_0015F890, vec3_normalise)
f64 vec3_normalise(Vec3& out, const Vec3& v) {
    return normalise(out, v, vec3_length(v), {0, 0, 1});
}

GUEST_RETURNING(sub_0015FA90, vec3_interpolate, 1)
void vec3_interpolate(Vec3& out, const Vec3& a, const Vec3& b, f32 weight) {
    // The weight is not clamped, so values outside 0 to 1 go beyond a or b. From 10 to 20, weight
    // 0.25 gives 12.5; at weight 1 rounding can leave the result slightly off b.
    out = (b - a) * weight + a;
}

GUEST_RETURNING(sub_0015FAF0, vec4_interpolate, 1)
void vec4_interpolate(Vec4& out, const Vec4& a, const Vec4& b, f32 weight) {
    out = (b - a) * weight + a;
}

GUEST_RETURNING(sub_0015FB60, vec3_cross_in_place, 0)
void vec3_cross_in_place(Vec3& a, const Vec3& b) {
    // All three components are computed from the old a before the assignment; storing them singly
    // would feed the new a.x into the second.
    a = {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

GUEST_RETURNING(sub_0015FBC0, vec3_cross, 1)
void vec3_cross(Vec3& out, const Vec3& a, const Vec3& b) {
    // In this order, so that title code that passes an input as out gets what the console gave it.
    out.x = a.y * b.z - a.z * b.y;
    // If out is a, this reads the x just stored: (1, 2, 3) x (4, 5, 6) then gets y = 3 * 4 + 3 * 6
    // = 30 instead of 6.
    out.y = a.z * b.x - a.x * b.z;
    out.z = a.x * b.y - a.y * b.x;
}

GUEST_RETURNING(sub_0015F210, vec3_add, 1)
void vec3_add(Vec3& out, const Vec3& a, const Vec3& b) {
    out = a + b;
}

GUEST_RETURNING(sub_0015F250, vec4_add, 1)
void vec4_add(Vec4& out, const Vec4& a, const Vec4& b) {
    out = a + b;
}

GUEST_RETURNING(sub_0015F180, vec3_add_in_place, 0)
void vec3_add_in_place(Vec3& a, const Vec3& b) {
    a += b;
}

GUEST_RETURNING(sub_0015F1C0, vec4_add_in_place, 0)
void vec4_add_in_place(Vec4& a, const Vec4& b) {
    a += b;
}

GUEST_RETURNING(sub_0015F330, vec3_subtract, 1)
void vec3_subtract(Vec3& out, const Vec3& a, const Vec3& b) {
    out = a - b;
}

// Here w is subtracted like the rest, so two vectors with w = 1 give w = 0.
GUEST_RETURNING(sub_0015F370, vec4_subtract, 1)
void vec4_subtract(Vec4& out, const Vec4& a, const Vec4& b) {
    out = a - b;
}

GUEST_RETURNING(sub_0015F2A0, vec3_subtract_in_place, 0)
void vec3_subtract_in_place(Vec3& a, const Vec3& b) {
    a -= b;
}

GUEST_RETURNING(sub_0015F2E0, vec4_subtract_in_place, 0)
void vec4_subtract_in_place(Vec4& a, const Vec4& b) {
    a -= b;
}

GUEST_RETURNING(sub_0015FA00, vec3_scale, 1)
void vec3_scale(Vec3& out, const Vec3& v, f32 factor) {
    out = v * factor;
}

GUEST_RETURNING(sub_0015FA40, vec4_scale, 1)
void vec4_scale(Vec4& out, const Vec4& v, f32 factor) {
    out = v * factor;
}

GUEST_RETURNING(sub_0015F940, vec2_scale_in_place, 0)
void vec2_scale_in_place(Vec2& v, f32 factor) {
    v *= factor;
}

GUEST_RETURNING(sub_0015F970, vec3_scale_in_place, 0)
void vec3_scale_in_place(Vec3& v, f32 factor) {
    v *= factor;
}

GUEST_RETURNING(sub_0015F9B0, vec4_scale_in_place, 0)
void vec4_scale_in_place(Vec4& v, f32 factor) {
    v *= factor;
}

GUEST_RETURNING(sub_0015F3C0, vec3_clear, 0)
void vec3_clear(Vec3& v) {
    v = {};
}

GUEST_RETURNING(sub_0015F3E0, vec4_clear, 0)
void vec4_clear(Vec4& v) {
    v = {};
}

}  // namespace title
