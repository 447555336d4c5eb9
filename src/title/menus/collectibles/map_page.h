// Draws the map of the current level with the place of the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the map pictures of the level and the marker at the place of the hero.
void map_page_draw();

/// Changes the page, otherwise notes the place of the hero.
void map_page_update();

}  // namespace title
