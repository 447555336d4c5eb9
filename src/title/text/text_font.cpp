// Bitmap fonts: their files, and the glyphs of a line.
#include "title/text/text_font.h"

#include <cstdio>
#include <vector>

#include "guest/format.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/texture_creation.h"
#include "title/drawing/texture_record.h"
#include "title/files/file_stream.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/system/heap.h"
#include "title/text/text_state.h"

namespace title {

// Loads bitmap fonts and turns the characters of a line into textured quads. A font joins a glyph
// table, read straight into the front of its record, with a texture that stays in use until the
// font is released. Drawing decodes the line forwards to find its end, then places the glyphs
// backwards and hands each one to the hook or, without a hook, to the open batch. Font, pen,
// scale, colour and window position are shared state that must be set before a line is drawn.
constexpr u32 glyph_file_size = offsetof(FontRecord, unknown_9602);

/// Reads a font's glyph table, which may end before the last possible glyph; null when the file is missing or cut off
/// within one.
static Ptr<FontRecord> read_glyphs(Ptr<char> name) {
    const Ptr<FileStream> file = file_stream_open(GuestText(format_message(Text{0x20F488, "%s.fnt"}, name)));
    if (!file) {
        return nullptr;
    }
    Ptr<FontRecord> font = heap_new<FontRecord>();
    constexpr u32 first_glyph = offsetof(FontRecord, glyphs);
    const u32 size = font ? file_stream_read(file, font, glyph_file_size) : 0;
    // The two bytes before the glyphs do not count: 802 bytes hold 100 glyphs of 8 bytes, while
    // 805 leave a remainder of 3 and are refused.
    if (size <= first_glyph || (size - first_glyph) % sizeof(FontGlyph) != 0) {
        heap_free(font);
        font = nullptr;
    }
    file_stream_close(file);
    return font;
}

GUEST_FUNCTION(sub_00169BD0, text_font_load);
Ptr<FontRecord> text_font_load(Ptr<char> name) {
    const Ptr<ResourceRecord> file = resource_acquire(GuestText(format_message(Text{0x20F490, "%s.tga"}, name)));
    if (const ResourceUse<TextureRecord> texture(file); texture) {
        if (const Ptr<FontRecord> font = read_glyphs(name)) {
            font->texture_file = file;
            font->texture = texture;
            font->texture_width = static_cast<u16>(texture_record_get_width(texture));
            font->texture_height = static_cast<u16>(texture_record_get_height(texture));
            // text_font_release takes exactly this count back.
            resource_count_fetch(file);  // until the font is released
            return font;
        }
    }
    std::fprintf(stderr, "[TEXT] the font %s is missing or damaged\n", name.get());
    resource_release(file);
    return nullptr;
}

GUEST_FUNCTION(sub_00169DD0, text_font_release);
void text_font_release(Ptr<FontRecord> font) {
    if (font) {
        // The count must fall before the resource is released, and the font is freed last because
        // it holds the pointer to both.
        --font->texture_file->fetch_count;
        resource_release(font->texture_file);
        heap_free(font);
    }
}

// Upper case applies to a to z alone; escaped codes pass unchanged.
TextCharacter text_font_read_character(const char* text) {
    constexpr u8 escape = 1;
    const auto* const bytes = reinterpret_cast<const u8*>(text);
    if (bytes[0] != escape) {
        const bool is_raised = *text_is_upper_case && bytes[0] >= 'a' && bytes[0] <= 'z';
        return {bytes[0] - (is_raised ? 'a' - 'A' : 0u), bytes[0] ? 1u : 0u};
    }
    // An escape that is cut off reads as the end of the text, so no caller steps past the
    // terminating zero.
    if (!bytes[1] || !bytes[2]) {
        return {0, 0};
    }
    // The second byte counts in steps of 128: after the escape, "25" gives 2 * 128 + 5 = 261.
    const u32 high = static_cast<u8>(bytes[1] - '0'), low = (bytes[2] - '0') & 0x7F;
    return {high << 7 | low, 3};
}

// Without a font, or for a code of 1200 or more, all sizes are 0, so such a character does not
// move the pen.
FontGlyph text_font_get_glyph(u32 code) {
    const Ptr<FontRecord> font = *text_font;
    return font && code < std::size(font->glyphs) ? font->glyphs[code] : FontGlyph{};
}

/// The corners of a glyph on the screen and in its font's texture.
struct GlyphQuad {
    Vec2 top_left, bottom_right;
    Vec2 u, v;  // from left to right, and from top to bottom
};

// Needs a current font. The pen counts from the window's corner, hence the sum. Both texture edges
// move by half a texel: left 10 and width 16 in a texture 256 wide give 10.5/256 to 26.5/256.
static GlyphQuad place_glyph(const FontGlyph& glyph, const FontRecord& font) {
    const f32 left = *text_pen_x + *text_window_x, top = *text_pen_y + *text_window_y;
    const f64 width = font.texture_width, height = font.texture_height;
    return {.top_left = {left, top},
            .bottom_right = {left + glyph.width * *text_scale_x, top + glyph.height * *text_scale_y},
            .u = {(glyph.left + 0.5) / width, (glyph.left + glyph.width + 0.5) / width},
            .v = {(glyph.top + 0.5) / height, (glyph.top + glyph.height + 0.5) / height}};
}

void text_font_draw_glyph(const Vec2& first, const Vec2& last, u32 colour, const Vec2& u, const Vec2& v) {
    const auto add_vertex = [&](f32 x, f32 y, f32 along, f32 down) {
        primitive_batch_next_vertex();
        **batch_vertex = {.position = {x, y, 0}, .colour = colour, .texture = {along, down}};
    };
    // Two triangles that share the diagonal from the first corner to the last, so the open batch
    // must take separate triangles.
    add_vertex(first.x, first.y, u.x, v.x);
    add_vertex(last.x, first.y, u.y, v.x);
    add_vertex(last.x, last.y, u.y, v.y);
    add_vertex(last.x, last.y, u.y, v.y);
    add_vertex(first.x, last.y, u.x, v.y);
    add_vertex(first.x, first.y, u.x, v.x);
}

GUEST_FUNCTION(sub_001690A0, text_font_draw_line);
void text_font_draw_line(Ptr<char> line) {
    std::vector<u32> codes;
    // Each character takes at least one byte, so the byte count is enough room.
    codes.reserve(std::strlen(line.get()));
    f32 end = *text_pen_x;
    const char* text = line.get();
    for (TextCharacter next; (next = text_font_read_character(text)).length; text += next.length) {
        codes.push_back(next.code);
        end += text_font_get_glyph(next.code).width * *text_scale_x;
    }

    // From the last glyph to the first: so they overlap, and so the hook counts them.
    *text_pen_x = end;
    // With the pen at 100 and widths of 10 and 8, the end is 118 and the glyphs stand at 110, then
    // 100. The pen is put back to the end afterwards.
    for (auto code = codes.rbegin(); code != codes.rend(); ++code) {
        const FontGlyph glyph = text_font_get_glyph(*code);
        *text_pen_x -= glyph.width * *text_scale_x;
        const GlyphQuad quad = place_glyph(glyph, **text_font);
        // The hook also gets glyphs without width. button_icon_text_glyph relies on that, as its
        // marks have no glyph in a font.
        if (*glyph_hook) {
            (*glyph_hook)(*code < 256 ? *code : ' ', quad.top_left, quad.bottom_right, *text_colour, quad.u, quad.v);
        } else if (glyph.width) {
            text_font_draw_glyph(quad.top_left, quad.bottom_right, *text_colour, quad.u, quad.v);
        }
    }
    *text_pen_x = end;
}

}  // namespace title
