// Holds the settings every text is drawn with: font, position, window, scale, alignment, colour and shadow.
#pragma once

#include "guest/guest.h"
#include "title/drawing/material_block.h"
#include "title/records.h"

namespace title {

namespace TextAlignments {
/// Where a text lies at its pen.
enum TextAlignment : u32 { left = 0, below = 0, centred = 1, right = 2, above = 2 };
}  // namespace TextAlignments
using TextAlignments::TextAlignment;

/// Makes a font current, null for none, and returns its texture.
Ptr<TextureRecord> text_set_font(Ptr<FontRecord> font);

/// Returns the current font.
Ptr<FontRecord> text_get_font();

/// Sets the window that text is placed in, wrapped to and clipped by.
void text_set_window(f32 x, f32 y, f32 width, f32 height);

inline void text_use_whole_screen() {
    text_set_window(0, 0, 640, 480);
}

/// Sets the position of the next text inside the text window.
void text_set_pen(f32 x, f32 y);
void text_set_pen_unhooked(f32 x, f32 y);

/// Sets the text colour and returns it packed.
u32 text_set_colour(f32 red, f32 green, f32 blue, f32 alpha);

/// Sets the text's alignment, word wrap and upper-casing.
void text_set_layout(u32 horizontal, u32 vertical, bool wrap = false, bool upper_case = false);

/// The same for text that goes on in the next line where it meets the edge of the text window.
inline void text_set_wrapped_layout(u32 horizontal, u32 vertical) {
    text_set_layout(horizontal, vertical, true);
}

/// Resets the material block that text is drawn with, for the current font.
void text_reset_material(u32 source_blend = MaterialBlock::by_alpha,
                         u32 destination_blend = MaterialBlock::by_rest_of_alpha);

/// Sets both text scales.
void text_set_scale(f32 scale);

/// Sets the horizontal text scale.
void text_set_scale_x(f32 scale);

/// Sets the vertical text scale.
void text_set_scale_y(f32 scale);

/// Writes the two text scales; either place may be null.
void text_get_scale(f32* x, f32* y);

/// Sets the line spacing factor.
void text_set_line_spacing(f32 factor);

/// Sets the offset of the text's drop shadow; 0, 0 draws none.
void text_set_shadow(f32 x, f32 y);

inline constexpr Ptr<f32> text_scale_x{0x31CDE8};
inline constexpr Ptr<f32> text_scale_y{0x31CDEC};
inline constexpr Ptr<f32> text_line_spacing{0x31CDF0};  // factor of the font's line height
inline constexpr Ptr<f32> text_window_width{0x31CDF4};  // also the width at which lines break
inline constexpr Ptr<f32> text_window_height{0x31CDF8};
inline constexpr Ptr<b8> text_wraps{0x31CDFC};
inline constexpr Ptr<MaterialBlock> text_material{0x36A888};
inline constexpr Ptr<u32> text_colour{0x36A8DC};    // A8R8G8B8
inline constexpr Ptr<f32> text_window_x{0x36CBE4};  // on a screen of 640 x 480
inline constexpr Ptr<f32> text_window_y{0x36CBE8};
inline constexpr Ptr<f32> text_pen_x{0x36CBEC};  // from the left of the text window
inline constexpr Ptr<f32> text_pen_y{0x36CBF0};  // top of the line, from the top of the text window
inline constexpr Ptr<Ptr<FontRecord>> text_font{0x36CBF4};
inline constexpr Ptr<u32> text_alignment{0x36CBF8};           // of each line to the pen
inline constexpr Ptr<u32> text_vertical_alignment{0x36CBFC};  // of the whole text
inline constexpr Ptr<b8> text_is_upper_case{0x36CC00};
inline constexpr Ptr<f32> text_shadow_x{0x36CC04};  // offset of the shadow; none when both are 0
inline constexpr Ptr<f32> text_shadow_y{0x36CC08};

}  // namespace title
