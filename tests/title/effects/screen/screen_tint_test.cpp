// The after-image of the screen: how it fades, and when it holds a picture.
#include "title/effects/screen/screen_tint.h"

#include "support/drawing_test.h"
#include "title/effects/effect_list.h"
#include "title/effects/screen/screen_grab.h"

using namespace title;

namespace {

// Runs the after-image frame by frame and reads back its strength, its hold on the screen copy and
// the corners it draws. The strength moves by a quarter per frame towards its goal and stops
// there. Each test starts with a reset, because this state is global.
class ScreenTintTest : public DrawingTest {
  protected:
    static f32 draw(int frames) {
        for (int i = 0; i < frames; ++i) {
            screen_tint_draw();
        }
        return *screen_tint_strength;
    }
};

TEST_F(ScreenTintTest, FadesToItsStrengthAndBack) {
    *effect_frame_time = 1;  // a quarter in each frame
    screen_tint_reset();
    EXPECT_EQ(draw(1), 0);
    screen_tint_start(0.6f);
    // Two quarters make 0.5. A third would make 0.75, so the next frame stops at 0.6.
    EXPECT_EQ(draw(2), 0.5f);
    EXPECT_EQ(draw(1), 0.6f);
    screen_tint_stop();
    EXPECT_FLOAT_EQ(draw(1), 0.35f);
    screen_tint_start(0.5f);
    // From 0.35 a full step would reach 0.6, past the new goal of 0.5.
    EXPECT_EQ(draw(1), 0.5f);
    screen_tint_stop();
    // 0.5 falls to 0.25 and then to 0, and the third frame must not go below that.
    EXPECT_EQ(draw(3), 0);
}

TEST_F(ScreenTintTest, HoldsOnePictureAtMost) {
    // A reference, so that each check reads the current count.
    const s32& pictures = *second_screen_grab_users;
    screen_tint_reset();
    screen_tint_grab_acquire();
    screen_tint_grab_acquire();
    EXPECT_EQ(pictures, 1);
    screen_tint_reset();  // a level that was left meanwhile
    EXPECT_EQ(pictures, 0);
    // The reset has already given the picture back, so this release must not take the count below
    // 0.
    screen_tint_grab_release();
    EXPECT_EQ(pictures, 0);
}

TEST_F(ScreenTintTest, LaysAllOfTheLastPictureOverTheScreen) {
    *effect_frame_time = 1;
    screen_tint_reset();
    screen_tint_grab_acquire();
    screen_tint_start(1);
    draw(1);
    // The first frame only prepares a picture. Its vertices are dropped so that the ones checked
    // come from the second frame.
    renderer->vertices.clear();
    draw(1);
    ASSERT_GE(renderer->vertices.size(), 6u);
    for (const BatchVertex& corner : std::span(renderer->vertices).first(6)) {  // then the next picture is taken
        // Texture coordinates equal to position divided by screen size mean that the picture is
        // neither moved nor scaled.
        EXPECT_EQ(corner.texture.x, corner.position.x / screen_width);
        EXPECT_EQ(corner.texture.y, corner.position.y / screen_height);
    }
    screen_tint_reset();
}

}  // namespace
