// Turns what stands between a begin and its end into triangles, and has them drawn. Clears surfaces, and chooses the
// one that the next flip shows.
#pragma once

#include "nv2a/chip/method_executor.h"

namespace nv2a {

/// Draws the open primitive.
void draw_primitive(GraphicsChip& chip);

/// Draws of the software rasteriser may wait for each other. Afterwards all of them are in the title's memory, and
/// their pixels are counted.
void finish_software_draws(GraphicsChip& chip);

/// Bit 0 of the flags clears depth, bit 1 stencil, bits 4 to 7 the colour.
void clear_surface(GraphicsChip& chip, u32 flags);

/// Shows the surface that was drawn into.
void flip(GraphicsChip& chip);

}  // namespace nv2a
