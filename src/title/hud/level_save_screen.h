// Lets the player save the game from the pause menu inside a level.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Loads the screen's picture at level set-up.
inline constexpr Original<void()> level_save_screen_load{0x000464A0};

/// Releases the screen's picture at level tear-down.
inline constexpr Original<void()> level_save_screen_release{0x00046530};

/// Draws a prompt with up to three answers, the chosen one highlighted.
inline constexpr Original<void(Ptr<char> title, Ptr<char> option_0, Ptr<char> option_1, Ptr<char> option_2)>
    level_save_screen_draw_choices{0x00046550};

/// Opens the save screen over the running level.
inline constexpr Original<void()> level_save_screen_open{0x00046580};

/// Returns true once when the screen's state word is 18 and clears the word.
inline constexpr Original<bool()> level_save_screen_finished{0x000465C0};

/// Reads the pad, steps the save manager and passes on the player's answers.
inline constexpr Original<void()> level_save_screen_input_step{0x000465E0};

/// Draws the picture, the texts and the prompt that fit the save manager's state.
inline constexpr Original<void()> level_save_screen_draw_step{0x00046D30};

/// Runs the input step for the level frame.
inline constexpr Original<void()> level_save_screen_update{0x00047D90};

/// Runs the draw step for the level frame.
inline constexpr Original<void()> level_save_screen_draw{0x00047DA0};

/// A character routine that opens the save screen; not explained yet.
inline constexpr Original<void()> character_open_save_screen{0x000A5470};

}  // namespace title
