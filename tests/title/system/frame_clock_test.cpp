// The game's time.
#include "title/system/frame_clock.h"

#include "support/title_test.h"

using namespace title;

namespace {

TEST_F(TitleTest, TheFrameClockCountsInSeconds) {
    frame_clock_set_rate(60);
    frame_clock_set_stamp(60);
    frame_clock_set_fraction(0);
    EXPECT_EQ(*frame_clock_seconds, 1);
    frame_clock_set_fraction(0.5f);
    frame_clock_set_rate(30);
    EXPECT_EQ(*frame_clock_seconds, 60.5f / 30);
    frame_clock_set_stamp(0x80000000);
    EXPECT_EQ(*frame_clock_seconds, 0x80000000 / 30.0f);
}

}  // namespace
