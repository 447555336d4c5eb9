// Which menus are open: those of the program itself (the settings overlay, the start page and the travel window), and
// those of the game.
#pragma once

#include <atomic>

#include "app/settings.h"

namespace app {

/// Set by who shows such a menu. Meanwhile the game gets no input.
inline std::atomic<bool> menu_is_open = false;

/// The start page, before the game begins.
inline std::atomic<bool> start_page_is_open = false;

/// While the game shows a menu: the pad input that leads back from it, which Escape presses then. Else PadNone.
inline std::atomic<u32> game_menu_back = PadNone;

/// The pad input that confirms there, which Enter presses.
inline std::atomic<u32> game_menu_confirm = PadA;

/// What that menu asks for besides directions, confirming and going back: a bit for each pad input. Keys bound to these
/// keep their meaning.
inline std::atomic<u32> game_menu_extras = 0;

/// Whether its choices stand side by side. The mouse wheel leads to the left and right then.
inline std::atomic<bool> game_menu_lies_across = false;

}  // namespace app
