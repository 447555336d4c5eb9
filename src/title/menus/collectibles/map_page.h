// Draws the map of the current level with the place of the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<f32> map_hero_x{0x330884};  // nobody reads it
inline constexpr Ptr<f32> map_hero_z{0x330888};  // nobody reads it

inline constexpr Ptr<const f32> map_hero_scale_z{0x2018A0};
inline constexpr Ptr<const f32> map_hero_origin_z{0x2018A4};  // taken off the hero's z for map_hero_z
inline constexpr Ptr<const f32> map_hero_scale_x{0x2018A8};
inline constexpr Ptr<const f32> map_hero_origin_x{0x2018AC};  // taken off the hero's x for map_hero_x

inline constexpr Ptr<char> map_heading_key{0x2012B4};

/// Draws the map pictures of the level and the marker at the place of the hero.
void map_page_draw();

/// Changes the page, otherwise notes the place of the hero.
void map_page_update();

}  // namespace title
