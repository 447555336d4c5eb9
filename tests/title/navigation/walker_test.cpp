// Walkers: their table, their cells on a grid, and how they are set in motion.
#include <random>

#include "support/heap_test.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/files/file_stream.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/path_grid.h"
#include "title/navigation/turn_and_run_segment.h"
#include "title/navigation/walker_motion_block.h"
#include "title/navigation/walker_movement.h"
#include "title/navigation/walker_path_search.h"
#include "title/navigation/walker_placement.h"
#include "title/navigation/walker_record.h"
#include "title/navigation/walker_table.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

using namespace title;

namespace {

// Takes walkers through the whole chain on small grids: a table entry, a window of cells around
// the walker, a search for a path, and the motion itself. The order matters: place_at sets and
// rebuilds the window, a search reads it and fills in the path, walker_motion_set_heading starts
// the motion, and walker_movement_update then changes position and heading once per frame until
// the state is no longer moving. The later tests repeat this with random walls and with many
// walkers that share one grid.
class WalkerTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        table = walker_table_create();
        owner = heap_new<ActorRecord>();
        grid = create_grid(20);
    }

    /// A grid of open cells with an edge of 1, whose first cell begins at the origin.
    static Ptr<NavGrid> create_grid(s32 size) {
        const Ptr<NavGrid> grid = heap_new<NavGrid>();
        grid->columns = grid->rows = size;
        grid->cell_size = 1;
        grid->placement = identity;
        // The placement is the middle of the grid: (10, 0, 10) for 20 cells.
        grid->placement.translation() = Vec3{0.5f, 0, 0.5f} * static_cast<f32>(size);
        grid->cells = heap_new<u8>(static_cast<u32>(size * size));
        std::ranges::fill(items(grid->cells, static_cast<u32>(size * size)), u8{NavGrid::open});
        return grid;
    }

    Ptr<WalkerRecord> add(s32 size = 5) { return walker_table_add(table, size, grid, owner); }

    /// A walker in the middle of a window of 5 x 5 cells, all of which but those of the first row it can reach.
    Ptr<WalkerRecord> place() {
        const Ptr<WalkerRecord> walker = add();
        // The grid has 20 columns, so its first 20 cells are the whole of row 0.
        std::ranges::fill(items(grid->cells, 20), u8{0});
        // The window covers the columns and rows 0 to 4. A cell index in a path is therefore row *
        // 5 + column, with the walker on 12, and matches the grid's own columns and rows.
        place_at(walker, {2.5f, 0, 2.5f});
        return walker;
    }

    static void place_at(Ptr<WalkerRecord> walker, const Vec3& position) {
        walker_set_window_centre(walker, position);
        walker_set_grid_position(walker, position);
        // Comes last, because the window is rebuilt from the centre and the position set before
        // it.
        walker_rebuild_window(walker, 0);
    }

    Ptr<WalkerTable> table;
    Ptr<ActorRecord> owner;
    Ptr<NavGrid> grid;
};

TEST_F(WalkerTest, TableTakesAHundredAndFillsItsGaps) {
    // Counted after the set-up, so the table, the owner and the grid are not part of the balance.
    const u32 blocks = heap()->block_count;
    Ptr<WalkerRecord> walkers[100];
    for (Ptr<WalkerRecord>& walker : walkers) {
        walker = add();
        ASSERT_TRUE(walker);
        EXPECT_EQ(walker->state, WalkerRecord::arrived);
    }
    EXPECT_FALSE(add());
    walker_table_remove(table, walkers[30]);
    // Removing a walker again must do nothing, as the count of blocks at the end shows.
    walker_table_remove(table, walkers[30]);
    walkers[30] = add();
    // The new walker takes the gap left at 30 in a table that is otherwise full.
    EXPECT_EQ(table->entries[30].walker, walkers[30]);
    for (const Ptr<WalkerRecord> walker : walkers) {
        walker_table_remove(table, walker);
    }
    EXPECT_EQ(heap()->block_count, blocks);
    // Sizes are held between 1 and 25 cells.
    EXPECT_EQ(add(40)->window.size, 25);
    EXPECT_EQ(add(-3)->window.size, 1);
}

