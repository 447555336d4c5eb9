// Loads bitmap fonts and draws one line of text with them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Place and size of a glyph in its font's texture.
struct FontGlyph {
    u16 width;   // texels, and how far the pen moves on
    u16 height;  // texels
    u16 left;    // in the texture
    u16 top;     // in the texture
};
static_assert(sizeof(FontGlyph) == 8);

/// Bitmap font with its texture and glyph table.
struct FontRecord {
    u8 unknown_0;
    u8 line_height;          // texels
    FontGlyph glyphs[1200];  // by code
    u8 unknown_9602[8];
    u16 texture_width;   // texels
    u16 texture_height;  // texels
    Ptr<ResourceRecord> texture_file;
    Ptr<TextureRecord> texture;  // data of texture_file
};
static_assert(sizeof(FontRecord) == 9624);

/// Takes each glyph instead of its being drawn; the last two are texture coordinates; may be null.
inline constexpr Ptr<Callback<void(u32 code, Ptr<Vec2> top_left, Ptr<Vec2> bottom_right, u32 colour,
                                   Ptr<Vec2> left_and_right, Ptr<Vec2> top_and_bottom)>>
    glyph_hook{0x36CC0C};

inline constexpr Ptr<char> font_glyph_format{0x20F488};    // takes the font's name
inline constexpr Ptr<char> font_texture_format{0x20F490};  // takes the font's name

/// Draws one line of text into the open batch and moves the pen to its end.
inline constexpr Original<void(Ptr<char> line)> text_font_draw_line{0x001690A0};

/// Loads a font's texture and glyph table; returns 0 when the glyph file is missing.
inline constexpr Original<Ptr<FontRecord>(Ptr<char> name)> text_font_load{0x00169BD0};

/// Releases a font and its texture.
inline constexpr Original<void(Ptr<FontRecord> font)> text_font_release{0x00169DD0};

}  // namespace title
