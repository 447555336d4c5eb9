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
    u8 unknown_9602[8];      // what stands above comes from the font's file
    u16 texture_width;       // texels
    u16 texture_height;      // texels
    Ptr<ResourceRecord> texture_file;
    Ptr<TextureRecord> texture;  // data of texture_file
};
static_assert(sizeof(FontRecord) == 9624);

/// Takes each glyph instead of its being drawn, with its texture coordinates from left to right and from top to
/// bottom. Codes above 255 come as spaces. Null: glyphs are drawn.
inline constexpr Ptr<Callback<void(u32 code, const Vec2& top_left, const Vec2& bottom_right, u32 colour,
                                   const Vec2& u_range, const Vec2& v_range)>>
    glyph_hook{0x36CC0C};

/// Draws one line of text into the open batch and moves the pen to its end.
void text_font_draw_line(Ptr<char> line);

/// Adds a glyph to the open batch, with its texture coordinates from left to right and from top to bottom.
void text_font_draw_glyph(const Vec2& top_left, const Vec2& bottom_right, u32 colour, const Vec2& u_range,
                          const Vec2& v_range);

/// Loads a font's texture and glyph table; null when one of them is missing or damaged.
Ptr<FontRecord> text_font_load(Ptr<char> name);

/// Releases a font and its texture.
void text_font_release(Ptr<FontRecord> font);

/// What stands for one glyph in a text: the character that is its code, or three that begin with 1 and reach the codes
/// of other languages.
struct TextCharacter {
    u32 code;
    u32 length;  // bytes in the text; 0 at its end
};

/// Reads the next character of a text, in upper case when texts are drawn so.
TextCharacter text_font_read_character(const char* text);

/// A glyph of the current font; it measures 0 when the font has none for the code.
FontGlyph text_font_get_glyph(u32 code);

}  // namespace title