TEST_F(WalkerTest, KnowsWhichCellsItCanReach) {
    std::ranges::fill(items(grid->cells + 8 * grid->columns, 20), u8{0});
    const Ptr<WalkerRecord> walker = add();
    // Centred on cell (10, 10), the window of 5 covers the cells 8 to 12 each way. So 8.5 and 12.5
    // are still inside, 7.5 and 13.5 are not, and z = 8.5 lies in the blocked row.
    const struct {
        Vec3 position;
        bool is_reached;
    } places[] = {
        {{10.5f, 0, 10.5f}, true},  // the middle of its window
        {{8.5f, 0, 12.5f}, true},   // a corner
        {{10.5f, 0, 8.5f}, false},  // a blocked cell
        {{7.5f, 0, 10.5f}, false},  // outside
        {{10.5f, 0, 13.5f}, false},
    };
    for (const auto& [position, is_reached] : places) {
        // Set anew for each place, so that no case depends on the one before.
        walker_set_window_centre(walker, {10.5f, 0, 10.5f});
        EXPECT_EQ(walker_motion_test_position(walker, position, true), is_reached) << position.x << " " << position.z;
        EXPECT_EQ(walker->can_search, is_reached);
        // The cell is updated even when the place is refused.
        EXPECT_EQ(walker->cell.column, static_cast<s32>(position.x));
    }
    EXPECT_FALSE(walker_motion_test_position(nullptr, {}, true));

    walker_motion_set_heading(walker, 1, 1, 1, 1, nullptr);
    walker_motion_test_position(walker, {10.5f, 0, 10.5f}, true);
    // The last place in the list had z = 13.5, so row 13 is left over from it; a walker at rest
    // would have gone to row 10.
    EXPECT_EQ(walker->cell.row, 13) << "a moving walker keeps its place";
}

TEST_F(WalkerTest, EdgesAreBordersAndMarkedCells) {
    grid->columns = 4;
    grid->rows = 3;
    grid->cells = heap_new<u8>(12);
    // In a grid of 4 x 3 the inner cells are columns 1 and 2 of row 1. Marking column 2 leaves (1,
    // 1) as the one cell that is no edge; column 9 is off the grid and counts as an edge too.
    grid->cells[1 * 4 + 2] = 4;
    const struct {
        GridCell cell;
        bool is_edge;
    } cells[] = {{{1, 1}, false}, {{2, 1}, true}, {{0, 1}, true}, {{3, 1}, true}, {{1, 2}, true}, {{9, 1}, true}};
    for (const auto& [cell, is_edge] : cells) {
        EXPECT_EQ(walker_grid_cell_is_edge(grid, cell), is_edge) << cell.column << " " << cell.row;
    }
}

TEST_F(WalkerTest, LeavesItsPathInTheWantedDirection) {
    const Ptr<WalkerRecord> walker = add();
    const Vec2 ahead{0, 1};
    walker_motion_set_heading(walker, 100, 0.02f, 50, 0, &ahead);
    EXPECT_EQ(walker->state, WalkerRecord::moving);
    // The limit passed is 0, but with a wanted direction the walker is given half a second.
    // Setting a target below leaves the limit at 0.
    EXPECT_EQ(walker->time_limit, 0.5f);
    EXPECT_TRUE(walker->has_final_direction);

    walker->path_end = {10, 0, 10};
    walker_motion_set_target(walker, 100, 0.02f, 50, 0, {14, 0, 13});
    EXPECT_EQ(walker->time_limit, 0);
    // From the end of the path to the target it is (4, 3), which has length 5, so x becomes 4 / 5.
    // The next target is just 1 away and also clears the direction set here.
    EXPECT_NEAR(walker->final_direction.x, 0.8f, 1e-6);
    walker_motion_set_target(walker, 100, 0.02f, 50, 0, {11, 0, 10});
    EXPECT_FALSE(walker->has_final_direction) << "the target is too near";
    EXPECT_EQ(walker_motion_finish(walker)->state, WalkerRecord::arrived);
}

TEST_F(WalkerTest, AWayIsFreeWhenAllItsCellsAreOpen) {
    const GuestLocal<TurnAndRunSegment> segment;
    segment->run_direction = {-1, 0};
    // This cell spans x from 2 to 3. A way of 2 merely touches its border and is free, while one
    // of 3 crosses it; 0.1 is shorter than a cell.
    grid->cells[2] = 0;
    const std::pair<f32, bool> lengths[] = {{0.1f, true}, {2, true}, {3, false}};
    for (const auto& [length, is_free] : lengths) {
        segment->length = segment->end.x = length;
        EXPECT_EQ(walker_motion_segment_is_walkable(grid, *segment), is_free) << length;
    }
}

