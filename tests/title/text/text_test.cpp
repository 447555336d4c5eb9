// Texts on the screen: where lines break and stand, which glyphs are drawn, and what damaged fonts and texts do.
#include "support/disc_test.h"
#include "support/drawing_test.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_loader.h"
#include "title/text/text_font.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

using namespace title;

namespace {

Ptr<void> load_picture(Ptr<char>) {
    const Ptr<TextureRecord> texture = heap_new<TextureRecord>();
    texture->width = 256;
    texture->height = 128;
    return texture;
}
GUEST_FUNCTION(sub_001EBB00, load_picture);

void release_picture(Ptr<char>, Ptr<void> picture) {
    heap_free(picture);
}
GUEST_FUNCTION(sub_001EBB10, release_picture);

// The hook is given no context of its own, so the codes are gathered here, and a test has to clear
// them first.
std::vector<u32> hooked_codes;
void note_glyph(u32 code, const Vec2&, const Vec2&, u32, const Vec2&, const Vec2&) {
    hooked_codes.push_back(code);
}
GUEST_FUNCTION(sub_001EBB20, note_glyph);

/// The font's glyphs are 10 texels wide and 16 high, but i measures 4, and letter 300 measures 20.
class TextTest : public DrawingTestOn<DiscTest> {
  protected:
    void SetUp() override {
        DrawingTestOn::SetUp();
        start_resource_cache();
        resource_type_register(GuestText("tga"), load_picture, release_picture);
        write("plain.fnt", glyph_file());

        text_set_font(text_font_load(GuestText("plain")));
        text_reset_material(4, 5);
        ASSERT_TRUE(*text_font);
    }

    static std::string glyph_file() {
        std::string file{0, 20};
        for (u16 code = 0; code < 1200; ++code) {
            // The odd widths show that lines are measured by glyph and not by a count of letters;
            // the place of A, 16 texels to the right, shows in the texture coordinates.
            const u16 width = code == 'i' ? 4 : code == 300 ? 20 : 10;
            append(file, FontGlyph{width, 16, code == 'A' ? u16{16} : u16{0}, 0});
        }
        return file;
    }

