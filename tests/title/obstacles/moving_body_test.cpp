// Loose things fall, bounce and come to rest on real ground.
#include "title/obstacles/moving_body.h"

#include "support/hero_course.h"
#include "title/obstacles/colliders.h"

using namespace title;

namespace {

// Keeps one body on the heap and drives it against colliders gathered from the course that a test
// has built.
class MovingBodyTest : public HeroCourseTest {
  protected:
    void SetUp() override {
        HeroCourseTest::SetUp();
        body = heap_new<MovingBody>();
    }

    void run(int frames) {
        const GuestLocal<GatherBuffer> colliders;
        for (int i = 0; i < frames; ++i) {
            // Gathers again before each update, because the body has moved since the last one.
            collider_gather(body->position, 100, *colliders, nullptr);
            moving_body_update(*body, *colliders);
        }
    }

    Ptr<MovingBody> body;
};

TEST_F(MovingBodyTest, BouncesToRestAtEveryRate) {
    build({floor(-1000, 0, 1000, 0), wall(500, 0, 1000)});
    for (const f32 rate : {30.0f, 60.0f, 144.0f}) {
        set_rate(rate);
        moving_body_start(*body, {{10, 20, 30}, {0, 200, 0}, {0, 0, 300}, 800, 0.5f});
        // The step is as long as the smallest half extent, here 10 of 10, 20 and 30.
        EXPECT_EQ(body->step_length, 10);
        f32 lowest = 1000;
        for (int i = 0; i < 10 * rate && body->is_moving; ++i) {
            run(1);
            lowest = std::min(lowest, body->position.y);
        }
        EXPECT_FALSE(body->is_moving) << rate;
        // At rest its middle is one half height, 20, above the floor at 0.
        EXPECT_NEAR(body->position.y, 20, 2) << rate;
        EXPECT_GE(lowest, 19.9f) << rate;
        EXPECT_GT(body->position.z, 100) << rate;
        const Vec3 place = body->position;
        run(2);
        EXPECT_EQ(body->position.y, place.y);
    }
}

TEST_F(MovingBodyTest, AWallThrowsItBack) {
    build({wall(500, -1000, 1000)});
    moving_body_start(*body, {{10, 10, 10}, {0, 0, 400}, {0, 50, 600}, 0, 1});
    run(20);
    EXPECT_LT(body->velocity.z, 0);
    // With a half depth of 10, the middle of the body can come no nearer to the wall at 500 than
    // 490.
    EXPECT_LT(body->position.z, 490);
}

TEST_F(MovingBodyTest, ThinBodiesFallInOneStep) {
    set_rate(50);
    // A half extent of zero gives no useful step length, so the whole way is done at once.
    moving_body_start(*body, {{0, 20, 30}, {0, 200, 0}, {50, 0, 0}, 100, 0.5f});
    run(1);
    EXPECT_FLOAT_EQ(body->position.x, 1);
    // Gravity changes the velocity first, by 100 / 50 = 2, and the body then moves by 2 / 50 =
    // 0.04. The other order would leave it at 200.
    EXPECT_FLOAT_EQ(body->position.y, 199.96f);
}

}  // namespace
