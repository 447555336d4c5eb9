// Messages and questions: where their lines stand, and which one is highlighted.
#include "title/menus/choice_panel.h"

#include "support/disc_test.h"
#include "support/drawing_test.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/text/button_icon_text.h"
#include "title/text/text_font.h"
#include "title/text/text_state.h"

using namespace title;

namespace {

// Draws a panel of up to four texts and reads the lines of text back from the renderer's vertices.
// The two picture functions serve "tga" resources with blank texture records, so no image file is
// needed, and SetUp writes a font of equal glyphs so that widths and places can be worked out by
// hand. A test calls draw(), which sets text_left, draws the panel and returns what drawn_lines()
// finds.
Ptr<void> load_picture(Ptr<char>) {
    return heap_new<TextureRecord>();
}
GUEST_FUNCTION(sub_001ED920, load_picture);

void release_picture(Ptr<char>, Ptr<void> picture) {
    heap_free(picture);
}
GUEST_FUNCTION(sub_001ED930, release_picture);

/// Every glyph is 10 texels wide, and lines are 20 high.
class ChoicePanelTest : public DrawingTestOn<DiscTest> {
  protected:
    struct Line {
        f32 x, y, scale;
        bool is_highlighted;
        bool operator==(const Line&) const = default;
    };

    void SetUp() override {
        DrawingTestOn::SetUp();
        start_resource_cache();
        resource_type_register(GuestText("tga"), load_picture, release_picture);
        // Braces choose the list of characters: the file begins with the two bytes 0 and 20, and
        // the glyph records follow.
        std::string glyphs{0, 20};
        for (int code = 0; code < 1200; ++code) {
            append(glyphs, FontGlyph{10, 16, 0, 0});
        }
        write("plain.fnt", glyphs);
        text_set_font(text_font_load(GuestText("plain")));
    }

    std::vector<Line> draw(std::initializer_list<Ptr<char>> texts, u32 selection, u32 flags) {
        const GuestLocal<PanelColour> normal({1, 1, 1, 1}), highlight({1, 0, 0, 1});
        std::vector<Ptr<char>> all(texts);
        // The panel takes four texts, so those a test leaves out are filled up with default
        // pointers.
        all.resize(4);
        renderer->vertices.clear();
        // The text area begins further right in a compact panel. drawn_lines() subtracts this, so
        // x is a place within the area.
        text_left = flags & ChoicePanelFlag::is_compact ? 90 : 60;
        choice_panel_draw(all[0], all[1], all[2], all[3], selection, flags, normal, highlight);
        return drawn_lines();
    }

    /// The middle of each line of text, from its glyphs. Boxes have no place in a texture.
    std::vector<Line> drawn_lines() const {
        std::vector<Line> lines;
        f32 left = 0, right = 0;
        for (std::size_t i = 0; i < renderer->vertices.size(); i += 6) {
            const BatchVertex &first = renderer->vertices[i], &last = renderer->vertices[i + 2];
            if (first.texture.x == 0) {
                continue;
            }
            // A glyph is 10 wide at full size, so a quad 8.5 across was drawn at scale 0.85.
            // Adding 10, half the line height, turns the top edge into the middle.
            const f32 scale = (last.position.x - first.position.x) / 10, y = first.position.y + 10;
            if (lines.empty() || lines.back().y != y) {
                lines.push_back({0, y, scale, first.colour == 0xFFFF0000});
                right = last.position.x;
            }
            // right stays with the first glyph of a line while left follows the latest one. With
            // equal glyphs their mean is the middle from whichever end the drawing starts: for a
            // line from 0 to 90, (0 + 90) / 2 and (80 + 10) / 2 are both 45.
            left = first.position.x;
            lines.back().x = (left + right) / 2 - text_left;
        }
        return lines;
    }

    f32 text_left = 0;
};

TEST_F(ChoicePanelTest, StandsInTheMiddle) {
    const GuestText text("50% sure?"), wide(std::string(41, 'w'));
    using Lines = std::vector<Line>;
    // 260 within an area that begins at 60 is 320, the middle of a screen 640 wide.
    EXPECT_EQ(draw({text}, 0, 0), (Lines{{260, 240, 1, false}}));
    // Nine characters make nine quads: the space counts, and the percent sign comes out as a plain
    // letter.
    EXPECT_EQ(renderer->vertices.size(), 9 * 6u) << "letters without a box";
    EXPECT_EQ(draw({text}, 0, ChoicePanelFlag::highlights_title), (Lines{{260, 240, 1, true}}));

    // The gap is 340 / 3 = 113.3, which puts the middles at 173.3 and 306.7, evenly about 240.
    const f32 height = 20, gap = (360 - height) / 3, top = (480 - gap - 2 * height) / 2 + height / 2;
    const Lines two = draw({text, text}, 0, ChoicePanelFlag::has_box);
    ASSERT_EQ(two.size(), 2u);
    EXPECT_NEAR(two[0].y, top, 0.001);
    EXPECT_NEAR(two[1].y, top + gap + height, 0.001);
    // Selection 0 means the first choice, which is the second text, as the title comes before it.
    EXPECT_TRUE(two[1].is_highlighted);
    EXPECT_EQ(renderer->vertices[0].position.x, 50);

    // Three choices have the numbers 0 to 2, so selection 3 highlights nothing. The last text
    // would be 410 wide at full size and has to shrink.
    const Lines four = draw({text, text, text, wide}, 3, ChoicePanelFlag::is_compact);
    ASSERT_EQ(four.size(), 4u);
    EXPECT_EQ(four[0].x, 230);
    EXPECT_NEAR(four[3].y - four[2].y, height + 5, 0.001);
    EXPECT_FLOAT_EQ(four[3].scale, 0.85f);
    for (const Line& line : four) {
        EXPECT_FALSE(line.is_highlighted);
    }
    // The window width is shared with other texts, so the panel must leave it at the full screen.
    EXPECT_EQ(*text_window_width, 640);
}

}  // namespace
