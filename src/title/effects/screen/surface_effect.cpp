// Two patterns that move against each other make the surfaces shimmer.
#include "title/effects/screen/surface_effect.h"

#include <cmath>
#include <initializer_list>
#include <optional>

#include "guest/substitute.h"
#include "hle/d3d8/graphics_records.h"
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
#include "title/maths/angles.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_traversal.h"
#include "title/system/heap.h"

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

/// `texture_at` gives the place in the texture for each corner.
template <class TextureAt>
void draw_mesh(u32 index, const TextureAt& texture_at) {
    render_set_view(*scene_camera, *scene_camera_world);
    Mat4 place;
    scene_frame_interpolated_matrix(surface_mesh_frames[index], place);
    render_set_world(place);
    const PartTriangleList& mesh = *surface_meshes[index];
    const PrimitiveRun run(PrimitiveKinds::triangles);
    for (u32 i = 0; i < mesh.count; ++i) {
        for (u32 corner = 0; corner < 3; ++corner) {
            const Vec3& position = mesh.triangles[i][corner];
            run.add({position, corner_colour(mesh.flags, i, corner), texture_at(position)});
        }
    }
}

// ---- For images without the game's own code ----

/// Soft waves, which repeat at the texture's edges. Only the game knows its own pattern.
void create_pattern(u32 side) {
    constexpr u32 format_a8r8g8b8 = 6, flat = 3;
    const auto texture = hle::d3d_texture_create(side, side, 1, 1, 0, format_a8r8g8b8, flat);
    const TemporaryMemory memory;
    const auto texels = texture ? heap_new<u32>(side * side) : nullptr;
    for (u32 i = 0; texels && i < side * side; ++i) {
        const f64 turn = *full_turn / side, x = i % side * turn, y = i / side * turn;
        const f64 wave = std::sin(2 * x + std::sin(3 * y)) + std::sin(3 * y + 2 * std::sin(x));  // -2 to 2
        const u32 grey = static_cast<u32>(128 + 60 * wave);
        texels[i] = grey << 24 | grey << 16 | grey << 8 | grey;
    }
    if (texels) {
        hle::d3d_texels_swizzle(texels, Ptr<void>{texture->data}, side, side, format_a8r8g8b8);
        heap_free(texels);
    }
    *surface_pattern = texture;
}

/// These surfaces are drawn right onto the screen, and need neither textures to draw into nor shaders.
void create() {
    create_pattern(256);
}

/// Where the player sees a point of the world, as a place in the copy of the screen; nothing behind the camera.
std::optional<Vec2> place_on_screen(const Vec3& point) {
    const CameraNode& camera = **scene_camera;
    const Vec3 seen = transform(point, rigid_inverse(*scene_camera_world));
    if (seen.z < camera.near_plane) {
        return {};
    }
    const f32 right = seen.x / seen.z * camera.x_scale;
    const f32 up = seen.y / seen.z * camera.y_scale / static_cast<f32>(*visible_height);
    return Vec2{0.5f + 0.5f * right, 0.5f - 0.5f * up};
}

/// How far the waves move what is seen through a point of the surface.
Vec2 refraction(const Vec3& point) {
    constexpr f32 length = 40, height = 0.006f;  // in the world, and of the screen's size
    const f64 time = *full_turn * *surface_scroll;
    const f64 across = std::sin(point.x / length + time) + std::sin(point.z / length * 0.7 - time);
    const f64 down = std::sin(point.z / length + 2 * time) + std::sin((point.x + point.z) / length * 0.6 - time);
    return {static_cast<f32>(across * height), static_cast<f32>(down * height)};
}

/// A point of a triangle with its share of the way from corner 0 to corners 1 and 2.
BatchVertex look_through(const PartTriangleList& mesh, u32 triangle, const Mat4& place, f32 to_1, f32 to_2) {
    const auto& corners = mesh.triangles[triangle];
    const auto alpha = [&](u32 corner) { return corner_colour(mesh.flags, triangle, corner) >> 24; };
    const f32 of_0 = 1 - to_1 - to_2;
    const Vec3 position = corners[0] * of_0 + corners[1] * to_1 + corners[2] * to_2;
    const f32 opacity = alpha(0) * of_0 + alpha(1) * to_1 + alpha(2) * to_2;
    const Vec3 world = transform(position, place);
    BatchVertex vertex{.position = position, .colour = static_cast<u32>(opacity) << 24 | 0xFFFFFF};
    if (const auto seen = place_on_screen(world)) {
        vertex.texture = *seen + refraction(world);
    } else {
        vertex.colour = 0;
    }
    return vertex;
}

