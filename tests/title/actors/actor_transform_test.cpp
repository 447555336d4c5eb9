// Headings, and the place of an actor in the world.
#include "title/actors/actor_transform.h"

#include "support/heap_test.h"
#include "title/maths/scalar_math.h"

using namespace title;

namespace {

// Checks that a direction turned into a heading, and that heading into a matrix, give the
// direction back, and that slopes and offsets act on the matrix as they should.
class ActorTransformTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        math_set_up();
    }
};

TEST_F(ActorTransformTest, AnActorFacesTheDirectionOfItsHeading) {
    constexpr f32 full_turn = 6.2831855f;
    for (const Vec2 direction :
         {Vec2{0.6f, 0.8f}, {-0.6f, 0.8f}, {0.6f, -0.8f}, {-0.6f, -0.8f}, {0, 1}, {0, -1}, {1, 0}, {-1, 0}}) {
        const f64 heading = actor_heading_from_direction(direction.x, direction.y);
        // A full turn itself must come out as 0.
        EXPECT_LT(heading, full_turn);
        Mat4 matrix;
        actor_transform_build(matrix, {}, {1, 2, 3}, static_cast<f32>(heading), nullptr);
        // Axis 2 looks forwards; the direction's y is the world's z.
        EXPECT_NEAR(matrix.axis(2).x, direction.x, 2e-3);
        EXPECT_NEAR(matrix.axis(2).z, direction.y, 2e-3);
        EXPECT_EQ(matrix.translation().y, 2);
    }
}

TEST_F(ActorTransformTest, StandsOnSlopes) {
    const Vec3 up{0, 0.8f, 0.6f};
    Mat4 matrix;
    actor_transform_build(matrix, {}, {}, 0, &up);
    EXPECT_NEAR(matrix.axis(1).y, 0.8f, 1e-6);
    // Forwards stays at a right angle to up: (0, -0.6, 0.8) for an up of (0, 0.8, 0.6).
    EXPECT_NEAR(matrix.axis(2).y, -0.6f, 1e-6);
}

TEST_F(ActorTransformTest, TurnsAboutThePointThatTheOffsetNames) {
    Mat4 matrix;
    actor_transform_build(matrix, {1, 0, 0}, {5, 0, 0}, 3.1415927f, nullptr);
    // Half a turn mirrors the place: 2 * 6 - 4 = 8.
    EXPECT_NEAR(matrix.translation().x, 8, 1e-3);  // 4 turned about 6
}

}  // namespace
