// The texts, font and pictures that a level needs from its start.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Hide the rooms next to the current one for a part of the frame, and show them again.
inline constexpr Original<void()> neighbour_rooms_hide{0x00140670};
inline constexpr Original<void()> neighbour_rooms_show{0x001407C0};

/// Loads the texts, the screen-mode pictures once and the pictures that belong to the level's number.
inline constexpr Original<void()> level_resources_load{0x00140850};

inline constexpr Ptr<Ptr<StringTable>> level_texts{0x35670C};  // loaded once
inline constexpr Ptr<Ptr<FontRecord>> level_font{0x356BB8};    // released with the level

}  // namespace title
