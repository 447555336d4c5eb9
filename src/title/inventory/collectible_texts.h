// Holds the names and descriptions of everything the player can collect.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Looks up the names and descriptions of all items, spells, cards and other collectibles once and keeps them in
/// tables.
inline constexpr Original<void()> collectible_texts_load{0x00031C60};

}  // namespace title
