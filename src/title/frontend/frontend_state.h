// Runs the menus outside the levels, from loading their pictures to leaving for a game.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Stores whether play began from a saved game.
inline constexpr Original<void(u8 value)> frontend_state_set_resumed{0x0001C050};

/// Releases the frontend's pictures, sounds, font and string table when the top-level state machine leaves it.
inline constexpr Original<void()> frontend_state_exit{0x0001C060};

/// Movie callback of pages 7 to 10: returns true and ends the movie loop when a confirm button is pressed.
inline constexpr Original<bool()> frontend_state_test_movie_skip{0x0001C330};

/// Returns true when the running game was started from a saved game.
inline constexpr Original<bool()> frontend_state_get_resumed{0x0001C370};

/// Sets the options to their defaults: language word 0, all switches on, all sound levels full.
inline constexpr Original<void()> frontend_state_reset_options{0x0001D120};

/// Loads everything the menu pages need and starts on the first page with a fade-in.
inline constexpr Original<void()> frontend_state_enter{0x00022CD0};

/// Movie callback that runs the menu over the background movie; returns true when the movie must stop.
inline constexpr Original<bool()> frontend_state_step_movie{0x00023BD0};

/// Runs one frame of the frontend: a movie for the movie pages, else input and drawing of the current page.
inline constexpr Original<void()> frontend_state_update{0x00023D50};

}  // namespace title
