// The time between the frames of one owner, however often it asks.
#include "title/system/frame_clock.h"

namespace title {

GUEST_FUNCTION(sub_0013F760, frame_delta_timer_advance_counter)
void frame_delta_timer_advance_counter() {
    ++*frame_count;
}

GUEST_FUNCTION(sub_0013F770, frame_delta_timer_reset)
void frame_delta_timer_reset(Ptr<FrameDeltaTimer> timer) {
    timer->time = -1;
}

GUEST_FUNCTION(sub_0013F790, frame_delta_timer_get)
f64 frame_delta_timer_get(Ptr<FrameDeltaTimer> timer) {
    constexpr Ptr<const f32> longest_frame{0x1FB4E4};

    if (timer->frame == *frame_count) {
        return timer->delta;
    }
    const f32 now = *frame_clock_seconds;
    if (timer->time < 0) {
        timer->time = now;
        return 0;
    }
    const f32 passed = now - timer->time;
    timer->delta = passed > *longest_frame ? static_cast<f32>(*longest_frame) : passed;
    timer->frame = *frame_count;
    timer->time = now;
    return timer->delta;
}

}  // namespace title
