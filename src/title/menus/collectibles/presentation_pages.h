// Draws the texts, pictures and arrows of the grid, marked and item detail presentations.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<const f32> next_arrow_right{0x1FB528};  // also the tick at which a staged effect stops
inline constexpr Ptr<const f32> previous_arrow_x{0x1FB538};  // right of it lies the button
inline constexpr Ptr<const f32> next_arrow_left{0x201118};

/// 6 entries; entry of entry_names for each page of the grid presentation.
inline constexpr Ptr<const u32> grid_entry_names{0x211940};

inline constexpr Ptr<char> presentation_caption_key{0x200FF8};
inline constexpr Ptr<char> screen_caption_key{0x201008};
inline constexpr Ptr<char> page_key{0x201124};  // stands before the number of a page
inline constexpr Ptr<char> marked_heading_key{0x201154};
inline constexpr Ptr<char> item_detail_right_key{0x201170};
inline constexpr Ptr<char> item_detail_left_key{0x20119C};
inline constexpr Ptr<char> item_detail_heading_key{0x2011C8};
inline constexpr Ptr<char> grid_heading_key{0x2011E4};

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
