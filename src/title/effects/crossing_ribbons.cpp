// The ribbons spread along two directions that are cheap to find, not at right angles to the way.
#include "title/effects/crossing_ribbons.h"

#include <algorithm>

#include "title/drawing/primitive_batch.h"

namespace title {

// The point must be at least 1 and lie within the way, since the piece begins at the point before
// it.
void crossing_ribbons_draw(const PrimitiveRun& run, std::span<const RibbonPoint> way, std::size_t point,
                           f64 texture_length, u32 colour) {
    const auto spread = [&](std::size_t index, bool is_second) {
        // Index 0 has no piece before it and uses that of point 1. As the spread depends on the
        // index alone, pieces added by separate calls still meet at their common point.
        const std::size_t end = std::max<std::size_t>(index, 1);
        const Vec3 along = normalised(way[end].place - way[end - 1].place);
        // For a way along (1, 0, 0) the first ribbon spreads along (0, 0, 1) and the second along
        // (0, 1, 0).
        const Vec3 across = is_second ? Vec3{along.z, along.x, along.y} : Vec3{along.y, along.z, along.x};
        return across * static_cast<f32>(way[end].half_width);
    };
    for (const bool is_second : {false, true}) {
        const auto corner = [&](std::size_t index, bool is_right) -> BatchVertex {
            const Vec3 across = spread(index, is_second);
            const Vec3& place = way[index].place;
            return {
                is_right ? place - across : place + across, colour, {index / texture_length, is_right ? 1.0f : 0.0f}};
        };
        // The corners go round the outline. With a texture length of 4, the piece that ends at
        // point 2 runs from 0.25 to 0.5 along the texture.
        run.add_quad(corner(point - 1, false), corner(point, false), corner(point, true), corner(point - 1, true));
    }
}

}  // namespace title
