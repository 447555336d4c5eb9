// Writes vertex shaders that hold only what their settings need, and works out the numbers that they read.
#include "nv2a/fixed_function_hlsl.h"

#include <algorithm>
#include <cmath>

#include "nv2a/hlsl_text.h"

namespace nv2a {
namespace {

std::string vertex_inputs(const FixedFunctionSettings& settings);
std::string transformed_body();
std::string transforming_body(const FixedFunctionSettings& settings);
std::string lighting_body(const FixedFunctionSettings& settings);
std::string texcoord_text(const FixedFunctionSettings& settings, u32 stage);

Mat4 multiply(const Mat4& a, const Mat4& b);
Mat4 normal_matrix(const Mat4& matrix);
LightConstants::Light light_for_camera(const Light& light, const Mat4& view);

}  // namespace

// Combines the wanted settings with what the vertices really contain. Settings without effect are
// put back to defaults, so they cannot alter the shader. `fixed_function_hlsl` relies on this:
// lighting together with transformed vertices would give text that uses undeclared names.
FixedFunctionSettings fixed_function_settings(FixedFunctionSettings settings, const VertexFormat& format) {
    settings.transformed = format.transformed;
    settings.has_normal = format.normal != VertexFormat::absent;
    settings.has_diffuse = format.diffuse != VertexFormat::absent;
    settings.has_specular = format.specular != VertexFormat::absent;
    settings.texcoord_count = format.texcoord_count;
    // Needs the two fields set from the format above. Light cannot be worked out without a normal
    // or for vertices that are already on the screen.
    settings.lighting = settings.lighting && settings.has_normal && !settings.transformed;
    if (!settings.lighting) {
        settings.diffuse = settings.ambient = settings.specular = settings.emissive = MaterialSource::material;
    }
    if (settings.transformed) {
        settings.fog = FogDistance::none;
        for (Texcoord& texcoord : settings.texcoords) {
            // Keeps only the number of the set; source, matrix and projection go back to their
            // defaults.
            texcoord = {.set = texcoord.set};
        }
    }
    return settings;
}

std::string fixed_function_hlsl(const FixedFunctionSettings& settings) {
    std::string text(vertex_constants_hlsl);
    if (settings.lighting) {
        text += light_constants_hlsl;
    }
    text += varyings_hlsl;
    text += vertex_inputs(settings);
    text += R"(
struct VertexOutput {
    Varyings varyings;
    [[vk::builtin("PointSize")]] float point_size : PSIZE;
};

VertexOutput main(VertexInput input) {
    Varyings output;
)";
    // The order of the pieces matters: the text for lighting and coordinates uses `normal` and
    // `camera_place`, which the transforming body declares.
    text += settings.transformed ? transformed_body() : transforming_body(settings);
    if (settings.lighting) {
        text += lighting_body(settings);
    } else {
        // Without lighting the colours pass through. Missing ones become white and black, so that
        // they change nothing when the diffuse colour is multiplied and the specular one added.
        text += settings.has_diffuse ? "    output.diffuse = input.diffuse;\n" : "    output.diffuse = 1.0;\n";
        text += settings.has_specular ? "    output.specular = input.specular;\n" : "    output.specular = 0.0;\n";
    }
    // All four outputs are written, even those without a texture, because the whole structure is
    // returned.
    for (u32 i = 0; i < texture_stages; ++i) {
        text += texcoord_text(settings, i);
    }
    text += R"(
    VertexOutput result;
    result.varyings = output;
    result.point_size = point_size.x;
    return result;
}
)";
    return text;
}

ObjectConstants object_constants(const FixedFunctionState& state) {
    // Vectors are rows and stand on the left, so the matrix applied first is the left factor:
    // world, then view, then projection.
    const Mat4 world_view = multiply(state.world, state.view);
    return {multiply(world_view, state.projection), world_view, normal_matrix(world_view)};
}

