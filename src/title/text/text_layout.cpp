// Lines of text: where they break, and where each one stands.
#include "title/text/text_layout.h"

#include <algorithm>

#include "title/drawing/material_block.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_transform.h"
#include "title/files/file_stream.h"
#include "title/text/text_font.h"
#include "title/text/text_state.h"

namespace title {

// Breaks texts into lines, then draws or measures them. One function cuts a line off and returns
// where the next begins; drawing, vertical alignment and measuring all step through a text with
// it, so they agree on the breaks as long as the shared font, scale and wrapping stay the same.
// Drawing sets the text window, raises the pen for the vertical alignment and goes through the
// lines once for a shadow, if there is one, and once for the text. The pen is left where the last
// line drawn ended.
GUEST_FUNCTION(sub_00168F00, text_layout_split_line);
Ptr<char> text_layout_split_line(Ptr<char> text, Ptr<char> line, f32& width) {
    struct End {
        Ptr<char> rest;
        u32 length;
        f32 width;
    };
    // last_space keeps the state just before the latest space, with its rest already behind it; a
    // null rest means that the line has no space yet.
    End here{text, 0, 0}, last_space{};
    const auto end_line = [&](const End& end) {
        line[end.length] = '\0';
        width = end.width;
        return end.rest;
    };

    for (;;) {
        const char character = *here.rest;
        const TextCharacter next = text_font_read_character(here.rest.get());
        // Null means that the text is used up. After a final '\n' the rest points at the
        // terminating zero instead, so "A\n" gives "A" and then an empty line.
        if (!next.length || character == '\n') {
            here.rest = next.length ? here.rest + 1 : nullptr;
            return end_line(here);
        }
        if (character == '\r') {
            ++here.rest;
            continue;
        }
        // Every line takes at least one glyph, however narrow the window is.
        const u32 glyph_width = text_font_get_glyph(next.code).width;
        const bool is_too_wide = *text_wraps && here.length && here.width + glyph_width > *text_window_width;
        // One byte stays free for the terminating zero, and an escape of three bytes is never
        // split.
        if (is_too_wide || here.length + next.length >= text_line_size) {
            // The space at the break is dropped: if "one two" gets too wide at the "w", the line
            // is "one" and the rest begins at "two". Without a space, the break falls before the
            // current glyph.
            return end_line(last_space.rest ? last_space : here);
        }
        if (character == ' ') {
            last_space = {here.rest + 1, here.length, here.width};
        }
        std::copy_n(here.rest.get(), next.length, &line[here.length]);
        // The code may have been raised to upper case, so it replaces the byte copied. Escapes
        // stay as they are, to be decoded again when the line is drawn.
        if (next.length == 1) {
            line[here.length] = static_cast<char>(next.code);
        }
        here.rest += next.length;
        here.length += next.length;
        here.width += glyph_width * *text_scale_x;
    }
}

namespace {

/// The lines of a text, one after another: for (TextLines line(text); line; line.next()) ...
class TextLines {
  public:
    explicit TextLines(Ptr<char> text) : is_there_(text != nullptr), rest_(text) { next(); }

    explicit operator bool() const { return is_there_; }
    Ptr<char> text() const { return buffer_.ptr().as<char>(); }
    f32 width() const { return width_; }

    // rest_ is null as soon as the last line has been read, so is_there_ follows one step later
    // and that line is still visited. The buffer is reused, so text() holds a line only until the
    // next call.
    void next() {
        is_there_ = rest_ != nullptr;
        if (is_there_) {
            rest_ = text_layout_split_line(rest_, text(), width_);
        }
    }

