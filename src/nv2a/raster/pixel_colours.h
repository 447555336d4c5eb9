// Works out the colours of a triangle's pixels: texels, fog and combiners.
#pragma once

#include "nv2a/chip_state.h"
#include "nv2a/combiner_evaluation.h"
#include "nv2a/lanes.h"
#include "nv2a/raster/texture_sampling.h"
#include "nv2a/raster/triangle_setup.h"

namespace nv2a {

/// What all pixels of a draw share.
struct ColourSettings {
    CombinerSettings combiners{};
    CombinerSteps steps = combiner_steps({});
    std::array<ReadyTexture, texture_stages> textures;
    ColourLanes fog;
    u32 read_numbers = 0;  // the first so many of a vertex are needed
};

void colour_settings_prepare(const DrawSettings& draw, ColourSettings& settings);

/// The colours of sixteen pixels, which lie so many columns and rows from where the slopes begin. Clears the flags of
/// those that a texture stage leaves out.
ColourLanes pixel_colours(const ColourSettings& settings, const VertexSlopes& slopes, const Lanes& columns,
                          const Lanes& rows, Flags& is_drawn);

}  // namespace nv2a
