// What all shaders that draw the title's pictures agree on, in HLSL and in C++.
//
// A vertex shader takes any of these inputs, and declares only those that it reads; formats with fewer numbers are
// filled up with 0, 0 and 1:
//
//     float4 POSITION     x, y, z, and for vertices that are transformed already 1 / w
//     float3 NORMAL
//     float4 COLOR0       diffuse, red first
//     float4 COLOR1       specular
//     float4 TEXCOORD0 to TEXCOORD3
//
// It hands all of `Varyings` on to the pixel shader, and a point size. Registers: constants b0 to b2 of the vertex
// shader, b0 of the pixel shader, and a texture t0 to t3 with its sampler s0 to s3 for each texture stage.
//
// Vectors are rows and stand on the left of a matrix, as in Direct3D; matrices go to the shader as they lie in memory.
#pragma once

#include <array>
#include <string_view>

#include "guest/vectors.h"
#include "nv2a/combiner_settings.h"

namespace nv2a {

inline constexpr std::string_view varyings_hlsl = R"(
struct Varyings {
    float4 position : SV_Position;
    float4 diffuse : COLOR0;
    float4 specular : COLOR1;
    float4 texcoord0 : TEXCOORD0;  // x and y are divided by w
    float4 texcoord1 : TEXCOORD1;
    float4 texcoord2 : TEXCOORD2;
    float4 texcoord3 : TEXCOORD3;
    float fog : FOG;  // the distance that the fog depends on
};
)";

// ---- Vertex shaders, b0 and b1 -------------------------------------------------------------------------------------

/// What is another for each object.
struct ObjectConstants {
    Mat4 world_view_projection;
    Mat4 world_view;
    Mat4 normal;  // turns normals into the camera's space; its last row and column are not used
};

/// What many objects share.
struct VertexConstants {
    std::array<Mat4, texture_stages> texture;
    Colour material_diffuse, material_ambient, material_specular, material_emissive;
    Vec4 shine;       // x: its power
    Vec4 screen;      // pixels to clip space: x and y are multiplied by the first two and moved by the others
    Vec4 point_size;  // x: pixels
};

inline constexpr std::string_view vertex_constants_hlsl = R"(
cbuffer ObjectConstants : register(b0) {
    row_major float4x4 world_view_projection;
    row_major float4x4 world_view;
    row_major float4x4 normal_matrix;
};
cbuffer VertexConstants : register(b1) {
    row_major float4x4 texture_matrix[4];
    float4 material_diffuse, material_ambient, material_specular, material_emissive;
    float4 shine;
    float4 screen;
    float4 point_size;
};
)";

// ---- Vertex shaders with lights, b2 --------------------------------------------------------------------------------

struct LightConstants {
    struct Light {
        Vec4 position;   // in the camera's space, as the direction; w: 0 when the light only has a direction
        Vec4 direction;  // in which the light shines; w: range, 0 for none
        Colour diffuse, specular, ambient;
        Vec4 attenuation;  // constant, linear and quadratic; w: falloff between the cones
        Vec4 cones;        // x: cosine of the outer cone, y: 1 / (cosine of the inner one - x), 0 for no cones; z: 1
    };
    Colour ambient;
    // All zeros after the last one. A number of lights in its place would have some drivers compile the shader anew for
    // each number.
    std::array<Light, 8> lights;
};

inline constexpr std::string_view light_constants_hlsl = R"(
struct Light {
    float4 position, direction, diffuse, specular, ambient, attenuation, cones;
};
cbuffer LightConstants : register(b2) {
    float4 ambient;
    Light lights[8];
};
)";

// ---- Pixel shaders, b0 ---------------------------------------------------------------------------------------------

struct PixelConstants {
    std::array<Colour, combiner_stages> constant0, constant1;
    std::array<Colour, 2> final_constants;
    Colour fog_colour;
    Vec4 fog;                                         // x: start, y: end, z: density
    std::array<Vec4, texture_stages> texture_scale;   // 1, or 1 / size where coordinates count texels
    std::array<Vec4, texture_stages> texture_offset;  // matrix for TextureMode::offset, row by row
    Vec4 alpha_reference;                             // x: 0 to 255
};

inline constexpr std::string_view pixel_constants_hlsl = R"(
cbuffer PixelConstants : register(b0) {
    float4 constant0[8];
    float4 constant1[8];
    float4 final_constants[2];
    float4 fog_colour;
    float4 fog_range;
    float4 texture_scale[4];
    float4 texture_offset[4];
    float4 alpha_reference;
};
)";

}  // namespace nv2a
