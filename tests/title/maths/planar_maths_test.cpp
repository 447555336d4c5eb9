// Angles and vectors on the ground plane.
#include "title/maths/planar_maths.h"

#include <cmath>

#include "support/title_test.h"

using namespace title;

namespace {

using PlanarMathsTest = TitleTest;

// Compares signed angle differences, and the turning and scaling of a Vec2 in place, with values
// worked out by hand.
TEST_F(PlanarMathsTest, AnglesDifferByHalfATurnAtMost) {
    constexpr f32 degree = 3.14159265f / 180;
    const struct {
        f32 from, to, difference;
    } cases[] = {{10, 30, 20}, {30, 10, -20}, {0, 270, -90}, {270, 0, 90}, {-170, 170, -20}, {90, 90, 0}};
    for (const auto& [from, to, difference] : cases) {
        // The difference is to minus from, brought within half a turn: from 0 to 270 gives 270 -
        // 360 = -90, the short way round.
        EXPECT_NEAR(planar_angle_difference(from * degree, to * degree), difference * degree, 1e-5)
            << from << " to " << to;
    }
}

TEST_F(PlanarMathsTest, TurnsAndScales) {
    Vec2 vector{3, 4};
    planar_rotate(vector, 3.14159265f / 2);
    EXPECT_NEAR(vector.x, -4, 1e-3);
    EXPECT_NEAR(vector.y, 3, 1e-3);
    planar_normalise(vector);
    EXPECT_NEAR(planar_length(vector), 1, 1e-6);

    // A vector without length has no direction. Dividing by its length would give NaN, which fails
    // the comparison with 0.
    Vec2 nothing{0, 0};
    planar_normalise(nothing);
    planar_rotate(nothing, 1);
    EXPECT_EQ(planar_length(nothing), 0);
}

}  // namespace
