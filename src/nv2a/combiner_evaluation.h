// Runs the register combiners on the processor, for drawing without a graphics device and as the measure that tests
// hold the shaders of combiner_hlsl against.
#pragma once

#include "nv2a/combiner_settings.h"
#include "nv2a/lanes.h"

namespace nv2a {

/// What one pixel brings along.
struct PixelInputs {
    Colour diffuse, specular;
    Colour fog;  // alpha: how much of the pixel the fog leaves, 1 where there is none
    std::array<Colour, texture_stages> texels;
};

/// The colour of a pixel, within 0 to 1.
Colour rc_eval(const CombinerSettings& settings, const PixelInputs& pixel);

/// The combiners' registers for sixteen pixels, by CombinerRegister.
using CombinerRegisters = std::array<ColourLanes, 16>;

/// The same for sixteen pixels. Their registers hold fog, diffuse and specular colours and texels; the others are
/// filled here.
ColourLanes rc_eval(const CombinerSettings& settings, CombinerRegisters& registers);

/// A word A8R8G8B8 as numbers from 0 to 1, and back.
Colour rc_unpack(u32 word);
u32 rc_pack(const Colour& colour);

}  // namespace nv2a
