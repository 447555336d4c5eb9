// Turns what the title has set into the renderer's state. Only parts that changed since the last draw are made anew.
#include <algorithm>
#include <bit>
#include <cstring>

#include "hle/d3d8/device.h"
#include "nv2a/combiner_evaluation.h"
#include "nv2a/texture_formats.h"
#include "nv2a/texture_stages.h"

namespace d3d {
namespace {

using nv2a::texture_stages;

constexpr u32 first_kept_state = hle::render_fog;  // those before are words of the chip

/// The states that the title writes into its own memory, as the last draw found them.
struct TitleStates {
    u32 stages[texture_stages][hle::stage_state_count];
    u32 render[hle::render_state_count - first_kept_state];
};
TitleStates g_states;

void take_title_states();
void update_textures();
void update_tests();
void update_shaders();
void update_transforms();
void update_lights();

u32 render_state(hle::RenderState state) {
    return g_states.render[state - first_kept_state];
}
f32 render_number(hle::RenderState state) {
    return std::bit_cast<f32>(render_state(state));
}

}  // namespace

void update_state(const gpu::Vertices& vertices) {
    Changes& changes = g_device.changes;
    take_title_states();
    update_targets();
    update_textures();
    if (vertices.format != g_device.state.vertices->format) {
        changes.shading = true;
    }
    g_device.state.vertices.set(vertices);

    if (changes.methods) {
        update_tests();
    }
    if (changes.methods || changes.shading) {
        update_shaders();
    }
    if (changes.shading || changes.transforms) {
        update_transforms();
    }
    if (changes.lights && g_device.state.vertex->lighting) {
        update_lights();
        changes.lights = false;
    }
    changes.methods = changes.shading = changes.transforms = false;
}

void update_targets() {
    const gpu::Surface colour = surface_of(g_device.bound.colour), depth = surface_of(g_device.bound.depth);
    const gpu::Targets& targets = *g_device.state.targets;
    if (colour != targets.colour || depth != targets.depth) {
        gpu::Targets& changed = g_device.state.targets.change();
        changed.colour = colour;
        changed.depth = depth;
        g_device.changes.transforms = true;
    }
}

namespace {

void take_title_states() {
    const u32* const stages = hle::d3d_stage_states.get();
    const u32* const render = &hle::d3d_render_states[first_kept_state];
    if (std::memcmp(g_states.stages, stages, sizeof(g_states.stages)) != 0) {
        std::memcpy(g_states.stages, stages, sizeof(g_states.stages));
        g_device.changes.shading = true;
    }
    if (std::memcmp(g_states.render, render, sizeof(g_states.render)) != 0) {
        std::memcpy(g_states.render, render, sizeof(g_states.render));
        g_device.changes.shading = g_device.changes.lights = true;
    }
}

// ---- Textures ----

void set_sampler(const u32* stage, graphics::Sampler& sampler) {
    using namespace graphics;
    enum { point = 1, linear = 2, anisotropic = 3 };
    const auto wrap = [stage](u32 state) {
        constexpr Wrap wraps[] = {Wrap::repeat, Wrap::repeat, Wrap::mirror, Wrap::clamp, Wrap::border, Wrap::clamp};
        return stage[state] < std::size(wraps) ? wraps[stage[state]] : Wrap::repeat;
    };
    const auto filter = [stage](u32 state) { return stage[state] >= linear ? Filter::linear : Filter::point; };
    constexpr u32 last_of_all = 15;

    sampler.magnify = filter(hle::stage_magnify_filter);
    sampler.minify = filter(hle::stage_minify_filter);
    sampler.between_levels = filter(hle::stage_level_filter);
    sampler.u = wrap(hle::stage_address_u);
    sampler.v = wrap(hle::stage_address_v);
    sampler.w = wrap(hle::stage_address_w);
    sampler.border = stage[hle::stage_border_colour];
    sampler.anisotropy = stage[hle::stage_minify_filter] == anisotropic
                             ? static_cast<u8>(std::clamp(stage[hle::stage_anisotropy], 1u, 16u))
                             : 1;
    sampler.first_level = static_cast<u8>(std::min(stage[hle::stage_first_level], last_of_all));
    sampler.last_level = stage[hle::stage_level_filter] < point ? sampler.first_level : last_of_all;
    sampler.level_bias = std::bit_cast<f32>(stage[hle::stage_level_bias]);
}

void update_textures() {
    static gpu::Textures textures;  // only its fields are written, so that equal ones have equal bytes
    for (u32 i = 0; i < texture_stages; ++i) {
        gpu::Texture& texture = textures[i];
        texture.surface = surface_of(g_device.bound.textures[i]);
        // The title leaves palettes bound when it goes on to textures without one.
        Ptr<hle::GraphicsResource> palette = g_device.bound.palettes[i];
        if (palette && gpu::surface_layout(texture.surface).format != nv2a::format_p8) {
            palette = nullptr;
        }
        texture.palette = palette ? palette->data : 0;
        texture.palette_header = texture.palette ? palette.address : 0;
        texture.palette_version = texture.palette ? palette->version : 0;
        if (g_device.changes.shading) {
            set_sampler(g_states.stages[i], texture.sampler);
        }
    }
    const u64 before = g_device.state.textures.stamp();
    g_device.state.textures.set(textures);
    g_device.changes.shading |= g_device.state.textures.stamp() != before;
}

// ---- Shaders ----

void update_tests() {
    const nv2a::DrawState tests = nv2a::draw_state_from_methods(g_device.methods);
    if (tests != *g_device.state.tests) {
        g_device.state.tests.change() = tests;
    }
}

nv2a::FogMode fog_mode() {
    const u32 mode = render_state(hle::render_fog_mode);
    const bool has_fog = render_state(hle::render_fog) && mode <= static_cast<u32>(nv2a::FogMode::linear) &&
                         !nv2a::vertex_format(g_device.state.vertices->format).transformed;
    return has_fog ? static_cast<nv2a::FogMode>(mode) : nv2a::FogMode::none;
}

nv2a::TextureKind texture_kind(const gpu::Surface& surface) {
    if (!surface.header) {
        return nv2a::TextureKind::none;
    }
    const gpu::SurfaceLayout layout = gpu::surface_layout(surface);
    return layout.cube        ? nv2a::TextureKind::cube
           : layout.depth > 1 ? nv2a::TextureKind::volume
                              : nv2a::TextureKind::flat;
}

/// The combiners' settings for the fixed texture stages.
nv2a::CombinerSettings stage_settings(const gpu::PixelKey& key, bool has_specular) {
    nv2a::TextureStages stages{
        .specular = has_specular && render_state(hle::render_specular),
        .fog = key.fog != nv2a::FogMode::none,
        .factor = render_state(hle::render_texture_factor),
    };
    for (u32 i = 0; i < texture_stages; ++i) {
        const u32* const states = g_states.stages[i];
        const auto byte = [states](hle::StageState state) { return static_cast<u8>(states[state]); };
        stages.stages[i] = {
            .colour_operation = static_cast<nv2a::TextureOperation>(byte(hle::stage_colour_operation)),
            .colour_argument1 = byte(hle::stage_colour_argument1),
            .colour_argument2 = byte(hle::stage_colour_argument2),
            .alpha_operation = static_cast<nv2a::TextureOperation>(byte(hle::stage_alpha_operation)),
            .alpha_argument1 = byte(hle::stage_alpha_argument1),
            .alpha_argument2 = byte(hle::stage_alpha_argument2),
        };
        stages.cubes |= (key.textures[i] == nv2a::TextureKind::cube) << i;
    }
    return nv2a::combiner_settings_from_texture_stages(stages);
}

nv2a::Texcoord texcoord(u32 stage) {
    using enum nv2a::TexcoordSource;
    constexpr nv2a::TexcoordSource sources[] = {vertex, normal, position, reflection, sphere_map, sphere_map};
    constexpr u32 source_shift = 16, most_numbers = 4, is_projected = 256;
    const u32 coordinates = g_states.stages[stage][hle::stage_coordinates];
    const u32 flags = g_states.stages[stage][hle::stage_transform_flags];
    const u32 source = coordinates >> source_shift;
    return {
        .source = source < std::size(sources) ? sources[source] : vertex,
        .set = static_cast<u8>(coordinates & (texture_stages - 1)),
        .transformed = static_cast<u8>(std::min(flags & 0xFF, most_numbers)),
        .projected = (flags & is_projected) != 0,
    };
}

nv2a::FixedFunctionSettings vertex_settings(nv2a::FogMode fog) {
    nv2a::FixedFunctionSettings settings;
    settings.lighting = render_state(hle::render_lighting) != 0;
    if (render_state(hle::render_vertex_colours)) {
        const auto source = [](hle::RenderState state) {
            return static_cast<nv2a::MaterialSource>(std::min(render_state(state), 2u));
        };
        settings.diffuse = source(hle::render_diffuse_source);
        settings.ambient = source(hle::render_ambient_source);
        settings.specular = source(hle::render_specular_source);
        settings.emissive = source(hle::render_emissive_source);
    }
    if (fog != nv2a::FogMode::none) {
        settings.fog = render_state(hle::render_fog_by_range) ? nv2a::FogDistance::range : nv2a::FogDistance::depth;
    }
    return fixed_function_settings(settings, nv2a::vertex_format(g_device.state.vertices->format));
}

nv2a::PixelConstants pixel_constants(const nv2a::CombinerConstants& colours) {
    nv2a::PixelConstants constants{};
    nv2a::pixel_constants_set(colours, constants);
    constants.fog_colour = nv2a::rc_unpack(render_state(hle::render_fog_colour));
    constants.fog = {render_number(hle::render_fog_start), render_number(hle::render_fog_end),
                     render_number(hle::render_fog_density), 0};
    constants.alpha_reference.x = g_device.state.tests->alpha_reference;
    for (u32 i = 0; i < texture_stages; ++i) {
        constants.texture_scale[i] = {1, 1, 1, 1};
        const gpu::SurfaceLayout layout = gpu::surface_layout((*g_device.state.textures)[i].surface);
        if (!nv2a::texture_format_is_normalised(layout.format)) {
            constants.texture_scale[i] = {1 / static_cast<f32>(layout.width), 1 / static_cast<f32>(layout.height), 1,
                                          1};
        }
        const auto bump = [i](u32 part) {
            return std::bit_cast<f32>(g_states.stages[i][hle::stage_bump_matrix + part]);
        };
        constants.texture_offset[i] = {bump(0), bump(1), bump(3), bump(2)};  // the states stand as 00, 01, 11, 10
    }
    return constants;
}

void update_shaders() {
    gpu::State& state = g_device.state;
    gpu::PixelKey pixel{};
    pixel.alpha_compare = state.tests->alpha_compare;
    pixel.fog = fog_mode();
    for (u32 i = 0; i < texture_stages; ++i) {
        pixel.textures[i] = texture_kind((*state.textures)[i].surface);
    }

    gpu::FixedKey vertex = vertex_settings(pixel.fog);
    const nv2a::CombinerSettings combiners = g_device.pixel_shader
                                                 ? nv2a::combiner_settings_from_methods(g_device.methods)
                                                 : stage_settings(pixel, vertex.lighting || vertex.has_specular);
    pixel.program = combiners.program;
    if (!vertex.transformed) {
        for (u32 i = 0; i < texture_stages; ++i) {
            if (nv2a::texture_mode(pixel.program, i) != nv2a::TextureMode::none) {
                vertex.texcoords[i] = texcoord(i);
            }
        }
    }

    state.pixel.set(nv2a::pixel_shader_settings(pixel));
    state.vertex.set(vertex);
    state.pixel_constants.set(pixel_constants(combiners.constants));
}

// ---- Vertices ----

/// The title's matrices expect coordinates with a 1 behind the last number of the vertex; shaders have it at the end.
Mat4 texture_matrix(u32 stage) {
    Mat4 matrix = hle::d3d_transforms[hle::transform_texture0 + stage];
    const nv2a::Texcoord& texcoord = g_device.state.vertex->texcoords[stage];
    const nv2a::VertexFormat format = nv2a::vertex_format(g_device.state.vertices->format);
    if (texcoord.source == nv2a::TexcoordSource::vertex && texcoord.set < format.texcoord_count &&
        format.texcoord_floats[texcoord.set] < 3) {
        matrix.rows[3] = matrix.rows[format.texcoord_floats[texcoord.set]];
    }
    return matrix;
}

void update_transforms() {
    nv2a::FixedFunctionState& fixed = g_device.fixed;
    fixed.world = hle::d3d_transforms[hle::transform_world];
    fixed.view = hle::d3d_transforms[hle::transform_view];
    fixed.projection = hle::d3d_transforms[hle::transform_projection];
    for (u32 i = 0; i < texture_stages; ++i) {
        fixed.texture[i] = texture_matrix(i);
    }
    fixed.point_size = render_number(hle::render_point_size);

    const gpu::SurfaceLayout target = gpu::surface_layout(g_device.state.targets->colour);
    fixed.target_width = static_cast<f32>(target.width);
    fixed.target_height = static_cast<f32>(target.height);
    g_device.state.object_constants.set(nv2a::object_constants(fixed));
    g_device.state.vertex_constants.set(nv2a::vertex_constants(fixed));
}

void update_lights() {
    g_device.fixed.ambient = nv2a::rc_unpack(render_state(hle::render_ambient));
    g_device.fixed.view = hle::d3d_transforms[hle::transform_view];
    g_device.state.light_constants.set(nv2a::light_constants(g_device.fixed));
}

}  // namespace

}  // namespace d3d
