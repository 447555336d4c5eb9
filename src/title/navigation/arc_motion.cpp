// Moves thrown things along an arc.
#include "title/navigation/arc_motion.h"

#include <algorithm>
#include <cmath>

#include "guest/substitute.h"

namespace title {

namespace {

constexpr u8 steers = 0x1, flies_on = 0x2;

Vec3 point_at(const ArcMotion& arc, f32 time) {
    const Vec3 point = arc.velocity * time + arc.start;
    return {point.x, static_cast<f32>(point.y - f64{arc.gravity} * time * time * 0.5), point.z};
}

/// Seconds until a thing that rises with a speed comes down by a height.
f32 time_of_fall(f64 speed, f64 height, f64 gravity) {
    const f64 root = std::sqrt(std::max(speed * speed + 2 * gravity * height, 0.0));
    return gravity > 0 ? static_cast<f32>(std::max((speed + root) / gravity, 0.0)) : 0;
}

/// The arc ends where it comes down to the end height, and with a target there.
void start(Ptr<ArcMotion> arc, const ArcLaunch& launch) {
    arc->flags = launch.flags;
    arc->velocity = launch.velocity;
    arc->start = arc->position = launch.start;
    arc->gravity = std::fabs(launch.gravity);
    arc->time = 0;
    arc->duration = time_of_fall(launch.velocity.y, launch.start.y - launch.end_height, arc->gravity);
    arc->steering = launch.target - point_at(*arc, arc->duration);
}
GUEST_SUBSTITUTE(sub_000B9B20, start);

}  // namespace

GUEST_FUNCTION(sub_000B9C90, arc_motion_step);
void arc_motion_step(Ptr<ArcMotion> arc, f32 time_step) {
    arc->time += time_step;
    if (!(arc->flags & flies_on) && arc->time > arc->duration) {
        arc->time = arc->duration;
    }
    arc->position = point_at(*arc, arc->time);
    if (arc->flags & steers) {
        const f32 share = arc->duration != 0 ? 1 - (arc->duration - arc->time) / arc->duration : 1;
        arc->position += arc->steering * share;
    }
}

}  // namespace title
