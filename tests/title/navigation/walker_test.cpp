// Walkers: their table, their cells on a grid, and how they are set in motion.
#include "support/heap_test.h"
#include "title/actors/actor_record.h"
#include "title/navigation/path_grid.h"
#include "title/navigation/path_grid_search.h"
#include "title/navigation/walker_motion_block.h"
#include "title/navigation/walker_movement.h"
#include "title/navigation/walker_path_search.h"
#include "title/navigation/walker_placement.h"
#include "title/navigation/walker_record.h"
#include "title/navigation/walker_table.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

bool fill_costs(Ptr<PathGrid> grid, u8 column, u8 row) {
    grid->cells[row * 5 + column].flags |= PathCell::reached;
    return true;
}
GUEST_FUNCTION(sub_00077F90, fill_costs)

// Walkers here turn on the spot.
void evaluate_segment(Ptr<TurnAndRunSegment> segment, f32 t, PoseFrame& out) {
    out.position = interpolate(segment->run_start, segment->end, t);
    out.direction = normalised(segment->end - segment->run_start);
}
GUEST_FUNCTION(sub_000B8C60, evaluate_segment)

void build_segment(Ptr<TurnAndRunSegment> segment, TurnAndRunRequest& request) {
    *segment = {.end = request.end,
                .radius = request.turn_radius,
                .length = static_cast<f32>(distance(request.start, request.end)),
                .run_start = request.start};
}
GUEST_FUNCTION(sub_000B8860, build_segment)

class WalkerTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        table = walker_table_create();
        owner = heap_new<ActorRecord>();
        stand_in(path_grid_create_centred, [](u8& size) {
            const Ptr<PathGrid> cells = heap_new<PathGrid>();
            cells->cells = heap_new<PathCell>(size * size);
            return cells;
        });
        stand_in(path_grid_release, [](Ptr<PathGrid> cells) {
            heap_free(cells->cells);
            heap_free(cells);
        });
        grid = create_grid(20);
    }

    /// A grid of open cells with an edge of 1, whose first cell begins at the origin.
    static Ptr<NavGrid> create_grid(s32 size) {
        const Ptr<NavGrid> grid = heap_new<NavGrid>();
        grid->columns = grid->rows = size;
        grid->cell_size = 1;
        grid->placement = identity;
        grid->placement.translation() = Vec3{0.5f, 0, 0.5f} * static_cast<f32>(size);
        grid->cells = heap_new<u8>(static_cast<u32>(size * size));
        std::ranges::fill(items(grid->cells, static_cast<u32>(size * size)), u8{NavGrid::open});
        return grid;
    }

    Ptr<WalkerRecord> add(s32 size = 5) { return walker_table_add(table, size, grid, owner); }

    /// A walker in the middle of a window of 5 x 5 cells, all of which but those of the first row it can reach.
    Ptr<WalkerRecord> place() {
        const Ptr<WalkerRecord> walker = add();
        std::ranges::fill(items(grid->cells, 20), u8{0});
        walker_set_window_centre(walker, {2.5f, 0, 2.5f});
        walker_set_grid_position(walker, {2.5f, 0, 2.5f});
        walker_rebuild_window(walker, 0);
        for (PathCell& cell : items(walker->window.cells->cells, 25)) {
            cell.flags = static_cast<u8>(cell.flags ? PathCell::open | PathCell::reached : 0);
        }
        walker->window.cells->start_cell = 12;
        return walker;
    }

    /// Every way leads straight to its goal.
    static void find_straight_ways() {
        stand_in(path_grid_find_path, [](Ptr<PathGrid> grid, s32 cell, Ptr<s32> path, u16) {
            path[0] = grid->start_cell;
            path[1] = path[2] = cell;
            return grid->cells[cell].flags & PathCell::reached ? 3 : 0;
        });
        stand_in(path_grid_shorten_path, [](Ptr<PathGrid>, Ptr<s32>, s32) { return 2; });
    }

    Ptr<WalkerTable> table;
    Ptr<ActorRecord> owner;
    Ptr<NavGrid> grid;
};

