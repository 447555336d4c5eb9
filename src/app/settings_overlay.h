// The menus that the program draws over the game's picture: the settings on F10, the start page before the game begins,
// the travel window, and small labels.
//
//   const std::scoped_lock guard(app::ui_lock());
//   if (ImDrawData* const shapes = app::draw_ui(width, height)) { ... }  // in each frame, for who draws them
#pragma once

#include <string>

#include "platform/input_event.h"

struct ImDrawData;

namespace app {

/// To be called once there is somebody who draws the menus. Without it they never open.
void init_ui();

/// Makes the next frame for a window of this size; null when there is nothing to see. The shapes last until the next
/// call.
ImDrawData* draw_ui(u32 width, u32 height);

/// Sees each event of the game window, on its thread; true: it is not for the game.
bool ui_takes_event(const platform::InputEvent& event);

/// Whether the mouse cursor is to be seen.
bool ui_shows_cursor();

/// Opens or closes the settings.
void toggle_menu();

/// Shows a sentence over the game's picture for a while, in place of the last one, or below it if nobody has seen that
/// yet. An empty one takes the last away. Any thread may ask.
void show_notice(std::string text);

/// Opens the start page, if menus can be drawn. It closes when the player starts the game.
void open_start_page();

/// Opens or closes the travel window.
void toggle_travel();

}  // namespace app
