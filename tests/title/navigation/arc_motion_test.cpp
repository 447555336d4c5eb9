// Thrown things fly along an arc, to the end height or to a target.
#include "title/navigation/arc_motion.h"

#include "support/title_test.h"

using namespace title;

namespace {

class ArcMotionTest : public TitleTest {
  protected:
    /// Throws something up and returns where it is after so many seconds.
    Vec3 fly(u8 flags, f32 seconds) {
        arc_motion_start(*arc, {.flags = flags,
                                .start = {0, 100, 0},
                                .velocity = {10, 40, 0},
                                .end_height = 55,
                                .gravity = -10,
                                .target = {60, 50, 30}});
        for (f32 time = 0; time < seconds; time += 0.5f) {
            arc_motion_step(*arc, 0.5f);
        }
        return arc->position;
    }

    const GuestLocal<ArcMotion> arc;
};

TEST_F(ArcMotionTest, FliesAnArcToItsEnd) {
    EXPECT_EQ(fly(0, 4).y, 180);
    EXPECT_EQ(fly(0, 4).x, 40);
    EXPECT_EQ(fly(0, 100).y, 55);
    EXPECT_EQ(arc->duration, 9);
    EXPECT_EQ(fly(2, 10).y, 0) << "it flies on";
}

TEST_F(ArcMotionTest, EndsAtItsTarget) {
    const Vec3 end = fly(1, 100);
    EXPECT_LT(distance(end, {60, 50, 30}), 0.001);
    EXPECT_NEAR(fly(1, 0.5f).z, 30 * 0.5 / 9, 0.001);

    arc->duration = 0;
    arc->start = arc->velocity = {};
    arc_motion_step(*arc, 1);
    EXPECT_EQ(arc->position.z, arc->steering.z);
}

}  // namespace
