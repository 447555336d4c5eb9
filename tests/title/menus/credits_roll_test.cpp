// Texts that move up the screen: the lines at the end of the game, and long subtitles.
#include "title/menus/credits_roll.h"

#include "support/disc_test.h"
#include "support/drawing_test.h"
#include "title/drawing/texture_file.h"
#include "title/hud/caption_line.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/scene/camera_node.h"
#include "title/scene/node_type.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"
#include "title/system/title_timer.h"
#include "title/text/text_font.h"
#include "title/text/text_state.h"

using namespace title;

namespace {

// Runs the rolling credits and long subtitles against a frozen clock that the tests set by hand,
// so that minutes pass in a few calls. SetUp provides the camera, the clock and a font from sample
// files. enter() writes the lines and starts the roll, and draw_at() moves the clock, updates and
// counts the lines in sight. The end of a roll shows in requested_level, the movement of a
// subtitle in caption_scroll.
class TextRollTest : public DrawingTestOn<DiscTest> {
  protected:
    void SetUp() override {
        DrawingTestOn::SetUp();
        start_resource_cache();
        texture_file_register();
        node_type_start_module();
        camera_node_register_type();
        *view_camera = camera_node_create(GuestText("view"));
        *title_clock = title_timer_create(static_cast<f32>(*stopwatch_rate));
        (*title_clock)->is_frozen = true;  // however long a test takes
        for (const char* part : {"/texts", "/fonts"}) {
            std::filesystem::create_directories(folder + part);
        }
        write("fonts/plain.tga", read_sample("fonts/plain.tga"));
        write("fonts/plain.fnt", read_sample("fonts/plain.fnt"));
    }

    void enter(const std::string& lines) {
        // The lines must be on the disc before the roll is entered. Both levels start as opening,
        // so a change of requested_level means that the roll is over.
        write("texts/scene_english.txt", lines);
        *requested_level = *current_level = Level::opening;
        credits_roll_enter();
    }

    /// Draws so many seconds after the start, and returns how many lines have letters on the screen.
    std::size_t draw_at(u32 seconds) {
        title_timer_set(*title_clock, (seconds + 1) * *stopwatch_rate);
        renderer->vertices.clear();
        credits_roll_update();
        std::set<f32> heights;
        for (const BatchVertex& vertex : renderer->vertices) {
            // Counts opaque white vertices only, within the screen or less than 20 above it.
            if (vertex.colour == 0xFFFFFFFF && vertex.position.y > -20 && vertex.position.y < 480) {
                heights.insert(vertex.position.y);
            }
        }
        // The glyphs of a line share a top and a bottom edge, so two heights make one line. A
        // single edge left over is rounded away.
        return heights.size() / 2;
    }
};

TEST_F(TextRollTest, LinesAreNumberedWithoutGaps) {
    // The lines end at the first missing number: there is no roll004, so "five" is not read. The
    // file holds a backslash and an n before "two", which become an empty line ahead of it.
    enter("roll001 one\r\nroll002 \\ntwo\r\nroll003 100% three\r\nroll005 five\r\n");
    std::vector<std::string> lines;
    for (u32 i = 0; roll_lines[0][i]; ++i) {
        lines.emplace_back(roll_lines[0][i].get());
    }
    EXPECT_EQ(lines, (std::vector<std::string>{"one", "", "two", "100% three"}));
    credits_roll_exit();
    EXPECT_FALSE(*roll_texts);
}

TEST_F(TextRollTest, RollsUntilTheLastLineIsGone) {
    enter("roll001 one\r\nroll002 two\r\n");
    // The text starts outside the screen, so nothing is in sight at first.
    EXPECT_EQ(draw_at(0), 0u);
    u32 seconds = 1;
    for (; seconds < 500 && *requested_level == Level::opening; ++seconds) {
        draw_at(seconds);
    }
    // More than five seconds shows that the lines did roll. The check of the level then rules out
    // that the loop merely ran to its limit.
    EXPECT_GT(seconds, 5u);
    EXPECT_EQ(*requested_level, Level::frontend);
    credits_roll_exit();
}

TEST_F(TextRollTest, WithoutTextsItEnds) {
    // Entered directly, with no file of lines written, so the roll has nothing to show and must
    // still go on to the next level.
    credits_roll_enter();
    for (u32 seconds = 0; seconds < 100; ++seconds) {
        draw_at(seconds);
    }
    EXPECT_EQ(*requested_level, Level::frontend);
    credits_roll_exit();
}

TEST_F(TextRollTest, LongCaptionsScroll) {
    player_options->has_subtitles = true;
    text_set_font(text_font_load(GuestText("fonts\\plain")));
    // Shows the caption at second 1 and draws it once, the given number of seconds later.
    const auto scroll_of = [](const std::string& text, u32 seconds) {
        title_timer_set(*title_clock, *stopwatch_rate);
        caption_line_show(GuestText(text));
        title_timer_set(*title_clock, (1 + seconds) * *stopwatch_rate);
        caption_line_draw();
        return *caption_scroll;
    };
    // Two lines fit, so they stay where they are even after 20 seconds.
    EXPECT_EQ(scroll_of("one\ntwo", 20), 0);
    EXPECT_EQ(scroll_of("one\ntwo\nthree", 1), 0) << "first it stands still";
    const f32 scroll = scroll_of("one\ntwo\nthree", 20);
    EXPECT_GT(scroll, 0);

    game_state_set(GameState::paused);
    // The clock goes from second 21 to 100 during the pause. Those 79 seconds must not count, so
    // the draw after the pause has to find the same scroll as before.
    title_timer_set(*title_clock, 100 * *stopwatch_rate);
    caption_line_draw();
    game_state_restore();
    caption_line_draw();
    EXPECT_EQ(*caption_scroll, scroll) << "it waits with its speaker";
}

}  // namespace