TEST_F(WalkerTest, ChoosesWhereToGo) {
    const Ptr<WalkerRecord> walker = place();
    const auto goal = [&] { return walker->path[walker->path_length - 1]; };
    const Vec4 circle{4.5f, 0, 4.5f, 1.2f};

    EXPECT_EQ(walker_path_to_point(walker, {4.2f, 3, 3.7f}), PathResult::found);
    // Column 4 of row 3: 3 * 5 + 4 = 19. The height of the wanted point is passed on to the end of
    // the path.
    EXPECT_EQ(goal(), 19);
    EXPECT_EQ(walker->path_end.y, 3);
    // x = 5.5 is column 5, just beyond the window, whereas row 0 of the next point is inside but
    // blocked. The two failures are told apart.
    EXPECT_EQ(walker_path_to_point(walker, {5.5f, 0, 3}), PathResult::outside);
    EXPECT_EQ(walker_path_to_point(walker, {2.5f, 0, 0.5f}), PathResult::no_way);

    EXPECT_EQ(walker_path_near_point(walker, {2.6f, 0, 0.5f}, 2), PathResult::found) << "in front of the wall";
    // Cell 7 is column 2 of row 1. Its middle, (2.5, 1.5), is about 1.005 from the point, which is
    // within 2 but not within 1.
    EXPECT_EQ(goal(), 7);
    EXPECT_EQ(walker_path_near_point(walker, {2.6f, 0, 0.5f}, 1), PathResult::no_way) << "too far from it";
    EXPECT_EQ(walker_path_around_circle(walker, {4.5f, 0, 4.5f}, 3, circle), PathResult::found);
    // The middle of cell 18 is (3.5, 3.5), about 1.41 from the centre and so outside the radius of
    // 1.2. The cells straight beside the centre are 1 away and lie inside.
    EXPECT_EQ(goal(), 18) << "diagonally beside the circle";

    EXPECT_EQ(walker_path_flee(walker, {0.5f, 0, 1.5f}), PathResult::found);
    // The corner (4.5, 4.5) is the cell farthest from the point, and the path ends in its middle.
    EXPECT_EQ(goal(), 24);
    EXPECT_EQ(walker->path_end.x, 4.5f);
    EXPECT_EQ(walker_path_clear_of_point(walker, {2.5f, 0, 2.5f}, {2.5f, 0, 2.5f}, 1.9f), PathResult::found);
    // The cells 10, 14 and 22 all have their middles 2 away, the least distance above 1.9; the
    // first of them is expected.
    EXPECT_EQ(goal(), 10);
    EXPECT_EQ(walker_path_beyond_point(walker, {2.5f, 0, 4.5f}, {2.5f, 0, 2.5f}), PathResult::found);
    // The walker stands at z = 2.5 and the first point at 4.5, so the goal must lie on the other
    // side, in row 1, as row 0 is blocked.
    EXPECT_LT(goal(), 10) << "away from the first point";

    walker->turn_radius = 1;
    // The choice is random, so it is repeated to give a wrong cell a chance to turn up.
    for (int i = 0; i < 50; ++i) {
        ASSERT_EQ(walker_path_random_away(walker, {0.5f, 0, 2.5f}), PathResult::found);
        EXPECT_GT(goal() % 5, 1);
        ASSERT_EQ(walker_path_random_distance(walker, {2.5f, 0, 2.5f}), PathResult::found);
        EXPECT_NE(goal(), 24);
    }
    // With 9, more than the window measures from corner to corner, no cell qualifies. Without a
    // window to search, or without a walker, the result is not_placed instead.
    walker->turn_radius = 9;
    EXPECT_EQ(walker_path_random_away(walker, {}), PathResult::no_way);
    walker->can_search = false;
    EXPECT_EQ(walker_path_flee(walker, {}), PathResult::not_placed);
    EXPECT_EQ(walker_path_near_point(nullptr, {}, 1), PathResult::not_placed);
}

