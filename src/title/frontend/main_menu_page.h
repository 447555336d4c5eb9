// The main menu with its four choices.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the main menu's picture, its four rows and the hint.
inline constexpr Original<void()> main_menu_page_draw{0x0001C380};

/// Moves through the four main menu rows and runs the confirmed one.
inline constexpr Original<void()> main_menu_page_input{0x0001F200};

}  // namespace title
