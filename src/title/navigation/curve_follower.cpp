// Takes objects back to where they can walk, on a single smooth curve.
#include "title/navigation/curve_follower.h"

#include <cmath>
#include <limits>
#include <vector>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_transform.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/object_type_file.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/nav_window.h"
#include "title/navigation/path_grid.h"
#include "title/navigation/turn_and_run_segment.h"
#include "title/navigation/turning_speed.h"
#include "title/navigation/walker_record.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"
#include "title/system/list_records.h"

namespace title {

// Plans a turn followed by a run on the ground plane and moves an object along it frame by frame.
// Three starters differ in how they pick the goal: the nearest open grid cell, the nearest reached
// window cell, or a mark whose volume holds the object. Each hands its goal to the common start
// and returns false, with the curve untouched, when it finds none. After a start, the step is
// called once a frame until it returns true.
GUEST_FUNCTION(sub_000A0300, curve_follower_start);
void curve_follower_start(CurveFollower& curve, const Vec3& start, const Vec3& end, f32 speed, f32 start_speed,
                          f32 turn_radius, Vec3& direction, u32 no_fit) {
    // With no_fit set, the segment fitted earlier stays in place and only the progress and speeds
    // begin anew.
    if (!no_fit) {
        // The fit works in x and z, so a slanted direction is flattened and brought back to length
        // 1, in the caller's variable too. A level one is passed on as it is.
        if (direction.y != 0) {
            direction.y = 0;
            normalise(direction);
        }
        TurnAndRunRequest request{{start.x, start.z}, {end.x, end.z}, turn_radius, {direction.x, direction.z}};
        turn_and_run_segment_build_fitted(curve, request);
        curve.is_fitted = 1;
    }
    curve.parameter = 0;
    curve.speed = speed;
    // The share of full speed at which the object sets out: 2 of 4 gives 0.5. A speed of 0 gives 0
    // instead of a division by zero.
    curve.speed_factor = speed != 0 ? start_speed / speed : 0;
    curve.turn_radius = turn_radius;
}

GUEST_FUNCTION(sub_000A3ED0, curve_follower_step);
bool curve_follower_step(CurveFollower& curve, Vec3& position, f32& heading) {
    constexpr Number acceleration{0x1FAC38, 0.1};
    // Without a fitted segment, position and heading stay as they were, and the result is the same
    // false as on the way.
    if (curve.is_fitted != 1) {
        return false;
    }
    // The turn comes first on the segment; past run_parameter the straight run begins, which
    // changes how the speed factor develops.
    const bool turns = curve.parameter <= curve.run_parameter;
    curve.speed_factor =
        turning_speed(curve.speed_factor, turns, curve.radius, curve.turn_radius, curve.speed, acceleration);
    // The parameter runs from 0 to 1 over the whole segment, so distance is divided by its length:
    // speed 5, length 10, factor 1 and a frame of 0.02 advance it by 0.01.
    const f64 moved = f64{curve.speed} / curve.length * curve.speed_factor * *frame_duration;
    curve.parameter = static_cast<f32>(curve.parameter + moved);
    const bool is_at_end = curve.parameter >= 1;
    if (is_at_end) {
        // Taken before the parameter is capped, or the distance past the end would be lost: 1.02
        // on a length of 10 leaves 0.2.
        curve.overshoot = (curve.parameter - 1) * curve.length;
        curve.parameter = 1;
    }
    PoseFrame pose{};
    turn_and_run_segment_evaluate(curve, curve.parameter, pose);
    // The segment is flat: its y is the world's z. The height of the position is left to the
    // caller.
    position.x = pose.position.x;
    position.z = pose.position.y;
    heading = heading_of(pose.direction);
    return is_at_end;
}

/// The cell that comes first of those that are nearest.
struct NearestCell {
    // Infinity lets the first candidate win whatever its distance; a column still at -1 means that
    // there was no candidate.
    f64 least = std::numeric_limits<f64>::infinity();
    GridCell cell{-1, -1};

