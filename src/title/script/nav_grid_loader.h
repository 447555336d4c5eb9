// Reads the navigation grids of a level from their file.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Reads a grid file and appends its grids to the level being set up.
inline constexpr Original<void(Ptr<char> name)> nav_grid_load_file{0x00053590};

}  // namespace title