    /// Draws at a point, and returns the left and top edges of all glyphs in the order of drawing.
    std::vector<std::pair<f32, f32>> draw(std::string_view text, f32 x = 0, f32 y = 0, u32 skip_lines = 0) {
        renderer->vertices.clear();
        text_set_pen(x, y);
        text_layout_draw(skip_lines, GuestText(text));
        std::vector<std::pair<f32, f32>> places;
        // Each glyph has six vertices, the first of which is its top left corner.
        for (std::size_t i = 0; i < renderer->vertices.size(); i += 6) {
            places.emplace_back(renderer->vertices[i].position.x, renderer->vertices[i].position.y);
        }
        return places;
    }
};

using Places = std::vector<std::pair<f32, f32>>;

TEST_F(TextTest, DrawsGlyphsFromTheirPlaceInTheTexture) {
    text_set_window(100, 50, 200, 100);
    *text_colour = 0xFF112233;
    // This sets both directions, so the horizontal scale has to come after it: glyphs become 10 *
    // 3 = 30 wide and 16 * 2 = 32 high.
    text_set_scale(2);
    text_set_scale_x(3);
    // A line is drawn from its last glyph to its first, so A comes before B. B stands at 100 + 5,
    // A another 30 to the right, and both at 50 + 6.
    EXPECT_EQ(draw("BA", 5, 6), (Places{{135, 56}, {105, 56}}));
    // The pen counts from the edge of the window, not of the screen.
    EXPECT_EQ(*text_pen_x, 5 + 2 * 30);
    const BatchVertex &first = renderer->vertices[0], &last = renderer->vertices[2];
    EXPECT_EQ(last.position.x - first.position.x, 30);
    EXPECT_EQ(last.position.y - first.position.y, 32);
    // Vertex 0 belongs to A, whose texels begin at 16. Half a texel is added to both edges, so the
    // width of 10 is kept.
    EXPECT_EQ(first.texture.x, 16.5f / 256);
    EXPECT_EQ(last.texture.x, 26.5f / 256);
    EXPECT_EQ(first.texture.y, 0.5f / 128);
    EXPECT_EQ(last.texture.y, 16.5f / 128);
    EXPECT_EQ(first.colour, 0xFF112233u);
    EXPECT_EQ(*draw_window_width, 640u) << "as it was before";
}

TEST_F(TextTest, BreaksLines) {
    *text_window_width = 45;
    const struct {
        std::string text;
        std::vector<std::string> lines;
        std::vector<f32> widths;
    } cases[] = {
        {"A\nB", {"A", "B"}, {10, 10}},
        {"A\r\nB\n", {"A", "B", ""}, {10, 10, 0}},
        {"", {""}, {0}},
        {"to be or", {"to", "be", "or"}, {20, 20, 20}},
        {"ii ii x", {"ii ii", "x"}, {26, 10}},
        {"abcdefgh\x01", {"abcd", "efgh"}, {40, 40}},
        {"x\x01\x32\x5Cy", {"x\x01\x32\x5Cy"}, {40}},  // 2 and 44: letter 300
        {"\x01\x31", {""}, {0}},
    };
    const GuestLocal<char[text_line_size]> line;
    for (const auto& one : cases) {
        const GuestText text(one.text);
        std::vector<std::string> lines;
        std::vector<f32> widths;
        // The splitter returns where the next line begins, or null after the last one. A line
        // break at the end of a text therefore still yields an empty line.
        for (Ptr<char> rest = text; rest;) {
            f32 width = 0;
            rest = text_layout_split_line(rest, line.ptr().as<char>(), width);
            lines.emplace_back(*line);
            widths.push_back(width);
        }
        // "to be" would measure 50 and exceeds 45, while "ii ii" is 4 * 4 + 10 = 26 and fits. A
        // word that is too long is cut between letters. Byte 1 begins a letter of two more bytes,
        // each 48 above its value: 0x32 and 0x5C give 2 * 128 + 44 = 300. If those bytes are cut
        // off, the escape is dropped.
        EXPECT_EQ(lines, one.lines) << one.text;
        EXPECT_EQ(widths, one.widths) << one.text;
    }
    *text_window_width = 3;  // less than any glyph
    // A line takes at least one glyph even if that is too wide; otherwise the splitting would
    // never end.
    EXPECT_EQ(text_layout_measure_height(GuestText("abc")), 3 * 20);
}

TEST_F(TextTest, AlignsLinesAndTheWholeText) {
    const struct {
        u32 horizontal, vertical;
        Places places;
    } cases[] = {
        {0, 0, {{100, 100}, {110, 120}, {100, 120}}},
        {1, 1, {{95, 80}, {100, 100}, {90, 100}}},
        {2, 2, {{90, 60}, {90, 80}, {80, 80}}},
        {3, 3, {{100, 100}, {110, 120}, {100, 120}}},
    };
    for (const auto& one : cases) {
        text_set_wrapped_layout(one.horizontal, one.vertical);
        // With alignment 1, "a" moves left by 5 and "bc" by 10, and the block moves up by half of
        // its 40. With 2, they move by the full width and height. 3 is out of range and acts like
        // 0.
        EXPECT_EQ(draw("a\nbc", 100, 100), one.places) << one.horizontal;
    }
    text_set_wrapped_layout(0, 0);
    // Skipped lines are not drawn but keep their room, so c stands at 40.
    EXPECT_EQ(draw("a\nb\nc", 0, 0, 2), (Places{{0, 40}}));
    // The third line would begin at 490, below the visible area, and is left out; the pen stays
    // where it would have stood.
    EXPECT_EQ(draw("a\nb\nc", 0, 450), (Places{{0, 450}, {0, 470}}));
    EXPECT_EQ(*text_pen_y, 490);
}

TEST_F(TextTest, ShadowLiesBelowTheText) {
    text_set_shadow(3, 2);
    // The shadow comes first so that the text covers it, and it is a draw of its own because it
    // blends differently.
    EXPECT_EQ(draw("a", 10, 10), (Places{{13, 12}, {10, 10}}));
    ASSERT_EQ(renderer->draws.size(), 2u);
    EXPECT_NE(renderer->draws[0].state.tests->blend_source, renderer->draws[1].state.tests->blend_source);
}

TEST_F(TextTest, MeasuresAndFormats) {
    const GuestText format("%d%% of\n%s"), name("Ann");
    // The widest line counts: "50% of" has six glyphs, "Ann" three.
    EXPECT_EQ(text_layout_measure_width(format, {50, Ptr<char>(name)}), 60);
    EXPECT_EQ(text_layout_measure_height(format, {50, Ptr<char>(name)}), 40);
    EXPECT_EQ(text_layout_measure_width(GuestText("")), 0);
    // For the height, a line break at the end adds no line, although the splitter reports an empty
    // one.
    EXPECT_EQ(text_layout_measure_height(GuestText("ab\n")), 20);

    renderer->vertices.clear();
    text_layout_draw_formatted(GuestText("%3d"), 7);
    // The two spaces that pad the number are drawn as glyphs.
    EXPECT_EQ(renderer->vertices.size(), 3 * 6u);
}

TEST_F(TextTest, NoTextReachesBeyondItsBuffer) {
    // The format asks for values that are not given, for a write through %n and for enormous
    // widths. No result is checked; the calls just have to return.
    const GuestText numbers("%n%s%s%s%s%s%s%s%s%99999d%*d%.99999f"), half_escape("100% sure\x01");
    // Without values the percent sign is an ordinary letter: nine glyphs make 90, and the escape
    // cut off at the end adds nothing.
    EXPECT_EQ(text_layout_measure_width(half_escape), 90);
    text_layout_draw_formatted(numbers);
    // Original code does not say how many values it pushed.
    const Original<void(Ptr<char> format)> draw_formatted{0x00169A40};
    draw_formatted(numbers);

    const std::string long_text(5000, 'i');
    *text_window_width = 1e9f;
    // Measuring stops after 1023 glyphs of width 4, but drawing gets through all 5000.
    EXPECT_EQ(text_layout_measure_width(GuestText(long_text)), 4 * 1023);
    EXPECT_EQ(draw(long_text).size(), 5000u);
    const std::string high_code("\x01\xFF\xFF");
    EXPECT_TRUE(draw(high_code).empty());
}

TEST_F(TextTest, HookTakesTheGlyphs) {
    hooked_codes.clear();
    *glyph_hook = note_glyph;
    text_set_layout(0, 0, true, true);
    // The literal is split because a hexadecimal escape would otherwise take in the 1 as another
    // digit.
    EXPECT_TRUE(draw("a\x01\x32\x5C"
                     "1")
                    .empty());
    // The codes come from right to left. With this layout, a reaches the hook as a capital, and
    // letter 300 as a space.
    EXPECT_EQ(hooked_codes, (std::vector<u32>{'1', ' ', 'A'}));
}

TEST_F(TextTest, DamagedFontsAreNotLoaded) {
    const s32 blocks = heap()->block_count;
    EXPECT_FALSE(text_font_load(GuestText("missing")));
    // A whole file has 2 + 1200 * 8 = 9602 bytes, so this one ends within its last glyph and is
    // refused.
    write("short.fnt", glyph_file().substr(0, 9601));
    EXPECT_FALSE(text_font_load(GuestText("short")));
    write("ascii.fnt", glyph_file().substr(0, 2 + 128 * sizeof(FontGlyph)));
    const Ptr<FontRecord> ascii = text_font_load(GuestText("ascii"));
    ASSERT_TRUE(ascii) << "not all glyphs need to be there";
    EXPECT_EQ(ascii->glyphs[127].width, 10);
    // Glyphs that the file does not have get width 0, so looking one up needs no other check.
    EXPECT_EQ(ascii->glyphs[128].width, 0);
    text_font_release(ascii);
    // Both refused fonts and the released one must have given back their memory, pictures
    // included.
    EXPECT_EQ(heap()->block_count, blocks);

    text_font_release(*text_font);
    EXPECT_LT(heap()->block_count, blocks);
    text_set_font(nullptr);
    // With no font set, drawing does nothing.
    EXPECT_TRUE(draw("a").empty());
}

}  // namespace
