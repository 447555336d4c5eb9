// The register combiners: the part of the chip that works out the colour of a pixel from the interpolated colours, the
// fog and up to four texels. Up to eight general stages compute with registers of four numbers, a final stage mixes the
// result.
#pragma once

#include <array>

#include "guest/types.h"
#include "nv2a/method_codes.h"

namespace nv2a {

using Colour = std::array<f32, 4>;  // red, green, blue, alpha

inline constexpr u32 combiner_stages = 8;
inline constexpr u32 texture_stages = 4;

/// The words of one general stage; combiner_input and combiner_output take them apart.
struct CombinerStage {
    u32 colour_inputs, alpha_inputs, colour_outputs, alpha_outputs;
    bool operator==(const CombinerStage&) const = default;
};

/// All that decides how pixels are computed, but no colours: draws with equal programs can share a shader.
struct CombinerProgram {
    std::array<CombinerStage, combiner_stages> stages;
    u32 final_abcd, final_efg;
    u32 control;
    u32 texture_modes;    // five bits for each texture
    u32 clip_plane_mode;  // four bits for each texture
    bool operator==(const CombinerProgram&) const = default;
};

/// Colours as words A8R8G8B8.
struct CombinerConstants {
    std::array<u32, combiner_stages> constant0, constant1;
    u32 final_constant0, final_constant1;
    bool operator==(const CombinerConstants&) const = default;
};

struct CombinerSettings {
    CombinerProgram program;
    CombinerConstants constants;
    bool operator==(const CombinerSettings&) const = default;
};

/// A pixel shader as the title describes it.
struct PixelShaderDefinition {
    u32 alpha_inputs[8];
    u32 final_abcd, final_efg;
    u32 constant0[8], constant1[8];
    u32 alpha_outputs[8];
    u32 colour_inputs[8];
    u32 clip_plane_mode;
    u32 final_constant0, final_constant1;
    u32 colour_outputs[8];
    u32 control;
    u32 texture_modes;
    u32 unknown_220[2];
    // Four bits for each stage: the shader constant that takes the place of constant 0 or 1, 15 for none.
    u32 constant0_sources, constant1_sources;
    u32 final_constant_sources;  // the same for the two constants of the final stage
};
static_assert(sizeof(PixelShaderDefinition) == 240);

CombinerSettings combiner_settings_from_methods(const MethodWords& words);
CombinerSettings combiner_settings_from_definition(const PixelShaderDefinition& definition);

/// From render states 200 to 253 of a Direct3D 8 device.
CombinerSettings combiner_settings_from_render_states(const std::array<u32, 256>& states);

/// Puts shader constant `index` wherever the definition wants it.
void combiner_constant_set(const PixelShaderDefinition& definition, u32 index, u32 colour,
                           CombinerConstants& constants);

/// Whether any input takes this register.
bool combiner_reads(const CombinerStage& stage, u32 source);
bool combiner_reads(const CombinerProgram& program, u32 source);

// ---- The fields of the words ---------------------------------------------------------------------------------------

enum CombinerRegister : u8 {
    register_zero = 0,  // reads 0, and so do 6 and 7; writes to them are lost
    register_constant0 = 1,
    register_constant1 = 2,
    register_fog = 3,  // the fog's colour; alpha is 1 where there is no fog
    register_diffuse = 4,
    register_specular = 5,
    register_texture0 = 8,
    register_r0 = 12,  // its colour is the result when there is no final stage
    register_r1 = 13,
    register_sum = 14,      // specular + R0, in the final stage only
    register_product = 15,  // E x F, in the final stage only
};

constexpr bool register_is_writable(u32 index) {
    return index != register_zero && index != 6 && index != 7;
}

/// What happens to a register's value x on its way into a product.
enum class InputMapping : u8 {
    positive,              // max(x, 0)
    inverted,              // 1 - x, within 0 to 1
    expanded,              // 2 max(x, 0) - 1
    expanded_negated,      // 1 - 2 max(x, 0)
    half_lowered,          // max(x, 0) - 0.5
    half_lowered_negated,  // 0.5 - max(x, 0)
    unchanged,
    negated,
};

/// What happens to a result; all are limited to -1 to 1 afterwards.
enum class OutputMapping : u8 { none, minus_half, times_2, minus_half_times_2, times_4, half = 6 };

struct CombinerInput {
    u8 source;   // a CombinerRegister
    bool alpha;  // colours: alpha in all three channels; alpha: the alpha, else the blue channel
    InputMapping mapping;
};

/// Input 0 (A) to 3 (D) of a word.
constexpr CombinerInput combiner_input(u32 word, u32 index) {
    const u32 bits = word >> (24 - 8 * index);
    return {static_cast<u8>(bits & 15), (bits & 16) != 0, static_cast<InputMapping>(bits >> 5 & 7)};
}

struct CombinerOutput {
    u8 cd, ab, sum;       // the registers for C x D, A x B and A x B + C x D
    bool cd_dot, ab_dot;  // colours only: a dot product, in all three channels
    bool mux;             // the sum is C x D or A x B, by the alpha of R0
    OutputMapping mapping;
    bool cd_blue_to_alpha, ab_blue_to_alpha;  // colours only
};

constexpr CombinerOutput combiner_output(u32 word) {
    const auto bit = [word](u32 index) { return (word >> index & 1) != 0; };
    return {.cd = static_cast<u8>(word & 15),
            .ab = static_cast<u8>(word >> 4 & 15),
            .sum = static_cast<u8>(word >> 8 & 15),
            .cd_dot = bit(12),
            .ab_dot = bit(13),
            .mux = bit(14),
            .mapping = static_cast<OutputMapping>(word >> 15 & 7),
            .cd_blue_to_alpha = bit(18),
            .ab_blue_to_alpha = bit(19)};
}

/// The control word.
struct CombinerControl {
    u32 stages;
    bool mux_by_high_bit;                 // of R0's alpha, else by its lowest
    bool own_constants0, own_constants1;  // for each stage, else those of stage 0 for all
};
constexpr CombinerControl combiner_control(u32 word) {
    const u32 stages = word & 0xFF;
    return {stages < combiner_stages ? stages : combiner_stages, (word >> 8 & 1) != 0, (word >> 12 & 1) != 0,
            (word >> 16 & 1) != 0};
}

/// Bits of the word with E, F and G: what the sum register is made of.
inline constexpr u32 final_inverts_r0 = 1 << 5, final_inverts_specular = 1 << 6, final_limits_sum = 1 << 7;

enum class TextureMode : u8 {
    none,          // opaque black
    projected,     // x and y divided by w
    projected_3d,  // the same, also for volumes
    cube,
    coordinates,  // the coordinates themselves are the colour
    clip,         // leaves out pixels by the signs of the coordinates
    offset,       // like projected, moved by the texel of the stage before
};
constexpr TextureMode texture_mode(const CombinerProgram& program, u32 stage) {
    return static_cast<TextureMode>(program.texture_modes >> 5 * stage & 31);
}

}  // namespace nv2a
