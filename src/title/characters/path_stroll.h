// Lets a character stroll along a path, pause, and stop to look at the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts the strolling action at its joining state.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> path_stroll_enter{0x000ABB30};

/// Lets a character join its path, stroll along it with pauses and idle animations, and stop when it sees the hero.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> path_stroll_update{0x000ABB60};

}  // namespace title
