// Walk grids: their files, their cells, and the windows in which actors see obstacles.
#include "title/navigation/nav_grid.h"

#include "support/disc_test.h"
#include "title/actors/actor_record.h"
#include "title/level_files/object_type_file.h"
#include "title/navigation/curve_follower.h"
#include "title/navigation/nav_window.h"
#include "title/navigation/path_grid.h"
#include "title/rooms/level_slots.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame_placement.h"

using namespace title;

namespace {

/// A grid around (100, 0, 50) with cells of 2, all open but the last one.
std::string grid_record(std::string name, s32 columns, s32 rows) {
    NavGridFileRecord record{};
    // copy() adds no terminator and stops at the size of the field. Short names end in the zeros
    // of the record.
    name.copy(record.name, sizeof(record.name));
    record.placement = identity;
    record.placement.translation() = {100, 0, 50};
    record.columns = columns;
    record.rows = rows;
    record.cell_size = 2;
    std::string text(reinterpret_cast<const char*>(&record), sizeof(record));
    // One byte for each cell, row by row: 4 x 3 gives 11 open cells and a closed one. The max()
    // keeps sizes of zero or less from turning into a huge unsigned length; the closing byte is
    // still added for them.
    text.append(static_cast<std::size_t>(std::max(columns * rows - 1, 0)), NavGrid::open) += '\0';
    // Two more layers of the same size follow the cells, 24 bytes for 4 x 3.
    return text.append(static_cast<std::size_t>(std::max(2 * columns * rows, 0)), 'x');
}

std::string grid_file(u32 count, const std::string& grids) {
    // The count of grids comes after a header of 256 bytes, and the records follow it without
    // gaps.
    std::string text(256, '\0');
    text.append(reinterpret_cast<const char*>(&count), sizeof(count));
    return text + grids;
}

class NavGridTest : public DiscTest {
  protected:
    void SetUp() override {
        DiscTest::SetUp();
        node_type_start_module();
        *current_level_slot = level_slots;
        *level_slot_count = 1;
        // The slots are global, so the tests can count grids from zero only after this.
        nav_grids_reset(level_slots);
    }

    Ptr<NavGrid> load(s32 columns, s32 rows) {
        // The grid is stored as "Yard" and looked up as "yard", so each load also relies on the
        // search ignoring case.
        write("test" + std::string(grid_file_extension.get()), grid_file(1, grid_record("Yard", columns, rows)));
        nav_grid_load_file(GuestText("test"));
        return nav_grid_find(GuestText("yard"));
    }

    /// An object whose footprint measures 2 * half each way.
    static Ptr<ActorRecord> place(const Vec3& position, f32 half) {
        const auto object = heap_new<ActorRecord>();
        object->flags = NamedObject::placed;
        // Only the extents are set in the volume; the place of the object comes from its frame.
        object->volume.half_extents = {half, half, half};
        object->frame = scene_frame_create(GuestText("obstacle"), *plain_node_type, sizeof(SceneFrame));
        scene_frame_move(object->frame, position);
        return object;
    }

