// Lets a group member wander about and run away from the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// ActionRecord data of a character that wanders, pauses and runs from the hero. More may follow.
struct WanderFleeData {
    b8 is_wandering;  // a flight clears it; without it a pause follows the walk
};
static_assert(offsetof(WanderFleeData, is_wandering) == 0);

/// Begins the action and finds the place of the character in its group.
void wander_flee_action_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Runs the action for one frame: the character wanders, pauses and runs from the hero.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> wander_flee_action_update{
    0x000B2840};

}  // namespace title
