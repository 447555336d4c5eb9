// The software rasteriser.
#include "nv2a/software_raster.h"

namespace nv2a {

RasterCounts& RasterCounts::operator+=(const RasterCounts& other) {
    drawn += other.drawn;
    behind_eye += other.behind_eye;
    degenerate += other.degenerate;
    off_surface += other.off_surface;
    pixels_written += other.pixels_written;
    pixels_passed += other.pixels_passed;
    pixels_behind += other.pixels_behind;
    return *this;
}

RasterCounts raster_draw(const DrawSettings&, std::span<const ShadedVertex>, std::span<const u32>) {
    return {};
}

void raster_clear(const Target&, const ClearValues&) {}

f32 fog_factor(const Fog&, f32) {
    return 1;
}

}  // namespace nv2a
