// Runs a floating character that roams, chases the hero and hurts on contact.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Starts the floating patrol at its present height and finds its place in the group.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> bobbing_chaser_enter{0x000B1A70};

/// Runs a floating character that roams, bobs up and down, chases the hero and hurts the hero on contact.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)> bobbing_chaser_update{0x000B1B20};

}  // namespace title
