// Moves walkers, and holds them back where somebody stands in their way.
#include "title/navigation/walker_movement.h"

#include <algorithm>
#include <cmath>

#include "title/actors/actor_contact.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_transform.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/nav_window.h"
#include "title/navigation/path_grid_search.h"
#include "title/navigation/turn_and_run_segment.h"
#include "title/navigation/turning_circle_route.h"
#include "title/navigation/turning_speed.h"
#include "title/navigation/walker_motion_block.h"
#include "title/navigation/walker_record.h"
#include "title/system/game_state.h"

namespace title {

/// Whether a walker would touch the hero at a point.
static bool meets_hero(const WalkerRecord& walker, const Vec3& point) {
    const Ptr<ActorRecord> hero = *hero_actor;
    const Vec3 &size = walker.window.owner->volume.half_extents, &hero_size = hero->volume.half_extents;
    const Vec3 middle{point.x, point.y + size.y, point.z};
    const Vec3 apart = actor_position(hero) - middle;
    const f32 reach = size.z + hero_size.z;
    return std::fabs(apart.y) < size.y + hero_size.y && apart.x * apart.x + apart.z * apart.z <= reach * reach;
}

/// Whether another actor stands in the way of a step. Who touches him already may step away from him: two whose paths
/// cross, or of whom one was thrown to the other, would stay stuck to each other.
static bool meets_actor(WalkerRecord& walker, const Vec3& from, const Vec3& to) {
    const auto owner = walker.window.owner.as<ActorRecord>();
    const Ptr<NavGrid> grid = walker.window.grid;
    Vec3 away{};
    Ptr<ActorRecord> touched;
    const bool leaves = actor_contact_find_occupant(owner, grid, from, &away, &touched) && dot(to - from, away) > 0;
    actor_contact_find_occupant(owner, grid, to, &walker.push_direction, &walker.blocker);
    if (leaves && walker.blocker == touched) {
        walker.blocker = nullptr;
    }
    return bool{walker.blocker};
}

GUEST_FUNCTION(sub_000A5230, walker_movement_update);
u32 walker_movement_update(Ptr<WalkerRecord> walker, Vec3& position, f32& heading, u8 mode) {
    if (!walker) {
        return WalkerRecord::arrived;
    }
    const Vec3 old_position = position;
    const f32 old_heading = heading;
    const u32 state =
        mode ? walker_movement_step_plain(walker, position, heading) : walker_movement_step(walker, position, heading);

    const bool is_at_actor =
        walker->checks & WalkerRecord::stops_at_actors && meets_actor(*walker, old_position, position);
    if (!is_at_actor && (mode || !(walker->checks & WalkerRecord::stops_at_hero) || !meets_hero(*walker, position))) {
        return state;
    }

    position = old_position;
    heading = old_heading;
    walker->target_index = 0;
    walker->state = WalkerRecord::blocked;
    if (is_at_actor) {
        constexpr Number blocked_speed_factor{0x1FABC8, 0.01};
        walker->speed_factor = blocked_speed_factor;
    } else {
        const Vec3 away = position - actor_position(*hero_actor);
        walker->push_direction = normalised(Vec3{away.x, 0, away.z});
        walker->blocker = *hero_actor;
    }
    return WalkerRecord::blocked;
}

namespace {

constexpr f32 next_is_due = -1;  // in WalkerRecord::parameter

Vec2 next_point(const WalkerRecord& walker) {
    if (walker.path_index == walker.path_length - 1) {
        return {walker.path_end.x, walker.path_end.z};
    }
    GridCell cell{};
    Vec2 centre{};
    nav_grid_index_to_cell(static_cast<s32>(walker.window.size), walker.path[walker.path_index], cell);
    nav_window_cell_to_world(walker.window, cell, centre);
    return centre;
}

/// Cells that an obstacle covers are no wall: it may be gone when the walker gets there.
bool is_in_wall(const NavGrid& grid, const Vec2& point) {
    const GridCell cell = nav_grid_cell_at(grid, {point.x, 0, point.y});
    if (cell.column < 0 || cell.column >= grid.columns || cell.row < 0 || cell.row >= grid.rows) {
        return true;
    }
    const u8 value = grid.cells[cell.column + cell.row * grid.columns];
    return (value & NavGrid::open) != NavGrid::open && !(value & NavGrid::covered);
}

/// Whether a way leads through a wall.
bool crosses_wall(const NavGrid& grid, auto& way, const auto& evaluate) {
    constexpr f32 samples_per_cell = 20;  // a corner that is cut is hardly touched
    const s32 count = static_cast<s32>(way.length / grid.cell_size * samples_per_cell) + 1;
    for (s32 i = 0; i <= count; ++i) {
        PoseFrame pose{};
        evaluate(way, static_cast<f32>(i) / static_cast<f32>(count), pose);
        if (is_in_wall(grid, pose.position)) {
            return true;
        }
    }
    return false;
}

/// Plans a turn and a run to the next point, with narrower turns until they miss the walls.
bool plan_segment(WalkerRecord& walker, const Vec2& from, const Vec2& to, const Vec2& ahead, auto build) {
    constexpr int tries = 5;
    TurnAndRunSegment& segment = walker.segment;
    f32 radius = walker.turn_radius;
    for (int i = 0; i < tries; ++i, radius *= 0.5f) {
        TurnAndRunRequest request{from, to, radius, ahead};
        build(segment, request);
        if (walker_motion_segment_is_walkable(walker.window.grid, segment) &&
            !crosses_wall(*walker.window.grid, segment, turn_and_run_segment_evaluate)) {
            return true;
        }
    }
    return false;
}

/// Plans the end of a path that has to be left in a wanted direction; false when every way leads through a wall.
bool plan_route(WalkerRecord& walker, const Vec2& from, const Vec2& ahead) {
    constexpr f32 last_radius = 5;
    constexpr Number narrowing{0x1FAC38, 0.1};
    TurningCircleRoute& route = walker.route;
    const Vec2 to = next_point(walker);
    const auto plan = [&](f32 radius) {
        TurningCircleRequest request{from, to, ahead, walker.final_direction, radius};
        turning_circle_route_plan(route, request);
    };
    f32 radius = walker.turn_radius;
    for (int left = 9; left >= 0; --left) {
        plan(radius);
        if (walker_motion_route_is_walkable(walker.window.grid, route) &&
            !crosses_wall(*walker.window.grid, route, turning_circle_route_evaluate)) {
            return true;
        }
        radius = static_cast<f32>(left * f64{walker.turn_radius} * narrowing);
    }
    plan(last_radius);
    if (!crosses_wall(*walker.window.grid, route, turning_circle_route_evaluate)) {
        return true;
    }
    turning_circle_route_build_line(route, {from, to, ahead, walker.final_direction, walker.turn_radius});
    return !crosses_wall(*walker.window.grid, route, turning_circle_route_evaluate);
}

/// Plans the way to the next point; false when every way leads through a wall.
bool plan_run(WalkerRecord& walker, const Vec2& from, const Vec2& ahead, bool refines) {
    constexpr f32 on_the_spot = 0.1f;
    const Vec2 to = next_point(walker);
    if (plan_segment(walker, from, to, ahead, turn_and_run_segment_build_fitted)) {
        if (refines && walker.checks & WalkerRecord::fits_finely &&
            !plan_segment(walker, from, to, ahead, turn_and_run_segment_build_fixed)) {
            plan_segment(walker, from, to, ahead, turn_and_run_segment_build_fitted);
        }
        return true;
    }
    TurnAndRunSegment& segment = walker.segment;
    TurnAndRunRequest request{from, to, on_the_spot, ahead};
    turn_and_run_segment_build_fitted(segment, request);
    return !crosses_wall(*walker.window.grid, segment, turn_and_run_segment_evaluate);
}

/// Puts back the cells that were dropped from the path before the next point; false when there are none.
bool restore_cells(WalkerRecord& walker) {
    constexpr s32 room = std::extent_v<decltype(WalkerRecord::path)>;
    const GuestLocal<s32[room]> way;
    s32* const next = walker.path + walker.path_index;
    const s32 length = path_grid_find_path(walker.window.cells, *next, Ptr<s32>::of((*way)[0]), room);
    const s32* const end = *way + std::max(length - 1, 0);
    const s32* const begin = std::find(static_cast<const s32*>(*way), end, next[-1]);
    const std::ptrdiff_t dropped = end - begin - 1;
    if (dropped <= 0 || walker.path_length + dropped > room) {
        return false;
    }
    std::copy_backward(next, walker.path + walker.path_length, walker.path + walker.path_length + dropped);
    std::copy(begin + 1, end, next);
    walker.path_length += static_cast<s32>(dropped);
    return true;
}

/// Plans the way to the next point of the path; false at its end.
bool plan_next(WalkerRecord& walker, const Vec3& position, f32 heading, bool refines) {
    if (++walker.path_index >= walker.path_length) {
        return false;
    }
    const Vec2 from{position.x, position.z}, ahead = actor_direction_from_heading(heading);
    walker.parameter = 0;
    bool is_free;
    do {
        walker.is_on_route = walker.has_final_direction && walker.path_index == walker.path_length - 1;
        is_free = walker.is_on_route ? plan_route(walker, from, ahead) : plan_run(walker, from, ahead, refines);
    } while (!is_free && restore_cells(walker));
    if (refines) {
        const TurnAndRunSegment& segment = walker.segment;
        walker.arc_radius = walker.is_on_route ? walker.route.radius : segment.radius;
        walker.arc_angle =
            std::fabs(walker.is_on_route ? walker.route.first_turn_angle : segment.end_angle - segment.start_angle);
    }
    return true;
}

/// Moves to a point, along the wall where that lies behind a corner that the way cuts.
void advance_to(const NavGrid& grid, Vec3& position, const Vec2& point) {
    const Vec2 old{position.x, position.z};
    Vec2 next = point;
    if (is_in_wall(grid, point) && !is_in_wall(grid, old)) {
        const Vec2 along_x{point.x, old.y}, along_z{old.x, point.y};
        next = !is_in_wall(grid, along_x) ? along_x : !is_in_wall(grid, along_z) ? along_z : old;
    }
    position.x = next.x;
    position.z = next.y;
}

/// Moves along the present piece of the path; true at its end.
bool follow(WalkerRecord& walker, Vec3& position, f32& heading) {
    const TurningCircleRoute& route = walker.route;
    const TurnAndRunSegment& segment = walker.segment;
    f32& t = walker.parameter;
    const bool turns =
        walker.is_on_route ? t < route.line_parameter || t > route.end_turn_parameter : t < segment.run_parameter;
    walker.speed_factor = turning_speed(walker.speed_factor, turns, walker.is_on_route ? route.radius : segment.radius,
                                        walker.turn_radius, walker.speed, walker.acceleration);
    const f64 length = walker.is_on_route ? route.length : segment.length;
    t = static_cast<f32>(t + walker.speed / length * *frame_duration * walker.speed_factor);
    const bool is_at_end = t > 1;
    t = is_at_end ? 1 : t;

    PoseFrame pose{};
    if (walker.is_on_route) {
        turning_circle_route_evaluate(walker.route, t, pose);
    } else {
        turn_and_run_segment_evaluate(walker.segment, t, pose);
    }
    advance_to(*walker.window.grid, position, pose.position);
    heading = heading_of(pose.direction);
    return is_at_end;
}

u32 arrive(WalkerRecord& walker) {
    walker.path_index = -1;
    return walker.state = WalkerRecord::arrived;
}

u32 step(Ptr<WalkerRecord> walker, Vec3& position, f32& heading, bool refines) {
    if (walker->state != WalkerRecord::moving) {
        return walker->state;
    }
    if (walker->time_limit != 0) {
        walker->elapsed_time += *frame_duration;
    }
    const bool is_out_of_time = walker->time_limit != 0 && walker->elapsed_time > walker->time_limit;
    if (walker->parameter == next_is_due && !plan_next(*walker, position, heading, refines)) {
        return arrive(*walker);
    }
    if (follow(*walker, position, heading)) {
        if (walker->is_on_route) {
            return arrive(*walker);
        }
        walker->parameter = next_is_due;
    }
    // It only stops where it can set off again.
    if (is_out_of_time && walker->parameter > next_is_due && walker_motion_test_position(walker, position)) {
        return walker->state = WalkerRecord::out_of_time;
    }
    return WalkerRecord::moving;
}

}  // namespace

GUEST_FUNCTION(sub_000A4000, walker_movement_step);
u32 walker_movement_step(Ptr<WalkerRecord> walker, Vec3& position, f32& heading) {
    return step(walker, position, heading, true);
}

GUEST_FUNCTION(sub_000A4B00, walker_movement_step_plain);
u32 walker_movement_step_plain(Ptr<WalkerRecord> walker, Vec3& position, f32& heading) {
    return step(walker, position, heading, false);
}

}  // namespace title
