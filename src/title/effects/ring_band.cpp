// A band has a quad for each of its sides.
#include "title/effects/ring_band.h"

#include "title/drawing/primitive_batch.h"
#include "title/effects/effect_shapes.h"

namespace title {

// Builds a band from one quad for each side, between a lower edge at height 0 and an upper edge
// with its own radius and height.
void ring_band_draw(const PrimitiveRun& run, const RingBand& band, u32 colour) {
    const auto corner = [&](int side, bool is_top) -> BatchVertex {
        return {ring_point(is_top ? band.top_radius : band.radius, side * band.side_angle, is_top ? band.height : 0),
                colour,
                {band.texture_begin + side * band.texture_step, is_top ? band.texture_top : 1}};
    };
    for (int i = 0; i < band.side_count; ++i) {
        // The last quad uses corner side_count rather than corner 0, so the texture coordinate
        // runs on instead of jumping back at the seam.
        run.add_quad(corner(i, true), corner(i + 1, true), corner(i + 1, false), corner(i, false));
    }
}

}  // namespace title
