// Lets keyboard, mouse and pads operate the menus over the picture. Each alone is enough.
#pragma once

#include "platform/input_event.h"

namespace app {

/// To be called once, when the menus are there.
void ConnectMenus();

/// Notes the cursor, the wheel and short taps, on the window's thread.
void NoteMenuEvent(const platform::InputEvent& event);

/// Tells the menus what the player does, at the begin of a frame. What was held down when the menu opened, or pressed
/// for a key binding, does nothing until it is released.
void FeedMenus(bool has_opened);

/// Whether no key and no button is held down.
bool InputIsQuiet();

enum class MenuMove { left, right, up, down, previous_page, next_page, confirm, back };

/// Whether the player asks for it in this frame; the first four repeat while they are held.
bool MenuAsks(MenuMove move);

}  // namespace app