  private:
    GuestLocal<char[text_line_size]> buffer_;
    bool is_there_;
    Ptr<char> rest_;
    f32 width_ = 0;
};

f64 line_step() {
    const Ptr<FontRecord> font = *text_font;
    return font ? f64{*text_scale_y} * *text_line_spacing * font->line_height : 0;
}

/// How much of a text's size lies before the point that it is aligned to.
f32 share_before(u32 alignment) {
    return alignment == 1 ? 0.5f : alignment == 2 ? 1.0f : 0.0f;
}

/// Draws lines until one would begin below the window.
void draw_lines(const MaterialBlock& material, u32 skip_lines, Ptr<char> text, const Vec2& pen, const Vec2& offset) {
    material_block_apply(material);
    const PrimitiveRun run(PrimitiveKind::screen_triangles);
    *text_pen_y = pen.y + offset.y;
    u32 index = 0;
    for (TextLines line(text); line; line.next()) {
        if (index > 0) {
            *text_pen_y += line_step();
            // The pen counts from the window's top, so its height alone is the limit.
            if (*text_pen_y > *text_window_height) {
                break;
            }
        }
        *text_pen_x = pen.x - line.width() * share_before(*text_alignment) + offset.x;
        // Skipped lines have moved the pen too, so the others keep their places in the whole text.
        if (index++ >= skip_lines) {
            text_font_draw_line(line.text());
        }
    }
}

}  // namespace

TextWindow::TextWindow() {
    // Goes through s32 because C++ does not define the conversion of a negative float to an
    // unsigned type.
    const auto whole = [](Ptr<f32> value) { return static_cast<u32>(static_cast<s32>(*value)); };
    render_get_window(x_, y_, width_, height_);
    render_set_window(whole(text_window_x), whole(text_window_y), whole(text_window_width), whole(text_window_height));
}

TextWindow::~TextWindow() {
    render_set_window(x_, y_, width_, height_);
}

GUEST_FUNCTION(sub_00169630, text_layout_draw);
void text_layout_draw(u32 skip_lines, Ptr<char> text) {
    const TextWindow window;
    // The lines must be counted before any is drawn: three lines with a step of 20 raise the pen
    // by 30 when centred. Skipped lines count as well.
    if (const f32 share = share_before(*text_vertical_alignment); share != 0) {
        u32 line_count = 0;
        for (TextLines line(text); line; line.next()) {
            ++line_count;
        }
        *text_pen_y -= line_count * line_step() * share;
    }
    // draw_lines moves the shared pen, so both passes start from this copy. The shadow goes first,
    // to lie under the text.
    const Vec2 pen{*text_pen_x, *text_pen_y}, shadow_offset{*text_shadow_x, *text_shadow_y};
    if (shadow_offset.x != 0 || shadow_offset.y != 0) {
        // A copy, so the blend modes of the shadow do not reach the text's own material.
        MaterialBlock shadow = *text_material;
        shadow.source_blend = MaterialBlock::not_at_all;
        shadow.destination_blend = MaterialBlock::by_rest_of_alpha;
        draw_lines(shadow, skip_lines, text, pen, shadow_offset);
    }
    draw_lines(*text_material, skip_lines, text, pen, {0, 0});
}

/// What the title's own buffer for formatted texts takes.
static std::string formatted(Ptr<char> format, const FormatValues& values) {
    return format_message(format, values).substr(0, text_line_size - 1);
}

void text_layout_draw_formatted_unhooked(Ptr<char> format, FormatValues values) {
    text_layout_draw(0, GuestText(formatted(format, values)));
}

GUEST_FUNCTION(sub_00169A90, text_layout_measure_width);
f64 text_layout_measure_width(Ptr<char> format, FormatValues values) {
    const GuestText text(formatted(format, values));
    f32 width = 0;
    for (TextLines line(text); line; line.next()) {
        width = std::max(width, line.width());
    }
    return width;
}

GUEST_FUNCTION(sub_00169B20, text_layout_measure_height);
f64 text_layout_measure_height(Ptr<char> format, FormatValues values) {
    const GuestText text(formatted(format, values));
    u32 count = 0;
    bool is_last_empty = false;
    for (TextLines line(text); line; line.next()) {
        ++count;
        is_last_empty = !*line.text();
    }
    // One empty line at the end does not count: "A\n" is one line high, "A\n\n" two, and an empty
    // text 0.
    return (count - is_last_empty) * line_step();
}

}  // namespace title
