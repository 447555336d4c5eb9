// Places the current level on the map page.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/game_state.h"

namespace title {

/// Chooses the map picture of a level and where the level lies on it, and asks for the map page's pictures.
inline constexpr Original<void(Level level)> map_placement_prepare{0x00034430};

inline constexpr Array<CollectiblePicture, 43> map_pictures{0x2119C8};  // ended by a null name

}  // namespace title