TEST_F(WalkerTest, TableTakesAHundredAndFillsItsGaps) {
    const u32 blocks = heap()->block_count;
    Ptr<WalkerRecord> walkers[100];
    for (Ptr<WalkerRecord>& walker : walkers) {
        walker = add();
        ASSERT_TRUE(walker);
        EXPECT_EQ(walker->state, WalkerRecord::arrived);
    }
    EXPECT_FALSE(add());
    walker_table_remove(table, walkers[30]);
    walker_table_remove(table, walkers[30]);
    walkers[30] = add();
    EXPECT_EQ(table->entries[30].walker, walkers[30]);
    for (const Ptr<WalkerRecord> walker : walkers) {
        walker_table_remove(table, walker);
    }
    EXPECT_EQ(heap()->block_count, blocks);
    EXPECT_EQ(add(40)->window.size, 25);
    EXPECT_EQ(add(-3)->window.size, 1);
}

TEST_F(WalkerTest, KnowsWhichCellsItCanReach) {
    std::ranges::fill(items(grid->cells + 8 * grid->columns, 20), u8{0});
    const Ptr<WalkerRecord> walker = add();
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
        walker_set_window_centre(walker, {10.5f, 0, 10.5f});
        EXPECT_EQ(walker_motion_test_position(walker, position, true), is_reached) << position.x << " " << position.z;
        EXPECT_EQ(walker->can_search, is_reached);
        EXPECT_EQ(walker->cell.column, static_cast<s32>(position.x));
    }
    EXPECT_FALSE(walker_motion_test_position(nullptr, {}, true));

    walker_motion_set_heading(walker, 1, 1, 1, 1, nullptr);
    walker_motion_test_position(walker, {10.5f, 0, 10.5f}, true);
    EXPECT_EQ(walker->cell.row, 13) << "a moving walker keeps its place";
}

TEST_F(WalkerTest, EdgesAreBordersAndMarkedCells) {
    grid->columns = 4;
    grid->rows = 3;
    grid->cells = heap_new<u8>(12);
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
    EXPECT_EQ(walker->time_limit, 0.5f);
    EXPECT_TRUE(walker->has_final_direction);

    walker->path_end = {10, 0, 10};
    walker_motion_set_target(walker, 100, 0.02f, 50, 0, {14, 0, 13});
    EXPECT_EQ(walker->time_limit, 0);
    EXPECT_NEAR(walker->final_direction.x, 0.8f, 1e-6);
    walker_motion_set_target(walker, 100, 0.02f, 50, 0, {11, 0, 10});
    EXPECT_FALSE(walker->has_final_direction) << "the target is too near";
    EXPECT_EQ(walker_motion_finish(walker)->state, WalkerRecord::arrived);
}

TEST_F(WalkerTest, AWayIsFreeWhenAllItsCellsAreOpen) {
    const GuestLocal<TurnAndRunSegment> segment;
    grid->cells[2] = 0;
    const std::pair<f32, bool> lengths[] = {{0.1f, true}, {2, true}, {3, false}};
    for (const auto& [length, is_free] : lengths) {
        segment->length = segment->end.x = length;
        EXPECT_EQ(walker_motion_segment_is_walkable(grid, segment), is_free) << length;
    }
}

