// A panel with a picture and a text that scripts open and the player closes.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

namespace CaptionPageStates {
enum CaptionPageState : s16 {
    requested = 0,
    showing = 1,
    closing = 2,
    closed = 3,
};
}  // namespace CaptionPageStates
using CaptionPageStates::CaptionPageState;

/// Makes the panel's picture known to the resource cache at level set-up.
void caption_panel_create();

/// Gives the panel's picture back at level tear-down.
void caption_panel_release();

/// Stores the level's state when the panel opens, then waits for the confirm button and closes the panel.
void caption_panel_update();

/// Draws the panel with the text of its page once its picture is loaded.
inline constexpr Original<void()> caption_panel_draw{0x0002FC50};

/// Returns true once when the script's caption panel has finished, and starts it over.
bool caption_panel_take_finished();

/// Opens the script's caption panel at a page from 0 to 6; higher pages do nothing.
void caption_panel_open(s16 page);

inline constexpr Ptr<CaptionPageState> caption_page_state{0x32E614};
inline constexpr Ptr<Ptr<ResourceRecord>> caption_page_picture{0x32E61C};

inline constexpr Text notice_picture_name{0x1FD034, "notice.tga"};  // behind the caption panel and the notice page

}  // namespace title
