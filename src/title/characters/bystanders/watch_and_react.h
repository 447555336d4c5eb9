// Lets a character watch the space in front of it and react to the hero and to hits.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// ActionRecord data of a character that stands, watches a cone in front of it and strikes. More may follow.
struct WatchAndReactData {
    b8 has_noticed;      // the notice animation has begun; it is not repeated before the next idle animation
    f32 node_angle;      // radians by which the watching node is turned
    f32 watch_cosine;    // of watch_angle
    f32 watch_angle;     // radians; half the cone, also the furthest turn of the node
    f32 node_turn_step;  // radians a frame
};
static_assert(offsetof(WatchAndReactData, node_turn_step) == 16);

/// Starts the watching action and works out its watch angle and the speed of its node turn.
void watch_and_react_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Runs a character that idles, reacts to the hero in front of it, to hits, and to its defeat.
void watch_and_react_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

}  // namespace title
