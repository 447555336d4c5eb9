// A character who reacts when certain effects of the hero are near and in sight.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Builds the class record of the spell-reactive character (class 6) with its walker.
inline constexpr Original<void(Ptr<ActorRecord> character)> spell_reactive_npc_create{0x00079900};

/// Runs the character's action, and a reaction while one of two hero effects is near and in sight.
inline constexpr Original<void(Ptr<ActorRecord> character)> spell_reactive_npc_update{0x00079990};

/// Releases the models and the walker of a spell-reactive character and frees its record.
inline constexpr Original<void(Ptr<ActorRecord> character)> spell_reactive_npc_release{0x00079BC0};

}  // namespace title
