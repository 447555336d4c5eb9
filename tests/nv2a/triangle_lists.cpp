// Triangle lists of all kinds of primitives.
#include "nv2a/triangle_lists.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <vector>

namespace nv2a {
namespace {

// Turns vertex counts of each kind of primitive into triangle indices and compares them with lists
// written by hand. Vertices that do not complete a primitive are dropped, so 7 vertices of quads
// give one quad. The second triangle of a strip is 2, 1, 3 and not 1, 2, 3, which keeps its
// winding.
TEST(TriangleLists, CoverEachPrimitive) {
    const struct {
        Primitive kind;
        u32 count;
        std::vector<u32> indices;
    } cases[] = {
        {Primitive::triangles, 7, {0, 1, 2, 3, 4, 5}},
        {Primitive::triangle_strip, 5, {0, 1, 2, 2, 1, 3, 2, 3, 4}},
        {Primitive::triangle_fan, 4, {0, 1, 2, 0, 2, 3}},
        {Primitive::polygon, 4, {0, 1, 2, 0, 2, 3}},
        {Primitive::quads, 7, {0, 1, 2, 0, 2, 3}},
        {Primitive::quad_strip, 7, {0, 1, 3, 0, 3, 2, 2, 3, 5, 2, 5, 4}},
        {Primitive::quad_strip, 3, {}},
        {Primitive::triangle_strip, 2, {}},
        {Primitive::triangle_fan, 0, {}},
        {Primitive::lines, 6, {}},
        {Primitive{11}, 6, {}},
    };
    for (const auto& [kind, count, indices] : cases) {
        std::vector<u32> made(triangle_list_size(kind, count));
        EXPECT_EQ(triangle_list_make(kind, count, made.data()), made.size());
        EXPECT_EQ(made, indices) << static_cast<u32>(kind) << " with " << count;
    }

    const u16 own[] = {9, 8, 7, 6};
    u16 made[6];
    // The positions 0, 1, 2, 0, 2, 3 now look up the caller's own indices.
    EXPECT_EQ(triangle_list_make(Primitive::quads, own, 4, made), 6);
    EXPECT_TRUE(std::equal(made, made + 6, std::begin({9, 8, 7, 9, 7, 6})));
}

}  // namespace
}  // namespace nv2a
