// Runs the register combiners on the processor, for drawing without a graphics device and as the measure that tests
// hold the shaders of combiner_hlsl against.
#pragma once

#include <vector>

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

/// Settings as a list of steps. Each works out one channel of a register for sixteen pixels; what the result does not
/// depend on is left out.
struct CombinerSteps {
    /// A number that a step works with: a constant, or that of a slot of CombinerSlots.
    struct Input {
        s32 slot = constant;
        f32 number = 0;  // the constant
        InputMapping mapping = InputMapping::unchanged;

        static constexpr s32 constant = -1;
        bool is(f32 other) const { return slot == constant && number == other; }
    };
    enum class Kind : u8 {
        product,         // A x B
        sum,             // A x B + C x D
        choice_by_bit,   // C x D or A x B, by the lowest bit of the chooser as a byte
        choice_by_half,  // the same by whether the chooser is at least a half
        mix,             // A x B + (1 - A) x C + D
    };
    struct Step {
        Kind kind;
        Input a, b, c{}, d{};
        Input chooser{};
        OutputMapping mapping = OutputMapping::none;
        f32 lowest = -1, highest = 1;
        u32 slot = 0;  // gets the result
    };
    std::vector<Step> steps;
    std::array<Input, 4> result;
    u32 read_slots = 0;  // a bit for each number of a pixel that is needed
};

CombinerSteps combiner_steps(const CombinerSettings& settings);

/// What pixels bring along, in the order of their slots.
enum PixelColour : u8 { pixel_fog, pixel_diffuse, pixel_specular, pixel_texture0 };
inline constexpr u32 pixel_colour_count = pixel_texture0 + texture_stages;

/// Sixteen pixels, and room for what the steps make of them.
struct CombinerSlots {
    std::array<ColourLanes, pixel_colour_count> pixels;
    std::array<Lanes, 160> results;

    Lanes& operator[](u32 slot) { return reinterpret_cast<Lanes*>(this)[slot]; }
    const Lanes& operator[](u32 slot) const { return reinterpret_cast<const Lanes*>(this)[slot]; }
};

ColourLanes rc_eval(const CombinerSteps& steps, CombinerSlots& slots);

/// A word A8R8G8B8 as numbers from 0 to 1, and back.
Colour rc_unpack(u32 word);
u32 rc_pack(const Colour& colour);

}  // namespace nv2a
