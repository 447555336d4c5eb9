// Keeps the clock that the game's own timers follow.
#include "hle/virtual_clock.h"

#include <mutex>

#include "app/cutscene_fast_forward.h"
#include "hle/cutscene_skip.h"
#include "kernel/clock.h"

namespace hle {

GUEST_STDCALL(sub_0018DD83, virtual_clock_read)
u32 virtual_clock_read(u64& ticks) {
    static std::mutex mutex;
    static u64 virtual_ticks = 0, last_ticks = 0;

    cutscene_skip_end_in_time();
    const std::scoped_lock lock(mutex);
    const u64 now = xbox_ReadTimeStampCounter();
    // A reading no later than the last one adds nothing, so the clock never runs backwards.
    if (now > last_ticks) {
        // The factor applies only to ticks since the last reading, so a change of speed causes no
        // jump: 1,000 new ticks at factor 4 add 4,000.
        const u64 speed = last_ticks ? static_cast<u64>(vexa_FastForward()) : 1;
        virtual_ticks += (now - last_ticks) * speed;
        last_ticks = now;
    }
    ticks = virtual_ticks;
    return 1;
}

}  // namespace hle