VertexConstants vertex_constants(const FixedFunctionState& state) {
    // `screen` holds a scale and a shift from pixels to the range -1 to 1. With a width of 640, x
    // = 320 gives 0; the height is negative because y runs down in pixels, so y = 0 gives 1.
    // Neither size may be zero.
    return {
        .texture = state.texture,
        .material_diffuse = state.material.diffuse,
        .material_ambient = state.material.ambient,
        .material_specular = state.material.specular,
        .material_emissive = state.material.emissive,
        .shine = {state.material.power, 0, 0, 0},
        .screen = {2 / state.target_width, -2 / state.target_height, -1, 1},
        .point_size = {state.point_size, 0, 0, 0},
    };
}

LightConstants light_constants(const FixedFunctionState& state) {
    LightConstants constants{.ambient = state.ambient, .lights = {}};
    u32 count = 0;
    for (u32 i = 0; i < state.lights.size(); ++i) {
        // Enabled lights are packed to the front: with bits 0 and 2 set, lights 0 and 2 take
        // places 0 and 1. The places behind them stay zero, and the shader stops at the first
        // whose `cones.z` is 0.
        if (state.enabled_lights >> i & 1) {
            constants.lights[count++] = light_for_camera(state.lights[i], state.view);
        }
    }
    return constants;
}

namespace {

// ---- Text ----

std::string vertex_inputs(const FixedFunctionSettings& settings) {
    std::string text = "\nstruct VertexInput {\n    float4 position : POSITION;\n";
    if (settings.has_normal) {
        text += "    float3 normal : NORMAL;\n";
    }
    if (settings.has_diffuse) {
        text += "    float4 diffuse : COLOR0;\n";
    }
    if (settings.has_specular) {
        text += "    float4 specular : COLOR1;\n";
    }
    for (u32 i = 0; i < settings.texcoord_count; ++i) {
        // The names must match those that `texcoord_text` reads, and the number is that of the
        // vertex's set, not of the texture stage.
        text += numbered("    float4 texcoord# : TEXCOORD#;\n", i);
    }
    return text + "};\n";
}

std::string transformed_body() {
    // The vertex brings 1 / w. Multiplying the whole position by w cancels the division that the
    // hardware does later, so the pixel stays the same, but colours and coordinates are
    // interpolated in perspective. For 0.5, w is 2; for 0, which cannot be inverted, it is 1.
    return R"(    float w = input.position.w != 0.0 ? 1.0 / input.position.w : 1.0;
    output.position = float4(input.position.xy * screen.xy + screen.zw, input.position.z, 1.0) * w;
    output.fog = 0.0;
)";
}

std::string transforming_body(const FixedFunctionSettings& settings) {
    // Passes over the same triangles must give exactly the same depth, whatever else their shaders do.
    std::string text = R"(    float4 place = float4(input.position.xyz, 1.0);
    precise float4 position = mul(place, world_view_projection);
    output.position = position;
    float3 camera_place = mul(place, world_view).xyz;
)";
    // The matrix may scale, hence the normalising. Vertices without a normal get a fixed one, as
    // the text for coordinates may still name it.
    text += settings.has_normal ? "    float3 normal = normalize(mul(input.normal, (float3x3)normal_matrix));\n"
                                : "    float3 normal = float3(0.0, 0.0, 1.0);\n";
    switch (settings.fog) {
        case FogDistance::none:
            return text + "    output.fog = 0.0;\n";
        case FogDistance::depth:
            // The sign of z depends on which way the projection looks, but fog needs a distance,
            // so the size alone is passed on.
            return text + "    output.fog = abs(camera_place.z);\n";
        case FogDistance::range:
            return text + "    output.fog = length(camera_place);\n";
    }
    return text;
}

