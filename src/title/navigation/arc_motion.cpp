// Moves thrown things along an arc.
#include "title/navigation/arc_motion.h"

#include <algorithm>
#include <cmath>

namespace title {

namespace {

// Computes each position afresh from the launch values and the time elapsed, so step sizes add no
// drift to the path. Starting solves for the landing time and the miss to the target; stepping
// needs both, so it must come second.
constexpr u8 steers = 0x1, flies_on = 0x2;

Vec3 point_at(const ArcMotion& arc, f32 time) {
    const Vec3 point = arc.velocity * time + arc.start;
    return {point.x, static_cast<f32>(point.y - f64{arc.gravity} * time * time * 0.5), point.z};
}

}  // namespace

GUEST_FUNCTION(sub_000B9B20, arc_motion_start);
bool arc_motion_start(ArcMotion& arc, const ArcLaunch& launch) {
    arc.flags = launch.flags;
    arc.velocity = launch.velocity;
    arc.start = arc.position = launch.start;
    arc.gravity = std::fabs(launch.gravity);
    arc.time = 0;

    const f64 rise = launch.velocity.y, gravity = arc.gravity;
    // An end height above the peak gives a negative value; clamping it to 0 makes the arc end at
    // its peak. Rise 10, gravity 10 and level ends give root 10 and a duration of 2.
    const f64 root = std::sqrt(std::max(rise * rise + 2 * gravity * (launch.start.y - launch.end_height), 0.0));
    arc.first_pass = gravity > 0 ? static_cast<f32>((rise - root) / gravity) : 0;
    arc.duration = gravity > 0 ? static_cast<f32>(std::max((rise + root) / gravity, 0.0)) : 0;
    arc.steering = launch.target - point_at(arc, arc.duration);
    return true;
}

GUEST_FUNCTION(sub_000B9C90, arc_motion_step);
void arc_motion_step(ArcMotion& arc, f32 time_step) {
    arc.time += time_step;
    if (!(arc.flags & flies_on) && arc.time > arc.duration) {
        arc.time = arc.duration;
    }
    arc.position = point_at(arc, arc.time);
    if (arc.flags & steers) {
        // Grows evenly from 0 to 1 over the duration, and past 1 when flying on: time 3 of 2 gives
        // 1.5.
        const f32 share = arc.duration != 0 ? 1 - (arc.duration - arc.time) / arc.duration : 1;
        arc.position += arc.steering * share;
    }
}

}  // namespace title
