// Lets keyboard, mouse and pads operate the menus over the picture. Each alone is enough.
#pragma once

#include "platform/input_event.h"

namespace app {

/// Notes the cursor, the wheel and short taps, on the window's thread.
void note_menu_event(const platform::InputEvent& event);

/// Tells the menus what the player does, at the begin of a frame. What was held down when the menu opened, or pressed
/// for a key binding, does nothing until it is released. `obeys_tools`: what a tool presses in the game counts, too.
void feed_menus(bool has_opened, bool obeys_tools);

/// What is held down that can close a menu: a bit for each such key and, `with_pads`, each such button.
u32 held_closing_inputs(bool with_pads);

/// Whether the player has used the mouse since the menu opened or leave_mouse was called. Else it is nowhere for the
/// menus, whatever comes to lie under it.
bool mouse_leads();

/// To be called when keys or pad lead somewhere.
void leave_mouse();

enum class MenuMove { left, right, up, down, previous_page, next_page, confirm, back };

/// Whether the player asks for it in this frame; the first four repeat while they are held.
bool player_asks(MenuMove move);
/// The same without that.
bool player_presses(MenuMove move);

/// What the game was given last of the first pad: while a menu is open over it, only what tools press. The controller
/// library puts its function here.
inline void (*read_game_pad)(u16& buttons, u8& a, u8& b) = [](u16& buttons, u8& a, u8& b) { buttons = a = b = 0; };

}  // namespace app
