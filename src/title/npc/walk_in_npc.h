// A character who walks in, glides to his place and then plays idle animations for ever.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Builds the class record of the walk-in character (class 5) and notes the place it walks to.
inline constexpr Original<void(Ptr<ActorRecord> character)> walk_in_npc_create{0x00079220};

/// Lets the character walk in, glide to its place and then play idle animations for ever.
inline constexpr Original<void(Ptr<ActorRecord> character)> walk_in_npc_update{0x000792F0};

/// Releases the models and the walker of a walk-in character and frees its record.
inline constexpr Original<void(Ptr<ActorRecord> character)> walk_in_npc_release{0x00079610};

}  // namespace title