TEST_F(WalkerTest, WalksItsPathToTheEnd) {
    const Ptr<WalkerRecord> walker = place();
    const f32 radius = 0.1f;
    for (const u8 mode : {0, 1}) {
        // A hand-made path with a right angle: from (2.5, 2.5) to the corner (4.5, 2.5) and on to
        // cell 24. The end given below is not the middle of that cell, so the walker has to aim
        // for the exact point.
        walker->path[0] = 12, walker->path[1] = 14, walker->path[2] = 24;
        walker->path_length = 3;
        walker->path_end = {4.2f, 0, 4.3f};
        walker_motion_set_heading(walker, 1, *frame_duration, radius, 1e9f, nullptr);
        // Starts from rest, so that the checks on the steps see it gain speed.
        walker->speed_factor = 0;
        Vec3 position{2.5f, 7, 2.5f}, before = position;
        f32 heading = 0, fastest = 0;
        bool was_at_corner = false;
        int steps = 0;
        while (walker_movement_update(walker, position, heading, mode) == WalkerRecord::moving) {
            ASSERT_LT(++steps, 1000);
            const f32 moved = static_cast<f32>(distance(position, before));
            // A full step is *frame_duration long at a speed of 1, and each step may exceed the
            // fastest so far by about a tenth of that.
            EXPECT_LE(moved, fastest + *frame_duration * 0.11f) << "starts slowly";
            fastest = std::max(fastest, moved);
            // With a tolerance of a thousandth the walker has to turn on the corner itself and not
            // cut it. The 7 shows that its height is left alone.
            was_at_corner |= distance(position, Vec3{4.5f, 7, 2.5f}) < 1e-3;
            before = position;
        }
        EXPECT_TRUE(was_at_corner);
        EXPECT_NEAR(fastest, *frame_duration, 1e-3);
        EXPECT_LT(distance(position, Vec3{4.2f, 7, 4.3f}), 1e-3);
        EXPECT_EQ(walker_movement_update(walker, position, heading, mode), WalkerRecord::arrived);
    }

    // It stops when its time is over, but only where it can set off again.
    walker_motion_set_heading(walker, 1, *frame_duration, radius, *frame_duration * 2.5f, nullptr);
    Vec3 position{2.5f, 0, 2.5f};
    f32 heading = 0;
    u32 states[4];
    for (u32& state : states) {
        state = walker_movement_update(walker, position, heading, 0);
    }
    EXPECT_EQ(states[1], WalkerRecord::moving);
    // The limit is 2.5 frames: after two updates there is time left, the third passes it, and
    // further updates do not set the walker going again.
    EXPECT_EQ(states[2], WalkerRecord::out_of_time);
    EXPECT_EQ(states[3], WalkerRecord::out_of_time);
}

TEST_F(WalkerTest, NeverWalksIntoWallsAndAlwaysArrives) {
    constexpr f32 scale = 50;  // as large as in a level: a way takes as long as its length asks for
    grid->cell_size = scale;
    grid->placement.translation() = grid->placement.translation() * scale;
    const Ptr<WalkerRecord> walker = add(25);
    const Vec2 ahead{0, 1};
    // Seeded by default, so that a failing round comes up again in the next run.
    std::minstd_rand random;
    const auto number = [&](f32 end) { return std::uniform_real_distribution<f32>(0, end)(random); };
    int trips = 0;
    for (int round = 0; round < 300; ++round) {
        for (u8& cell : items(grid->cells, 400)) {
            // 10, 20 or 30 percent of the cells are blocked, in turn.
            cell = number(1) < static_cast<f32>(round % 3 + 1) * 0.1f ? 0 : NavGrid::open;
        }
        Vec3 position = Vec3{number(20), 0, number(20)} * scale;
        const Vec3 goal = Vec3{number(20), 0, number(20)} * scale;
        // The walls have just changed, so the window must be rebuilt before the search.
        place_at(walker, position);
        // Rounds that begin in a wall or have no way to the goal prove nothing and are skipped.
        // The count of trips makes sure that enough are left.
        if (!nav_grid_is_open(grid, position) || walker_path_to_point(walker, goal) != PathResult::found) {
            continue;
        }
        ++trips;
        // The turn radius is anything up to two cells, and every second trip must also end facing
        // a given direction, which bends the way near the goal.
        walker_motion_set_heading(walker, 6 * scale, *frame_duration, number(2) * scale, 1e9f,
                                  round % 2 ? &ahead : nullptr);
        f32 heading = number(6);
        int steps = 0;
        Vec3 before = position;
        while (walker_movement_update(walker, position, heading, 0) == WalkerRecord::moving) {
            ASSERT_LT(++steps, 10000) << round;
            // Allows little more than two full steps in a frame, which rules out jumps through a
            // wall between two checks.
            ASSERT_LT(distance(position, before), 6 * scale * *frame_duration * 2.1) << round;
            before = position;
            ASSERT_TRUE(nav_grid_is_open(grid, position)) << round << ": " << position.x << " " << position.z;
        }
        EXPECT_LT(distance(position, goal), 0.02 * scale) << round;
    }
    EXPECT_GT(trips, 50);
}

