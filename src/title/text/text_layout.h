// Breaks texts into lines, aligns, draws and measures them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Copies the next line of a text, writes its width and returns the rest of the text, or 0 at its end.
inline constexpr Original<Ptr<char>(Ptr<char> text, Ptr<char> line, f32& width)> text_layout_split_line{0x00168F00};

/// Draws a text of several lines with shadow and alignment; the first lines can be left out.
inline constexpr Original<void(u32 skip_lines, Ptr<char> text)> text_layout_draw{0x00169630};

/// Formats a text like printf and draws it.
/// The values that the text's conversions ask for follow.
inline constexpr Original<void(Ptr<char> format)> text_layout_draw_formatted{0x00169A40};

/// Returns the width of a formatted text's widest line.
/// The values that the text's conversions ask for follow.
inline constexpr Original<f64(Ptr<char> format)> text_layout_measure_width{0x00169A90};

/// Returns the height of a formatted text.
/// The values that the text's conversions ask for follow.
inline constexpr Original<f64(Ptr<char> format)> text_layout_measure_height{0x00169B20};

}  // namespace title
