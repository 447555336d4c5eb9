// Lets a character watch the space in front of it and react to the hero and to hits.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts the watching action and works out its watch angle and the speed of its node turn.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> watch_and_react_enter{0x000ADE50};

/// Runs a character that idles, reacts to the hero in front of it, to hits, and to its defeat.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> watch_and_react_update{
    0x000ADF40};

}  // namespace title
