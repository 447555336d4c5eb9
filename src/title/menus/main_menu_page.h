// The main menu with its four choices.
#pragma once

#include "guest/guest.h"
#include "guest/unhooked.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<const f32> main_menu_x_language_2{0x1FB4D0};
inline constexpr Ptr<const f32> chosen_row_scale{0x1FB4D8};
inline constexpr Ptr<const f32> main_menu_row_height{0x1FB4FC};
inline constexpr Ptr<const f32> main_menu_y{0x1FB504};

inline constexpr Ptr<char> menu_hint_key{0x1FB478};      // text below the rows
inline constexpr Ptr<char> replacing_row_key{0x1FB490};  // stands in for a second row that reads like replaced_row_text
inline constexpr Ptr<char> replaced_row_text{0x1FB4A0};
inline constexpr Ptr<char> saved_games_row_key{0x1FB4AC};  // second row of the main menu

/// Draws the main menu's picture, its four rows and the hint.
void main_menu_page_draw();
inline constexpr Unhooked<void()> main_menu_page_draw_unhooked{0x0001C380};

/// Moves through the four main menu rows and runs the confirmed one.
void main_menu_page_input();
inline constexpr Unhooked<void()> main_menu_page_input_unhooked{0x0001F200};

}  // namespace title
