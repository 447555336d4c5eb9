// Things that move along curves.
#include "support/heap_test.h"
#include "title/maths/curve_path.h"
#include "title/maths/scalar_math.h"
#include "title/navigation/curve_follower.h"
#include "title/navigation/point_curve_advance.h"
#include "title/navigation/waypoint_walk.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Moves things along curves one frame at a time and checks their speed, direction, height and
// arrival. The first two tests share a closed path of four points whose gaps are uneven, about 10,
// 30, 30 and 50 on the way back to the first. The last two fit their own curve with
// curve_follower_start and step it until it reports the end.
class CurvesTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        math_set_up();
        path = heap_new<CurvePath>();
        *path = {4, heap_new<Vec4>(4), true};
        path->points[0] = {0, 1, 0, 0};
        path->points[1] = {10, 2, 0, 0};
        path->points[2] = {40, 3, 0, 0};
        path->points[3] = {40, 4, 30, 0};
    }

    Ptr<CurvePath> path;
};

TEST_F(CurvesTest, ThingsKeepTheirSpeedHoweverFarThePointsLieApart) {
    f32 parameter = 0.5f;
    Vec3 position, before, direction{};
    constexpr f32 speed = 30;
    const f32 a_frame = speed * *frame_duration;
    // Supplies the place from which the first step of the loop is measured.
    point_curve_advance(path, parameter, before, &direction, speed, 10);
    for (int i = 0; i < 300; ++i) {
        point_curve_advance(path, parameter, position, &direction, speed, 10);
        // Equal steps of the parameter would make the moves differ about fivefold between the
        // shortest and the longest gap, so the step must be fitted to the gap; 15 percent is the
        // tolerance.
        EXPECT_NEAR(distance(position, before), a_frame, a_frame * 0.15f) << parameter;
        EXPECT_NEAR(length(direction), 1, 1e-4);
        EXPECT_LT(parameter, 4) << "the curve is closed";
        before = position;
    }
    parameter = 1;
    // With a last argument of 0 the parameter must stay put, and the direction may be null.
    point_curve_advance(path, parameter, position, nullptr, speed, 0);
    EXPECT_EQ(parameter, 1);
}

TEST_F(CurvesTest, WalksFromWaypointToWaypoint) {
    const GuestLocal<WaypointCursor> cursor;
    // Standing on point 1, the nearest other point is 0, 10 away along x against 30 for point 2.
    // From x = 12, point 1 itself is 2 away and counts.
    waypoint_walk_start(cursor, path, 1, 2, 20, {10, 2, 0});
    EXPECT_EQ(cursor->point_index, 0) << "the one at which it stands does not count";
    waypoint_walk_start(cursor, path, 1, 2, 20, {12, 2, 0});
    EXPECT_EQ(cursor->point_index, 1);

    Vec3 position{12, 2, 0};
    f32 heading = 0;
    int steps = 0;
    while (!waypoint_walk_step(cursor, position, heading)) {
        ASSERT_LT(++steps, 1000);
        // Points 1 to 3 have the heights 2 to 4; a value below 2 would mean that the walk had
        // turned to point 0.
        EXPECT_GE(cursor->height, 2);
        EXPECT_LE(cursor->height, 4);
    }
    EXPECT_NEAR(position.x, 40, 1);
    EXPECT_TRUE(waypoint_walk_step(cursor, position, heading)) << "the walk stays over";
    // A path without points is over at the first step.
    path->point_count = 0;
    waypoint_walk_start(cursor, path, 1, 2, 20, {});
    EXPECT_TRUE(waypoint_walk_step(cursor, position, heading));
}

TEST_F(CurvesTest, FollowsACurveToItsEnd) {
    const GuestLocal<CurveFollower> curve;
    Vec3 direction{0, 5, 5}, position{0, 9, 0};
    f32 heading = 0;
    EXPECT_FALSE(curve_follower_step(*curve, position, heading)) << "none is fitted";
    EXPECT_EQ(curve->speed_factor, 0);

    // The direction is changed in place: (0, 5, 5) loses its height and is brought to length 1.
    curve_follower_start(*curve, {0, 9, 0}, {0, 0, 3}, 6, 0, 1, direction, 0);
    EXPECT_EQ(direction.y, 0);
    EXPECT_EQ(direction.z, 1);
    int steps = 1;
    while (!curve_follower_step(*curve, position, heading)) {
        ASSERT_LT(++steps, 1000);
    }
    // 3 units at a speed of 6 take at least half a second.
    EXPECT_GT(steps * *frame_duration, 0.5f);
    EXPECT_NEAR(position.z, 3, 1e-3);
    EXPECT_EQ(position.y, 9);
    EXPECT_GT(curve->overshoot, 0);
}

TEST_F(CurvesTest, CurvesWithoutSpeedOrTurnRadiusLeadNowhereElse) {
    struct {
        f32 speed, turn_radius;
        bool arrives;
    } cases[] = {{6, 0, true}, {0, 1, false}, {0, 0, false}};
    for (const auto& [speed, turn_radius, arrives] : cases) {
        const GuestLocal<CurveFollower> curve;
        Vec3 direction{1, 0, 0}, position{};
        f32 heading = 0;
        curve_follower_start(*curve, position, {0, 0, 3}, speed, 0, turn_radius, direction, 0);
        bool has_arrived = false;
        // The loop needs a limit because the cases without speed do not arrive.
        for (int i = 0; i < 200 && !has_arrived; ++i) {
            has_arrived = curve_follower_step(*curve, position, heading);
        }
        EXPECT_EQ(has_arrived, arrives);
        EXPECT_NEAR(position.z, arrives ? 3 : 0, 1e-3);
    }
}

}  // namespace
