// Draws the texts, pictures and arrows of the grid, marked and item detail presentations.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the caption line of the presentation pages, centred on a position.
inline constexpr Original<void(f32 x, f32 y)> presentation_page_draw_caption{0x00037A00};

/// Draws the caption line of the screen's other pages, centred on a position.
inline constexpr Original<void(f32 x, f32 y)> presentation_page_draw_screen_caption{0x00037AC0};

/// Draws the marked presentation: picture, name and description of one of thirteen entries.
inline constexpr Original<void()> presentation_page_draw_marked{0x00039E10};

/// Draws the item detail presentation with its three texts.
inline constexpr Original<void()> presentation_page_draw_item_detail{0x0003A9A0};

/// Draws the grid presentation: picture and texts of one of three or six entries.
inline constexpr Original<void()> presentation_page_draw_grid{0x0003B4E0};

}  // namespace title
