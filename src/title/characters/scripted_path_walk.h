// Lets a character walk ahead of the hero along a path under the control of the level script, and wait where the hero
// falls behind.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts the script-driven walk at its waiting state.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> scripted_path_walk_enter{
    0x000ACC50};

/// Lets a script-driven character set off, walk or run ahead of the hero, wait for the hero and turn to it.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> scripted_path_walk_update{
    0x000ACC90};

}  // namespace title
