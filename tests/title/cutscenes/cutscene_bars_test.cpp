// The black bars of cutscenes: they close, stay and open again.
#include "title/cutscenes/cutscene_bars.h"

#include "app/settings.h"
#include "support/drawing_test.h"
#include "title/scene/camera_node.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Draws the bars at times the test chooses and reads their edges back from the recorded vertices.
// Closing and opening also set the fade of the view camera, so SetUp has to provide one.
class CutsceneBarsTest : public DrawingTest {
  protected:
    void SetUp() override {
        DrawingTest::SetUp();
        *view_camera = heap_new<CameraNode>();
    }

    /// The inner edges of the two bars as they are drawn at a time.
    std::vector<f32> draw_at(f32 seconds) {
        *frame_clock_seconds = seconds;
        // Emptied first, so the vertices belong to this drawing alone. Four make a bar, and
        // numbers 2 and 6 lie on the inner edges.
        renderer->vertices.clear();
        cutscene_bars_draw();
        if (renderer->vertices.empty()) {
            return {};
        }
        return {renderer->vertices[2].position.y, renderer->vertices[6].position.y};
    }
};

TEST_F(CutsceneBarsTest, TheyCloseAndOpen) {
    EXPECT_TRUE(draw_at(9).empty());
    cutscene_bars_close();
    EXPECT_GT((*view_camera)->fade_amount, 0);
    draw_at(9.5f);
    // The bars mirror each other: 25 and 405 add up to 430, as do 60 and 370 when closed.
    EXPECT_EQ(draw_at(9.6f), (std::vector<f32>{25, 405}));
    cutscene_bars_close();  // once more: they go on from where they are
    EXPECT_EQ(cutscene_bars_get_state(), CutsceneBarsState::closing);
    EXPECT_NEAR(draw_at(9.6f)[0], 40, 0.01);
    // The state moves on while drawing, so a late drawing has to come before the check.
    draw_at(20);
    EXPECT_EQ(cutscene_bars_get_state(), CutsceneBarsState::closed);
    EXPECT_EQ(draw_at(30), (std::vector<f32>{60, 370}));

    cutscene_bars_open();
    EXPECT_EQ((*view_camera)->fade_amount, 0);
    draw_at(30.2f);
    EXPECT_NEAR(draw_at(30.2f)[0], 30, 0.01);
    draw_at(40);
    EXPECT_EQ(cutscene_bars_get_state(), CutsceneBarsState::none);
    EXPECT_TRUE(draw_at(41).empty());
}

TEST_F(CutsceneBarsTest, AWidePictureCanDoWithoutThem) {
    app::settings().cutscene_bars = false;
    cutscene_bars_close();
    // The setting alone does not remove them; the picture must be wide as well.
    EXPECT_FALSE(draw_at(9.5f).empty());
    app::set_boot_aspect(app::Aspect16To9);
    EXPECT_TRUE(draw_at(20).empty());
    EXPECT_EQ(cutscene_bars_get_state(), CutsceneBarsState::closed) << "the game goes on as if they were there";
    // Aspect and settings outlive the test, so both are put back.
    app::set_boot_aspect(app::Aspect4To3);
    app::settings() = {};
}

}  // namespace
