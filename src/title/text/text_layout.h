// Breaks texts into lines, aligns, draws and measures them.
#pragma once

#include "guest/format.h"
#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Copies the next line of a text into a buffer of text_line_size, writes its width and returns the rest of the text,
/// or null at its end.
Ptr<char> text_layout_split_line(Ptr<char> text, Ptr<char> line, f32& width);
inline constexpr u32 text_line_size = 1024;

/// Limits what is drawn to the text window for the length of a scope.
class TextWindow {
  public:
    TextWindow();
    ~TextWindow();
    TextWindow(const TextWindow&) = delete;
    TextWindow& operator=(const TextWindow&) = delete;

  private:
    u32 x_ = 0, y_ = 0, width_ = 0, height_ = 0;
};

/// Draws a text of several lines with shadow and alignment; the first lines can be left out.
void text_layout_draw(u32 skip_lines, Ptr<char> text);

/// Formats a text like printf and draws it: text_layout_draw_formatted(format, {level, name}).
void text_layout_draw_formatted(Ptr<char> format, FormatValues values = {});
void text_layout_draw_formatted_unhooked(Ptr<char> format, FormatValues values);

/// Return the width of a formatted text's widest line, and the height of its lines.
f64 text_layout_measure_width(Ptr<char> format, FormatValues values = {});
f64 text_layout_measure_height(Ptr<char> format, FormatValues values = {});

inline constexpr Text number_format{0x1FAA08, "%d"};  // one whole number
inline constexpr Text text_format{0x1FB560, "%s"};    // one text

}  // namespace title
