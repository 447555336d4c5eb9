// Starts an action that places a character once and then leaves it to its class.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// ActionRecord data of the kind that only has an enter routine. More may follow.
struct BeginOnlyData {
    u8 unknown_0[20];
    f32 goal_distance;  // that the character wants to keep to its goal
};
static_assert(offsetof(BeginOnlyData, goal_distance) == 20);

/// Starts an action without an update of its own: takes the position of the character and its length limit.
void begin_only_action_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

}  // namespace title