std::string lighting_body(const FixedFunctionSettings& settings) {
    // Picks the name of the variable to read. A vertex colour that the format lacks would be an
    // undeclared input, so the material takes its place.
    const auto colour = [&settings](MaterialSource source, const char* material) {
        if (source == MaterialSource::diffuse && settings.has_diffuse) {
            return "input.diffuse";
        }
        if (source == MaterialSource::specular && settings.has_specular) {
            return "input.specular";
        }
        return material;
    };
    // Light adds up on top of the emissive colour and the general ambient light, and is limited to
    // 1 only at the end. Directional lights have `position.w` 0 and skip distance and cone. For
    // the others strength falls with distance: attenuation (1, 0, 0.01) at distance 10 gives 1 /
    // (1 + 1) = 0.5. Beyond a range above 0 it is zero. Specular light needs a surface that faces
    // the light and a power above 0. Alpha comes from the diffuse source and is not lit.
    return join("    float4 own_diffuse = ", colour(settings.diffuse, "material_diffuse"),
                ";\n    float3 own_ambient = ", colour(settings.ambient, "material_ambient"),
                ".rgb;\n    float3 own_specular = ", colour(settings.specular, "material_specular"),
                ".rgb;\n    float3 diffuse = ", colour(settings.emissive, "material_emissive"),
                ".rgb + own_ambient * ambient.rgb;\n", R"(    float3 specular = 0.0;
    float3 to_camera = normalize(-camera_place);
    for (int i = 0; i < 8; ++i) {
        Light light = lights[i];
        if (light.cones.z == 0.0)
            break;
        float3 to_light = -light.direction.xyz;
        float strength = 1.0;
        if (light.position.w != 0.0) {
            to_light = light.position.xyz - camera_place;
            float distance = length(to_light);
            to_light /= max(distance, 0.0001);
            strength = 1.0 / max(dot(light.attenuation.xyz, float3(1.0, distance, distance * distance)), 0.0001);
            if (light.direction.w > 0.0 && distance > light.direction.w)
                strength = 0.0;
            if (light.cones.y != 0.0) {
                float inside = saturate((dot(-to_light, light.direction.xyz) - light.cones.x) * light.cones.y);
                strength *= inside > 0.0 ? pow(inside, light.attenuation.w) : 0.0;
            }
        }
        float facing = max(dot(normal, to_light), 0.0);
        diffuse += strength * (light.ambient.rgb * own_ambient + facing * light.diffuse.rgb * own_diffuse.rgb);
        if (facing > 0.0 && shine.x > 0.0) {
            float gleam = max(dot(normal, normalize(to_light + to_camera)), 0.0);
            specular += strength * pow(gleam, shine.x) * light.specular.rgb * own_specular;
        }
    }
    output.diffuse = float4(saturate(diffuse), own_diffuse.a);
    output.specular = float4(saturate(specular), 0.0);
)");
}

std::string texcoord_text(const FixedFunctionSettings& settings, u32 stage) {
    const Texcoord& texcoord = settings.texcoords[stage];
    std::string text = "    output.texcoord# = ";
    if (texcoord.transformed != 0) {
        text += "mul(";
    }
    switch (texcoord.source) {
        case TexcoordSource::vertex:
            // The set's number is filled in right here, while the other # signs wait for the
            // stage's number at the end. Stage 2 with set 0 thus reads input.texcoord0 and writes
            // output.texcoord2.
            text += texcoord.set < settings.texcoord_count ? numbered("input.texcoord#", texcoord.set)
                                                           : "float4(0.0, 0.0, 0.0, 1.0)";
            break;
        case TexcoordSource::normal:
            text += "float4(normal, 1.0)";
            break;
        case TexcoordSource::position:
            text += "float4(camera_place, 1.0)";
            break;
        case TexcoordSource::reflection:
            text += "float4(reflect(normalize(camera_place), normal), 1.0)";
            break;
        case TexcoordSource::sphere_map:  // what faces the camera shows the middle
            // The normal (0, 0, -1) gives 0 / 4 + 0.5, the middle; (1, 0, 0) gives about 0.85 for
            // x.
            text += "float4(normal.xy / (2.0 * length(normal - float3(0.0, 0.0, 1.0))) + 0.5, 0.0, 1.0)";
            break;
    }
    if (texcoord.transformed != 0) {
        constexpr const char* last[] = {"output.texcoord#.x", "output.texcoord#.y", "output.texcoord#.z",
                                        "output.texcoord#.w"};
        // Ends the multiplication and begins a second statement that sets w, the divisor for
        // projected textures. With three numbers and projection it is a copy of z; without
        // projection it is 1, so that dividing changes nothing.
        text += ", texture_matrix[#]);\n    output.texcoord#.w = ";
        text += texcoord.projected ? last[std::min<u32>(texcoord.transformed, 4) - 1] : "1.0";
    }
    return numbered(text + ";\n", stage);
}

