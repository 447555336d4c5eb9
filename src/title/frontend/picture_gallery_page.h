// Gallery page that shows numbered pictures one at a time.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the frame pieces and the caption around the gallery picture.
inline constexpr Original<void()> picture_gallery_page_draw_frame{0x0001CD10};

/// Releases the shown picture and starts loading the one with that number.
inline constexpr Original<void(s32 index)> picture_gallery_page_load{0x0001D040};

/// Steps to the next or previous picture or goes back to the bonus page.
inline constexpr Original<void()> picture_gallery_page_input{0x0001FD60};

/// Draws the current gallery picture with its frame.
inline constexpr Original<void()> picture_gallery_page_draw{0x00020D60};

}  // namespace title
