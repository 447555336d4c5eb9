// Boxes and triangles that touch, and some that only seem to.
#include "title/collision/box_triangle_overlap.h"

#include "support/title_test.h"
#include "title/collision/collision_query.h"

using namespace title;

namespace {

// Runs a table of boxes and triangles through both overlap functions, one taking the box's matrix
// and one the triangle's, which must agree when that matrix is the identity. This helper gives
// points a fourth component of 1 and leaves the other fields of the hit empty.
CollisionHit triangle(Vec3 a, Vec3 b, Vec3 c) {
    return {{{a.x, a.y, a.z, 1}, {b.x, b.y, b.z, 1}, {c.x, c.y, c.z, 1}}, {}, 0};
}

using BoxTriangleOverlap = TitleTest;

// The box reaches from -1 to 1, so its corner lies on x + y + z = 3 and a plane at 3.1 misses.
// Past the edge, the line x + y = 2.2 clears the corner's 1 + 1 = 2 although the bounding boxes
// overlap.
TEST_F(BoxTriangleOverlap, TouchingCounts) {
    constexpr Vec3 half_extents{1, 1, 1};
    const struct {
        const char* what;
        CollisionHit triangle;
        bool overlaps;
    } cases[] = {
        {"inside", triangle({0, 0, 0}, {0.5f, 0, 0}, {0, 0.5f, 0}), true},
        {"flat on a face", triangle({1, 0, 0}, {1, 0.5f, 0}, {1, 0, 0.5f}), true},
        {"a point in the box", triangle({0.5f, 0, 0}, {0.5f, 0, 0}, {0.5f, 0, 0}), true},
        {"a plane through a corner", triangle({3, 0, 0}, {0, 3, 0}, {0, 0, 3}), true},
        {"a plane beyond the corner", triangle({3.1f, 0, 0}, {0, 3.1f, 0}, {0, 0, 3.1f}), false},
        {"beyond a face", triangle({1.1f, -9, -9}, {1.1f, 9, -9}, {1.1f, 0, 9}), false},
        {"past an edge of the box", triangle({2.2f, 0, 0}, {0, 2.2f, 0}, {2.2f, 2.2f, 0}), false},
        // What rounding at every step decides
        {"at an edge", triangle({0.6f, -1.7f, -1.4f}, {1.9f, -1.1f, 0.4f}, {2.2f, 1.1f, 0.4f}), true},
        {"just past an edge", triangle({1.4f, 1.1f, 2.7f}, {1.7f, 2.1f, 0.3f}, {0.4f, -0.7f, 1.6f}), false},
    };
    for (const auto& test : cases) {
        EXPECT_EQ(box_triangle_overlap_world(identity, half_extents, test.triangle), test.overlaps) << test.what;
        EXPECT_EQ(box_triangle_overlap_model(identity, test.triangle, half_extents), test.overlaps) << test.what;
    }
}

// Turned by 45 degrees about z, the box has its nearest edge at 10 - 1.414 = 8.586, so the
// triangle at 8.7 is inside. With half extents of 0.9 the edge moves to 10 - 1.273 = 8.727 and
// misses it.
TEST_F(BoxTriangleOverlap, BoxesMayBeTurnedAndElsewhere) {
    constexpr f32 half = 0.70710678f;
    const Mat4 box{{{half, half, 0, 0}, {-half, half, 0, 0}, {0, 0, 1, 0}, {10, 0, 0, 1}}};
    const CollisionHit before_its_edge = triangle({8.7f, -1, 0}, {8.7f, 1, 0}, {8.7f, 0, 1});
    EXPECT_TRUE(box_triangle_overlap_world(box, {1, 1, 1}, before_its_edge));
    EXPECT_FALSE(box_triangle_overlap_world(box, {0.9f, 0.9f, 1}, before_its_edge));
}

}  // namespace
