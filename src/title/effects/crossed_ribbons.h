// Draws a path as two ribbons that cross, so that it shows from all sides.
#pragma once

#include <span>

#include "title/drawing/primitive_batch.h"

namespace title {

struct RibbonPoint {
    Vec3 place;
    f32 half_width;
    f32 texture;  // coordinate along the ribbon
    u32 colour;   // up to the next point
};

void crossed_ribbons_draw(const PrimitiveRun& run, std::span<const RibbonPoint> path);

}  // namespace title
