// Runs a patrol that dashes to the place where it noticed the hero and then returns to its path.
#pragma once

#include "guest/guest.h"
#include "title/characters/path_walk_steps.h"
#include "title/records.h"

namespace title {

/// ActionRecord data of a patrol that dashes to where the hero stood. More may follow.
struct DashPatrolData : PathWalkData {
    u8 unknown_24[200];
    Vec3 dash_start;
    Vec3 dash_end;      // where the hero stood
    f32 dash_progress;  // 0 to 1
    f32 path_height;    // to which it rises on its way back
    f32 hero_heading;   // heading towards the hero
};
static_assert(sizeof(DashPatrolData) == 260);

/// Starts the dashing patrol at its nearest path point and finds its place in the group.
void dash_patrol_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Runs a patrol that turns to the hero, dashes to where the hero stood and finds its way back to its path.
void dash_patrol_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

}  // namespace title
