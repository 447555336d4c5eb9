// What the menu pages share: the backdrop, their title and rows, and the buttons at their foot.
#pragma once

#include <string>

#include "guest/guest.h"
#include "title/records.h"
#include "title/text/text_state.h"

namespace title {

/// Draws the button that confirms, and what it does, at the foot of a page.
inline constexpr Original<void()> frontend_row_draw_label{0x0001C9C0};

/// Draws the button that leads back at the foot of a page.
inline constexpr Original<void()> frontend_row_draw_value{0x0001CB60};

/// Draws the full-screen backdrop of the frontend pages.
inline constexpr Original<void()> frontend_backdrop_draw{0x0001D340};

// These draw the pages of a title whose own code for them is not there.

/// The text of a key in the player's language.
std::string frontend_text(const char* key);

/// The colour of a row that is not chosen: up to two rows away from it they get darker.
Vec4 frontend_row_colour(s32 distance);

/// Moves a colour towards another one for so many of the console's frames: it brightens quickly and darkens slowly.
void row_colour_approach(Vec4& colour, const Vec4& goal, f64 frames);

/// Lets a row shine and grow while it is chosen, up to a size, and draws it. A page has up to 11.
void frontend_row_draw(const std::string& text, s32 row, s32 chosen_row, f32 x, f32 y, f32 greatest_scale);

/// Draws the backdrop with the page's title, whose text has this key.
void frontend_page_draw_title(const char* key);

/// Draws a text whose left or right end, or middle, is at a place.
void frontend_text_draw(const std::string& text, TextAlignment alignment, f32 x, f32 y);

}  // namespace title
