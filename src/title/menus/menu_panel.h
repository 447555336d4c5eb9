// Draws the dark panel behind the menus of a level.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> menu_panel_is_on{0x356934};

/// Clears the menu-panel flag.
inline constexpr Original<void()> menu_panel_reset{0x00145E50};

/// Does nothing.
inline constexpr Original<void()> menu_panel_do_nothing{0x00145E60};

/// Notes whether a menu state is on and draws the dark panel behind the menu.
inline constexpr Original<void()> menu_panel_draw{0x00145E70};

/// Clears the menu-panel flag.
inline constexpr Original<void()> menu_panel_clear{0x00145EA0};

/// Draws the black rectangle that belongs to game state 3, 4 or 5.
inline constexpr Original<void()> menu_panel_draw_rectangle{0x00145EB0};

/// Stores the menu-panel flag.
inline constexpr Original<void(bool on)> menu_panel_set{0x001460E0};

}  // namespace title
