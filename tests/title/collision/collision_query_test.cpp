// Questions to collision trees, against the plain test of every triangle; and the shapes that they are made of.
#include "title/collision/collision_query.h"

#include <random>

#include "support/heap_test.h"
#include "title/collision/box_triangle_overlap.h"
#include "title/collision/collision_push_out.h"
#include "title/collision/collision_segment.h"
#include "title/collision/collision_shape.h"
#include "title/collision/collision_tree_build.h"
#include "title/collision/collision_volume.h"
#include "title/collision/oriented_box_overlap.h"
#include "title/maths/matrix_builders.h"
#include "title/models/model_collision_query.h"

using namespace title;

namespace {

// Compares tree queries with a plain loop over all triangles of a random landscape. The fixture
// builds the tree once per test; a query is begun, a volume or segment is started against the
// tree, and the collected hits are read before the query is ended. Both sides are reduced to
// sorted x coordinates, so the order in which the tree is walked does not matter. Later tests
// check how shapes are pushed apart and the shape functions by themselves. This comparison is
// exact, without a tolerance.
bool operator==(const Vec3& a, const Vec3& b) {
    return a.x == b.x && a.y == b.y && a.z == b.z;
}

/// A landscape of many small triangles, some of which float above it, and its tree.
class CollisionQueryTest : public HeapTest {
  protected:
    static constexpr u32 triangle_count = 600;

    void SetUp() override {
        HeapTest::SetUp();
        const auto vertices = heap_new<CollisionSourceVertex>(3 * triangle_count);
        triangles = heap_new<CollisionTriangle>(triangle_count);
        // Corners lie within 2 of a place that is itself within 10, so the landscape fits in -12
        // to 12 on each axis. No vertex is shared, and the 1800 indices fit in a u16.
        for (u32 i = 0; i < triangle_count; ++i) {
            const Vec3 place = vector(10);
            for (u32 corner = 0; corner < 3; ++corner) {
                const u32 index = 3 * i + corner;
                vertices[index].position = place + vector(2);
                triangles[i].vertices[corner] = static_cast<u16>(index);
            }
            // Surfaces take the single bits 1, 2, 4 and 8 in turn, 150 triangles each, which lets
            // tests filter by comparing a whole value.
            triangles[i].surface = static_cast<u16>(1u << (i % 4));
        }
        tree = collision_tree_build(triangle_count, triangles, 3 * triangle_count, vertices);
    }

    f32 number(f32 limit) { return std::uniform_real_distribution<f32>(-limit, limit)(random); }
    Vec3 vector(f32 limit) { return {number(limit), number(limit), number(limit)}; }
    Mat4 place(f32 limit) {
        Mat4 matrix = identity;
        mat4_set_euler_angles(matrix, number(3), number(3), number(3));
        matrix.translation() = vector(limit);
        return matrix;
    }

    // Positions come from the tree's vertices but indices from the source list, so this relies on
    // the build keeping the vertices in their order.
    CollisionHit triangle_at(u32 index) const {
        CollisionHit hit{};
        for (int i = 0; i < 3; ++i) {
            hit.corners[i].xyz() = tree->vertices[triangles[index].vertices[i]];
        }
        hit.surface_flags = triangles[index].surface;
        return hit;
    }

    /// The hits of the open query by a corner of each, which no two triangles share.
    static std::vector<f32> hit_corners() {
        std::vector<f32> corners;
        for (const CollisionHit& hit : items(*collision_hits, *collision_hit_count)) {
            corners.push_back(hit.corners[0].x);
        }
        std::ranges::sort(corners);
        return corners;
    }

    /// Those of all triangles that pass a test, moved by a matrix.
    template <class Test>
    std::vector<f32> expected_corners(const Mat4& model, const Test& test) const {
        std::vector<f32> corners;
        for (u32 i = 0; i < triangle_count; ++i) {
            const CollisionHit triangle = triangle_at(i);
            if (test(triangle)) {
                corners.push_back(transform(triangle.corners[0].xyz(), model).x);
            }
        }
        std::ranges::sort(corners);
        return corners;
    }

