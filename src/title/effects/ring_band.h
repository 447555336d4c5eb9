// Draws bands that stand on a ring around a place.
#pragma once

#include "title/drawing/primitive_batch.h"

namespace title {

struct RingBand {
    f64 radius;
    f64 top_radius;
    f64 height;
    int side_count;
    f64 side_angle;    // radians
    f64 texture_step;  // from side to side
    f64 texture_top;   // coordinate at the upper edge; the lower one has 1
    f64 texture_begin = 0;
};

void ring_band_draw(const PrimitiveRun& run, const RingBand& band, u32 colour);

}  // namespace title
