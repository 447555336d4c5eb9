// The fade to black and back: by the clock, from where it stands, and when it counts as black.
#include "title/effects/screen/screen_fade.h"

#include "support/drawing_test.h"
#include "title/system/frame_clock.h"

using namespace title;

namespace {

// Sets the clock by hand and draws, so each step of the fade falls on a known second. Progress
// runs from 0 for black to 1 for the full picture, and a new fade goes on from the progress
// reached.
class ScreenFadeTest : public DrawingTest {
  protected:
    static void draw_at(f32 seconds) {
        *frame_clock_seconds = seconds;
        screen_fade_draw();
    }
};

TEST_F(ScreenFadeTest, FadesFromWhereItStands) {
    draw_at(10);
    EXPECT_EQ(screen_fade_get_progress(), 1);
    EXPECT_FALSE(screen_fade_is_covering() || screen_fade_is_black());

    screen_fade_start_to_black(0);
    EXPECT_FALSE(screen_fade_is_black()) << "it has not been on the screen yet";
    draw_at(10);
    EXPECT_TRUE(screen_fade_is_black());

    screen_fade_start_to_picture(4);
    draw_at(11);
    EXPECT_FLOAT_EQ(screen_fade_get_progress(), 0.25);
    // From 0.25 the way to black is a quarter of 2 seconds, so it ends at 11.5: not yet at 11.4,
    // but at 11.6.
    screen_fade_start_to_black(2);
    EXPECT_FLOAT_EQ(screen_fade_get_progress(), 0.25);
    draw_at(11.4f);
    EXPECT_FALSE(screen_fade_is_black());
    draw_at(11.6f);
    EXPECT_TRUE(screen_fade_is_black());

    screen_fade_start_to_picture(1);
    // The fade began at 11.6 and took one second, so it is over by now.
    draw_at(13);
    EXPECT_FALSE(screen_fade_is_covering() || screen_fade_is_black());
}

}  // namespace
