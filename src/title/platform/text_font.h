// Loads bitmap fonts and draws one line of text with them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws one line of text into the open batch and moves the pen to its end.
inline constexpr Original<void(Ptr<char> line)> text_font_draw_line{0x001690A0};

/// Loads a font's texture and glyph table; returns 0 when the glyph file is missing.
inline constexpr Original<Ptr<FontRecord>(Ptr<char> name)> text_font_load{0x00169BD0};

/// Releases a font and its texture.
inline constexpr Original<void(Ptr<FontRecord> font)> text_font_release{0x00169DD0};

}  // namespace title
