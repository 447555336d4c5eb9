// Vectors and matrices as guest memory holds them, with the arithmetic that makes them pleasant to use.
//
// Operators, lengths, distances and cross products round to single precision at every step, as the title does. Dot
// products and squares are not rounded at all: they are f64. All else is computed in f64, and rounded where it is
// stored.
#pragma once

#include <xmmintrin.h>

#include <cmath>
#include <concepts>

#include "guest/types.h"

struct Vec2 {
    f32 x, y;
};

struct Vec3 {
    f32 x, y, z;
};

struct Vec4 {
    f32 x, y, z, w;

    const Vec3& xyz() const { return reinterpret_cast<const Vec3&>(*this); }
    Vec3& xyz() { return reinterpret_cast<Vec3&>(*this); }
};

/// A point is the row (x, y, z, 1) times the matrix: a * b applies a first, then b.
struct Mat4 {
    Vec4 rows[4];

    // The images of the local axes, and the translation.
    const Vec3& axis(int index) const { return rows[index].xyz(); }
    Vec3& axis(int index) { return rows[index].xyz(); }
    const Vec3& translation() const { return rows[3].xyz(); }
    Vec3& translation() { return rows[3].xyz(); }
};

static_assert(sizeof(Vec3) == 12 && sizeof(Mat4) == 64);

inline constexpr Mat4 identity{{{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}}};

constexpr Vec2 operator+(const Vec2& a, const Vec2& b) {
    return {a.x + b.x, a.y + b.y};
}
constexpr Vec3 operator+(const Vec3& a, const Vec3& b) {
    return {a.x + b.x, a.y + b.y, a.z + b.z};
}
constexpr Vec4 operator+(const Vec4& a, const Vec4& b) {
    return {a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w};
}
constexpr Vec2 operator-(const Vec2& a, const Vec2& b) {
    return {a.x - b.x, a.y - b.y};
}
constexpr Vec3 operator-(const Vec3& a, const Vec3& b) {
    return {a.x - b.x, a.y - b.y, a.z - b.z};
}
constexpr Vec4 operator-(const Vec4& a, const Vec4& b) {
    return {a.x - b.x, a.y - b.y, a.z - b.z, a.w - b.w};
}
constexpr Vec2 operator*(const Vec2& v, f32 factor) {
    return {v.x * factor, v.y * factor};
}
constexpr Vec3 operator*(const Vec3& v, f32 factor) {
    return {v.x * factor, v.y * factor, v.z * factor};
}
constexpr Vec4 operator*(const Vec4& v, f32 factor) {
    return {v.x * factor, v.y * factor, v.z * factor, v.w * factor};
}
constexpr Vec3 operator-(const Vec3& v) {
    return {-v.x, -v.y, -v.z};
}

template <class T>
concept Vector = std::same_as<T, Vec2> || std::same_as<T, Vec3> || std::same_as<T, Vec4>;

template <Vector V>
constexpr V& operator+=(V& a, const V& b) {
    return a = a + b;
}
template <Vector V>
constexpr V& operator-=(V& a, const V& b) {
    return a = a - b;
}
template <Vector V>
constexpr V& operator*=(V& v, f32 factor) {
    return v = v * factor;
}

// Dot products add from the last component towards the first.
constexpr f64 dot(const Vec2& a, const Vec2& b) {
    return f64{a.x} * b.x + f64{a.y} * b.y;
}
constexpr f64 dot(const Vec3& a, const Vec3& b) {
    return f64{a.x} * b.x + (f64{a.y} * b.y + f64{a.z} * b.z);
}
constexpr f64 dot(const Vec4& a, const Vec4& b) {
    return f64{a.x} * b.x + (f64{a.y} * b.y + (f64{a.z} * b.z + f64{a.w} * b.w));
}

