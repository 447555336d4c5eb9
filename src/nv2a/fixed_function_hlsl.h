// The fixed transform and lighting of Direct3D 8 as vertex shaders. Its texture stages are in texture_stages.
#pragma once

#include <string>
#include <type_traits>

#include "nv2a/shader_interface.h"
#include "nv2a/vertex_formats.h"

namespace nv2a {

/// Laid out like the title's record.
struct Material {
    Colour diffuse, ambient, specular, emissive;
    f32 power;
};
static_assert(sizeof(Material) == 68);

enum class LightType : u32 { point = 1, spot = 2, directional = 3 };

/// Laid out like the title's record.
struct Light {
    LightType type;
    Colour diffuse, specular, ambient;
    Vec3 position, direction;
    f32 range;
    f32 falloff;  // between the two cones of a spot
    f32 attenuation0, attenuation1, attenuation2;
    f32 inner_angle, outer_angle;  // of a spot, in radians
};
static_assert(sizeof(Light) == 104);

/// Where a colour of the material comes from. A vertex without that colour takes the material's own.
enum class MaterialSource : u8 { material, diffuse, specular };

/// Where the coordinates of a texture come from. All but those of the vertex are in the camera's space.
enum class TexcoordSource : u8 { vertex, normal, position, reflection, sphere_map };

struct Texcoord {
    TexcoordSource source = TexcoordSource::vertex;
    u8 set = 0;              // of the vertex
    u8 transformed = 0;      // how many numbers the texture's matrix gives, 0: it is not used
    bool projected = false;  // the last of these numbers divides the others
    bool operator==(const Texcoord&) const = default;
};

enum class FogDistance : u8 { none, depth, range };

/// All that the text of a shader depends on. Equal settings have equal bytes, so that these can be hashed.
struct FixedFunctionSettings {
    bool transformed = false;  // the vertices are, as in VertexFormat
    bool has_normal = false, has_diffuse = false, has_specular = false;
    u8 texcoord_count = 0;  // of the vertex
    bool lighting = false;
    MaterialSource diffuse = MaterialSource::material, ambient = MaterialSource::material;
    MaterialSource specular = MaterialSource::material, emissive = MaterialSource::material;
    FogDistance fog = FogDistance::none;
    std::array<Texcoord, texture_stages> texcoords{{{.set = 0}, {.set = 1}, {.set = 2}, {.set = 3}}};
    bool operator==(const FixedFunctionSettings&) const = default;
};
static_assert(std::has_unique_object_representations_v<FixedFunctionSettings>);

/// The state of a Direct3D 8 device as far as vertices are concerned.
struct FixedFunctionState {
    Mat4 world, view, projection;
    std::array<Mat4, texture_stages> texture;
    f32 target_width = 640, target_height = 480;  // for transformed vertices
    f32 point_size = 1;

    Material material;
    Colour ambient;
    std::array<Light, 8> lights;
    u8 enabled_lights = 0;  // a bit for each
};

/// `settings` with the parts of the vertices filled in, and without what does not matter for such vertices.
FixedFunctionSettings fixed_function_settings(FixedFunctionSettings settings, const VertexFormat& format);

std::string fixed_function_hlsl(const FixedFunctionSettings& settings);

ObjectConstants object_constants(const FixedFunctionState& state);
VertexConstants vertex_constants(const FixedFunctionState& state);
LightConstants light_constants(const FixedFunctionState& state);

}  // namespace nv2a
