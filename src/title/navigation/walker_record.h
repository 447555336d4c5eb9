// The record that moves an actor over a walk grid: its window, path, speed and turning circle.
#pragma once

#include "guest/guest.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/nav_window.h"
#include "title/navigation/turn_and_run_segment.h"
#include "title/navigation/turning_circle_route.h"
#include "title/records.h"

namespace title {

/// Moves an actor over a grid: window, path, speed and turning circle.
struct WalkerRecord {
    enum State : u32 {
        moving = 0,
        out_of_time = 1,
        arrived = 2,  // also without a path
        blocked = 3,
    };

    enum Check : u8 {
        fits_finely = 0x1,
        stops_at_hero = 0x2,
        stops_at_actors = 0x4,
    };

    /// The last window refresh found the walker on an open cell and filled the path costs from there.
    b8 can_search;
    NavWindow window;           // its owner is the walker's actor
    TurnAndRunSegment segment;  // way to the next cell of the path
    TurningCircleRoute route;   // last piece of a path that ends in a wanted direction
    Vec3 window_centre;         // point around whose cell the window is built
    Vec3 position;              // its own point on the grid
    GridCell cell;              // of position
    GridCell centre_cell;       // of window_centre
    s32 path[300];              // window cells in walking order, row * size + column; the first is its own
    s32 path_length;            // cells in path
    s32 path_index;             // cell that the present piece leads to; -1: none
    f32 parameter;              // 0 to 1 along the present piece; -1: the next piece is due
    Vec3 path_end;              // in the world
    Vec2 final_direction;       // x and z in which it has to leave the last piece
    b8 has_final_direction;
    b8 is_on_route;  // it follows route instead of segment
    f32 speed;       // units in a second
    f32 frame_time;  // seconds, as the caller gave them; not read by the movement
    f32 turn_radius;
    f32 arc_radius;    // of the turn in the present piece
    f32 arc_angle;     // radians turned in the present piece
    f32 time_limit;    // seconds after which it stops at an open cell; 0: none
    f32 elapsed_time;  // seconds since it began to move
    f32 speed_factor;  // 0 to 1; lower in turns
    State state;
    Ptr<ActorRecord> blocker;  // who blocked it last
    Vec3 push_direction;       // unit vector away from the blocker
    u8 checks;
    u8 target_index;  // bit 0: which of targets is in use
    f32 targets[2];   // two values between which straight pieces alternate
    u8 unknown_1580[4];
    f32 acceleration;  // greatest rise of speed_factor in a frame
    f32 unknown_1588;  // 0.5; nothing reads it
};
static_assert(sizeof(WalkerRecord) == 1592);

}  // namespace title
