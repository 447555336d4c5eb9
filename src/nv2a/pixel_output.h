// Tests pixels against depth and stencil, blends them and writes them into their surface.
#pragma once

#include "nv2a/chip_state.h"
#include "nv2a/lanes.h"
#include "nv2a/software_raster.h"

namespace nv2a {

enum class PixelFate : u8 { passes, behind, masked };  // behind: fails the depth test; masked: the stencil test

/// Up to sixteen pixels of one triangle, which no test has ruled out yet.
struct PixelGroup {
    u32 count = 0;
    LanesOf<s32> x{}, y{};
    LanesOf<u32> depth{};
    std::array<PixelFate, lane_count> fates{};
};

/// What depth and stencil at a pixel say to a new depth there.
PixelFate pixel_test(const Surface& depth_surface, const DrawState& state, s32 x, s32 y, u32 depth);

/// Flags of the pixels that pass the alpha test.
void alpha_test(const DrawState& state, const Lanes& alpha, LanesOf<u32>& is_drawn);

/// Writes depth and stencil of the pixels whose flag is set, and clears the flags of those that get no colour.
void depth_write(const Surface& depth_surface, const DrawState& state, const PixelGroup& pixels,
                 LanesOf<u32>& is_drawn);

void colour_write(const Surface& surface, const DrawState& state, const PixelGroup& pixels, const ColourLanes& colours,
                  const LanesOf<u32>& is_drawn);

/// A colour A8R8G8B8 as a surface with two bytes for each pixel holds it.
constexpr u16 colour_to_r5g6b5(u32 colour) {
    return static_cast<u16>((colour >> 8 & 0xF800) | (colour >> 5 & 0x07E0) | (colour >> 3 & 0x001F));
}

}  // namespace nv2a
