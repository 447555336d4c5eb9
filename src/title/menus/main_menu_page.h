// The main menu with its four choices.
#pragma once

#include "guest/guest.h"
#include "guest/unhooked.h"
#include "title/records.h"

namespace title {

/// Draws the main menu's picture, its four rows and the hint.
void main_menu_page_draw();
inline constexpr Unhooked<void()> main_menu_page_draw_unhooked{0x0001C380};

/// Moves through the four main menu rows and runs the confirmed one.
void main_menu_page_input();
inline constexpr Unhooked<void()> main_menu_page_input_unhooked{0x0001F200};

}  // namespace title