    // The fixed seed makes each run draw the same landscape and the same queries. An added draw
    // changes all that follow it.
    std::mt19937 random{1};
    Ptr<CollisionTriangle> triangles;
    Ptr<CollisionTree> tree;
};

// Each round asks twice with the same box: once plainly, then with an excluded surface and a cone.
// The filters are globals that outlast a query, so they are cleared at the end of the round.
TEST_F(CollisionQueryTest, BoxesFindEveryTriangleThatTheyTouch) {
    u32 found = 0;
    for (int i = 0; i < 200; ++i) {
        const Mat4 box = place(10), model = place(3);
        const Vec3 half{1 + number(0.9f), 1 + number(0.9f), 1 + number(0.9f)};
        // Vectors are multiplied from the left, so this takes the box to the world first and from
        // there into the model's space, where the triangles are.
        const Mat4 in_model = box * rigid_inverse(model);
        const auto touches = [&](const CollisionHit& triangle) {
            return box_triangle_overlap_world(in_model, half, triangle);
        };
        collision_query_begin();
        const bool is_hit = collision_volume_start_box(box, half, tree, model);
        EXPECT_EQ(hit_corners(), expected_corners(model, touches));
        EXPECT_EQ(is_hit, *collision_hit_count > 0);
        found += *collision_hit_count;
        collision_query_end();

        *query_excluded_surfaces = 2;
        *surfaces_without_cone = 4;
        const Vec3 direction = normalised(vector(1));
        collision_query_begin();
        collision_query_set_cone(direction, 1);
        collision_volume_start_filtered_box(box, half, tree, model);
        EXPECT_EQ(hit_corners(), expected_corners(model, [&](const CollisionHit& triangle) {
                      const Vec3 &a = triangle.corners[0].xyz(), &b = triangle.corners[1].xyz(),
                                 &c = triangle.corners[2].xyz();
                      // The cone leaves out triangles whose normal is within 1 radian of the
                      // direction, which is a cosine above about 0.54. Surface 4 is exempt from
                      // that, and surface 2 is dropped whatever its normal.
                      const bool is_in_cone = dot(normalised(cross(b - a, c - a)), direction) > std::cos(1.0);
                      return triangle.surface_flags != 2 && (triangle.surface_flags == 4 || !is_in_cone) &&
                             touches(triangle);
                  }));
        collision_query_end();
        *query_excluded_surfaces = *surfaces_without_cone = 0;
    }
    // Guards against a test that passes because both sides find nothing.
    EXPECT_GT(found, 300u);
}

TEST_F(CollisionQueryTest, SpheresFindEveryTriangleThatTheyTouch) {
    for (int i = 0; i < 200; ++i) {
        const Mat4 sphere = place(10), model = place(3);
        const f32 radius = 1.5f + number(1);
        collision_query_begin();
        collision_volume_start_sphere(sphere, {radius, radius, radius}, tree, radius, model);
        // The centre is held against unmoved triangles, so unlike the box the sphere is given in
        // the model's space, and the model matrix only moves the hits.
        EXPECT_EQ(hit_corners(), expected_corners(model, [&](const CollisionHit& triangle) {
                      return collision_shape_sphere_hits_triangle(sphere.translation(), radius,
                                                                  triangle.corners[0].xyz(), triangle.corners[1].xyz(),
                                                                  triangle.corners[2].xyz());
                  }));
        collision_query_end();
    }
}

TEST_F(CollisionQueryTest, SegmentsFindTheNearestTriangle) {
    u32 found = 0;
    for (int i = 0; i < 500; ++i) {
        const Vec3 start = vector(12), end = vector(12);
        const auto nearest = [&](const auto& is_left_out) {
            // Each hit becomes the new end of the segment, so later triangles count only if they
            // are nearer. With no hit the original end comes back.
            Vec3 hit = end;
            for (u32 index = 0; index < triangle_count; ++index) {
                const auto triangle = triangle_at(index);
                const auto& [a, b, c] = triangle.corners;
                if (!is_left_out(triangle)) {
                    collision_segment_hits_triangle(start, a.xyz(), b.xyz(), hit, c.xyz(), &hit, nullptr);
                }
            }
            return hit;
        };
        const Vec3 expected = nearest([](const CollisionHit&) { return false; });
        Vec3 cut = end, point{}, normal{}, hit_end;
        CollisionHit hit{};
        const bool is_hit = collision_segment_walk_nearest(start, cut, tree, tree->root, point, &normal, &hit);
        // The tree meets triangles in another order than the loop, so the cuts may round
        // differently and a tolerance is needed.
        EXPECT_LT(distance(cut, expected), 0.0001);
        // The walk shortens its end argument in place and must leave it bit for bit alone when it
        // meets nothing.
        EXPECT_EQ(is_hit, !(cut == end));
        found += is_hit;
        if (is_hit) {
            EXPECT_TRUE(point == cut);
            // The hit point must lie in the plane of the reported triangle, which ties normal,
            // point and corners together.
            EXPECT_NEAR(dot(normalised(normal), point - hit.corners[1].xyz()), 0, 0.0001);
        }
        EXPECT_EQ(collision_segment_start_all(start, end, tree, hit_end, nullptr, nullptr), is_hit);
        EXPECT_LT(distance(hit_end, expected), 0.0001);

        collision_query_begin();
        collision_segment_start_all(start, end, tree, hit_end, nullptr, &hit);
        // Collecting must not shorten the segment: the triangles behind the nearest one are wanted
        // too, so the plain test uses the full end.
        EXPECT_EQ(hit_corners(), expected_corners(identity, [&](const CollisionHit& triangle) {
                      const auto& [a, b, c] = triangle.corners;
                      return collision_segment_hits_triangle(start, a.xyz(), b.xyz(), end, c.xyz(), nullptr, nullptr);
                  }));
        collision_query_end();

        *query_excluded_surfaces = 1;
        cut = end;
        collision_segment_walk_nearest(start, cut, tree, tree->root, point, nullptr, nullptr);
        EXPECT_LT(distance(cut, nearest([](const CollisionHit& triangle) { return triangle.surface_flags == 1; })),
                  0.0001);
        *query_excluded_surfaces = 0;
    }
    EXPECT_GT(found, 200u);
    collision_query_end();
}

TEST_F(CollisionQueryTest, QueriesEndWhereTheyAreToldTo) {
    const u32 blocks_before = heap()->block_count;
    const Vec3 everywhere{20, 20, 20};
    const struct {
        bool collect;
        // A limit of 0 means no limit. With a limit of 7 the query stops at 7 hits; without
        // collecting it stops with a count of 0, yet still reports that something was hit.
        u32 limit, hits;
    } cases[] = {{true, 0, triangle_count}, {true, 7, 7}, {false, 0, 0}};
    for (const auto& [collect, limit, hits] : cases) {
        collision_query_begin(collect, limit);
        EXPECT_TRUE(collision_volume_start_box(identity, everywhere, tree, identity));
        EXPECT_EQ(*collision_hit_count, hits);
        EXPECT_EQ(*query_is_stopped, limit != 0 || !collect);
        collision_query_end();
        // Ending a query must give back whatever it took from the heap, even when it was stopped
        // early.
        EXPECT_EQ(heap()->block_count, blocks_before);
    }
    const GuestLocal<CollisionTree> empty;
    Vec3 end{1, 0, 0}, hit;
    collision_query_begin();
    EXPECT_FALSE(collision_volume_start_box(identity, everywhere, empty, identity));
    EXPECT_FALSE(collision_volume_start_sphere(identity, everywhere, empty, 1, identity));
    EXPECT_FALSE(collision_segment_start_all({}, end, empty, hit, nullptr, nullptr));
    collision_query_end();
}

TEST_F(CollisionQueryTest, PushesPartShapes) {
    u32 parted = 0;
    for (int i = 0; i < 2000; ++i) {
        const Mat4 box = place(2);
        const Vec3 half{1 + number(0.5f), 1 + number(0.5f), 1 + number(0.5f)};
        CollisionHit triangle{};
        for (Vec4& corner : triangle.corners) {
            corner.xyz() = vector(3);
        }
        Vec3 corners[8];
        collision_volume_make_corners(half, corners);
        const bool touches = box_triangle_overlap_world(box, half, triangle);
        // A push implies a touch, but the reverse is not asked for triangles. For the boxes below,
        // the two answers must agree.
        if (collision_push_out_triangle(box, corners, triangle)) {
            EXPECT_TRUE(touches);
            for (Vec4& corner : triangle.corners) {
                // The push is in the box's own axes and has to be rotated into the world before it
                // is added. As touching counts as overlap for triangles, it must leave a gap.
                corner.xyz() += rotate(triangle.push_out, box);
            }
            EXPECT_FALSE(box_triangle_overlap_world(box, half, triangle));
            ++parted;
        }

        const auto other = GuestLocal<ColliderBox>(ColliderBox{place(2), {1, 0.5f, 2}, {}, {}});
        const bool overlap = oriented_box_overlap_test(half, other->world * rigid_inverse(box), other->half_extents);
        EXPECT_EQ(collision_push_out_box(box, half, other.ptr()), overlap);
        if (overlap) {
            other->world.translation() += rotate(other->push_out, box);
            EXPECT_FALSE(oriented_box_overlap_test(half, other->world * rigid_inverse(box), other->half_extents));
        }
    }
    EXPECT_GT(parted, 500u);

    const GuestLocal<ColliderBox> same(ColliderBox{identity, {1, 2, 3}, {}, {}});
    EXPECT_TRUE(collision_push_out_box(identity, {1, 2, 3}, same.ptr()));
    // Two equal boxes overlap least along x, by 1 + 1 = 2. The push is twice that, 4, towards
    // positive x.
    EXPECT_TRUE(same->push_out == Vec3({4, 0, 0}));
}

// A start inside the box is its own entry, while touching a face from outside with an end does not
// count. From (3, 4, 0) to (-1, 0, 0) the box is met halfway, on its edge at (1, 2, 0). From (0,
// 5, 0) to (0, -5, 2), y reaches 2 after 0.3 of the way, where z is 0.6.
TEST_F(TitleTest, SegmentsReachBoxes) {
    const Vec3 half{1, 2, 3};
    const struct {
        Vec3 start, end;
        bool hits;
        Vec3 entry;
    } cases[] = {
        {{0, 0, 0}, {9, 9, 9}, true, {0, 0, 0}},  {{-3, 0, 0}, {3, 0, 0}, true, {-1, 0, 0}},
        {{3, 0, 0}, {2, 0, 0}, false, {}},        {{3, 0, 0}, {1, 0, 0}, false, {}},  // ends on the face
        {{1, 0, 0}, {0, 0, 0}, false, {}},                                            // begins on the face
        {{3, 4, 0}, {-1, 0, 0}, true, {1, 2, 0}}, {{0, 5, 0}, {0, -5, 2}, true, {0, 2, 0.6f}},
        {{5, 0, 0}, {0, 7, 0}, false, {}},
    };
    for (const auto& [start, end, hits, expected] : cases) {
        Vec3 entry{};
        EXPECT_EQ(collision_shape_segment_hits_box(start, end, half, &entry), hits) << &hits - &cases->hits;
        EXPECT_EQ(collision_shape_segment_hits_box(start, end, half, nullptr), hits);
        // A miss must leave the entry at zero, which is what the table expects there.
        EXPECT_LT(distance(entry, expected), 0.00001);
    }
}

TEST_F(TitleTest, SpheresTouchSegmentsAndTriangles) {
    Vec3 entry;
    // The sphere spans x from -1 to 3. Starting on its surface, grazing it at y = 2 and stopping
    // short at -2 are all misses.
    EXPECT_TRUE(collision_shape_segment_hits_sphere({-5, 0, 0}, {5, 0, 0}, {1, 0, 0}, 2, &entry));
    EXPECT_TRUE(entry == Vec3({-1, 0, 0}));
    EXPECT_FALSE(collision_shape_segment_hits_sphere({-1, 0, 0}, {5, 0, 0}, {1, 0, 0}, 2, nullptr));
    EXPECT_FALSE(collision_shape_segment_hits_sphere({-5, 2, 0}, {5, 2, 0}, {1, 0, 0}, 2, nullptr));
    EXPECT_FALSE(collision_shape_segment_hits_sphere({-5, 0, 0}, {-2, 0, 0}, {1, 0, 0}, 2, nullptr));
    // Radii of 1 and 2 over a distance of 3 merely touch, and here that is no overlap.
    EXPECT_FALSE(collision_shape_spheres_overlap({0, 0, 0}, 1, {3, 0, 0}, 2));
    EXPECT_TRUE(collision_shape_spheres_overlap({0, 0, 0}, 1.01f, {3, 0, 0}, 2));

    const struct {
        Vec3 centre;
        f32 nearest;  // distance from the triangle
    } cases[] = {{{1, 1, 2}, 2},          {{1, -2, 0}, 2}, {{-3, -4, 0}, 5},
                 {{4, 4, 0}, 2.8284271f}, {{0, 0, 3}, 3},  {{0, 1, 0}, 0}};
    // The centres are nearest to the face, an edge, a corner, the slanted side and points on the
    // border. For (4, 4, 0) the slanted side x + y = 4 is 4 / 1.4142 = 2.828 away. A radius equal
    // to the distance is a miss; the extra 0.002 keeps rounding out of the other check.
    for (const auto& [centre, nearest] : cases) {
        const auto touches = [&](f32 radius) {
            return collision_shape_sphere_hits_triangle(centre, radius, {0, 0, 0}, {4, 0, 0}, {0, 4, 0});
        };
        EXPECT_TRUE(touches(nearest + 0.002f)) << nearest;
        EXPECT_FALSE(touches(nearest)) << nearest;
    }
}

}  // namespace
