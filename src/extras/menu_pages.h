// The program's own pages inside the game's menus: settings, button mapping, and travel in a multiworld.
#pragma once

#include <string>

#include "guest/guest.h"
#include "title/text/text_state.h"

namespace extras {

/// The menu of the game in which a page is open.
enum class MenuContext { none, main_menu, pause_menu };

MenuContext menu_pages_context();

void menu_pages_open_settings(MenuContext context);
void menu_pages_open_travel();
void menu_pages_close();

/// Let the open page obey the pad, and draw it. Both run once a frame.
void menu_pages_input();
void menu_pages_draw();

/// The pad input that leads back from the menu that the game shows, or app::PadNone while it shows none.
u32 menu_find_back_input();

/// The pad input that confirms there.
u32 menu_find_confirm_input();

/// What it asks for besides: a bit for each pad input.
u32 menu_find_extra_inputs();

/// Whether its choices stand side by side.
bool menu_lies_across();

/// Draws a text as it stands at a place, whatever changes the game's own texts. What is too wide is squeezed.
void menu_text_draw(const std::string& text, f32 x, f32 y, const Vec4& colour, f32 scale,
                    title::TextAlignment alignment = title::TextAlignment::centred);

/// Opens the travel page as soon as the pause menu shows its rows.
void menu_pages_open_travel_soon();

}  // namespace extras
