// Draws the graphics chip's triangles on the processor, straight into the console's memory.
#pragma once

#include "nv2a/chip_state.h"

namespace nv2a {

/// What became of triangles and pixels.
struct RasterCounts {
    u32 drawn = 0;
    u32 behind_eye = 0, degenerate = 0, off_surface = 0;  // triangles that were left out
    u64 pixels_written = 0;
    u64 pixels_passed = 0;  // all tests, of draws that count their pixels
    u64 pixels_behind = 0;  // failed the depth test
    RasterCounts& operator+=(const RasterCounts& other);
};

/// Draws triangles, three indices into `vertices` each, and counts them. Indices beyond the vertices leave their
/// triangle out. The pixels may wait for raster_finish: the surfaces and textures must stay until then.
RasterCounts raster_draw(const DrawSettings& settings, std::span<const ShadedVertex> vertices,
                         std::span<const u32> indices);

/// Draws all that waits.
void raster_finish();
/// The same, and returns what became of the pixels since the last call.
RasterCounts raster_take_counts();

void raster_clear(const Target& target, const ClearValues& values);

/// How much of a pixel the fog leaves at this distance, 0 to 1.
f32 fog_factor(const Fog& fog, f32 distance);

}  // namespace nv2a
