// Sets walkers in motion, and tells whether a way or a place is free for them.
#include "title/navigation/walker_motion_block.h"

#include "title/actors/actor_record.h"
#include "title/actors/hero_bearing.h"
#include "title/navigation/path_grid.h"
#include "title/navigation/walker_placement.h"
#include "title/navigation/walker_record.h"
#include "title/scene/scene_frame.h"

namespace title {

// Sets a walker's motion going and tests points and curves against the walk grid. Both setters
// fill the same fields through one helper, which also rewinds the progress that the movement step
// reads: a parameter of -1 makes it plan a piece at once, and as it raises path_index first, an
// index of 0 leads to path entry 1. The path must therefore be found before motion starts. The two
// walkability tests share one sampling loop, which takes either kind of curve with its evaluator.
static void start(WalkerRecord& walker, f32 speed, f32 frame_time, f32 turn_radius, f32 time_limit,
                  const Vec2* direction) {
    walker.speed = speed;
    walker.frame_time = frame_time;
    walker.turn_radius = turn_radius;
    walker.time_limit = time_limit;
    walker.final_direction = direction ? *direction : Vec2{};
    walker.has_final_direction = direction;
    walker.path_index = 0;
    walker.parameter = -1;
    walker.is_on_route = false;
    walker.elapsed_time = 0;
    walker.target_index = 0;
    walker.state = WalkerRecord::moving;
}

GUEST_FUNCTION(sub_000A1F10, walker_motion_set_heading);
void walker_motion_set_heading(Ptr<WalkerRecord> walker, f32 speed, f32 frame_time, f32 turn_radius, f32 time_limit,
                               const Vec2* heading) {
    if (walker) {
        // A limit of 0 becomes 0.5 here, whereas walker_motion_set_target hands 0 on, which the
        // movement step takes as no limit.
        start(*walker, speed, frame_time, turn_radius, time_limit == 0 ? 0.5f : time_limit, heading);
    }
}

GUEST_FUNCTION(sub_000A1E00, walker_motion_set_target);
void walker_motion_set_target(Ptr<WalkerRecord> walker, f32 speed, f32 frame_time, f32 turn_radius, f32 time_limit,
                              const Vec3& target) {
    if (walker) {
        // Measured from path_end, so the path search must have set that first. Without a direction
        // the last piece is planned as a turn and run, not as a turning-circle route.
        Vec2 direction{target.x - walker->path_end.x, target.z - walker->path_end.z};
        const bool is_apart = normalise(direction) > 1;
        start(*walker, speed, frame_time, turn_radius, time_limit, is_apart ? &direction : nullptr);
    }
}

GUEST_FUNCTION(sub_000A1FE0, walker_motion_finish);
Ptr<WalkerRecord> walker_motion_finish(Ptr<WalkerRecord> walker) {
    if (walker) {
        walker->state = WalkerRecord::arrived;
        walker->target_index = 0;
    }
    return walker;
}

/// Whether all of a way but its very end lies on open cells. Five points are tested for each length of a cell.
static bool is_walkable(Ptr<NavGrid> grid, auto& way, const auto& evaluate) {
    // A length of 3 on cells of 2 gives 7 points, at 0, 1/7 and so on up to 6/7. Below a fifth of
    // a cell the count is 0 and the way passes untested.
    const s32 count = static_cast<s32>(way.length / grid->cell_size * 5);
    for (s32 i = 0; i < count; ++i) {
        PoseFrame pose{};
        evaluate(way, static_cast<f32>(i) / static_cast<f32>(count), pose);
        if (!nav_grid_is_open(grid, {pose.position.x, 0, pose.position.y})) {
            return false;
        }
    }
    return true;
}

GUEST_FUNCTION(sub_000A2000, walker_motion_segment_is_walkable);
bool walker_motion_segment_is_walkable(Ptr<NavGrid> grid, TurnAndRunSegment& segment) {
    return is_walkable(grid, segment, turn_and_run_segment_evaluate);
}

GUEST_FUNCTION(sub_000A20B0, walker_motion_route_is_walkable);
bool walker_motion_route_is_walkable(Ptr<NavGrid> grid, TurningCircleRoute& route) {
    return is_walkable(grid, route, turning_circle_route_evaluate);
}

GUEST_FUNCTION(sub_000A2160, walker_motion_test_position);
bool walker_motion_test_position(Ptr<WalkerRecord> walker, const Vec3& position, bool apply) {
    if (!walker) {
        return false;
    }
    // A moving walker still turns its path indices into places through the present window, so only
    // one that is not moving is placed anew.
    if (apply && walker->state != WalkerRecord::moving) {
        walker_set_grid_position(walker, position);
        walker_rebuild_window(walker, 0);
    }
    constexpr u8 can_be_reached = PathCell::open | PathCell::reached;
    GridCell place;
    const Ptr<PathCell> cell = walker_find_cell(walker, position, place);
    // Both bits must be set; a cell that is open but was not reached fails.
    return cell && (cell->flags & can_be_reached) == can_be_reached;
}

GUEST_FUNCTION(sub_000A2210, walker_motion_hero_is_in_grid);
bool walker_motion_hero_is_in_grid(Ptr<NavGrid> grid) {
    GridCell cell;
    nav_grid_point_to_cell(grid, hero_position(), cell);
    return cell.column >= 0 && cell.column < grid->columns && cell.row >= 0 && cell.row < grid->rows;
}

}  // namespace title
