// Gallery page that shows numbered pictures one at a time.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<s32> gallery_index{0x322D4C};  // -1: no picture is loaded yet
inline constexpr Ptr<FrontendPicture> gallery_picture{0x324688};

inline constexpr Ptr<const s32> last_gallery_picture{0x21103C};

inline constexpr Ptr<char> gallery_picture_format{0x1FB53C};
inline constexpr Ptr<char> gallery_caption_key{0x2111E0};

/// Draws the frame pieces and the caption around the gallery picture.
inline constexpr Original<void()> picture_gallery_page_draw_frame{0x0001CD10};

/// Releases the shown picture and starts loading the one with that number.
inline constexpr Original<void(s32 index)> picture_gallery_page_load{0x0001D040};

/// Steps to the next or previous picture or goes back to the bonus page.
inline constexpr Original<void()> picture_gallery_page_input{0x0001FD60};

/// Draws the current gallery picture with its frame.
inline constexpr Original<void()> picture_gallery_page_draw{0x00020D60};

}  // namespace title
