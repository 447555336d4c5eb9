// Draws the map of the current level with the place of the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the map pictures of the level and the marker at the place of the hero.
inline constexpr Original<void()> map_page_draw{0x00040090};

/// Changes the page, otherwise notes the place of the hero.
inline constexpr Original<void()> map_page_update{0x00045940};

}  // namespace title
