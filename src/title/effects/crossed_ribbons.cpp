// The ribbons are as wide as the path's direction with its axes exchanged, which is across it, more or less.
#include "title/effects/crossed_ribbons.h"

#include "title/drawing/primitive_batch.h"

namespace title {

// Moves each part on by one place, which keeps the length: (1, 0, 0) becomes (0, 0, 1).
static Vec3 exchange_axes(const Vec3& v) {
    return {v.y, v.z, v.x};
}

static void draw_segment(const PrimitiveRun& run, const RibbonPoint& begin, const RibbonPoint& end,
                         const Vec3& begin_side, const Vec3& end_side) {
    // All four corners take the colour of the first point, so a segment has one even colour and
    // that of the last point is not used.
    run.add_quad({begin.place + begin_side, begin.colour, {begin.texture, 0}},
                 {end.place + end_side, begin.colour, {end.texture, 0}},
                 {end.place - end_side, begin.colour, {end.texture, 1}},
                 {begin.place - begin_side, begin.colour, {begin.texture, 1}});
}

void crossed_ribbons_draw(const PrimitiveRun& run, std::span<const RibbonPoint> path) {
    Vec3 last_side;
    for (std::size_t i = 1; i < path.size(); ++i) {
        const RibbonPoint &begin = path[i - 1], &end = path[i];
        const Vec3 side = exchange_axes(normalised(end.place - begin.place)) * end.half_width;
        if (i == 1) {
            // The first point has no segment before it and borrows the side of the second, so its
            // own half width is not read.
            last_side = side;
        }
        // Beginning with the side where the last segment ended makes the pieces meet without a
        // gap.
        draw_segment(run, begin, end, last_side, side);
        draw_segment(run, begin, end, exchange_axes(last_side), exchange_axes(side));
        last_side = side;
    }
}

}  // namespace title
