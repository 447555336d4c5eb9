// Triangle lists of strips, fans, quads, quad strips and polygons.
#include "nv2a/triangle_lists.h"

namespace nv2a {
namespace {
// Rewrites a draw as a list of separate triangles, three indices each. The public overloads differ
// only in the width of the indices and in where they come from: each hands make a small function
// that turns a position in the draw into an index. The caller sizes the buffer with
// triangle_list_size first, so its formulas and the loops in make must agree for every kind and
// count.
template <class Index, class Vertex>
u64 make(Primitive kind, u32 count, Index* out, Vertex vertex);
}

u64 triangle_list_size(Primitive kind, u32 count) {
    // Widened first, because three indices per vertex can exceed 32 bits.
    const u64 vertices = count;
    switch (kind) {
        case Primitive::triangles:
            return vertices / 3 * 3;
        case Primitive::triangle_strip:
        case Primitive::triangle_fan:
        case Primitive::polygon:
            // The guard keeps the unsigned subtraction from wrapping below two vertices. Five
            // vertices give three triangles, so 9 indices.
            return vertices < 3 ? 0 : (vertices - 2) * 3;
        case Primitive::quads:
            return vertices / 4 * 6;
        case Primitive::quad_strip:
            // An odd last vertex is dropped: 7 vertices give 5 / 2 = 2 quads and 12 indices.
            return vertices < 4 ? 0 : (vertices - 2) / 2 * 6;
        default:
            return 0;
    }
}

u64 triangle_list_make(Primitive kind, u32 count, u32* out) {
    return make(kind, count, out, [](u32 i) { return i; });
}

// Vertex numbers are cut to 16 bits, so count must not exceed 65536.
u64 triangle_list_make(Primitive kind, u32 count, u16* out) {
    return make(kind, count, out, [](u32 i) { return i; });
}

u64 triangle_list_make(Primitive kind, const u16* indices, u32 count, u16* out) {
    return make(kind, count, out, [indices](u32 i) { return indices[i]; });
}

namespace {

/// `vertex` gives the index of the n-th vertex of the draw.
template <class Index, class Vertex>
u64 make(Primitive kind, u32 count, Index* out, Vertex vertex) {
    const Index* const start = out;
    const auto triangle = [&](u32 a, u32 b, u32 c) {
        *out++ = static_cast<Index>(vertex(a));
        *out++ = static_cast<Index>(vertex(b));
        *out++ = static_cast<Index>(vertex(c));
    };
    switch (kind) {
        case Primitive::triangles:
            for (u32 i = 0; i < count / 3; ++i) {
                triangle(3 * i, 3 * i + 1, 3 * i + 2);
            }
            break;
        case Primitive::triangle_strip:
            // Every second triangle of a strip runs the other way round.
            for (u32 i = 0; i + 2 < count; ++i) {
                if (i % 2 == 0) {
                    triangle(i, i + 1, i + 2);
                } else {
                    // Swapping the first two keeps the winding: four vertices give 0, 1, 2 and 2,
                    // 1, 3.
                    triangle(i + 1, i, i + 2);
                }
            }
            break;
        case Primitive::triangle_fan:
        case Primitive::polygon:
            for (u32 i = 2; i < count; ++i) {
                triangle(0, i - 1, i);
            }
            break;
        case Primitive::quads:
            for (u32 i = 0; i < count / 4; ++i) {
                triangle(4 * i, 4 * i + 1, 4 * i + 2);
                triangle(4 * i, 4 * i + 2, 4 * i + 3);
            }
            break;
        case Primitive::quad_strip:
            // Vertices come in pairs across the strip, so the outline of a quad is i, i + 1, i +
            // 3, i + 2.
            for (u32 i = 0; i + 3 < count; i += 2) {
                triangle(i, i + 1, i + 3);
                triangle(i, i + 3, i + 2);
            }
            break;
        default:
            break;
    }
    return static_cast<u64>(out - start);
}

}  // namespace

}  // namespace nv2a
