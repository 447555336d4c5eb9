// The fixed texture stages of Direct3D 8. The chip has none: as on the console, they become settings of the combiners.
#pragma once

#include "nv2a/combiner_settings.h"

namespace nv2a {

enum class TextureOperation : u8 {
    disable = 1,  // this stage and all that follow; for alpha: leave it as it is
    select_argument1 = 2,
    select_argument2 = 3,
    modulate = 4,
    modulate_2x = 5,
    modulate_4x = 6,
    add = 7,
    add_signed = 8,
    add_signed_2x = 9,
    subtract = 10,
    add_smooth = 11,
    blend_diffuse_alpha = 12,
    blend_texture_alpha = 13,
    blend_factor_alpha = 14,
    blend_current_alpha = 15,
    dot_product = 24,
};

/// The lowest four bits of an argument say what it is, two more what is done to it.
enum TextureArgument : u8 {
    argument_diffuse = 0,
    argument_current = 1,  // the result of the stage before; in stage 0 the diffuse colour
    argument_texture = 2,
    argument_factor = 3,
    argument_specular = 4,
    argument_complement = 0x10,  // 1 - x
    argument_alpha = 0x20,       // alpha in all channels
};

struct TextureStage {
    TextureOperation colour_operation = TextureOperation::disable;
    u8 colour_argument1 = argument_texture, colour_argument2 = argument_current;
    TextureOperation alpha_operation = TextureOperation::disable;
    u8 alpha_argument1 = argument_texture, alpha_argument2 = argument_current;
};

/// What the stages and the two steps behind them need.
struct TextureStages {
    std::array<TextureStage, texture_stages> stages;
    u8 cubes = 0;           // a bit for each texture that is a cube
    bool specular = false;  // the specular colour is added to the result
    bool fog = false;       // the result is mixed with the fog
    u32 factor = 0;         // A8R8G8B8
};

CombinerSettings combiner_settings_from_texture_stages(const TextureStages& stages);

/// For titles that have chosen no combiners yet: the diffuse colour, times the first texture where there is one.
CombinerSettings combiner_settings_plain(bool has_texture);

}  // namespace nv2a
