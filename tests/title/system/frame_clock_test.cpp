// The game's time.
#include "title/system/frame_clock.h"

#include "support/heap_test.h"
#include "title/system/game_state.h"
#include "title/system/title_timer.h"

using namespace title;

namespace {

// Seconds are stamp plus fraction, divided by the rate, and each setter works them out anew: 60 /
// 60 is 1, and (60 + 0.5) / 30 is about 2.02.
TEST_F(TitleTest, TheFrameClockCountsInSeconds) {
    frame_clock_set_rate(60);
    frame_clock_set_stamp(60);
    frame_clock_set_fraction(0);
    EXPECT_EQ(*frame_clock_seconds, 1);
    frame_clock_set_fraction(0.5f);
    frame_clock_set_rate(30);
    EXPECT_EQ(*frame_clock_seconds, 60.5f / 30);
    // The stamp counts as unsigned, since a signed one would turn negative here. The fraction of
    // 0.5 is still set but too small to show in a float of this size.
    frame_clock_set_stamp(0x80000000);
    EXPECT_EQ(*frame_clock_seconds, 0x80000000 / 30.0f);
}

TEST_F(HeapTest, ALongStayMakesTheClockCoarser) {
    *stopwatch_rate = 3000;
    *title_clock = title_timer_create(3000);
    const u64 unit = (*title_clock)->ticks_per_unit;
    const auto rate_after = [](u32 ticks) {
        *tick_count = ticks;
        frame_clock_set_fraction(0);  // a tick begins: its frame still counts in the old units
        const u32 rate = *stopwatch_rate;
        frame_clock_set_fraction(0.5f);
        return std::pair(rate, u32{*stopwatch_rate});
    };
    // 715,827 ticks times 3000 stay just below 2^31. One tick more passes it, so the rate is
    // halved and the unit doubled.
    EXPECT_EQ(rate_after(0x8000'0000u / 3000), std::pair(3000u, 3000u));
    EXPECT_EQ(rate_after(0x8000'0000u / 3000 + 1), std::pair(3000u, 1500u));
    EXPECT_EQ((*title_clock)->ticks_per_unit, 2 * unit);
    constexpr u32 day = 24 * 60 * 60 * 60;
    for (u32 days = 1; days <= 50; ++days) {
        rate_after(days * day);
        // Ticks times rate must fit into 32 bits. The product is taken in 64, or the check itself
        // would wrap around.
        EXPECT_LE(u64{days * day} * *stopwatch_rate, 0xFFFF'FFFFu) << "the game hangs after " << days << " days";
    }
    frame_clock_set_rate(60);
    EXPECT_EQ(*stopwatch_rate, 3000u) << "the next level begins anew";
    EXPECT_EQ((*title_clock)->ticks_per_unit, unit);
}

}  // namespace
