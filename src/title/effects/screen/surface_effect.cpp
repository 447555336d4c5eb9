// Two patterns that move against each other make the surfaces shimmer.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/effects/screen/surface_effect.h"

#include <algorithm>
#include <bit>

#include "guest/substitute.h"
#include "hle/d3d8/graphics_records.h"
#include "hle/d3d8/state_values.h"
#include "hle/d3d8_calls.h"
#include "title/drawing/material_block.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_state.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/texcoord_layer.h"
#include "title/effects/effect_list.h"
#include "title/effects/screen/part_surface.h"
#include "title/effects/screen/screen_grab.h"
#include "title/effects/screen/texture_drawing.h"
#include "title/maths/angles.h"
#include "title/maths/scalar_math.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_traversal.h"
#include "title/system/heap.h"

namespace title {

namespace {

void scroll_on(Ptr<f32> scroll, f64 rate) {
    *scroll = static_cast<f32>(*scroll + rate * *effect_frame_time);
    if (*scroll > 1) {
        *scroll -= 1;
    }
}

void release(Ptr<Ptr<hle::TextureHeader>> texture) {
    if (*texture) {
        hle::d3d_resource_release(*texture);
        *texture = nullptr;
    }
}

/// A flag of a triangle's corner makes it clear.
u32 corner_colour(Ptr<const u8> flags, u32 triangle, u32 corner) {
    constexpr u8 masks[] = {1, 2, 3};
    constexpr u32 opaque_white = 0xFFFFFFFF, clear_white = 0x00FFFFFF;
    return flags && flags[triangle] & masks[corner] ? clear_white : opaque_white;
}

// ---- For images without the game's own code, which alone knows the pattern and how strongly all of it shows ----

// Blue and green of the pattern say how far it moves what is seen through a surface: 0 to 127, where the middle one
// moves nothing.
constexpr u32 largest_shift = 127, no_shift = 64;
constexpr f32 shift_scale = 0.025f;  // the largest one, as a part of the picture

constexpr u32 flat = 3;  // of all textures here

/// Soft waves, which repeat at the texture's edges.
Ptr<hle::TextureHeader> create_pattern(u32 width, u32 height) {
    constexpr Number slow{0x200FA0, 4}, fast{0x20127C, 6}, wave_height{0x1FB530, 32};
    const auto shift = [&](f64 a, f64 b) {
        const f64 waves = math_sine(a * slow) + math_sine(b * fast);
        return static_cast<u32>(std::clamp<f64>(no_shift + wave_height * waves, 0, largest_shift));
    };
    const auto texture = hle::d3d_texture_create(width, height, 1, 1, 0, nv2a::format_a8r8g8b8, flat);
    const auto texels = texture ? heap_new<u32>(width * height) : nullptr;
    if (!texels) {
        return texture;
    }
    for (u32 y = 0; y < height; ++y) {
        for (u32 x = 0; x < width; ++x) {
            const f64 across = full_turn * x / width, down = full_turn * y / height;
            texels[y * width + x] = 0xFF000000 | shift(down, across) << 8 | shift(across, down);
        }
    }
    hle::d3d_texels_swizzle(texels, Ptr<void>{texture->data}, width, height, nv2a::format_a8r8g8b8);
    heap_free(texels);
    return texture;
}

constexpr Ptr<Ptr<hle::TextureHeader>> surface_drawn_texture{0x355ABC};  // first render target, 256 x 256: the meshes

/// Second render target, 256 x 256: copy of the first.
constexpr Ptr<Ptr<hle::TextureHeader>> surface_copied_texture{0x355AC0};

void create() {
    constexpr u32 side = 256;
    *surface_pattern = create_pattern(side, side);
    surface_effect_create_compose_shader();
    surface_effect_create_mesh_shader();
    for (const auto texture : {surface_drawn_texture, surface_copied_texture, surface_composed_texture}) {
        *texture = hle::d3d_texture_create(side, side, 1, 1, 0, nv2a::format_a8r8g8b8, flat);
    }
}

/// Has the first texture stages take their coordinates from where something lies in the world.
template <std::size_t count>
void set_coordinates(const Mat4 (&matrices)[count]) {
    constexpr u32 by_place = 3;
    GuestLocal<TexCoordLayer[count]> layers;
    GuestLocal<Ptr<TexCoordLayer>[count]> pointers;
    for (std::size_t i = 0; i < count; ++i) {
        (*layers)[i] = {.mode = by_place, .matrix = matrices[i]};
        (*pointers)[i] = Ptr<TexCoordLayer>::of((*layers)[i]);
    }
    texcoord_layers_apply(count, Ptr<Ptr<TexCoordLayer>>::of((*pointers)[0]));
}

/// Coordinates of a texture that lies on the ground, and has moved by a part of its size.
Mat4 on_ground(f32 scroll) {
    constexpr f32 size = 500;
    return {{{1 / size, 0, 0, 0}, {0, 0, 0, 0}, {0, 1 / size, 0, 0}, {scroll, scroll, 1, 0}}};
}

/// Coordinates of a texture that shows what the camera sees.
Mat4 on_screen() {
    constexpr f32 middle = 0.5f - shift_scale * no_shift / largest_shift;
    constexpr Mat4 from_clip_space{{{0.5f, 0, 0, 0}, {0, -0.5f, 0, 0}, {0, 0, 0, 0}, {middle, middle, 1, 0}}};
    return *view_transform * *projection_transform * from_clip_space;
}

void draw_meshes() {
    for (u32 i = 0; i < *surface_mesh_count; ++i) {
        surface_effect_pass_draw_mesh(i);
    }
}

constexpr Ptr<f32> surface_scroll{0x355AC8};  // 0 to 1

/// Draws the pattern where the surfaces are seen, and copies it.
void draw_shifts() {
    constexpr u32 colours = 0xF0;
    material_block_apply({.colours = MaterialBlock::texture_by_colour,
                          .source_blend = MaterialBlock::in_full,
                          .depth_comparison = MaterialBlock::always_visible,
                          .culling = MaterialBlock::cull_nothing});
    render_state_cache_bind_texture(*surface_pattern, 0, 0);
    set_coordinates({on_ground(*surface_scroll)});
    {
        const TextureDrawing target(*surface_drawn_texture);
        hle::d3d_clear(0, nullptr, colours, no_shift << 8 | no_shift, 1, 0);
        draw_meshes();
    }
    texcoord_layers_undo();
    const HeldSurface drawn(hle::d3d_texture_get_surface(*surface_drawn_texture, 0)),
        copy(hle::d3d_texture_get_surface(*surface_copied_texture, 0));
    hle::d3d_copy_rects(drawn, nullptr, 0, copy, nullptr);
}

constexpr Ptr<u32> surface_compose_shader{0x355A28};  // handle of a pixel shader

/// Draws the screen's picture with each point moved as the pattern says.
void compose() {
    const TextureDrawing target(*surface_composed_texture);
    render_state_cache_bind_texture(*surface_copied_texture, 0, MaterialBlock::clamped);
    render_bind_stage_record(1, screen_grab_get_first_texture(), MaterialBlock::clamped);
    constexpr f32 matrix[] = {shift_scale, 0, shift_scale, 0};  // 00, 01, 11, 10
    for (u32 i = 0; i < std::size(matrix); ++i) {
        hle::d3d_set_bump_state(1, hle::stage_bump_matrix + i, std::bit_cast<u32>(matrix[i]));
    }
    hle::d3d_set_pixel_shader(*surface_compose_shader);
    target.cover(1, 1);
    hle::d3d_set_pixel_shader(0);
}

constexpr Ptr<f32> surface_counter_scroll{0x355ACC};  // 0 to 1
constexpr Ptr<u32> surface_mesh_shader{0x355AC4};     // handle of a pixel shader

/// Shows the moved picture on the surfaces, and on it their own one twice, moving against itself.
void draw_on_screen() {
    material_block_apply({.source_blend = MaterialBlock::by_alpha,
                          .destination_blend = MaterialBlock::by_rest_of_alpha,
                          .culling = MaterialBlock::cull_nothing});
    render_state_cache_bind_texture(*surface_composed_texture, 0, MaterialBlock::clamped);
    render_bind_stage_record(1, *part_surface_picture_data, 0);
    render_bind_stage_record(2, *part_surface_picture_data, 0);
    set_coordinates({on_screen(), on_ground(*surface_counter_scroll), on_ground(-*surface_counter_scroll)});
    constexpr nv2a::Colour shares[] = {{0.8f, 0.8f, 0.8f, 1}, {0.1f, 0.1f, 0.1f, 1}, {0.1f, 0.1f, 0.1f, 1}};
    GuestLocal<nv2a::Colour[3]> constants;
    std::ranges::copy(shares, *constants);
    hle::d3d_set_pixel_shader(*surface_mesh_shader);
    hle::d3d_set_pixel_shader_constants(0, Ptr<nv2a::Colour>::of((*constants)[0]), std::size(shares));
    draw_meshes();
    hle::d3d_set_pixel_shader(0);
    texcoord_layers_undo();
}

void draw_surfaces() {
    if (!*surface_drawn_texture || !*surface_copied_texture || !*surface_composed_texture) {
        return;  // there was no memory
    }
    render_reset_draw_state();
    render_set_view(*scene_camera, *scene_camera_world);
    render_use_whole_viewport();
    draw_shifts();
    compose();
    draw_on_screen();
}

}  // namespace

GUEST_SUBSTITUTE(sub_00139800, draw_surfaces);
GUEST_SUBSTITUTE(sub_00139680, create);

GUEST_FUNCTION(sub_001392D0, surface_effect_create_compose_shader);
void surface_effect_create_compose_shader() {
    hle::d3d_create_pixel_shader({.alpha_inputs = {0x30200000},
                                  .final_abcd = 0xC0C00,
                                  .final_efg = 0x1C00,
                                  .alpha_outputs = {0xC0},
                                  .colour_inputs = {0x9200000},
                                  .colour_outputs = {0xC0},
                                  .control = 1,
                                  .texture_modes = 0xC1},
                                 *surface_compose_shader);
}

GUEST_FUNCTION(sub_00139360, surface_effect_create_mesh_shader);
void surface_effect_create_mesh_shader() {
    hle::d3d_create_pixel_shader({.alpha_inputs = {0x14301010, 0x1D301010},
                                  .final_abcd = 0xC00,
                                  .final_efg = 0x1C80,
                                  .alpha_outputs = {0xD0, 0xC0},
                                  .colour_inputs = {0x1080209, 0x10A0D20},
                                  .colour_outputs = {0xD45, 0xC45},
                                  .control = 0x11002,
                                  .texture_modes = 0x842,
                                  .constant0_sources = 0xFFFFFF20,
                                  .constant1_sources = 0xFFFFFFF1},
                                 *surface_mesh_shader);
}

GUEST_FUNCTION(sub_00139700, surface_effect_release);
void surface_effect_release() {
    for (const auto texture :
         {surface_composed_texture, surface_copied_texture, surface_drawn_texture, surface_pattern}) {
        release(texture);
    }
}

GUEST_FUNCTION(sub_00139750, surface_effect_update);
void surface_effect_update() {
    constexpr Number scroll_rate{0x204898, 0.125};
    constexpr Number surface_counter_scroll_rate{0x20C848, 0.03};  // how far the second scroll moves in a second
    scroll_on(surface_scroll, scroll_rate);
    scroll_on(surface_counter_scroll, surface_counter_scroll_rate);
    *surface_mesh_count = 0;
}

constexpr Array<Ptr<SceneFrame>, 32> surface_mesh_frames{held<0x355A30>};   // place the meshes
constexpr Array<Ptr<PartTriangleList>, 32> surface_meshes{held<0x3559A8>};  // of this frame

GUEST_FUNCTION(sub_001397C0, surface_effect_add_mesh);
void surface_effect_add_mesh(Ptr<SceneFrame> frame, Ptr<PartTriangleList> mesh) {
    if (*surface_mesh_count < u32{surface_meshes.size()}) {
        surface_mesh_frames[*surface_mesh_count] = frame;
        surface_meshes[*surface_mesh_count] = mesh;
        ++*surface_mesh_count;
    }
}

GUEST_FUNCTION(sub_001397F0, surface_effect_reset);
void surface_effect_reset() {
    screen_grab_acquire_first();
    *surface_mesh_count = 0;
}

GUEST_FUNCTION(sub_0013AD20, surface_effect_draw);
void surface_effect_draw() {
    if (*surface_mesh_count) {
        screen_grab_capture_first();
        *transforms_in_force = true;
        surface_effect_pass_draw();
        *transforms_in_force = false;
    }
    render_use_whole_viewport();
    *surface_mesh_count = 0;
}

GUEST_FUNCTION(sub_00139430, surface_effect_pass_draw_mesh);
void surface_effect_pass_draw_mesh(u32 index) {
    render_set_view(*scene_camera, *scene_camera_world);
    Mat4 place;
    scene_frame_interpolated_matrix(surface_mesh_frames[index], place);
    render_set_world(place);
    const PartTriangleList& mesh = *surface_meshes[index];
    const PrimitiveRun run(PrimitiveKind::triangles);
    for (u32 i = 0; i < mesh.count; ++i) {
        for (u32 corner = 0; corner < 3; ++corner) {
            run.add({mesh.triangles[i][corner], corner_colour(mesh.flags, i, corner)});
        }
    }
}

}  // namespace title
