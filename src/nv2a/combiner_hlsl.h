// Writes the pixel shader for settings of the register combiners.
#pragma once

#include <string>
#include <type_traits>

#include "nv2a/combiner_settings.h"
#include "nv2a/shader_interface.h"

namespace nv2a {

enum class TextureKind : u8 { none, flat, cube, volume };  // none reads white

/// How the fog coordinate of a pixel becomes the part of its colour that the fog leaves.
enum class FogMode : u8 {
    none,                 // all of it
    exponential,          // of density x distance
    exponential_squared,  // the same, squared
    linear,               // from start to end
    given,                // the coordinate is that part already
};

/// All that the text of a shader depends on. Equal settings have equal bytes, so that these can be hashed.
struct PixelShaderSettings {
    CombinerProgram program;
    std::array<TextureKind, texture_stages> textures;
    Compare alpha_compare = Compare::always;
    FogMode fog = FogMode::none;
    std::array<u8, 2> filler{};
    bool operator==(const PixelShaderSettings&) const = default;
};
static_assert(std::has_unique_object_representations_v<PixelShaderSettings>);

/// The settings without textures and fog that the program does not read, so that equal shaders have equal settings.
PixelShaderSettings pixel_shader_settings(PixelShaderSettings settings);

std::string combiner_hlsl(const PixelShaderSettings& settings);

/// Fills in the colours that belong to the combiners.
void pixel_constants_set(const CombinerConstants& colours, PixelConstants& constants);

}  // namespace nv2a
