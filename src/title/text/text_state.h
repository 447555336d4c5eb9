// Holds the settings every text is drawn with: font, position, window, scale, alignment, colour and shadow.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<f32> text_scale_x{0x31CDE8};
inline constexpr Ptr<f32> text_scale_y{0x31CDEC};
inline constexpr Ptr<f32> text_line_spacing{0x31CDF0};  // factor of the font's line height
inline constexpr Ptr<f32> text_window_width{0x31CDF4};  // also the width at which lines break
inline constexpr Ptr<f32> text_window_height{0x31CDF8};
inline constexpr Ptr<bool> text_wraps{0x31CDFC};
inline constexpr Ptr<MaterialBlock> text_material{0x36A888};
inline constexpr Ptr<u32> text_colour{0x36A8DC};    // A8R8G8B8
inline constexpr Ptr<f32> text_window_x{0x36CBE4};  // on a screen of 640 x 480
inline constexpr Ptr<f32> text_window_y{0x36CBE8};
inline constexpr Ptr<f32> text_pen_x{0x36CBEC};  // from the left of the text window
inline constexpr Ptr<f32> text_pen_y{0x36CBF0};  // top of the line, from the top of the text window
inline constexpr Ptr<Ptr<FontRecord>> text_font{0x36CBF4};
inline constexpr Ptr<u32> text_alignment{0x36CBF8};  // of each line to the pen: 1 centred, 2 right, else left

/// Of the whole text to the pen: 1 centred, 2 above, else below.
inline constexpr Ptr<u32> text_vertical_alignment{0x36CBFC};

inline constexpr Ptr<bool> text_is_upper_case{0x36CC00};
inline constexpr Ptr<f32> text_shadow_x{0x36CC04};  // offset of the shadow; none when both are 0
inline constexpr Ptr<f32> text_shadow_y{0x36CC08};

/// Makes a font current and returns its texture.
inline constexpr Original<Ptr<TextureRecord>(Ptr<FontRecord> font)> text_set_font{0x00168D00};

/// Returns the current font.
inline constexpr Original<Ptr<FontRecord>()> text_get_font{0x00168D20};

/// Sets the window that text is placed in, wrapped to and clipped by.
inline constexpr Original<void(f32 x, f32 y, f32 width, f32 height)> text_set_window{0x00168D30};

/// Sets the position of the next text inside the text window.
inline constexpr Original<void(f32 x, f32 y)> text_set_pen{0x00168D70};

/// Sets the text colour and returns it packed.
inline constexpr Original<u32(f32 red, f32 green, f32 blue, f32 alpha)> text_set_colour{0x00168D90};

/// Sets the text's alignment, word wrap and upper-casing.
inline constexpr Original<void(u32 horizontal, u32 vertical, bool wrap, bool upper_case)> text_set_layout{0x00168DC0};

/// Resets the material block that text is drawn with.
inline constexpr Original<void(u32 source_blend, u32 destination_blend)> text_reset_material{0x00168DF0};

/// Sets both text scales.
inline constexpr Original<void(f32 scale)> text_set_scale{0x00168E60};

/// Sets the horizontal text scale.
inline constexpr Original<void(f32 scale)> text_set_scale_x{0x00168E80};

/// Sets the vertical text scale.
inline constexpr Original<void(f32 scale)> text_set_scale_y{0x00168E90};

/// Writes the two text scales; either place may be null.
inline constexpr Original<void(f32* x, f32* y)> text_get_scale{0x00168EA0};

/// Sets the line spacing factor.
inline constexpr Original<void(f32 factor)> text_set_line_spacing{0x00168ED0};

/// Sets the offset of the text's drop shadow; 0, 0 draws none.
inline constexpr Original<void(f32 x, f32 y)> text_set_shadow{0x00168EE0};

}  // namespace title
