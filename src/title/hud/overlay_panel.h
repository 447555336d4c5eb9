// Draws a panel with one line of text over the picture while its switch is set.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> overlay_panel_is_on{0x34FA38};  // nothing in the title sets it

inline constexpr f32 screen_width = 640.0f;
inline constexpr Ptr<const f32> overlay_panel_right{0x20B014};   // coordinate of a shape; which one is not known
inline constexpr Ptr<const f32> overlay_panel_bottom{0x20B018};  // coordinate of a shape; which one is not known

inline constexpr Ptr<char> overlay_panel_text{0x20B000};

/// Draws a panel of four shapes and one line of text while its switch word is set.
inline constexpr Original<void()> overlay_panel_draw{0x000F1870};

}  // namespace title
