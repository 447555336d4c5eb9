// Texts with pictures of buttons: where the pictures stand, and what is left as it is.
#include "title/text/button_icon_text.h"

#include "support/disc_test.h"
#include "support/drawing_test.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/menus/collectibles/presentation_pages.h"
#include "title/text/text_font.h"
#include "title/text/text_state.h"

using namespace title;

namespace {

Ptr<void> load_picture(Ptr<char>) {
    const Ptr<TextureRecord> texture = heap_new<TextureRecord>();
    texture->width = texture->height = 256;
    return texture;
}
GUEST_FUNCTION(sub_001EE120, load_picture);

void release_picture(Ptr<char>, Ptr<void> picture) {
    heap_free(picture);
}
GUEST_FUNCTION(sub_001EE130, release_picture);

/// Glyphs are 10 wide and 16 high, lines 20, and icons 24 x 24.
class ButtonIconTextTest : public DrawingTestOn<DiscTest> {
  protected:
    void SetUp() override {
        DrawingTestOn::SetUp();
        start_resource_cache();
        // The type must be known before the font and the icons are loaded, since both fetch their
        // pictures through it. With this loader, no picture files need to be on the disc.
        resource_type_register(GuestText("tga"), load_picture, release_picture);
        // The braces make a string of two bytes, 0 and the line height 20, which the glyphs
        // follow.
        std::string glyphs{0, 20};
        for (int code = 0; code < 1200; ++code) {
            append(glyphs, code < ' ' ? FontGlyph{} : FontGlyph{10, 16, 0, 0});
        }
        write("plain.fnt", glyphs);
        text_set_font(text_font_load(GuestText("plain")));
        text_reset_material(4, 5);
        button_icons_load();
    }

    /// Draws a text; how many letters, and where pictures begin.
    struct Drawn {
        std::size_t letters = 0;
        std::vector<std::pair<f32, f32>> pictures;
    };
    Drawn draw(const std::string& text) {
        renderer->vertices.clear();
        text_set_pen(100, 100);
        button_icon_text_draw(GuestText("%s"), Ptr<char>(GuestText(text)));
        Drawn drawn;
        // Six vertices make one rectangle; vertex 0 is its top left corner and vertex 2 the bottom
        // right one.
        for (std::size_t i = 0; i < renderer->vertices.size(); i += 6) {
            const BatchVertex &first = renderer->vertices[i], &last = renderer->vertices[i + 2];
            // Width alone tells letters from pictures: glyphs are 10 wide and icons are not.
            // Spaces are drawn as glyphs, too, and count as letters.
            if (last.position.x - first.position.x == 10) {
                ++drawn.letters;
            } else {
                drawn.pictures.emplace_back(first.position.x, first.position.y);
            }
        }
        return drawn;
    }
};

TEST_F(ButtonIconTextTest, PicturesStandInTheirGaps) {
    using Places = std::vector<std::pair<f32, f32>>;
    const Drawn one = draw("To [[x]]!");
    EXPECT_EQ(one.letters, 6u) << "a gap of two spaces";
    // The gap begins at 100 + 3 * 10 = 130 and is 20 wide, so an icon of 24 around its middle
    // begins at 140 - 12 = 128. In height, the middle of the line is 110, which gives 98.
    EXPECT_EQ(one.pictures, (Places{{128, 98}}));
    EXPECT_EQ(*icon_text_height, 20);

    // The text holds a backslash and an n, two characters that act as a line break. The second
    // picture therefore stands 20 lower, at 118, and the height is that of two lines.
    const Drawn two = draw("[[A]]\\nb [[START]]");
    EXPECT_EQ(two.pictures, (Places{{98, 98}, {121, 118}}));
    EXPECT_EQ(*icon_text_height, 40);
}

TEST_F(ButtonIconTextTest, TheEndOfATokenNeedNotBePartOfItsName) {
    const Ptr<char> name = heap_new<char>(8);
    std::strcpy(name.get(), "A");
    Ptr<Ptr<char>>{button_icon_tokens.address}[0] = name;
    // The table's name is now just "A". If the closing brackets were left in the text, five glyphs
    // would be drawn instead of three.
    const Drawn text = draw("[[A]]x");
    EXPECT_EQ(text.pictures.size(), 1u);
    EXPECT_EQ(text.letters, 3u) << "x behind a gap of two spaces";
}

TEST_F(ButtonIconTextTest, PagesOfBooksHalvePercentSigns) {
    constexpr std::size_t vertices_of_a_glyph = 6;
    for (const auto draw_page : {page_text_draw, page_notice_draw}) {
        renderer->vertices.clear();
        // The pair of percent signs becomes one and the single one at the end stays, so nine
        // characters give eight glyphs.
        draw_page(GuestText("5%% or 6%"), 100, 100);
        EXPECT_EQ(renderer->vertices.size(), 8 * vertices_of_a_glyph);
    }
}

TEST_F(ButtonIconTextTest, OtherTextStaysAsItIs) {
    // An unknown name and brackets that are never closed are drawn letter by letter; the search
    // for a token must stop at the end of the text.
    for (const std::string text : {"100% [[sure]]", "[[", "[[[", ""}) {
        const Drawn drawn = draw(text);
        EXPECT_EQ(drawn.letters, text.size()) << text;
        EXPECT_TRUE(drawn.pictures.empty()) << text;
    }
    std::string many;
    for (int i = 0; i < 12; ++i) {
        many += "[[B]]";
    }
    EXPECT_EQ(draw(many).pictures.size(), 10u) << "the others stay texts";
    // The text is cut to 1023 characters, which with the terminator fill 1024 bytes.
    EXPECT_EQ(draw(std::string(5000, 'a')).letters, 1023u);
    // At this scale a space has no width to fill a gap with; drawing just has to come to an end.
    text_set_scale(0);
    draw("[[A]]");
    button_icons_release();
    EXPECT_FALSE(button_icon_textures[0]);
}

}  // namespace
