// Moves thrown things along an arc.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Start, speed and target of an arc.
struct ArcLaunch {
    u8 flags;  // bit 0: steers to the target; bit 1: flies on after the duration
    Vec3 start;
    Vec3 velocity;
    f32 end_height;  // at which the arc ends
    f32 gravity;     // units a second, gained in each second; its sign does not count
    Vec3 target;     // only read with flag bit 0
};
static_assert(sizeof(ArcLaunch) == 48);

/// Motion of a thrown thing along an arc.
struct ArcMotion {
    Vec3 velocity;  // at the start
    Vec3 start;
    f32 time;  // seconds since the start
    Vec3 position;
    f32 first_pass;  // seconds until it first passes the end height; nothing reads it
    f32 duration;    // seconds
    f32 gravity;     // units a second, gained in each second
    u8 unknown_52[12];
    Vec3 steering;  // from the end of the arc to the target; takes effect little by little
    u8 flags;       // bit 0: steers to the target; bit 1: flies on after the duration
    u8 unknown_77[3];
};
static_assert(sizeof(ArcMotion) == 80);

/// Begins an arc, which ends where it comes down to the end height, and with a target there. Always returns true.
bool arc_motion_start(ArcMotion& arc, const ArcLaunch& launch);

/// Moves the thing on by a time step, no further than to the end of its arc unless it flies on.
void arc_motion_step(ArcMotion& arc, f32 time_step);

}  // namespace title
