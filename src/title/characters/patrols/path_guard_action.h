// An action in which a character guards a path, chases the hero and returns to his path.
#pragma once

#include "guest/guest.h"
#include "title/characters/path_walk_steps.h"
#include "title/records.h"

namespace title {

/// ActionRecord data of a character that guards its path. More may follow.
struct PathGuardData : PathWalkData {};

/// Begins the action at the path point nearest to the character.
void path_guard_action_enter(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Runs the action for one frame: the character walks its path, chases the hero, and returns to the path.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> path_guard_action_update{
    0x000B4BA0};

}  // namespace title
