// Vectors and matrices as guest memory holds them.
#pragma once

#include "guest/types.h"

struct Vec2 {
    f32 x, y;
};

struct Vec3 {
    f32 x, y, z;
};

struct Vec4 {
    f32 x, y, z, w;
};

/// Four rows; a point is the row (x, y, z, 1) times the matrix, so the last row is the translation.
struct Mat4 {
    Vec4 rows[4];
};

static_assert(sizeof(Vec3) == 12 && sizeof(Mat4) == 64);
