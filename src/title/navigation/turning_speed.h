// How fast a walker may go: slower in turns, and never from a stand to full speed at once.
#pragma once

#include "guest/guest.h"
#include "title/maths/angles.h"

namespace title {

/// Returns the share of the full speed for this frame, from that of the frame before.
inline f32 turning_speed(f32 before, bool turns, f64 radius, f32 full_speed_radius, f32 speed, f64 acceleration) {
    constexpr Number sharp_turn{0x1FB5F4, 0.25};  // share of the speed below which turns take a second
    if (speed == 0) {
        return 0;
    }
    const f64 wanted = turns && full_speed_radius > 0 ? radius / full_speed_radius : 1;
    if (wanted < sharp_turn) {
        return static_cast<f32>(radius / speed * full_turn);
    }
    return static_cast<f32>(before < wanted - acceleration ? before + acceleration : wanted);
}

}  // namespace title