// ---- Numbers ----

Vec3 cross(const Vec4& a, const Vec4& b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

Mat4 multiply(const Mat4& a, const Mat4& b) {
    Mat4 product;
    for (u32 i = 0; i < 4; ++i) {
        const Vec4& row = a.rows[i];
        // Takes a pointer to a member, so that one expression serves all four columns of `b`.
        const auto column = [&](f32 Vec4::*at) {
            return row.x * b.rows[0].*at + row.y * b.rows[1].*at + row.z * b.rows[2].*at + row.w * b.rows[3].*at;
        };
        product.rows[i] = {column(&Vec4::x), column(&Vec4::y), column(&Vec4::z), column(&Vec4::w)};
    }
    return product;
}

/// The transposed inverse up to a positive factor, which does not matter as normals are made unit vectors.
Mat4 normal_matrix(const Mat4& matrix) {
    const Vec4 &x = matrix.rows[0], &y = matrix.rows[1], &z = matrix.rows[2];
    // These cross products are the inverse transposed times the determinant, so no division is
    // needed and flat matrices cause no infinities. A scale of 2 gives rows of length 4 instead of
    // 0.5, in the same direction.
    const Vec3 first = cross(y, z), second = cross(z, x), third = cross(x, y);
    // The sum is the determinant. It is negative for mirroring matrices, where the cross products
    // point the opposite way and have to be turned round.
    const f32 sign = x.x * first.x + x.y * first.y + x.z * first.z < 0 ? -1.0f : 1.0f;
    const auto row = [sign](const Vec3& from) { return Vec4{sign * from.x, sign * from.y, sign * from.z, 0}; };
    return {{row(first), row(second), row(third), {0, 0, 0, 1}}};
}

// Leaves out the shift in row 3, which directions must not have; for places the caller adds it.
Vec3 transform_direction(const Vec3& direction, const Mat4& matrix) {
    const Vec4 &x = matrix.rows[0], &y = matrix.rows[1], &z = matrix.rows[2];
    return {direction.x * x.x + direction.y * y.x + direction.z * z.x,
            direction.x * x.y + direction.y * y.y + direction.z * z.y,
            direction.x * x.z + direction.y * y.z + direction.z * z.z};
}

LightConstants::Light light_for_camera(const Light& light, const Mat4& view) {
    const bool has_place = light.type != LightType::directional;
    const Vec3 place = transform_direction(light.position, view);
    const Vec3 direction = transform_direction(light.direction, view);
    const f32 length = std::sqrt(direction.x * direction.x + direction.y * direction.y + direction.z * direction.z);
    // A direction of length 0, as point lights may have, stays 0 instead of becoming infinite.
    const f32 scale = length > 0 ? 1 / length : 0;

    // The spare fourth numbers carry the range, the falloff and the mark for lights with a place.
    // The 1 in `cones` marks the entry as used, and its second number stays 0 unless the light is
    // a spot, which makes the shader skip the cone.
    LightConstants::Light result{
        .position = {place.x + view.rows[3].x, place.y + view.rows[3].y, place.z + view.rows[3].z,
                     has_place ? 1.0f : 0},
        .direction = {direction.x * scale, direction.y * scale, direction.z * scale, light.range},
        .diffuse = light.diffuse,
        .specular = light.specular,
        .ambient = light.ambient,
        .attenuation = {light.attenuation0, light.attenuation1, light.attenuation2, light.falloff},
        .cones = {0, 0, 1, 0},
    };
    if (light.type == LightType::spot) {
        // The angles span the whole cone, so half of each is measured from the axis. Full angles
        // of 90 and 60 degrees give cosines of about 0.707 and 0.866 and a factor near 6.3, which
        // takes the light from 0 at the outer edge to 1 at the inner one. The lower limit avoids a
        // division by zero when both angles are equal.
        const f32 outer = std::cos(light.outer_angle / 2), inner = std::cos(light.inner_angle / 2);
        result.cones = {outer, 1 / std::max(inner - outer, 0.0001f), 1, 0};
    }
    return result;
}

}  // namespace

}  // namespace nv2a
