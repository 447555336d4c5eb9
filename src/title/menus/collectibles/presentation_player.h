// Opens, browses and closes a presentation of the collectibles screen frame by frame.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<s32> awarded_cards{0x3308F4};                // 5 entries; card indices in ascending order
inline constexpr Ptr<s32> awarded_card_position{0x330908};        // in awarded_cards
inline constexpr Ptr<s32> awarded_card_count{0x33090C};           // nobody sets it: take 5
inline constexpr Ptr<bool> card_line_is_spoken{0x33094A};         // first line of the selected card
inline constexpr Ptr<bool> second_card_line_is_spoken{0x330AE4};  // of the selected card

/// Shows the picture of one of the six pages of the grid presentation; other pages do nothing.
inline constexpr Original<void(u16 page)> presentation_player_show_grid_picture{0x00033D60};

/// Gives the grid presentation's picture back and returns to the screen's second page.
inline constexpr Original<void()> presentation_player_end_grid{0x00033DB0};

/// Runs the grid presentation for one frame: opening, page turns by button, closing.
inline constexpr Original<void()> presentation_player_step_grid{0x00033DE0};

/// Shows an entry or page of the running presentation, as a script asks.
inline constexpr Original<void(s32 entry)> presentation_player_show_entry{0x00037B80};

/// Runs the presentation of newly awarded cards for one frame.
inline constexpr Original<void()> presentation_player_step_award{0x000395F0};

/// Runs the marked presentation for one frame: opening, browsing its thirteen entries, closing.
inline constexpr Original<void()> presentation_player_step_marked{0x0003A2F0};

/// Runs the item detail presentation for one frame: opening, waiting for the leave button, closing.
inline constexpr Original<void()> presentation_player_step_item_detail{0x0003AC30};

}  // namespace title
