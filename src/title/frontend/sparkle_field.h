// The sparkles that drift behind the page of saved games.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the 160 sparkles.
inline constexpr Original<void()> sparkle_field_draw{0x0001D420};

/// Moves every sparkle one step and brings those that left the screen back in.
inline constexpr Original<void()> sparkle_field_update{0x0001D500};

/// Scatters the sparkles at random over the screen.
inline constexpr Original<void()> sparkle_field_reset{0x000212C0};

}  // namespace title