TEST_F(WalkerTest, NeverWalkIntoEachOther) {
    constexpr u32 count = 40;
    constexpr f32 radius = 0.2f;
    struct Mover {
        Ptr<WalkerRecord> walker;
        Vec3 position, goal;
        f32 heading;
        int arrivals;
    } movers[count]{};
    std::minstd_rand random;
    const auto place = [&] { return static_cast<f32>(random() % 20) + 0.5f; };
    // Used for the first start, for a new goal and after being blocked, so the window is always
    // rebuilt around the present place. The reach of 30 is more than the diagonal of the grid,
    // about 28.3, so a goal outside the window still leads to a cell near it.
    const auto set_off = [&](Mover& mover) {
        place_at(mover.walker, mover.position);
        walker_path_near_point(mover.walker, mover.goal, 30);
        walker_motion_set_heading(mover.walker, 3, *frame_duration, 0.3f, 1e9f, nullptr);
    };
    grid->obstacles = heap_new<GridObstacle>(count);
    for (u32 i = 0; i < count; ++i) {
        Mover& mover = movers[i];
        const auto actor = heap_new<ActorRecord>();
        actor->frame = heap_new<SceneFrame>();
        actor->volume.half_extents = {radius, 1, radius};
        // The walkers start in two rows of 20, one cell apart, and thus well beyond the 0.4 at
        // which two of them touch.
        mover = {.walker = walker_table_add(table, 25, grid, actor),
                 .position = {static_cast<f32>(i % 20) + 0.5f, 0, i < 20 ? 2.5f : 17.5f},
                 .goal = {place(), 0, place()}};
        mover.walker->checks = WalkerRecord::stops_at_actors;
        // Walkers notice each other through this list, so each one needs an entry under the same
        // actor that owns the walker.
        grid->obstacles[i] = {.object = actor, .value = 1, .position = mover.position};
        ++grid->obstacle_count;
        set_off(mover);
    }

    for (int frame = 0; frame < 3000; ++frame) {
        for (u32 i = 0; i < count; ++i) {
            Mover& mover = movers[i];
            const u32 state = walker_movement_update(mover.walker, mover.position, mover.heading, 0);
            // Written back at once, so that the walkers moved later in the same frame see the new
            // place and not the old one.
            grid->obstacles[i].position = mover.position;
            if (state == WalkerRecord::arrived) {
                ++mover.arrivals;
                mover.goal = {place(), 0, place()};
                set_off(mover);
            } else if (state == WalkerRecord::blocked && random() % 10 == 0) {
                // A blocked walker turns the way it is pushed and searches again. Waiting for a
                // chance of 1 in 10 per frame keeps two that block each other from setting off
                // together time after time.
                const Vec3& away = mover.walker->push_direction;
                mover.heading = static_cast<f32>(actor_heading_from_direction(away.x, away.z));
                set_off(mover);
            }
        }
        for (u32 i = 0; i < count; ++i) {
            for (u32 k = 0; k < i; ++k) {
                // Two radii make 0.4, less a little for rounding. The inner loop stops before i,
                // so that a pair is compared once and no walker with itself.
                ASSERT_GE(distance(movers[i].position, movers[k].position), 2 * radius - 1e-4) << frame;
            }
        }
    }
    for (const Mover& mover : movers) {
        // Walkers that stood still for good would pass the check of distances, so they must also
        // get somewhere.
        EXPECT_GT(mover.arrivals, 2);
    }
}

}  // namespace
