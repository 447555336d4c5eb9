// Chooses where a walker goes, among the cells of its window that it can reach, and finds the way there.
#include "title/navigation/walker_path_search.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>
#include <vector>

#include "title/maths/planar_maths.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/nav_window.h"
#include "title/navigation/path_grid.h"
#include "title/navigation/path_grid_search.h"
#include "title/navigation/walker_placement.h"
#include "title/navigation/walker_record.h"

namespace title {

namespace {

using Result = PathResult;

// Picks a goal cell among the reached cells of the walker's window and stores the way to it in the
// walker. Each public search applies its own measure to choose the cell, then reads the path back
// from the search data already held in the window, shortens it and sets path_end, the exact place
// where the walk ends. The results are PathResult codes, and only after "found" do path,
// path_length and path_end belong together. Cells are counted from the window's first cell, so
// they are shifted by it wherever the grid is asked.
constexpr f64 nothing_yet = std::numeric_limits<f64>::infinity();

bool can_be_reached(const PathCell& cell) {
    return cell.flags & PathCell::open && cell.flags & PathCell::reached;
}

// Row by row within the window, not the grid: with a window size of 20, column 4 in row 2 is 44.
// The entries of the walker's path are indices of this kind.
s32 index_of(const WalkerRecord& walker, const GridCell& cell) {
    return cell.row * static_cast<s32>(walker.window.size) + cell.column;
}

Vec2 centre_of(WalkerRecord& walker, const GridCell& cell) {
    Vec2 centre{};
    nav_window_cell_to_world(walker.window, cell, centre);
    return centre;
}

/// The same as a place in the world, without a height.
Vec3 ground_of(WalkerRecord& walker, const GridCell& cell) {
    const NavGrid& grid = *walker.window.grid;
    // From window to grid: cell (10, 7) in a window whose first cell is (20, 5) is grid cell (30,
    // 12).
    const GridCell place{cell.column + walker.window.first.column, cell.row + walker.window.first.row};
    Vec2 local{};
    nav_grid_index_to_local(walker.window.grid, nav_grid_cell_to_index(grid.columns, place), local);
    const Vec3& middle = grid.placement.translation();
    return {middle.x + local.x, 0, middle.z + local.y};
}

// Leaves the height of path_end as it was; the y of the flat point is the world's z.
void end_at(WalkerRecord& walker, const Vec2& point) {
    walker.path_end.x = point.x;
    walker.path_end.z = point.y;
}

/// Looks at every cell in a part of the window that the walker can reach, row by row.
void visit_reachable(WalkerRecord& walker, GridCell first, GridCell last, auto visit) {
    const s32 limit = static_cast<s32>(walker.window.size) - 1;
    // Bounds are clamped, not rejected, so a part wholly outside shrinks to the border: with a
    // size of 20, rows 25 to 30 both become 19 and that row is still visited. Visitors have to
    // test distances themselves.
    const auto within = [&](s32 value) { return std::clamp(value, 0, limit); };
    for (s32 row = within(first.row); limit >= 0 && row <= within(last.row); ++row) {
        for (s32 column = within(first.column); column <= within(last.column); ++column) {
            const GridCell cell{column, row};
            if (can_be_reached(walker.window.cells->cells[index_of(walker, cell)])) {
                visit(cell);
            }
        }
    }
}
void visit_reachable(WalkerRecord& walker, auto visit) {
    const s32 size = static_cast<s32>(walker.window.size);
    visit_reachable(walker, {0, 0}, {size, size}, visit);
}

/// Reads the way to a cell back into the walker's path and returns its length; 0: none.
s32 read_path(WalkerRecord& walker, const GridCell& goal) {
    // This writes into walker.path before a caller has accepted the goal. The old path_length no
    // longer fits it until keep_path has run.
    return path_grid_find_path(walker.window.cells, index_of(walker, goal), Ptr<s32>::of(walker.path[0]),
                               std::size(walker.path));
}

void keep_path(WalkerRecord& walker, s32 length) {
    // Shortens the path in place. The movement code can put dropped cells back by searching the
    // same window cells again, when the straight way between two kept points leads through a wall.
    walker.path_length = path_grid_shorten_path(walker.window.cells, Ptr<s32>::of(walker.path[0]), length);
}

// Leaves path_end alone, so each caller sets the end that suits its goal.
u32 go_to(WalkerRecord& walker, const GridCell& goal) {
    const s32 length = read_path(walker, goal);
    if (length == 0) {
        return Result::no_way;
    }
    keep_path(walker, length);
    return Result::found;
}

bool is_edge(WalkerRecord& walker, const GridCell& cell) {
    const GridCell& first = walker.window.first;
    return walker_grid_cell_is_edge(walker.window.grid, {cell.column + first.column, cell.row + first.row});
}

/// The cell of the window that lies below a point of the grid, if there is one.
std::optional<GridCell> find_on_grid(WalkerRecord& walker, const Vec3& point) {
    const s32 index = nav_grid_get_cell_index(walker.window.grid, point);
    if (index == -1) {
        return {};
    }
    GridCell cell{};
    nav_grid_index_to_cell(walker.window.grid->columns, index, cell);
    // The difference may be negative or beyond the size when the point is on the grid but outside
    // the window, hence the test below.
    cell = {cell.column - walker.window.first.column, cell.row - walker.window.first.row};
    const s32 size = static_cast<s32>(walker.window.size);
    const bool is_inside = cell.column >= 0 && cell.column < size && cell.row >= 0 && cell.row < size;
    return is_inside ? std::optional(cell) : std::nullopt;
}

// In cells, not world units, and squared: compare it only with other squares of cell counts.
f64 cells_apart_squared(const GridCell& a, const GridCell& b) {
    const s32 columns = a.column - b.column, rows = a.row - b.row;
    return columns * columns + rows * rows;
}

f64 apart_squared(const Vec2& place, const Vec3& point) {
    return distance_squared(place, Vec2{point.x, point.z});
}

// The circle's w is its radius. A place exactly on the rim still counts as inside, and without a
// circle every place is outside.
bool is_outside(const Vec2& place, const Vec4* circle) {
    return !circle || apart_squared(place, circle->xyz()) > f64{circle->w} * circle->w;
}

/// Goes to the point itself, or to the middle of its cell where that lies at the edge of the grid.
bool go_to_point(WalkerRecord& walker, const GridCell& below, const Vec3& goal, f32 radius, const Vec4* avoided) {
    const s32 length = read_path(walker, below);
    if (length == 0) {
        return false;
    }
    const Vec2 end = is_edge(walker, below) ? centre_of(walker, below) : Vec2{goal.x, goal.z};
    // When the end is the goal itself the distance is 0, so the radius matters only for edge
    // cells, whose centre may lie off the goal. Written as a negated comparison, the test also
    // refuses a distance that is not a number.
    if (!(apart_squared(end, goal) <= f64{radius} * radius) || !is_outside(end, avoided)) {
        return false;
    }
    // The length is stored only after both tests; a refusal above leaves path_length and path_end
    // for the nearest-cell search to set.
    keep_path(walker, length);
    walker.path_end = {end.x, goal.y, end.y};
    return true;
}

/// The cell that the walker can reach nearest to the goal, less than the radius away.
std::optional<GridCell> find_cell_near(WalkerRecord& walker, const GridCell& below, const Vec3& goal, f32 radius,
                                       const Vec4* avoided) {
    // The radius in whole cells and one more, so that rounding loses no cell: a radius of 6 on
    // cells of 2 gives 4 cells to each side. The block is only a rough choice, as the distance
    // test in the visitor decides.
    const s32 range = math_round_to_int(radius / walker.window.grid->cell_size) + 1;
    f64 least = f64{radius} * radius;
    std::optional<GridCell> nearest;
    visit_reachable(walker, {below.column - range, below.row - range}, {below.column + range, below.row + range},
                    [&](const GridCell& cell) {
                        const Vec2 centre = centre_of(walker, cell);
                        const f64 apart = apart_squared(centre, goal);
                        // Being strict, this leaves out a centre exactly at the radius, and of
                        // equally near cells the first in row order stays.
                        if (apart < least && is_outside(centre, avoided)) {
                            least = apart;
                            nearest = cell;
                        }
                    });
    return nearest;
}

/// Goes to the point, or to the nearest cell within the radius around it, and ends outside a circle if there is one.
u32 go_near(Ptr<WalkerRecord> from, const Vec3& goal, f32 radius, const Vec4* avoided) {
    if (!from || !from->can_search) {
        return Result::not_placed;
    }
    WalkerRecord& walker = *from;
    GridCell below{};
    // The point comes first because it gives an exact end. The search below can only end at the
    // centre of a cell.
    if (walker_find_cell(from, goal, below) && go_to_point(walker, below, goal, radius, avoided)) {
        return Result::found;
    }
    const std::optional<GridCell> nearest = find_cell_near(walker, below, goal, radius, avoided);
    if (!nearest || go_to(walker, *nearest) != Result::found) {
        return Result::no_way;
    }
    end_at(walker, centre_of(walker, *nearest));
    return Result::found;
}

}  // namespace

GUEST_FUNCTION(sub_000A0BB0, walker_path_to_point);
u32 walker_path_to_point(Ptr<WalkerRecord> walker, const Vec3& goal) {
    if (!walker || !walker->can_search) {
        return Result::not_placed;
    }
    GridCell cell{};
    if (!walker_find_cell(walker, goal, cell)) {
        return Result::outside;
    }
    const u32 result = go_to(*walker, cell);
    if (result == Result::found) {
        // Takes the goal with its height, and only on success, so a failed search keeps the former
        // path_end.
        walker->path_end = goal;
    }
    return result;
}

GUEST_FUNCTION(sub_000A0C70, walker_path_near_point);
u32 walker_path_near_point(Ptr<WalkerRecord> walker, const Vec3& goal, f32 radius) {
    return go_near(walker, goal, radius, nullptr);
}

GUEST_FUNCTION(sub_000A1020, walker_path_around_circle);
u32 walker_path_around_circle(Ptr<WalkerRecord> walker, const Vec3& goal, f32 radius, const Vec4& avoid) {
    return go_near(walker, goal, radius, &avoid);
}

GUEST_FUNCTION(sub_000A0940, walker_path_flee);
u32 walker_path_flee(Ptr<WalkerRecord> walker, const Vec3& threat) {
    if (!walker || !walker->can_search) {
        return Result::not_placed;
    }
    const std::optional<GridCell> from = find_on_grid(*walker, threat);
    if (!from) {
        return Result::outside;
    }
    // Starting from 0 with a strict comparison, the threat's own cell is never chosen. If no other
    // cell can be reached, there is no way.
    f64 greatest = 0;
    std::optional<GridCell> farthest;
    visit_reachable(*walker, [&](const GridCell& cell) {
        if (const f64 apart = cells_apart_squared(cell, *from); apart > greatest) {
            greatest = apart;
            farthest = cell;
        }
    });
    if (!farthest) {
        return Result::no_way;
    }
    // Set before the path is read, so path_end changes even when the way proves too short.
    walker->path_end = ground_of(*walker, *farthest);
    const s32 length = read_path(*walker, *farthest);
    // The length counts the walker's own cell too: 2 means that cell and one more.
    if (length <= 2) {  // a single step is no flight
        return Result::no_way;
    }
    keep_path(*walker, length);
    return Result::found;
}

GUEST_FUNCTION(sub_000A17D0, walker_path_clear_of_point);
u32 walker_path_clear_of_point(Ptr<WalkerRecord> walker, const Vec3& away, const Vec3& goal, f32 clearance) {
    constexpr Number farthest{0x1FBE6C, 10000};
    if (!walker || !walker->can_search) {
        return Result::not_placed;
    }
    const std::optional<GridCell> wanted = find_on_grid(*walker, goal);
    if (!wanted) {
        return Result::outside;
    }
    // A limit in squared cells: a cell 60 columns and 80 rows away gives 3600 + 6400 = 10000 and
    // is already refused.
    f64 least = farthest;
    std::optional<GridCell> nearest;
    visit_reachable(*walker, [&](const GridCell& cell) {
        const f64 apart = cells_apart_squared(cell, *wanted);
        // Two measures meet here: nearness to the goal in squared cells, clearance in world units
        // from the cell's centre. The cheap one goes first and spares most cells the conversion
        // and the root.
        if (apart < least && distance(centre_of(*walker, cell), Vec2{away.x, away.z}) > clearance) {
            least = apart;
            nearest = cell;
        }
    });
    if (!nearest) {
        return Result::no_way;
    }
    // A least of 0 means that the goal's own cell was chosen, so the walk ends at the exact goal
    // with its height. Otherwise it ends at the chosen cell, at height 0.
    walker->path_end = least == 0 ? goal : ground_of(*walker, *nearest);
    return go_to(*walker, *nearest);
}

GUEST_FUNCTION(sub_000A1450, walker_path_random_away);
u32 walker_path_random_away(Ptr<WalkerRecord> walker, const Vec3& centre) {
    if (!walker) {
        return Result::not_placed;
    }
    // Two turn radii: with a radius of 3 only cells more than 6 away are collected, compared as
    // squares against 36.
    const f64 clearance = walker->turn_radius * 2.0;
    std::vector<GridCell> cells;
    visit_reachable(*walker, [&](const GridCell& cell) {
        if (apart_squared(centre_of(*walker, cell), centre) > clearance * clearance) {
            cells.push_back(cell);
        }
    });
    if (cells.empty()) {
        return Result::no_way;
    }
    // The empty case has to be gone by now, as the remainder by 0 is undefined.
    const GridCell& goal = cells[random_u32() % cells.size()];
    end_at(*walker, centre_of(*walker, goal));
    return go_to(*walker, goal);
}

GUEST_FUNCTION(sub_000A15E0, walker_path_random_distance);
u32 walker_path_random_distance(Ptr<WalkerRecord> walker, const Vec3& centre) {
    constexpr Number range_share{0x1FB5F4, 0.25};  // of the window's edge
    if (!walker || !walker->can_search) {
        return Result::not_placed;
    }
    const f64 range = f64{walker->window.grid->cell_size} * walker->window.size * range_share;
    // Between half the range and the whole as the random share goes from 0 to 1: cells of 2 in a
    // window of 20 give a range of 10, and a share of 0.5 gives a wanted distance of 7.5.
    const f64 wanted = 0.5 * (range * (1 + random_f32()));
    f64 least = nothing_yet;
    std::optional<GridCell> best;
    visit_reachable(*walker, [&](const GridCell& cell) {
        // The root is needed here, since a difference of squares would not rank the cells by how
        // far they miss the wanted distance.
        const f64 miss = std::fabs(wanted - std::sqrt(apart_squared(centre_of(*walker, cell), centre)));
        if (miss < least) {
            least = miss;
            best = cell;
        }
    });
    if (!best) {
        return Result::no_way;
    }
    end_at(*walker, centre_of(*walker, *best));
    return go_to(*walker, *best);
}

/// Looks for a cell beyond a point in one direction, the farthest first.
static std::optional<GridCell> probe(Ptr<WalkerRecord> walker, const Vec3& from, const Vec2& direction, Vec3& point) {
    constexpr Number spacing{0x1FB608, 0.6};  // in cells
    for (int steps = 5; steps > 0; --steps) {
        // On cells of 2 the points lie 6, 4.8, 3.6, 2.4 and 1.2 beyond the start of the probe.
        const f32 reach = static_cast<f32>(steps * f64{walker->window.grid->cell_size} * spacing);
        point = {from.x + direction.x * reach, from.y, from.z + direction.y * reach};
        GridCell cell{};
        const Ptr<PathCell> found = walker_find_cell(walker, point, cell);
        // The start cell of the search is passed over, as going there would be no move. On success
        // the point keeps the place that was tested, which the caller may use as the end.
        if (found && can_be_reached(*found) && index_of(*walker, cell) != walker->window.cells->start_cell) {
            return cell;
        }
    }
    return {};
}

GUEST_FUNCTION(sub_000A1B00, walker_path_beyond_point);
u32 walker_path_beyond_point(Ptr<WalkerRecord> walker, const Vec3& from, const Vec3& to) {
    constexpr Number fan_angle{0x20501C, 0.5235988};
    if (!walker || !walker->can_search) {
        return Result::not_placed;
    }
    if (GridCell cell; !walker_find_cell(walker, from, cell)) {
        return Result::outside;
    }
    const Vec2 ahead = normalised(Vec2{to.x - from.x, to.z - from.z});
    // Straight on first, then 30, 60 and 90 degrees to either side, so the smallest deviation with
    // a usable cell wins and the way never turns back towards the first point.
    for (const int turns : {0, -1, 1, -2, 2, -3, 3}) {
        // Copied afresh each time, so that the angles count from straight ahead and do not add up.
        Vec2 direction = ahead;
        planar_rotate(direction, static_cast<f32>(turns * fan_angle));
        Vec3 point;
        if (const std::optional<GridCell> cell = probe(walker, to, direction, point)) {
            const Vec2 end = is_edge(*walker, *cell) ? centre_of(*walker, *cell) : Vec2{point.x, point.z};
            // The first cell found settles the result: if no path to it can be read, the other
            // directions are not tried.
            const u32 result = go_to(*walker, *cell);
            if (result == Result::found) {
                end_at(*walker, end);
            }
            return result;
        }
    }
    return Result::no_way;
}

}  // namespace title
