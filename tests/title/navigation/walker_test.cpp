// Walkers: their table, their cells on a grid, and how they are set in motion.
#include "support/heap_test.h"
#include "title/actors/actor_record.h"
#include "title/navigation/path_grid.h"
#include "title/navigation/walker_motion_block.h"
#include "title/navigation/walker_placement.h"
#include "title/navigation/walker_record.h"
#include "title/navigation/walker_table.h"

using namespace title;

namespace {

bool fill_costs(Ptr<PathGrid> grid, u8 column, u8 row) {
    grid->cells[row * 5 + column].flags |= PathCell::reached;
    return true;
}
GUEST_FUNCTION(sub_00077F90, fill_costs)

void evaluate_segment(Ptr<TurnAndRunSegment> segment, f32 t, PoseFrame& out) {
    out.position = {t * segment->length, 0};
}
GUEST_FUNCTION(sub_000B8C60, evaluate_segment)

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
        segment->length = length;
        EXPECT_EQ(walker_motion_segment_is_walkable(grid, segment), is_free) << length;
    }
}

}  // namespace
