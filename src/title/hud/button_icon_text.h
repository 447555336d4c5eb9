// Draws texts with pictures of the controller's buttons inside them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Loads the twelve button pictures of the controller in use.
inline constexpr Original<void()> button_icons_load{0x00050060};

/// Releases the twelve button pictures.
inline constexpr Original<void()> button_icons_release{0x000501B0};

/// Glyph callback: writes one glyph's quad and notes where an icon's gap lies.
inline constexpr Original<void(u32 code, const Vec2& top_left, const Vec2& bottom_right, u32 colour,
                               const Vec2& u_range, const Vec2& v_range)>
    button_icon_text_glyph{0x000501E0};

// followed by the values that the text's conversions ask for
/// Formats a text and draws it with pictures in place of its button tokens.
inline constexpr Original<void(Ptr<char> format)> button_icon_text_draw{0x00050550};

}  // namespace title
