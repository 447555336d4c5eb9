// Places the current level on the map page.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/game_state.h"

namespace title {

inline constexpr Ptr<CollectiblePicture> map_pictures{0x2119C8};  // 43 entries; ended by a null name
inline constexpr Ptr<f32> map_left{0x3308E4};                     // world x at the left edge of the map
inline constexpr Ptr<f32> map_right{0x3308E8};                    // world x at the right edge of the map
inline constexpr Ptr<f32> map_offset_z{0x3308EC};                 // added to the world z

/// Chooses the map picture of a level and where the level lies on it, and asks for the map page's pictures.
inline constexpr Original<void(Level level)> map_placement_prepare{0x00034430};

}  // namespace title