/// Cuts a triangle into small ones, since what lies behind it is a flat picture.
void draw_in_pieces(const PrimitiveRun& run, const PartTriangleList& mesh, u32 triangle, const Mat4& place) {
    constexpr int cuts = 8;
    constexpr f32 step = 1.0f / cuts;
    const auto point = [&](int row, int column) {
        return look_through(mesh, triangle, place, static_cast<f32>(row) * step, static_cast<f32>(column) * step);
    };
    const auto add = [&](const BatchVertex& a, const BatchVertex& b, const BatchVertex& c) {
        run.add(a);
        run.add(b);
        run.add(c);
    };
    for (int row = 0; row < cuts; ++row) {
        for (int column = 0; row + column < cuts; ++column) {
            const BatchVertex b = point(row + 1, column), c = point(row, column + 1);
            add(point(row, column), b, c);
            if (row + column + 1 < cuts) {
                add(b, point(row + 1, column + 1), c);
            }
        }
    }
}

/// Draws the scene behind the surface once more, in waves.
void draw_scene_behind(u32 index) {
    render_set_view(*scene_camera, *scene_camera_world);
    Mat4 place;
    scene_frame_interpolated_matrix(surface_mesh_frames[index], place);
    render_set_world(place);
    const PartTriangleList& mesh = *surface_meshes[index];
    const PrimitiveRun run(PrimitiveKinds::triangles);
    for (u32 i = 0; i < mesh.count; ++i) {
        draw_in_pieces(run, mesh, i, place);
    }
}

/// Shows the scene behind the surfaces in waves, and on them the pattern twice, moving against itself.
void draw_surfaces() {
    constexpr u32 colour_alone = 0, texture_and_colour = 2, both_ways = 3;
    constexpr u32 by_alpha = 4, by_rest_of_alpha = 5, constant_alpha = 10, one = 1;
    constexpr f32 pattern_size = 500;  // units of the world
    render_reset_draw_state();
    if (const Ptr<TextureRecord> picture = screen_grab_get_first_texture()) {
        material_block_apply({.colours = texture_and_colour,
                              .alphas = colour_alone,
                              .textures = {picture},
                              .clamping = {both_ways},
                              .source_blend = by_alpha,
                              .destination_blend = by_rest_of_alpha,
                              .culling = MaterialBlock::cull_nothing});
        for (u32 i = 0; i < *surface_mesh_count; ++i) {
            draw_scene_behind(i);
        }
    }
    material_block_apply({.colours = texture_and_colour,
                          .source_blend = constant_alpha,
                          .destination_blend = one,
                          .culling = MaterialBlock::cull_nothing,
                          .constant_alpha = 0.2f});
    render_set_stage_texture(*surface_pattern, 0);
    for (const f32 scroll : {*surface_scroll, -*surface_counter_scroll}) {
        for (u32 i = 0; i < *surface_mesh_count; ++i) {
            draw_mesh(i, [=](const Vec3& corner) {
                return Vec2{corner.x / pattern_size + scroll, corner.z / pattern_size};
            });
        }
    }
}

}  // namespace

GUEST_SUBSTITUTE(sub_00139800, draw_surfaces);
GUEST_SUBSTITUTE(sub_00139680, create);

GUEST_FUNCTION(sub_001392D0, surface_effect_create_compose_shader);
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

GUEST_FUNCTION(sub_00139360, surface_effect_create_mesh_shader);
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

GUEST_FUNCTION(sub_00139700, surface_effect_release);
void surface_effect_release() {
    for (const auto texture :
         {surface_composed_texture, surface_copied_texture, surface_drawn_texture, surface_pattern}) {
        release(texture);
    }
}

GUEST_FUNCTION(sub_00139750, surface_effect_update);
void surface_effect_update() {
    constexpr Ptr<const f32> scroll_rate{0x204898};
    scroll_on(surface_scroll, *scroll_rate);
    scroll_on(surface_counter_scroll, *surface_counter_scroll_rate);
    *surface_mesh_count = 0;
}

GUEST_FUNCTION(sub_001397C0, surface_effect_add_mesh);
void surface_effect_add_mesh(Ptr<SceneFrame> frame, Ptr<PartTriangleList> mesh) {
    if (*surface_mesh_count < mesh_limit) {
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
    render_set_viewport(-1, 1, -1, 1);
    *surface_mesh_count = 0;
}

GUEST_FUNCTION(sub_00139430, surface_effect_pass_draw_mesh);
void surface_effect_pass_draw_mesh(u32 index) {
    draw_mesh(index, [](const Vec3&) { return Vec2{}; });
}

}  // namespace title