constexpr Vec3 cross(const Vec3& a, const Vec3& b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

inline f64 length(const Vec2& v) {
    return std::sqrt(v.x * v.x + v.y * v.y);
}
inline f64 length(const Vec3& v) {
    return std::sqrt(v.x * v.x + v.y * v.y + v.z * v.z);
}
inline f64 length(const Vec4& v) {
    return std::sqrt(v.x * v.x + v.y * v.y + v.z * v.z + v.w * v.w);
}

template <Vector V>
f64 distance(const V& a, const V& b) {
    return length(a - b);
}

constexpr f64 length_squared(const Vec3& v) {
    return f64{v.x} * v.x + f64{v.y} * v.y + f64{v.z} * v.z;
}

// The differences keep the precision that a single-precision subtraction would lose.
constexpr f64 distance_squared(const Vec2& a, const Vec2& b) {
    const f64 x = f64{a.x} - b.x, y = f64{a.y} - b.y;
    return x * x + y * y;
}
constexpr f64 distance_squared(const Vec3& a, const Vec3& b) {
    const f64 x = f64{a.x} - b.x, y = f64{a.y} - b.y, z = f64{a.z} - b.z;
    return x * x + y * y + z * z;
}
constexpr f64 distance_squared(const Vec4& a, const Vec4& b) {
    const f64 x = f64{a.x} - b.x, y = f64{a.y} - b.y, z = f64{a.z} - b.z, w = f64{a.w} - b.w;
    return x * x + y * y + z * z + w * w;
}

/// Scales v to length 1, a zero vector to the unit vector of its last axis, and returns the length that it had.
template <Vector V>
f64 normalise(V& v) {
    const f64 before = length(v);
    if (before == 0) {
        v = {};
        (&v.x)[sizeof(V) / sizeof(f32) - 1] = 1;
    } else {
        v *= 1.0f / static_cast<f32>(before);
    }
    return before;
}

/// The vector at length 1.
template <Vector V>
V normalised(V v) {
    normalise(v);
    return v;
}

/// The point between a (weight 0) and b (weight 1).
template <Vector V>
constexpr V interpolate(const V& a, const V& b, f32 weight) {
    return (b - a) * weight + a;
}

inline Mat4 operator*(const Mat4& a, const Mat4& b) {
    const auto load = [](const Vec4& row) { return _mm_loadu_ps(&row.x); };
    const __m128 b0 = load(b.rows[0]), b1 = load(b.rows[1]), b2 = load(b.rows[2]), b3 = load(b.rows[3]);
    Mat4 product;
    for (int i = 0; i < 4; ++i) {
        const Vec4& row = a.rows[i];
        __m128 sum = _mm_mul_ps(_mm_set1_ps(row.x), b0);
        sum = _mm_add_ps(sum, _mm_mul_ps(_mm_set1_ps(row.y), b1));
        sum = _mm_add_ps(sum, _mm_mul_ps(_mm_set1_ps(row.z), b2));
        sum = _mm_add_ps(sum, _mm_mul_ps(_mm_set1_ps(row.w), b3));
        _mm_storeu_ps(&product.rows[i].x, sum);
    }
    return product;
}

/// The direction turned by the matrix's rotation.
constexpr Vec3 rotate(const Vec3& v, const Mat4& matrix) {
    const Vec4 &x = matrix.rows[0], &y = matrix.rows[1], &z = matrix.rows[2];
    return {v.x * x.x + v.y * y.x + v.z * z.x, v.x * x.y + v.y * y.y + v.z * z.y, v.x * x.z + v.y * y.z + v.z * z.z};
}

/// The direction turned back: `rotate` undone, when the matrix has no scale.
constexpr Vec3 unrotate(const Vec3& v, const Mat4& matrix) {
    const auto along = [&](const Vec4& row) { return v.x * row.x + v.y * row.y + v.z * row.z; };
    return {along(matrix.rows[0]), along(matrix.rows[1]), along(matrix.rows[2])};
}

/// The point carried from the matrix's own space into the one around it.
inline Vec3 transform(const Vec3& point, const Mat4& matrix) {
    return rotate(point, matrix) + matrix.translation();
}

/// The point as seen from the matrix's own space: `transform` undone, when the matrix has no scale.
inline Vec3 untransform(const Vec3& point, const Mat4& matrix) {
    return unrotate(point - matrix.translation(), matrix);
}

/// The inverse of a rotation with translation.
constexpr Mat4 rigid_inverse(const Mat4& matrix) {
    const Vec4 &x = matrix.rows[0], &y = matrix.rows[1], &z = matrix.rows[2], &t = matrix.rows[3];
    const auto back = [&](const Vec4& axis) { return 0 - t.x * axis.x - t.y * axis.y - t.z * axis.z; };
    return {{{x.x, y.x, z.x, 0}, {x.y, y.y, z.y, 0}, {x.z, y.z, z.z, 0}, {back(x), back(y), back(z), 1}}};
}
