// Runs shy group members that run away from the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts the shy group action: takes the position of the character and finds its place in the group.
void group_flee_action_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Runs a group member that idles until the hero comes near and then runs away over the walk grid.
void group_flee_action_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

}  // namespace title
