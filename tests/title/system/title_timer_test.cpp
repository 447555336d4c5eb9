// Timers, by the counter value that they last saw.
#include "title/system/title_timer.h"

#include "support/heap_test.h"

using namespace title;

namespace {

using TitleTimerTest = HeapTest;

TEST_F(TitleTimerTest, CountsInItsOwnUnits) {
    constexpr u64 second = 733'333'333;  // ticks of the counter
    const Ptr<TitleTimer> timer = title_timer_create(10);
    EXPECT_EQ(timer->ticks_per_unit, 73'333'333u);
    // Moving the last reading back stands for 100 seconds gone by, which are 1000 units; the
    // tolerance of 9 units leaves 0.9 seconds for the test itself.
    timer->last_reading -= 100 * second;
    const Callback<u64(Ptr<TitleTimer>)> read{0x162BC0u};
    EXPECT_NEAR(static_cast<f64>(read(timer)), 1000, 9);
    title_timer_set(timer, 40);
    EXPECT_NEAR(static_cast<f64>(title_timer_read(timer)), 40, 9);

    timer->is_frozen = true;
    timer->last_reading -= 100 * second;
    EXPECT_NEAR(static_cast<f64>(title_timer_read(timer)), 40, 9);
    title_timer_destroy(timer);
    EXPECT_EQ(title_timer_read(nullptr), 0u);
    // 733'333'333 / 1e10 would be cut to 0, but readings are divided by this value.
    EXPECT_GE(title_timer_create(1e10f)->ticks_per_unit, 1u);
}

}  // namespace
