// Marks the edge of the screen that some televisions do not show, for developers.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Marks the edge of the screen, which some televisions do not show.
void safe_area_draw();

}  // namespace title
