// Turns the chip's primitives into triangle lists, for devices that only draw lists.
#pragma once

#include "guest/types.h"

namespace nv2a {

/// Kinds of primitives, with the numbers that the chip and the console's Direct3D use.
enum class Primitive : u32 {
    points = 1,
    lines = 2,
    line_loop = 3,
    line_strip = 4,
    triangles = 5,
    triangle_strip = 6,
    triangle_fan = 7,
    quads = 8,
    quad_strip = 9,
    polygon = 10,
};

/// Number of indices that triangle_list_make writes; 0 for points and lines, and when there is no whole triangle.
u64 triangle_list_size(Primitive kind, u32 count);

/// Writes the triangles between vertices 0 to count - 1 as list indices and returns how many indices there are.
/// `out` must hold triangle_list_size(kind, count) elements.
u64 triangle_list_make(Primitive kind, u32 count, u32* out);
u64 triangle_list_make(Primitive kind, u32 count, u16* out);

/// The same for a draw that has indices of its own.
u64 triangle_list_make(Primitive kind, const u16* indices, u32 count, u16* out);

}  // namespace nv2a