    void consider(const GridCell& candidate, f64 apart) {
        // Strictly less, so that among equally near cells the earlier one stays; with row by row
        // scans that is the lowest row, then the lowest column.
        if (apart < least) {
            least = apart;
            cell = candidate;
        }
    }
    explicit operator bool() const { return cell.column >= 0; }
};

/// Gives the place on the grid nearest to a point where one can walk; false when there is none.
static bool find_open_place(Ptr<NavGrid> grid, const Vec3& start, Vec3& place) {
    const s32 columns = grid->columns;
    Vec2 centre{};
    std::vector<f32> column_x;  // grids have 65,000 cells and more
    // Takes x from the column alone and z from the row alone, so a grid of 256 by 256 needs 512
    // conversions instead of 65,536. This holds only while the grid lies along the world axes.
    for (s32 column = 0; column < columns; ++column) {
        nav_grid_cell_to_world(grid, {column, 0}, centre);
        column_x.push_back(centre.x);
    }
    NearestCell nearest;
    for (s32 row = 0; row < grid->rows; ++row) {
        nav_grid_cell_to_world(grid, {0, row}, centre);
        const u8* const cells = &grid->cells[row * columns];
        for (s32 column = 0; column < columns; ++column) {
            if ((cells[column] & NavGrid::open) == NavGrid::open) {
                const Vec2 middle{column_x[static_cast<u32>(column)], centre.y};
                nearest.consider({column, row}, distance_squared(middle, Vec2{start.x, start.z}));
            }
        }
    }
    if (nearest) {
        nav_grid_cell_to_world(grid, nearest.cell, centre);
        // The centre of the cell, at the height of the start, as the search knows no heights.
        place = {centre.x, start.y, centre.y};
    }
    return bool{nearest};
}

GUEST_FUNCTION(sub_000A0630, curve_follower_start_to_grid);
bool curve_follower_start_to_grid(Ptr<NavGrid> grid, CurveFollower& curve, const Vec3& start, Vec3& direction,
                                  f32 speed, f32 start_speed, f32 turn_radius, u32 no_fit) {
    Vec3 end{};
    if (!grid || !find_open_place(grid, start, end)) {
        return false;
    }
    curve_follower_start(curve, start, end, speed, start_speed, turn_radius, direction, no_fit);
    return true;
}

/// What the game's own code does with the point, only it knows.
static void settle_point(Ptr<NavGrid> grid, Vec3& point) {
    Vec3 place{};
    // A point already on an open cell must not jump to that cell's centre, and testing this first
    // also spares the scan of the whole grid.
    if (grid && !nav_grid_is_open(grid, point) && find_open_place(grid, point, place)) {
        point = place;
    }
}
GUEST_SUBSTITUTE(sub_000A3D80, settle_point);

GUEST_FUNCTION(sub_000A07B0, curve_follower_start_to_window);
bool curve_follower_start_to_window(Ptr<WalkerRecord> walker, CurveFollower& curve, const Vec3& start, Vec3& direction,
                                    f32 speed, f32 start_speed, f32 turn_radius, u32 no_fit) {
    if (!walker) {
        return false;
    }
    // Both flags must be set: an open cell that was not reached does not count as a goal.
    constexpr u8 can_be_reached = PathCell::open | PathCell::reached;
    const Ptr<NavWindow> window = Ptr<NavWindow>::of(walker->window);
    const s32 size = static_cast<s32>(window->size);
    GridCell from{};
    nav_window_point_to_cell(*window, start, from);
    NearestCell nearest;
    for (s32 row = 0; row < size; ++row) {
        for (s32 column = 0; column < size; ++column) {
            if ((window->cells->cells[row * size + column].flags & can_be_reached) == can_be_reached) {
                // Distances are counted in cells from the start's cell, not in world units: 3
                // columns and 4 rows away give 25.
                const f64 columns = column - from.column, rows = row - from.row;
                nearest.consider({column, row}, columns * columns + rows * rows);
            }
        }
    }
    if (nearest) {
        Vec2 centre{};
        nav_window_cell_to_world(*window, nearest.cell, centre);
        curve_follower_start(curve, start, {centre.x, start.y, centre.y}, speed, start_speed, turn_radius, direction,
                             no_fit);
    }
    return bool{nearest};
}

/// The volume that belongs to a marked place; null without one.
static Ptr<VolumeDef> volume_of_mark(Ptr<NamedObject> mark) {
    constexpr Text level_name{0x201B58, "upper level"};
    const Ptr<char> name = named_object_text(mark, Text{0x20676C, "volume"});
    if (!name) {
        return nullptr;
    }
    // The order matters when names repeat: the root object's volume wins over the sub level's, and
    // that over the upper level's.
    for (const Ptr<NamedObject> owner :
         {*root_object, named_object_find(sub_level_root_name), named_object_find(level_name)}) {
        if (const Ptr<VolumeDef> volume = named_object_find_volume(owner, name)) {
            return volume;
        }
    }
    return nullptr;
}

static bool holds(const VolumeDef& box, const Vec3& point) {
    // In the box's own space a turned box is tested like a straight one, by its half extents on
    // both sides of 0. A point exactly on a face is outside.
    const Vec3 local = untransform(point, volume_place(box));
    return std::fabs(local.x) < box.half_extents.x && std::fabs(local.y) < box.half_extents.y &&
           std::fabs(local.z) < box.half_extents.z;
}

GUEST_FUNCTION(sub_000A03E0, curve_follower_start_from_box);
bool curve_follower_start_from_box(Ptr<ActorRecord> object, CurveFollower& curve, const Vec3& start, Vec3& direction,
                                   f32 speed, f32 start_speed, f32 turn_radius, u32 no_fit) {
    // The room is found through the frame that the object hangs below; without a parent or a room
    // for it there are no marks to search.
    const Ptr<ParentLink> link = object->frame->parent_link();
    const Ptr<RoomRecord> room = link ? room_find_by_frame(link->frame) : nullptr;
    if (!room) {
        return false;
    }
    for (const Ptr<NamedObject> mark : records<NamedObject>(room->hidden_objects)) {
        // The class is tested first, so that volumes are looked up by name for way marks alone.
        const Ptr<VolumeDef> volume = mark->class_number == ObjectClass::way_mark ? volume_of_mark(mark) : nullptr;
        if (volume && holds(*volume, start)) {
            // The goal is the place of the mark itself, not of its volume. The first mark in the
            // list whose volume holds the start is taken, even if another is nearer.
            const Vec3& place = scene_frame_world(mark->frame).translation();
            curve_follower_start(curve, start, {place.x, start.y, place.z}, speed, start_speed, turn_radius, direction,
                                 no_fit);
            return true;
        }
    }
    return false;
}

}  // namespace title
