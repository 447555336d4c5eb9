// Objects that are carried along a path.
#include "title/navigation/path_follower.h"

#include <bit>

#include "support/hero_test.h"
#include "title/maths/curve_path.h"

using namespace title;

namespace {

// Carries a boat along a straight path, one path_follower_update per frame, and checks its place,
// its facing and its state. The path and its settings travel in the walk fields of the actor, so
// these have to be filled before path_follower_create is called. The state of the follower lies in
// the actor's controller.
class PathFollowerTest : public HeroTest {
  protected:
    /// Gives a boat a straight path along x, as scripts do.
    Ptr<ActorRecord> make_boat(u32 point_count, bool is_closed, u32 faces_path) {
        const auto path = heap_new<CurvePath>();
        path->point_count = point_count;
        // One point more than needed, so that a path of 0 points still has an array.
        path->points = heap_new<Vec4>(point_count + 1);
        for (u32 i = 0; i < point_count; ++i) {
            path->points[i] = {static_cast<f32>(i) * 100, 0, 0, 0};
        }
        path->is_closed = is_closed;
        const Ptr<ActorRecord> boat = make_actor("boat");
        // The field carries the bits of the number 600 and not an address, so it must not be
        // followed. The path itself travels in walk_grid.
        boat->walk_path = Ptr<CurvePath>{std::bit_cast<u32>(600.0f)};
        boat->walk_grid = path.as<NavGrid>();
        boat->walk_value = faces_path;
        path_follower_create(boat);
        return boat;
    }

    static PathFollowerBlock& follower_of(Ptr<ActorRecord> boat) {
        return reinterpret_cast<PathFollowerBlock&>(boat->controller);
    }

    static void run(Ptr<ActorRecord> boat, int frames) {
        for (int i = 0; i < frames; ++i) {
            path_follower_update(boat);
        }
    }
};

TEST_F(PathFollowerTest, StopsAtTheEndOfAnOpenPath) {
    const Ptr<ActorRecord> boat = make_boat(4, false, 1);
    run(boat, 1);
    // The first update leaves the boat on the first point but already turns it along the path.
    EXPECT_EQ(place_of(boat->frame).x, 0);
    EXPECT_NEAR(scene_frame_world(boat->frame).axis(2).x, 1, 0.001);
    run(boat, 10);
    EXPECT_GT(place_of(boat->frame).x, 50);
    run(boat, 100);
    EXPECT_EQ(follower_of(boat).state, PathFollowerBlock::at_end);
    EXPECT_NEAR(place_of(boat->frame).x, 300, 5);
}

TEST_F(PathFollowerTest, GoesRoundAClosedPathForEver) {
    const Ptr<ActorRecord> boat = make_boat(4, true, 0);
    run(boat, 500);
    EXPECT_EQ(follower_of(boat).state, PathFollowerBlock::moving);
    // The last of the four points has index 3; the parameter must start over instead of passing
    // it.
    EXPECT_LT(follower_of(boat).path_parameter, 3);
    EXPECT_EQ(scene_frame_world(boat->frame).axis(2).z, 1) << "it keeps its rotation";
}

TEST_F(PathFollowerTest, StaysWithoutAPath) {
    // With fewer than two points there is no stretch to travel, so the follower must come to its
    // end without moving on.
    for (const u32 point_count : {0u, 1u}) {
        const Ptr<ActorRecord> boat = make_boat(point_count, false, 0);
        run(boat, 2);
        EXPECT_EQ(follower_of(boat).state, PathFollowerBlock::at_end);
    }
}

}  // namespace
