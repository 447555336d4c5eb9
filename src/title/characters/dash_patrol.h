// Runs a patrol that dashes to the place where it noticed the hero and then returns to its path.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// ActionRecord data of a patrol that dashes to where the hero stood. More may follow.
struct DashPatrolData {
    u8 unknown_0[4];
    Vec3 path_position;       // last position on the path
    f32 path_parameter;       // point number and fraction
    f32 last_path_parameter;  // at which it comes back to the path
    u8 unknown_24[200];
    Vec3 dash_start;
    Vec3 dash_end;      // where the hero stood
    f32 dash_progress;  // 0 to 1
    f32 path_height;    // to which it rises on its way back
    f32 hero_heading;   // heading towards the hero
};
static_assert(offsetof(DashPatrolData, hero_heading) == 256);

/// Starts the dashing patrol at its nearest path point and finds its place in the group.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> dash_patrol_enter{0x000B0F90};

/// Runs a patrol that turns to the hero, dashes to where the hero stood and finds its way back to its path.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> dash_patrol_update{0x000B10A0};

}  // namespace title
