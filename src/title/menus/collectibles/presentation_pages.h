// Draws the texts, pictures and arrows of the grid, marked and item detail presentations.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/text/text_state.h"

namespace title {

// ---- What pages share ----

/// Sets how and where the next texts of a page stand. The scale is that of the screen's language times a factor.
struct PageText {
    u32 alignment = TextAlignment::centred;
    f64 scale = 1;
    Vec4 colour{0, 0, 0, 1};
    f32 left = 0, width = 640;  // of the window that breaks their lines

    void set() const;
};

/// Draw a text at the pen's new place, the second one with pictures of buttons. Null draws nothing. A percent sign may
/// stand in it twice.
void page_text_draw(Ptr<char> text, f32 x, f32 y);
void page_notice_draw(Ptr<char> text, f32 x, f32 y);

/// Draws the text of a key with a number behind it.
void page_numbered_text_draw(Ptr<char> key, s32 number, f32 x, f32 y);

/// Draws the scene of the presentation, which lies behind its page.
void page_draw_scene();

/// Draws the arrows and buttons that turn the page, as far as there are more pages.
void page_draw_arrows(bool back, bool forward, f32 drop = 0);

// ---- The pages ----

/// Draws the caption line of the presentation pages, centred on a position.
void presentation_page_draw_caption(f32 x, f32 y);

/// Draws the caption line of the screen's other pages, centred on a position.
void presentation_page_draw_screen_caption(f32 x, f32 y);

/// Draws the marked presentation: picture, name and description of one of thirteen entries.
void presentation_page_draw_marked();

/// Draws the item detail presentation with its three texts.
void presentation_page_draw_item_detail();

/// Draws the grid presentation: picture and texts of one of three or six entries.
void presentation_page_draw_grid();

inline constexpr Text page_key{0x201124, "page"};  // stands before the number of a page

}  // namespace title
