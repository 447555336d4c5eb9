// The clock of the game's own timers.
#include "hle/virtual_clock.h"

#include <chrono>
#include <thread>

#include "app/cutscene_fast_forward.h"
#include "support/guest_test.h"

namespace {

class VirtualClockTest : public GuestTest {
  protected:
    void TearDown() override { fast_forward_scale = 1; }

    /// How many seconds the game counts while the host counts a twentieth of one.
    static f64 counted(s32 speed) {
        fast_forward_scale = speed;
        const auto read = [] {
            u64 ticks = 0;
            EXPECT_EQ((Callback<u32(u64&), Stdcall>{0x18DD83u}(ticks)), 1u);
            return static_cast<f64>(ticks) / 733'333'333;
        };
        const auto begin = std::chrono::steady_clock::now();
        const f64 first = read();
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        const f64 passed = read() - first;
        return passed / std::chrono::duration<f64>(std::chrono::steady_clock::now() - begin).count() / 20;
    }
};

TEST_F(VirtualClockTest, FollowsTheHostAndTheFastForward) {
    EXPECT_NEAR(counted(1), 0.05, 0.005);
    EXPECT_NEAR(counted(16), 0.8, 0.08);
    EXPECT_NEAR(counted(1), 0.05, 0.005);
}

}  // namespace