    /// The window's open cells, row by row.
    static std::string open_cells(const NavWindow& window) {
        std::string text;
        for (u32 i = 0; i < window.size * window.size; ++i) {
            text += window.cells->cells[i].flags & PathCell::open ? '.' : '#';
            text += i % window.size == window.size - 1 ? "\n" : "";
        }
        return text;
    }
};

TEST_F(NavGridTest, ReadsGridFiles) {
    const Ptr<NavGrid> yard = load(4, 3);
    ASSERT_TRUE(yard);
    EXPECT_EQ(yard->cells[10], NavGrid::open);
    // Row 2, column 3 of four columns is 2 * 4 + 3 = 11, the closed cell.
    EXPECT_EQ(yard->cells[11], 0);
    write("two" + std::string(grid_file_extension.get()),
          grid_file(2, grid_record("Yard", 1, 1) + grid_record(std::string(256, 'n'), 2, 2)));
    nav_grid_load_file(GuestText("two"));
    // The second file adds its two grids to the one already loaded instead of replacing it.
    EXPECT_EQ(level_slots[0].grid_count, 3);
    EXPECT_EQ(nav_grid_find(GuestText("YARD")), yard) << "the first one counts";
    // The name of 256 characters is cut to 103 and still ends in a zero.
    EXPECT_EQ(std::strlen(level_slots[0].grids[2]->name), 103);
    // A name must match as a whole; its beginning is not enough.
    EXPECT_FALSE(nav_grid_find(GuestText("Yar")));
    nav_grids_release(level_slots);
    EXPECT_FALSE(nav_grid_find(GuestText("yard")));
}

TEST_F(NavGridTest, GridsWithoutCellsAreLeftOut) {
    const std::string good = grid_record("good", 2, 2);
    std::string none = grid_record("none", 0, 4);
    none.pop_back();  // its closed cell
    // The first record has no cells and is skipped without losing the place of the next one. The
    // third lacks the final byte of its trailing layers and is still taken, which leaves 2 of 3.
    write("odd" + std::string(grid_file_extension.get()), grid_file(3, none + good + good.substr(0, good.size() - 1)));
    nav_grid_load_file(GuestText("odd"));
    EXPECT_EQ(level_slots[0].grid_count, 2) << "nobody needs the last layer";
    nav_grids_release(level_slots);
}

TEST_F(NavGridTest, DamagedGridFilesChangeNothing) {
    const std::string good = grid_record("good", 2, 2);
    // One good grid is loaded first, so that a bad file could be caught both adding a grid and
    // removing one.
    load(2, 2);
    const u32 blocks = heap()->block_count;
    testing::internal::CaptureStderr();
    // The files are empty, shorter than the header, promise more grids than they hold, break off
    // inside a record, or have sizes that are negative or overwritten. Where a good record
    // precedes a bad one, the good one must not be kept either: a file is taken as a whole or
    // refused.
    for (const std::string& file :
         {std::string(), std::string(100, 'x'), grid_file(2, good), grid_file(0xFFFFFFFF, good),
          grid_file(1, good.substr(0, 355)), grid_file(2, good + grid_record("none", -1, -1)),
          grid_file(1, grid_record("none", -1, -1)),
          grid_file(1, good.substr(0, 320) + std::string(8, '\x7F') + good.substr(328))}) {
        write("bad" + std::string(grid_file_extension.get()), file);
        nav_grid_load_file(GuestText("bad"));
        EXPECT_EQ(level_slots[0].grid_count, 1);
    }
    nav_grid_load_file(GuestText("missing"));
    EXPECT_EQ(heap()->block_count, blocks);
    EXPECT_NE(testing::internal::GetCapturedStderr().find("missing"), std::string::npos);
}

TEST_F(NavGridTest, PlacesOffTheGridSettleOnIt) {
    const Ptr<NavGrid> yard = load(4, 3);
    const struct {
        Vec3 point, settled;
    } cases[] = {
        {{100.5f, 7, 50.5f}, {100.5f, 7, 50.5f}},
        {{102.5f, 7, 52.5f}, {101, 7, 52}},  // nobody can walk in the last cell
        {{0, 7, 0}, {97, 7, 48}},
    };
    // Copied rather than bound by reference, because the point is settled in place. The grid runs
    // from (96, 47) to (104, 53); the first point lies in an open cell and stays exactly where it
    // is, the others go to the middle of an open cell: (101, 52) is column 2, row 2. The height of
    // 7 is kept.
    for (auto [point, settled] : cases) {
        nav_grid_settle_point(yard, point);
        EXPECT_LT(distance(point, settled), 0.01) << settled.x;
    }
}

TEST_F(NavGridTest, CellsBeginAtTheirBorders) {
    const Ptr<NavGrid> yard = load(4, 3);  // from (96, 47) to (104, 53)
    // At (98, 49) the column is (98 - 96) / 2 = 1 and the row (49 - 47) / 2 = 1, so the index is 1
    // * 4 + 1 = 5. Just left of the border the column is -1, so the division rounds down and not
    // towards zero. The far border, 104, is already outside, and places beyond the range of an
    // integer must still give index -1.
    const struct {
        Vec3 point;
        GridCell cell;
        s32 index;
        bool is_open;
    } cases[] = {
        {{96, 9, 47}, {0, 0}, 0, true},           {{97.99f, 0, 47}, {0, 0}, 0, true}, {{98, 0, 49}, {1, 1}, 5, true},
        {{95.99f, 0, 47}, {-1, 0}, -1, false},    {{104, 0, 47}, {4, 0}, -1, false},  {{103, 0, 52}, {3, 2}, 11, false},
        {{1e20f, 0, -1e20f}, {0, -1}, -1, false},
    };
    for (const auto& [point, cell, index, is_open] : cases) {
        GridCell found;
        nav_grid_point_to_cell(yard, point, found);
        EXPECT_EQ(found.column, cell.column) << point.x;
        EXPECT_EQ(found.row, cell.row) << point.z;
        EXPECT_EQ(nav_grid_get_cell_index(yard, point), index) << point.x;
        EXPECT_EQ(nav_grid_is_open(yard, point), is_open) << point.x;
    }
    Vec2 middle, local;
    // The middle lies at 96 + 3 * 2 + 1 = 103 and 47 + 2 * 2 + 1 = 52; the y of the Vec2 holds the
    // world's z. The local place is measured from the centre of the grid, (100, 50), hence (3, 2).
    nav_grid_cell_to_world(yard, {3, 2}, middle);
    nav_grid_index_to_local(yard, 11, local);
    EXPECT_EQ(middle.x, 103);
    EXPECT_EQ(middle.y, 52);
    EXPECT_EQ(local.x, 3);
    EXPECT_EQ(local.y, 2);
}

TEST_F(NavGridTest, WindowsShowObstaclesButNotTheirOwner) {
    const Ptr<NavGrid> yard = load(5, 5);  // from (95, 45) to (105, 55)
    const GuestLocal<NavWindow> window;
    // An even size of 4 becomes 5, which gives the window a middle cell. The owner stands on the
    // middle of the grid, yet that cell must appear open below.
    nav_window_create(*window, 4, 0, place({100, 0, 50}, 0.5f));
    EXPECT_EQ(window->size, 5);
    window->grid = yard;
    nav_window_refresh(*window, {2, 2});
    EXPECT_EQ(open_cells(*window), ".....\n.....\n.....\n.....\n....#\n");
    // The window now covers the columns -2 to 2. Its first two lie off the grid and count as
    // closed, and the closed cell in column 4 is out of sight.
    nav_window_refresh(*window, {0, 2});
    EXPECT_EQ(open_cells(*window), "##...\n##...\n##...\n##...\n##...\n");

    // 1.5 times its size counts.
    const Ptr<ActorRecord> cart = place({100, 0, 47}, 0.8f);
    nav_grid_add_obstacle(yard, cart, 0);
    // Adding the same object again must not take a second entry.
    nav_grid_add_obstacle(yard, cart, 0);
    EXPECT_EQ(yard->obstacle_count, 1);
    nav_window_refresh(*window, {2, 2});
    // The extent of 0.8 grows to 1.2, so x runs from 98.8 to 101.2, which is columns 1 to 3, and z
    // from 45.8 to 48.2, which is rows 0 and 1. At its plain size the cart would touch column 2
    // alone.
    EXPECT_EQ(open_cells(*window), ".###.\n.###.\n.....\n.....\n....#\n");
    cart->kind = NamedObject::actor;
    yard->obstacles[0].position = {100, 0, 47};  // as characters tell theirs
    scene_frame_move(cart->frame, {100, 0, 50});
    nav_window_refresh(*window, {2, 2});
    // The stored position stays as the actor left it, while the marks in the grid follow the frame
    // to z = 50: row 0 is open again and row 2 is covered. The window itself is compared after one
    // more refresh.
    EXPECT_EQ(yard->obstacles[0].position.z, 47);
    EXPECT_EQ(yard->cells[0 * 5 + 2], NavGrid::open);
    EXPECT_EQ(yard->cells[2 * 5 + 2], NavGrid::covered);
    nav_window_refresh(*window, {2, 2});
    EXPECT_EQ(open_cells(*window), ".....\n.###.\n.###.\n.###.\n....#\n");

    cart->frame->set(SceneFrame::hidden, true);
    // The axes are turned by a quarter, so the thin extent of 0.1 lies along z and the huge one
    // along x. z = 54 falls into row (54 - 45) / 2 = 4, and the length must be cut off at the
    // borders of the grid.
    const auto wall = heap_new<VolumeDef>();
    *wall = {.centre = {100, 0, 54}, .half_extents = {0.1f, 0, 1e9f}, .axes = {{0, 0, 1}, {0, 1, 0}, {-1, 0, 0}}};
    nav_grid_add_box(yard, wall);
    nav_window_refresh(*window, {2, 2});
    nav_window_refresh(*window, {2, 2});
    // A row takes 5 cells and a line end, so the fifth one begins at character 24. The cart
    // covered rows 1 to 3 and cannot account for it.
    EXPECT_EQ(open_cells(*window).substr(24), "#####\n") << "a turned wall along the last row";

    Vec2 place_of_first;
    GridCell cell;
    // Centred on cell (2, 2), the window of 5 begins at the grid's own first cell, whose middle is
    // (95 + 1, 45 + 1).
    nav_window_cell_to_world(*window, {0, 0}, place_of_first);
    nav_window_point_to_cell(*window, {96, 0, 46}, cell);
    EXPECT_EQ(place_of_first.x, 96);
    EXPECT_EQ(cell.column, 0);
}

}  // namespace
