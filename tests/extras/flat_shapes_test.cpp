// Texts and pictures of the game's 640 x 480 screen on wide pictures.
#include "app/settings.h"
#include "support/drawing_test.h"
#include "title/drawing/screen_box.h"

using namespace title;

// Draws a box with the game's own function and looks at the render state of the last draw it
// caused. The aspect is global, so it is set back after each test.
class FlatShapesTest : public DrawingTest {
  protected:
    void TearDown() override {
        app::set_boot_aspect(app::Aspect4To3);
        DrawingTest::TearDown();
    }

    bool keeps_shape(f32 left, f32 right, f32 bottom, const Vec2& first = {}, const Vec2& last = {}) {
        screen_box_draw(left, 0, right, bottom, &first, &last, nullptr, 1);
        return renderer->draws.back().state.targets->keeps_shape;
    }
};

TEST_F(FlatShapesTest, OnlyWhatFillsTheScreenIsStretched) {
    EXPECT_FALSE(keeps_shape(100, 200, 480)) << "this is no wide picture";
    app::set_boot_aspect(app::Aspect16To9);
    EXPECT_TRUE(keeps_shape(100, 200, 480));
    EXPECT_FALSE(keeps_shape(0, 640, 60)) << "a cutscene's bar";
    // Half of the texture on 320 x 240 means that the whole would cover 640 x 480. With all of the
    // texture, below, the same box is a small picture.
    EXPECT_FALSE(keeps_shape(320, 640, 240, {0.5f, 0}, {1, 0.5f}))
        << "a background that grows until it fills the screen";
    EXPECT_TRUE(keeps_shape(320, 640, 240, {0, 0}, {1, 1}));
}
