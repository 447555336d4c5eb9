// Page on which the player picks the language from those that the console's region and setting allow.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Fills the list with the languages of this region, selects the current one and fetches the pictures.
inline constexpr Original<void()> language_choice_page_prepare{0x0001ECF0};

/// Moves through the language list, takes the chosen language or goes back.
inline constexpr Original<void()> language_choice_page_input{0x0001F3F0};

/// Draws the language list with the picture of the current entry.
inline constexpr Original<void()> language_choice_page_draw{0x00020E00};

}  // namespace title
