// Draws the graphics chip's triangles on the processor, straight into the console's memory.
#pragma once

#include "nv2a/chip_state.h"

namespace nv2a {

/// What became of the triangles and pixels of a draw.
struct RasterCounts {
    u32 drawn = 0;
    u32 behind_eye = 0, degenerate = 0, off_surface = 0;  // triangles that were left out
    u64 pixels_written = 0;
    u64 pixels_passed = 0;  // all tests, for the title's reports
    u64 pixels_behind = 0;  // failed the depth test
    RasterCounts& operator+=(const RasterCounts& other);
};

/// Draws triangles, three indices into `vertices` each. Indices beyond the vertices leave their triangle out.
RasterCounts raster_draw(const DrawSettings& settings, std::span<const ShadedVertex> vertices,
                         std::span<const u32> indices);

void raster_clear(const Target& target, const ClearValues& values);

/// How much of a pixel the fog leaves at this distance, 0 to 1.
f32 fog_factor(const Fog& fog, f32 distance);

}  // namespace nv2a
