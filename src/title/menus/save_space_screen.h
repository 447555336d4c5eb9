// Checks before play whether a saved game fits on the disk and lets the player make room.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws a message with its answers and highlights the selected one.
void save_space_screen_draw_panel(Ptr<char> title, Ptr<char> option_0, Ptr<char> option_1, Ptr<char> option_2);

/// Loads the background picture of the screen.
void save_space_screen_load();

/// Reads the pad and carries out one step of the screen: question, space check, deletion or leaving.
void save_space_screen_update();

/// Draws the message of the current state.
void save_space_screen_draw();

/// Runs the screen in a frame loop of its own until the player leaves it.
void save_space_screen_run();

inline constexpr Ptr<Ptr<ResourceRecord>> save_space_picture{0x3317B8};

}  // namespace title
