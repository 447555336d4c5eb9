// Draws the dark panel behind the menus of a level.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the dark panel while a menu is open, and notes whether one is.
void menu_panel_draw();

/// Draws the black rectangle that belongs to the present game state.
void menu_panel_draw_rectangle();

void menu_panel_set(bool on);

// What the game calls through its tables of functions.

void menu_panel_reset();
void menu_panel_clear();
void menu_panel_do_nothing();

inline constexpr Ptr<u32> menu_panel_is_on{0x356934};

}  // namespace title
