// Tests pixels against alpha, depth and stencil, blends them and writes them into their surfaces.
#pragma once

#include "nv2a/chip_state.h"
#include "nv2a/lanes.h"

namespace nv2a {

/// Sixteen pixels of one triangle. Lanes whose flag in `is_drawn` is not set have one as well, but leave it alone.
struct PixelGroup {
    LanesOf<s32> x, y, depth;
    Flags is_drawn;
    // Those that fail a test stay drawn as long as their stencil may change.
    Flags is_masked;  // by the stencil test
    Flags is_behind;  // fails the depth test
};

void depth_test(const Surface& depth_surface, const DrawState& state, PixelGroup& pixels);
void alpha_test(const DrawState& state, const Lanes& alpha, PixelGroup& pixels);

/// Writes depth and stencil. After it only those pixels are drawn that get a colour.
void depth_write(const Surface& depth_surface, const DrawState& state, PixelGroup& pixels);
void colour_write(const Surface& surface, const DrawState& state, const PixelGroup& pixels, const ColourLanes& colours);

/// A colour A8R8G8B8 as a surface with two bytes for each pixel holds it.
template <class Word>
Word colour_to_r5g6b5(const Word& colour) {
    return (colour >> 8 & 0xF800) | (colour >> 5 & 0x07E0) | (colour >> 3 & 0x001F);
}

}  // namespace nv2a
