// Distances from lines, and turns about an axis.
#include "title/collision/collision_geometry.h"

#include "support/title_test.h"

using namespace title;

namespace {

// Checks point-to-line distances and in-place turns of a matrix against values that can be worked
// out by hand.
class CollisionGeometryTest : public TitleTest {};

TEST_F(CollisionGeometryTest, DistancesFromLines) {
    const Vec3 start{1, 0, 0}, end{5, 0, 0};
    Vec3 foot{};
    // The offsets 3 and 4 give a distance of 5. With false, a foot beyond the end yields -1; with
    // true the line runs on. A line without length yields -1 either way.
    EXPECT_EQ(collision_geometry_line_distance(start, end, {5, 3, 4}, foot, false), 5) << "beside its very end";
    EXPECT_EQ(foot.x, 5);
    EXPECT_EQ(collision_geometry_line_distance(start, end, {5.1f, 3, 4}, foot, false), -1);
    EXPECT_EQ(collision_geometry_line_distance(start, end, {9, 3, 4}, foot, true), 5);
    EXPECT_EQ(collision_geometry_line_distance(start, start, {9, 3, 4}, foot, true), -1);
}

TEST_F(CollisionGeometryTest, MatricesTurnAboutAPivot) {
    constexpr f32 quarter = 1.57079633f;
    Mat4 matrix = identity;
    matrix.translation() = {3, 7, 0};
    // The axis has length 2, yet the turn must still be a quarter. Without a pivot the translation
    // stays.
    collision_geometry_turn_matrix(matrix, {0, 0, 2, quarter}, nullptr);
    EXPECT_EQ(matrix.translation().x, 3);
    EXPECT_NEAR(std::abs(matrix.axis(0).y), 1, 1e-6);

    const Vec3 pivot{1, 7, 5}, before = transform({1, 0, 0}, matrix);
    // Half a turn about (1, 7) takes x to 2 - x and y to 14 - y, so (3, 7) lands on (-1, 7).
    collision_geometry_turn_matrix(matrix, {0, 0, 1, 2 * quarter}, &pivot);
    EXPECT_NEAR(distance(matrix.translation(), {-1, 7, 0}), 0, 1e-5);
    EXPECT_NEAR(distance(transform({1, 0, 0}, matrix), {2 - before.x, 14 - before.y, 0}), 0, 1e-5);
}

}  // namespace
