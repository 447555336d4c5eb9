// The menus that the program draws over the game's picture: the settings on F10, the start page before the game begins,
// the travel window, and small labels.
//
//   const std::scoped_lock guard(app::UiLock());
//   if (ImDrawData* const shapes = app::DrawUi(width, height)) { ... }  // in each frame, for who draws them
#pragma once

#include <string>

#include "platform/input_event.h"

struct ImDrawData;

namespace app {

/// To be called once there is somebody who draws the menus. Without it they never open.
void InitUi();

/// Makes the next frame for a window of this size; null when there is nothing to see. The shapes last until the next
/// call.
ImDrawData* DrawUi(u32 width, u32 height);

/// Sees each event of the game window, on its thread; true: it is not for the game.
bool UiTakesEvent(const platform::InputEvent& event);

/// Whether the mouse cursor is to be seen.
bool UiShowsCursor();

/// Opens or closes the settings.
void ToggleMenu();

/// Shows a sentence over the game's picture for a while; an empty one takes the last away. Any thread may ask.
void ShowNotice(std::string text);

/// Opens the start page, if menus can be drawn. It closes when the player starts the game.
void OpenStartMenu();

}  // namespace app

/// Opens or closes the travel window.
void app_TravelToggle();
