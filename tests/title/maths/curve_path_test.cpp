// Curves through points.
#include "title/maths/curve_path.h"

#include "support/heap_test.h"

using namespace title;

namespace {

// Evaluates, searches and measures a curve through the corners of a square with sides of 4 in the
// xz plane. Parameter i lies on point i, and fractions lie between two points. Each point has a w
// of 9, which must not reach the results, where w is 0.
class CurvePathTest : public HeapTest {
  protected:
    static constexpr Vec4 square[] = {{0, 0, 0, 9}, {4, 0, 0, 9}, {4, 0, 4, 9}, {0, 0, 4, 9}};

    void SetUp() override {
        HeapTest::SetUp();
        path = heap_new<CurvePath>();
        *path = {4, heap_new<Vec4>(4), false, {}};
        std::ranges::copy(square, path->points.get());
    }

    Vec4 point_at(f32 parameter) const {
        Vec4 point;
        // Either output may be null; the tangent test leaves out the point instead.
        curve_path_evaluate(path, parameter, &point, nullptr);
        return point;
    }

    Ptr<CurvePath> path;
};

void expect_equal(const Vec4& a, const Vec4& b) {
    EXPECT_TRUE(a.x == b.x && a.y == b.y && a.z == b.z && a.w == b.w)
        << a.x << " " << a.y << " " << a.z << " " << a.w << " is not " << b.x << " " << b.y << " " << b.z << " " << b.w;
}

TEST_F(CurvePathTest, PassesThroughAllPoints) {
    for (const bool is_closed : {false, true}) {
        path->is_closed = is_closed;
        for (u32 i = 0; i < 4; ++i) {
            expect_equal(point_at(static_cast<f32>(i)), {square[i].x, 0, square[i].z, 0});
        }
    }
    // A closed path wraps round: 4 is point 0 again and -1 is point 3. An open one stops at its
    // ends.
    expect_equal(point_at(4), {0, 0, 0, 0});
    expect_equal(point_at(-1), {0, 0, 4, 0});
    // The outer neighbours pull the curve outwards: x = (9 * 4 + 9 * 4 - 0 - 0) / 16 = 4.5, beyond
    // the side at 4.
    expect_equal(point_at(1.5f), {4.5f, 0, 2, 0});
    Vec4 tangent;
    curve_path_evaluate(path, 1, nullptr, &tangent);
    // The tangent is half the way from the previous point to the next: ((4, 4) - (0, 0)) / 2 in x
    // and z.
    expect_equal(tangent, {2, 0, 2, 0});

    path->is_closed = false;
    expect_equal(point_at(9), {0, 0, 4, 0});
    expect_equal(point_at(-9), {0, 0, 0, 0});
    expect_equal(point_at(0.5f), {2, 0, -0.25f, 0});  // as if the first point came twice
}

TEST_F(CurvePathTest, FindsTheNearestSample) {
    // With two samples for each segment, 1.5 is the sample at (4.5, 0, 2).
    EXPECT_EQ(curve_path_find_nearest(path, {5, 0, 2}, 2), 1.5);
    EXPECT_EQ(curve_path_find_nearest(path, {0, 0, 0}, 4), 0.25);  // the begin is no sample
    EXPECT_EQ(curve_path_find_nearest(path, {0, 0, 0}, 0), 0);
    path->is_closed = true;
    // On a closed path the last sample, 4, meets the first point exactly.
    EXPECT_EQ(curve_path_find_nearest(path, {0, 0, 0}, 4), 4);
}

TEST_F(CurvePathTest, MeasuresItsLength) {
    EXPECT_EQ(curve_path_measure(path, 1, 0, 2), 8);
    EXPECT_EQ(curve_path_measure(path, 1, 2, 2), 0);
    path->is_closed = true;
    // From 3 to 1 the path wraps through point 0, two sides of 4; with one step for each segment
    // only the straight chords count.
    EXPECT_EQ(curve_path_measure(path, 1, 3, 1), 8);
    EXPECT_GT(curve_path_measure(path, 8, 0, 4), 16);
}

TEST_F(CurvePathTest, IsNowhereWithoutPoints) {
    // The points stay allocated; the count alone makes the path empty.
    path->point_count = 0;
    expect_equal(point_at(1), {});
    EXPECT_EQ(curve_path_find_nearest(path, {1, 2, 3}, 4), 0);
    EXPECT_EQ(curve_path_measure(path, 4, 0, 3), 0);
}

}  // namespace