TEST_F(WalkerTest, ChoosesWhereToGo) {
    find_straight_ways();
    const Ptr<WalkerRecord> walker = place();
    const auto goal = [&] { return walker->path[walker->path_length - 1]; };
    const Vec4 circle{4.5f, 0, 4.5f, 1.2f};

    EXPECT_EQ(walker_path_to_point(walker, {4.2f, 3, 3.7f}), PathResult::found);
    EXPECT_EQ(goal(), 19);
    EXPECT_EQ(walker->path_end.y, 3);
    EXPECT_EQ(walker_path_to_point(walker, {5.5f, 0, 3}), PathResult::outside);
    EXPECT_EQ(walker_path_to_point(walker, {2.5f, 0, 0.5f}), PathResult::no_way);

    EXPECT_EQ(walker_path_near_point(walker, {2.6f, 0, 0.5f}, 2), PathResult::found) << "in front of the wall";
    EXPECT_EQ(goal(), 7);
    EXPECT_EQ(walker_path_near_point(walker, {2.6f, 0, 0.5f}, 1), PathResult::no_way) << "too far from it";
    EXPECT_EQ(walker_path_around_circle(walker, {4.5f, 0, 4.5f}, 3, circle), PathResult::found);
    EXPECT_EQ(goal(), 18) << "diagonally beside the circle";

    EXPECT_EQ(walker_path_flee(walker, {0.5f, 0, 1.5f}), PathResult::found);
    EXPECT_EQ(goal(), 24);
    EXPECT_EQ(walker->path_end.x, 4.5f);
    EXPECT_EQ(walker_path_clear_of_point(walker, {2.5f, 0, 2.5f}, {2.5f, 0, 2.5f}, 1.9f), PathResult::found);
    EXPECT_EQ(goal(), 10);
    EXPECT_EQ(walker_path_beyond_point(walker, {2.5f, 0, 4.5f}, {2.5f, 0, 2.5f}), PathResult::found);
    EXPECT_LT(goal(), 10) << "away from the first point";

    walker->turn_radius = 1;
    for (int i = 0; i < 50; ++i) {
        ASSERT_EQ(walker_path_random_away(walker, {0.5f, 0, 2.5f}), PathResult::found);
        EXPECT_GT(goal() % 5, 1);
        ASSERT_EQ(walker_path_random_distance(walker, {2.5f, 0, 2.5f}), PathResult::found);
        EXPECT_NE(goal(), 24);
    }
    walker->turn_radius = 9;
    EXPECT_EQ(walker_path_random_away(walker, {}), PathResult::no_way);
    walker->can_search = false;
    EXPECT_EQ(walker_path_flee(walker, {}), PathResult::not_placed);
    EXPECT_EQ(walker_path_near_point(nullptr, {}, 1), PathResult::not_placed);
}

TEST_F(WalkerTest, WalksItsPathToTheEnd) {
    const Ptr<WalkerRecord> walker = place();
    walker->path[0] = 12, walker->path[1] = 14, walker->path[2] = 24;
    walker->path_length = 3;
    walker->path_end = {4.2f, 0, 4.3f};
    for (const u8 mode : {0, 1}) {
        walker_motion_set_heading(walker, 1, *frame_duration, 1, 1e9f, nullptr);
        walker->speed_factor = 0;
        Vec3 position{2.5f, 7, 2.5f}, before = position;
        f32 heading = 0, fastest = 0;
        bool was_at_corner = false;
        int steps = 0;
        while (walker_movement_update(walker, position, heading, mode) == WalkerRecord::moving) {
            ASSERT_LT(++steps, 1000);
            const f32 moved = static_cast<f32>(distance(position, before));
            EXPECT_LE(moved, fastest + *frame_duration * 0.11f) << "starts slowly";
            fastest = std::max(fastest, moved);
            was_at_corner |= position.x == 4.5f && position.z == 2.5f;
            before = position;
        }
        EXPECT_TRUE(was_at_corner);
        EXPECT_NEAR(fastest, *frame_duration, 1e-3);
        EXPECT_EQ(position.x, 4.2f);
        EXPECT_EQ(position.y, 7);
        EXPECT_EQ(position.z, 4.3f);
        EXPECT_EQ(walker_movement_update(walker, position, heading, mode), WalkerRecord::arrived);
    }

    // Where every wide turn would touch a wall, it turns on the spot.
    walker_motion_set_heading(walker, 1, *frame_duration, 1, 1e9f, nullptr);
    Vec3 corner{2.5f, 0, 2.5f};
    f32 turn = 0;
    walker_movement_update(walker, corner, turn, 0);
    EXPECT_EQ(walker->segment.radius, 1);
    std::ranges::fill(items(grid->cells, 400), u8{0});
    walker_motion_set_heading(walker, 1, *frame_duration, 1, 1e9f, nullptr);
    walker_movement_update(walker, corner, turn, 0);
    EXPECT_LT(walker->segment.radius, 0.2f);

    // It stops when its time is over, but only where it can set off again.
    walker_motion_set_heading(walker, 1, *frame_duration, 1, *frame_duration * 2.5f, nullptr);
    Vec3 position{2.5f, 0, 2.5f};
    f32 heading = 0;
    u32 states[4];
    for (u32& state : states) {
        state = walker_movement_update(walker, position, heading, 0);
    }
    EXPECT_EQ(states[1], WalkerRecord::moving);
    EXPECT_EQ(states[2], WalkerRecord::out_of_time);
    EXPECT_EQ(states[3], WalkerRecord::out_of_time);
}

}  // namespace
