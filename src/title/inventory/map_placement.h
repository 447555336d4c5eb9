// Places the current level on the map page.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Chooses the map picture of the current level and where the level lies on it, and asks for the map page's pictures.
inline constexpr Original<void()> map_placement_prepare{0x00034430};

}  // namespace title
