// Page on which the player picks the language from those that the console's region and setting allow.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Fills the list with the languages of this region, selects the current one and fetches the pictures.
inline constexpr Original<void()> language_choice_page_prepare{0x0001ECF0};

/// Prepares the page for the player, who can go back to the language of the options.
void language_choice_page_open();

/// Gives the pictures back and makes the chosen language current.
void language_choice_page_close();

/// Moves through the language list, takes the chosen language or goes back.
void language_choice_page_input();

/// Draws the language list with the picture of the current entry.
inline constexpr Original<void()> language_choice_page_draw{0x00020E00};

inline constexpr Ptr<s32> language_row{0x322DCC};  // index in offered_languages

/// Language of the options when the language page was opened.
inline constexpr Ptr<u32> previous_language{0x325340};

inline constexpr Ptr<s32> offered_language_count{0x3253A0};
inline constexpr Ptr<s32> pending_language{0x3253A8};  // chosen, but not loaded yet; -1: none

}  // namespace title
