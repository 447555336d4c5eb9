// The pause menu in a level: resume, save, options, sound levels and quit.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Loads the pause menu's pictures and sounds at level set-up.
inline constexpr Original<void()> pause_menu_load{0x00030100};

/// Frees the pause menu's pictures and sounds at level tear-down.
inline constexpr Original<void()> pause_menu_release{0x00030210};

/// Sets the animated colours of all rows to 0.
inline constexpr Original<void()> pause_menu_reset_colours{0x00030260};

/// Returns true once when the menu has closed, so that the level frame resumes the game.
inline constexpr Original<bool()> pause_menu_take_finished{0x000304F0};

/// Draws the button picture below the row list.
inline constexpr Original<void()> pause_menu_draw_hint_panel{0x00030510};

/// Plays a pause menu sound: 0 move, 1 confirm, 2 close.
inline constexpr Original<void(u32 sound)> pause_menu_play_sound{0x000306C0};

/// Gives the menu's two pictures back to the resource loader when the game resumes.
inline constexpr Original<void()> pause_menu_drop_pictures{0x000306F0};

/// Resets the menu and asks for its pictures when the game is paused.
inline constexpr Original<void()> pause_menu_open{0x00030710};

/// Reads the pad and runs the pause menu for one frame.
inline constexpr Original<void()> pause_menu_update{0x000307F0};

/// Draws the current page of the pause menu.
inline constexpr Original<void()> pause_menu_draw{0x00030F00};

}  // namespace title
