// Gallery page that shows numbered pictures one at a time.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the frame pieces and the caption around the gallery picture.
inline constexpr Original<void()> picture_gallery_page_draw_frame{0x0001CD10};

/// Releases the shown picture and loads the one with that number.
void picture_gallery_page_load(s32 index);

/// Steps to the next or previous picture or goes back to the bonus page.
void picture_gallery_page_input();

/// Draws the current gallery picture with its frame.
void picture_gallery_page_draw();

inline constexpr Ptr<s32> gallery_index{0x322D4C};  // -1: no picture is loaded yet
inline constexpr Ptr<FrontendPicture> gallery_picture{0x324688};

}  // namespace title
