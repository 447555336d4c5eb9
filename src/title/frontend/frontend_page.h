// Reads the player's input for the current menu page, draws it and fades from page to page.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Clears the animated row colours of all pages at a page change.
inline constexpr Original<void()> frontend_page_reset_rows{0x0001D170};

/// Plays a menu sound from its start: 0 confirm, 1 move, 2 back, 3 level test.
inline constexpr Original<void(u32 sound)> frontend_page_play_sound{0x0001D3F0};

/// Advances time, fades and page changes, reads the pad's directions and runs the current page's input.
inline constexpr Original<void()> frontend_page_input{0x000234B0};

/// Draws the current page and the fade over it, inside a render frame of its own when asked.
inline constexpr Original<void(bool open_frame)> frontend_page_draw{0x000239E0};

}  // namespace title
