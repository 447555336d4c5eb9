// A class of characters that are tied to a named walk grid.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Creates the block of a character class that is tied to a named walk grid and carries one model of its own.
inline constexpr Original<void(Ptr<ActorRecord> character)> linked_grid_character_create{0x000B72F0};

/// Releases both models and the block of a character class that is tied to a named walk grid.
inline constexpr Original<void(Ptr<ActorRecord> character)> linked_grid_character_release{0x000B79C0};

}  // namespace title
