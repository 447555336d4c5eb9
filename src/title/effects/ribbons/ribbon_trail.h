// Draws a trail of three ribbons behind whatever the effect hangs on.
#pragma once

#include <span>

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Point of a ribbon trail; hoop ribbons have it too.
struct TrailPoint {
    s32 is_used;
    Vec3 position;  // in the world
    s32 older;      // the point before it in the trail; -1: none
    f32 life;       // 1 at first; below 0 the point is gone
    Vec3 side;      // in which the ribbons lie next to each other
    Vec3 up;        // points down: 0, -1, 0
};
static_assert(sizeof(TrailPoint) == 48);

/// Whether the newest point came too soon. The console dropped one in each of its frames: where pictures follow each
/// other faster, there would not be enough of them.
bool trail_is_ahead(std::span<const TrailPoint> points, s32 newest);

/// Leads a trail on to a place, and returns its newest point there; null while all points are in use.
TrailPoint* trail_extend(std::span<TrailPoint> points, s32& newest, const Vec3& place);

/// Lets the points of a trail age by a frame. Each lasts for half a second.
void trail_age(std::span<TrailPoint> points, s32& newest);

struct RibbonTrail : MaterialEffect {
    TrailPoint points[100];
    s32 newest_point;  // -1: none
    f32 start_delay;   // seconds until the trail begins
    u8 unknown_5188[12];
};
static_assert(sizeof(RibbonTrail) == 5200);

void ribbon_trail_draw(Ptr<RibbonTrail> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> ribbon_trail_node_type{0x353738};

}  // namespace title
