// Two ribbons that cross along a way, so that it shows from all sides.
#pragma once

#include <span>

#include "guest/guest.h"
#include "title/drawing/primitive_batch.h"
#include "title/records.h"

namespace title {

struct RibbonPoint {
    Vec3 place;
    f64 half_width;  // that of the first point counts for nothing: it is as wide as the second
};

/// Adds the piece of both ribbons that ends at a point. The texture covers as many pieces as its length says.
void crossing_ribbons_draw(const PrimitiveRun& run, std::span<const RibbonPoint> way, std::size_t point,
                           f64 texture_length, u32 colour);

}  // namespace title
