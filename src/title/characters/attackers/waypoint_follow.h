// Runs a character that follows waypoints, attacks the hero in its way and falls after a number of hits.
#pragma once

#include "guest/guest.h"
#include "title/navigation/waypoint_walk.h"
#include "title/records.h"

namespace title {

/// ActionRecord data of a character that walks along waypoints and strikes. More may follow.
struct WaypointFollowData {
    WaypointCursor cursor;
};
static_assert(offsetof(WaypointFollowData, cursor) == 0);

/// Runs a character that follows its waypoints, attacks the hero in front of it and counts the hits it takes.
void waypoint_follow_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

}  // namespace title
