// Two patterns that move against each other make the surfaces shimmer.
#include "title/effects/screen/surface_effect.h"

#include <initializer_list>

#include "guest/substitute.h"
#include "hle/d3d8/graphics_records.h"
#include "hle/d3d8_calls.h"
#include "title/drawing/material_block.h"
#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/texcoord_layer.h"
#include "title/effects/effect_list.h"
#include "title/effects/screen/part_surface.h"
#include "title/effects/screen/screen_grab.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_traversal.h"
#include "title/system/shared_values.h"

namespace title {

namespace {

constexpr u32 mesh_limit = 32;

/// Makes a pixel shader from the words of its definition that are not 0.
void create_shader(Ptr<u32> handle, std::initializer_list<std::pair<u32, u32>> words) {
    constexpr u32 definition_size = 240;
    u32 definition[definition_size / 4] = {};
    for (const auto& [offset, word] : words) {
        definition[offset / 4] = word;
    }
    hle::d3d_create_pixel_shader(reinterpret_cast<const nv2a::PixelShaderDefinition&>(definition), *handle);
}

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

/// How the game mixes its textures is known to the game alone; elsewhere surfaces are just see-through.
void draw_plain_surfaces() {
    constexpr u32 constant_alpha = 10, inverse_constant_alpha = 11;
    render_reset_draw_state();
    material_block_apply({.source_blend = constant_alpha,
                          .destination_blend = inverse_constant_alpha,
                          .culling = MaterialBlock::cull_nothing,
                          .constant_alpha = 0.3f});
    for (u32 i = 0; i < *surface_mesh_count; ++i) {
        surface_effect_pass_draw_mesh(i);
    }
}

}  // namespace

GUEST_SUBSTITUTE(sub_00139800, draw_plain_surfaces)

GUEST_FUNCTION(sub_001392D0, surface_effect_create_compose_shader)
void surface_effect_create_compose_shader() {
    create_shader(surface_compose_shader, {{0, 0x30200000},
                                           {32, 0xC0C00},
                                           {36, 0x1C00},
                                           {104, 0xC0},
                                           {136, 0x9200000},
                                           {180, 0xC0},
                                           {212, 1},
                                           {216, 0xC1}});
}

GUEST_FUNCTION(sub_00139360, surface_effect_create_mesh_shader)
void surface_effect_create_mesh_shader() {
    create_shader(surface_mesh_shader, {{0, 0x14301010},
                                        {4, 0x1D301010},
                                        {32, 0xC00},
                                        {36, 0x1C80},
                                        {104, 0xD0},
                                        {108, 0xC0},
                                        {136, 0x1080209},
                                        {140, 0x10A0D20},
                                        {180, 0xD45},
                                        {184, 0xC45},
                                        {212, 0x11002},
                                        {216, 0x842},
                                        {228, 0xFFFFFF20},
                                        {232, 0xFFFFFFF1}});
}

GUEST_FUNCTION(sub_00139700, surface_effect_release)
void surface_effect_release() {
    for (const auto texture :
         {surface_composed_texture, surface_copied_texture, surface_drawn_texture, surface_pattern}) {
        release(texture);
    }
}

GUEST_FUNCTION(sub_00139750, surface_effect_update)
void surface_effect_update() {
    scroll_on(surface_scroll, *shared_number_204898);
    scroll_on(surface_counter_scroll, *surface_counter_scroll_rate);
    *surface_mesh_count = 0;
}

GUEST_FUNCTION(sub_001397C0, surface_effect_add_mesh)
void surface_effect_add_mesh(Ptr<SceneFrame> frame, Ptr<PartTriangleList> mesh) {
    if (*surface_mesh_count < mesh_limit) {
        surface_mesh_frames[*surface_mesh_count] = frame;
        surface_meshes[*surface_mesh_count] = mesh;
        ++*surface_mesh_count;
    }
}

GUEST_FUNCTION(sub_001397F0, surface_effect_reset)
void surface_effect_reset() {
    screen_grab_acquire_first();
    *surface_mesh_count = 0;
}

GUEST_FUNCTION(sub_0013AD20, surface_effect_draw)
void surface_effect_draw() {
    if (*surface_mesh_count) {
        screen_grab_capture_first();
        *transforms_in_force = true;
        surface_effect_pass_draw();
        *transforms_in_force = false;
    }
    render_set_viewport(-1, 1, -1, 1);
    *surface_mesh_count = 0;
}

GUEST_FUNCTION(sub_00139430, surface_effect_pass_draw_mesh)
void surface_effect_pass_draw_mesh(u32 index) {
    render_set_view(*scene_camera, *scene_camera_world);
    Mat4 place;
    scene_frame_interpolated_matrix(surface_mesh_frames[index], place);
    render_set_world(place);
    const PartTriangleList& mesh = *surface_meshes[index];
    const PrimitiveRun run(PrimitiveKinds::triangles);
    for (u32 i = 0; i < mesh.count; ++i) {
        for (u32 corner = 0; corner < 3; ++corner) {
            run.add({mesh.triangles[i][corner], corner_colour(mesh.flags, i, corner)});
        }
    }
}

}  // namespace title
