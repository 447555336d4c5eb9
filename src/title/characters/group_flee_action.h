// Runs shy group members that run away from the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts the shy group action: takes the position of the character and finds its place in the group.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> group_flee_action_enter{
    0x000AEA80};

/// Runs a group member that idles until the hero comes near and then runs away over the walk grid.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> group_flee_action_update{
    0x000AEB50};

}  // namespace title
