// Checks before play whether a saved game fits on the disk and lets the player make room.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws a message with its answers and highlights the selected one.
inline constexpr Original<void(Ptr<char> title, Ptr<char> option_0, Ptr<char> option_1, Ptr<char> option_2)>
    save_space_screen_draw_panel{0x00051120};

/// Loads the background picture of the screen.
inline constexpr Original<void()> save_space_screen_load{0x000511A0};

/// Reads the pad and carries out one step of the screen: question, space check, deletion or leaving.
inline constexpr Original<void()> save_space_screen_update{0x00051240};

/// Draws the message of the current state.
inline constexpr Original<void()> save_space_screen_draw{0x00051C40};

/// Runs the screen in a frame loop of its own until the player leaves it.
inline constexpr Original<void()> save_space_screen_run{0x00051E20};

}  // namespace title
