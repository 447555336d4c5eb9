// Turns the states of a Direct3D 8 device into shaders and their constants.
//
// Devices number their states apart, but the values mean the same in all of them: the records here hold the values.
#pragma once

#include "nv2a/combiner_hlsl.h"
#include "nv2a/fixed_function_hlsl.h"
#include "nv2a/texture_stages.h"

namespace nv2a {

struct SamplerStates {
    u32 address_u = 1, address_v = 1, address_w = 1;              // 1 repeat, 2 mirror, 3 clamp, 4 border
    u32 magnify_filter = 1, minify_filter = 1, level_filter = 0;  // 0 none, 1 point, 2 linear, 3 anisotropic
    u32 anisotropy = 1;
    u32 first_level = 0;
    f32 level_bias = 0;
    u32 border_colour = 0;
};
graphics::Sampler sampler_from_states(const SamplerStates& states);

/// A texture stage with its texture.
struct StageStates {
    TextureStage operations;
    u32 coordinates = 0;        // the vertex's set; from bit 16 on where they come from instead
    u32 transform_flags = 0;    // how many coordinates the matrix gives; 256: the last one divides the others
    std::array<f32, 4> bump{};  // matrix, row by row

    TextureKind texture = TextureKind::none;
    u32 counted_width = 0, counted_height = 0;  // of a texture whose coordinates count texels, else 0
};

struct ShadingStates {
    std::array<StageStates, texture_stages> stages;
    u32 texture_factor = 0;  // colours are A8R8G8B8
    u32 vertex_format = 0;
    bool lighting = false, specular = false;
    // Where the colours of lit vertices come from.
    MaterialSource diffuse = MaterialSource::material, ambient = MaterialSource::material;
    MaterialSource specular_colour = MaterialSource::material, emissive = MaterialSource::material;

    FogMode fog = FogMode::none;
    bool fog_by_range = false;
    u32 fog_colour = 0;
    f32 fog_start = 0, fog_end = 0, fog_density = 0;

    Compare alpha_compare = Compare::always;
    u8 alpha_reference = 0;
    const CombinerSettings* pixel_shader = nullptr;  // in place of the stages' operations
};

struct Shading {
    FixedFunctionSettings vertex;
    PixelShaderSettings pixel;
    PixelConstants pixel_constants;
};
Shading shading_from_states(const ShadingStates& states);

/// The matrix of a stage as shaders need it. Direct3D expects coordinates with a 1 behind the last number of the
/// vertex; shaders have it at the end.
Mat4 texture_matrix(const Mat4& matrix, const Texcoord& texcoord, const VertexFormat& format);

}  // namespace nv2a
