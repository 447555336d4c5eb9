// Turns what the title has set into the renderer's state. Only parts that changed since the last draw are made anew.
#include <algorithm>
#include <bit>
#include <cstring>

#include "hle/d3d8/device.h"
#include "nv2a/combiner_evaluation.h"
#include "nv2a/direct3d_states.h"
#include "nv2a/texture_formats.h"

namespace d3d {
namespace {

using nv2a::texture_stages;

// The boundary between two sources: states from here on are read from the title's memory through
// g_states, while earlier ones reach this code through g_device.methods.
constexpr u32 first_kept_state = hle::render_fog;  // those before are words of the chip

/// The states that the title writes into its own memory, as the last draw found them.
struct TitleStates {
    // Both arrays have to match the title's own layout word for word, since they are compared and
    // copied as whole blocks.
    u32 stages[texture_stages][hle::stage_state_count];
    u32 render[hle::render_state_count - first_kept_state];
};
// Starts as zeros. That the title's memory may be all zeros too does no harm at the first draw,
// because every flag in Changes begins as true.
TitleStates g_states;

void take_title_states();
void update_textures();
void update_tests();
void update_shaders();
void update_transforms();
void update_lights();

// Takes only states from first_kept_state on. An earlier one would wrap the unsigned difference
// and read far outside the array.
u32 render_state(hle::RenderState state) {
    return g_states.render[state - first_kept_state];
}
// For states whose word holds the bits of a float: 0x3F800000 becomes 1.0, where a plain
// conversion would give 1065353216.
f32 render_number(hle::RenderState state) {
    return std::bit_cast<f32>(render_state(state));
}

}  // namespace

// The order matters. The first steps compare and raise flags, the later ones act on them. Shaders
// read the tests and textures found before, and transforms and lights read the vertex shading that
// update_shaders has set.
void update_state(const gpu::Vertices& vertices) {
    Changes& changes = g_device.changes;
    take_title_states();
    update_targets();
    update_textures();
    // Has to come before the new vertices are set, which would overwrite the format of the last
    // draw. Both the shading and the texture matrices depend on it.
    if (vertices.format != g_device.state.vertices->format) {
        changes.shading = true;
    }
    g_device.state.vertices.set(vertices);

    if (changes.methods) {
        update_tests();
    }
    // The chip's words count here too: the alpha test and a pixel shader's combiner settings come
    // from them.
    if (changes.methods || changes.shading) {
        update_shaders();
    }
    // Shading is included because texture matrices depend on the vertex shading's texcoords, and
    // because the point size is a render state.
    if (changes.shading || changes.transforms) {
        update_transforms();
    }
    // Without lighting the flag stays raised, so that a light changed during unlit draws is still
    // taken over by the next lit one.
    if (changes.lights && g_device.state.vertex->lighting) {
        update_lights();
        changes.lights = false;
    }
    changes.methods = changes.shading = changes.transforms = false;
}

// Compares before it asks for a writable copy, so that unchanged targets are left alone. The
// transforms depend on the target's width and height, hence the flag.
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

// Finds changes by comparing memory, so it needs no call from the title to learn of them. One
// differing word is enough to have the whole block copied.
void take_title_states() {
    const u32* const stages = hle::d3d_stage_states.get();
    const u32* const render = &hle::d3d_render_states[first_kept_state];
    if (std::memcmp(g_states.stages, stages, sizeof(g_states.stages)) != 0) {
        std::memcpy(g_states.stages, stages, sizeof(g_states.stages));
        g_device.changes.shading = true;
    }
    if (std::memcmp(g_states.render, render, sizeof(g_states.render)) != 0) {
        std::memcpy(g_states.render, render, sizeof(g_states.render));
        // Lights are concerned as well, since the ambient colour is a render state.
        g_device.changes.shading = g_device.changes.lights = true;
    }
}

// ---- Textures ----

graphics::Sampler sampler(const u32* stage) {
    return nv2a::sampler_from_states({
        .address_u = stage[hle::stage_address_u],
        .address_v = stage[hle::stage_address_v],
        .address_w = stage[hle::stage_address_w],
        .magnify_filter = stage[hle::stage_magnify_filter],
        .minify_filter = stage[hle::stage_minify_filter],
        .level_filter = stage[hle::stage_level_filter],
        .anisotropy = stage[hle::stage_anisotropy],
        .first_level = stage[hle::stage_first_level],
        .level_bias = std::bit_cast<f32>(stage[hle::stage_level_bias]),
        .border_colour = stage[hle::stage_border_colour],
    });
}

// Runs at every draw, whatever the flags say, and raises the shading flag itself when something
// differs.
void update_textures() {
    // Being static, it also carries the samplers from one draw to the next, which are read anew
    // only when shading has changed.
    static gpu::Textures textures;  // only its fields are written, so that equal ones have equal bytes
    for (u32 i = 0; i < texture_stages; ++i) {
        gpu::Texture& texture = textures[i];
        texture.surface = surface_of(g_device.bound.textures[i]);
        // The title leaves palettes bound when it goes on to textures without one.
        Ptr<hle::GraphicsResource> palette = g_device.bound.palettes[i];
        if (palette && gpu::surface_layout(texture.surface).format != nv2a::format_p8) {
            palette = nullptr;
        }
        // A palette without data counts as none: its header and version become 0 too, so that they
        // can't make equal textures differ.
        texture.palette = palette ? palette->data : 0;
        texture.palette_header = texture.palette ? palette.address : 0;
        texture.palette_version = texture.palette ? palette->version : 0;
        if (g_device.changes.shading) {
            if (const graphics::Sampler changed = sampler(g_states.stages[i]); changed != texture.sampler) {
                texture.sampler = changed;
            }
        }
    }
    // The stamp shows whether set() has found a difference. Shading depends on each texture's
    // kind, format and size; a flag raised earlier stays raised.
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

// Cube is asked first, so a cube map is one whatever its depth. Otherwise depth 1 gives flat, and
// depth 4 volume.
nv2a::TextureKind texture_kind(const gpu::SurfaceLayout& layout) {
    return layout.cube        ? nv2a::TextureKind::cube
           : layout.depth > 1 ? nv2a::TextureKind::volume
                              : nv2a::TextureKind::flat;
}

nv2a::StageStates stage_states(u32 index) {
    const u32* const states = g_states.stages[index];
    // Keeps the lowest 8 bits: 0x104 becomes 0x04.
    const auto byte = [states](hle::StageState state) { return static_cast<u8>(states[state]); };
    const auto bump = [states](u32 part) { return std::bit_cast<f32>(states[hle::stage_bump_matrix + part]); };
    nv2a::StageStates stage{
        .operations =
            {
                .colour_operation = static_cast<nv2a::TextureOperation>(byte(hle::stage_colour_operation)),
                .colour_argument1 = byte(hle::stage_colour_argument1),
                .colour_argument2 = byte(hle::stage_colour_argument2),
                .alpha_operation = static_cast<nv2a::TextureOperation>(byte(hle::stage_alpha_operation)),
                .alpha_argument1 = byte(hle::stage_alpha_argument1),
                .alpha_argument2 = byte(hle::stage_alpha_argument2),
            },
        .coordinates = states[hle::stage_coordinates],
        .transform_flags = states[hle::stage_transform_flags],
        .bump = {bump(0), bump(1), bump(3), bump(2)},  // the states stand as 00, 01, 11, 10
    };
    const gpu::Surface& surface = (*g_device.state.textures)[index].surface;
    // A stage without a texture keeps the defaults of StageStates for kind and size.
    if (surface.header) {
        const gpu::SurfaceLayout layout = gpu::surface_layout(surface);
        stage.texture = texture_kind(layout);
        // Coordinates of such formats count texels instead of running from 0 to 1: in a texture
        // 640 wide, 320 is the middle. The size is needed to convert them.
        if (!nv2a::texture_format_is_normalised(layout.format)) {
            stage.counted_width = layout.width;
            stage.counted_height = layout.height;
        }
    }
    return stage;
}

void update_shaders() {
    gpu::State& state = g_device.state;
    nv2a::ShadingStates states{
        .texture_factor = render_state(hle::render_texture_factor),
        .vertex_format = state.vertices->format,
        .lighting = render_state(hle::render_lighting) != 0,
        .specular = render_state(hle::render_specular) != 0,
        .fog_by_range = render_state(hle::render_fog_by_range) != 0,
        .fog_colour = render_state(hle::render_fog_colour),
        .fog_start = render_number(hle::render_fog_start),
        .fog_end = render_number(hle::render_fog_end),
        .fog_density = render_number(hle::render_fog_density),
        .alpha_compare = state.tests->alpha_compare,
        .alpha_reference = state.tests->alpha_reference,
    };
    for (u32 i = 0; i < texture_stages; ++i) {
        states.stages[i] = stage_states(i);
    }
    // With vertex colours off, the four sources keep the defaults of ShadingStates.
    if (render_state(hle::render_vertex_colours)) {
        const auto source = [](hle::RenderState source_state) {
            // Larger numbers count as 2, so 7 becomes 2 and the cast never sees more.
            return static_cast<nv2a::MaterialSource>(std::min(render_state(source_state), 2u));
        };
        states.diffuse = source(hle::render_diffuse_source);
        states.ambient = source(hle::render_ambient_source);
        states.specular_colour = source(hle::render_specular_source);
        states.emissive = source(hle::render_emissive_source);
    }
    const u32 fog = render_state(hle::render_fog) ? render_state(hle::render_fog_mode) : 0;
    // A mode beyond linear is passed over, which leaves the default fog in place.
    if (fog <= static_cast<u32>(nv2a::FogMode::linear)) {
        states.fog = static_cast<nv2a::FogMode>(fog);
    }
    // Declared outside the condition because states keeps a pointer to it, which must hold until
    // shading_from_states has run.
    nv2a::CombinerSettings pixel_shader;
    if (g_device.pixel_shader) {
        pixel_shader = nv2a::combiner_settings_from_methods(g_device.methods);
        states.pixel_shader = &pixel_shader;
    }

    const nv2a::Shading shading = nv2a::shading_from_states(states);
    state.pixel.set(shading.pixel);
    state.vertex.set(shading.vertex);
    state.pixel_constants.set(shading.pixel_constants);
}

// ---- Vertices ----

void update_transforms() {
    nv2a::FixedFunctionState& fixed = g_device.fixed;
    fixed.world = hle::d3d_transforms[hle::transform_world];
    fixed.view = hle::d3d_transforms[hle::transform_view];
    fixed.projection = hle::d3d_transforms[hle::transform_projection];
    const nv2a::VertexFormat format = nv2a::vertex_format(g_device.state.vertices->format);
    for (u32 i = 0; i < texture_stages; ++i) {
        // Needs the texcoords of this draw's vertex shading, so update_shaders has to run first
        // when shading has changed.
        fixed.texture[i] = nv2a::texture_matrix(hle::d3d_transforms[hle::transform_texture0 + i],
                                                g_device.state.vertex->texcoords[i], format);
    }
    fixed.point_size = render_number(hle::render_point_size);

    // The size comes from the colour target alone.
    const gpu::SurfaceLayout target = gpu::surface_layout(g_device.state.targets->colour);
    fixed.target_width = static_cast<f32>(target.width);
    fixed.target_height = static_cast<f32>(target.height);
    g_device.state.object_constants.set(nv2a::object_constants(fixed));
    g_device.state.vertex_constants.set(nv2a::vertex_constants(fixed));
}

void update_lights() {
    g_device.fixed.ambient = nv2a::rc_unpack(render_state(hle::render_ambient));
    // Copied here too, because lights can change in a draw that leaves update_transforms out, and
    // fixed.view would then be as old as its last run.
    g_device.fixed.view = hle::d3d_transforms[hle::transform_view];
    g_device.state.light_constants.set(nv2a::light_constants(g_device.fixed));
}

}  // namespace

}  // namespace d3d
