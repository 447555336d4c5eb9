// The fixed texture stages become settings of the combiners, as they do on the console.
#include "nv2a/direct3d_states.h"

#include <algorithm>
#include <iterator>

#include "nv2a/combiner_evaluation.h"

namespace nv2a {
namespace {

CombinerSettings stage_settings(const ShadingStates& states, bool has_fog, bool has_specular);
Texcoord texcoord(const StageStates& stage);
PixelConstants pixel_constants(const ShadingStates& states, const CombinerConstants& colours);

}  // namespace

graphics::Sampler sampler_from_states(const SamplerStates& states) {
    using namespace graphics;
    // Codes 0 and 1 both fall below linear, so `filter` maps them to point, while anisotropic
    // counts as linear and differs only in the `anisotropy` field.
    enum { point = 1, linear = 2, anisotropic = 3 };
    const auto wrap = [](u32 code) {
        // The table is indexed by the address code itself, so its first entry stands for code 0.
        // Code 5 clamps like 3, and codes past the end repeat instead of reading beyond the table.
        constexpr Wrap wraps[] = {Wrap::repeat, Wrap::repeat, Wrap::mirror, Wrap::clamp, Wrap::border, Wrap::clamp};
        return code < std::size(wraps) ? wraps[code] : Wrap::repeat;
    };
    const auto filter = [](u32 code) { return code >= linear ? Filter::linear : Filter::point; };
    constexpr u32 last_of_all = 15;
    // The limit comes before the cast, as narrowing alone would turn 256 into level 0.
    const u8 first_level = static_cast<u8>(std::min(states.first_level, last_of_all));
    // A level filter of 0 makes the last level equal to the first, so only that one can be
    // sampled. Anisotropy counts only with minify filter 3, and there 0 is raised to 1.
    return {
        .magnify = filter(states.magnify_filter),
        .minify = filter(states.minify_filter),
        .between_levels = filter(states.level_filter),
        .u = wrap(states.address_u),
        .v = wrap(states.address_v),
        .w = wrap(states.address_w),
        .border = states.border_colour,
        .anisotropy = static_cast<u8>(states.minify_filter == anisotropic ? std::clamp(states.anisotropy, 1u, 16u) : 1),
        .first_level = first_level,
        .last_level = states.level_filter < point ? first_level : u8{last_of_all},
        .level_bias = states.level_bias,
    };
}

Shading shading_from_states(const ShadingStates& states) {
    const VertexFormat format = vertex_format(states.vertex_format);
    // Transformed vertices have no place in camera space to measure a distance from, and their
    // shader writes 0 as fog. The pixel side has to leave fog out as well.
    const FogMode fog = format.transformed ? FogMode::none : states.fog;
    FixedFunctionSettings vertex{
        .lighting = states.lighting,
        .diffuse = states.diffuse,
        .ambient = states.ambient,
        .specular = states.specular_colour,
        .emissive = states.emissive,
        .fog = fog == FogMode::none  ? FogDistance::none
               : states.fog_by_range ? FogDistance::range
                                     : FogDistance::depth,
    };
    // This must run before the combiners are chosen: it drops lighting for vertices without
    // normals and sets `has_specular` from the format, and both decide whether there is a specular
    // colour to add.
    vertex = fixed_function_settings(vertex, format);

    const CombinerSettings combiners =
        states.pixel_shader ? *states.pixel_shader
                            : stage_settings(states, fog != FogMode::none, vertex.lighting || vertex.has_specular);
    PixelShaderSettings pixel{.program = combiners.program, .alpha_compare = states.alpha_compare, .fog = fog};
    for (u32 i = 0; i < texture_stages; ++i) {
        pixel.textures[i] = states.stages[i].texture;
        // Stages whose texture the program does not sample keep the default coordinates, so their
        // leftover states do not change the vertex shader.
        if (!vertex.transformed && texture_mode(pixel.program, i) != TextureMode::none) {
            vertex.texcoords[i] = texcoord(states.stages[i]);
        }
    }
    return {vertex, pixel_shader_settings(pixel), pixel_constants(states, combiners.constants)};
}

Mat4 texture_matrix(const Mat4& matrix, const Texcoord& texcoord, const VertexFormat& format) {
    Mat4 result = matrix;
    if (texcoord.source == TexcoordSource::vertex && texcoord.set < format.texcoord_count &&
        format.texcoord_floats[texcoord.set] < 3) {
        // Shaders see two numbers as (u, v, 0, 1), whereas the matrix is written for (u, v, 1).
        // Row 2, which holds the shift, therefore moves to row 3, where the 1 is; with a single
        // number it is row 1.
        result.rows[3] = matrix.rows[format.texcoord_floats[texcoord.set]];
    }
    return result;
}

namespace {

CombinerSettings stage_settings(const ShadingStates& states, bool has_fog, bool has_specular) {
    TextureStages stages{.specular = has_specular && states.specular, .fog = has_fog, .factor = states.texture_factor};
    for (u32 i = 0; i < texture_stages; ++i) {
        stages.stages[i] = states.stages[i].operations;
        // One bit for each stage: cubes in stages 0 and 2 give 5.
        stages.cubes |= (states.stages[i].texture == TextureKind::cube) << i;
    }
    return combiner_settings_from_texture_stages(stages);
}

Texcoord texcoord(const StageStates& stage) {
    using enum TexcoordSource;
    constexpr TexcoordSource sources[] = {vertex, normal, position, reflection, sphere_map, sphere_map};
    constexpr u32 source_shift = 16, most_numbers = 4, is_projected = 256;
    // The upper half selects the source and the low two bits the set: 0x20001 means the position
    // in camera space, with set 1. Sources past the table count as the vertex's own coordinates.
    const u32 source = stage.coordinates >> source_shift;
    return {
        .source = source < std::size(sources) ? sources[source] : vertex,
        .set = static_cast<u8>(stage.coordinates & (texture_stages - 1)),
        .transformed = static_cast<u8>(std::min(stage.transform_flags & 0xFF, most_numbers)),
        .projected = (stage.transform_flags & is_projected) != 0,
    };
}

PixelConstants pixel_constants(const ShadingStates& states, const CombinerConstants& colours) {
    PixelConstants constants{};
    pixel_constants_set(colours, constants);
    constants.fog_colour = rc_unpack(states.fog_colour);
    constants.fog = {states.fog_start, states.fog_end, states.fog_density, 0};
    constants.alpha_reference.x = states.alpha_reference;
    for (u32 i = 0; i < texture_stages; ++i) {
        const StageStates& stage = states.stages[i];
        constants.texture_scale[i] = {1, 1, 1, 1};
        // Scales texel counts to the range 0 to 1: with a width of 640, 320 becomes 0.5. Only the
        // width is tested, so the height must be set along with it.
        if (stage.counted_width) {
            constants.texture_scale[i].x = 1 / static_cast<f32>(stage.counted_width);
            constants.texture_scale[i].y = 1 / static_cast<f32>(stage.counted_height);
        }
        constants.texture_offset[i] = {stage.bump[0], stage.bump[1], stage.bump[2], stage.bump[3]};
    }
    return constants;
}

}  // namespace

}  // namespace nv2a
