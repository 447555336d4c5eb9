// The records that the title hands to the Direct3D calls, and those that the title's Direct3D keeps in its image.
#pragma once

#include "guest/guest.h"
#include "nv2a/fixed_function_hlsl.h"

namespace hle {

// ---- Resources ----

/// How every resource begins. Vertex buffers and palettes have nothing else.
struct GraphicsResource {
    // Bits of `common`; the lowest 16 count the references.
    static constexpr u32 reference_mask = 0xFFFF;
    static constexpr u32 type_mask = 0x7'0000;
    static constexpr u32 type_vertex_buffer = 0;
    static constexpr u32 type_palette = 0x3'0000;
    static constexpr u32 type_texture = 0x4'0000;
    static constexpr u32 type_surface = 0x5'0000;
    static constexpr u32 is_created = 0x100'0000;  // here, so the last release frees header and data

    u32 common;
    u32 data;     // guest address
    u32 version;  // another number each time the title may have changed the data
};
static_assert(sizeof(GraphicsResource) == 12);

struct TextureHeader : GraphicsResource {
    u32 format;  // words as gpu::Surface has them
    u32 size;
};
static_assert(sizeof(TextureHeader) == 20);

struct SurfaceHeader : TextureHeader {
    Ptr<TextureHeader> texture;  // that the surface is a level of, kept alive by it; null for a surface of its own
};
static_assert(sizeof(SurfaceHeader) == 24);

struct SurfaceDescription {
    u32 format;  // nv2a::FormatCode
    u32 resource_type;
    u32 usage;
    u32 size;  // bytes
    u32 multisample_type;
    u32 width, height;
};
static_assert(sizeof(SurfaceDescription) == 28);

struct LockedRectangle {
    u32 pitch;  // bytes between two rows of texels, or of compressed blocks
    Ptr<u8> texels;
};

enum LockFlags : u32 {
    lock_without_flush = 0x10,  // the title knows that the data is not in use
    lock_no_overwrite = 0x20,   // the title leaves alone what is in use
    lock_read_only = 0x80,
};

// ---- Device ----

struct PresentationParameters {
    u32 width, height;
    u32 format;  // nv2a::FormatCode
    u32 buffer_count;
    u32 multisample_type;
    u32 swap_effect;
    u32 window;
    u32 is_windowed;
    u32 has_depth;
    u32 depth_format;
    u32 flags;
    u32 refresh_rate;
    u32 interval;  // blanks that a frame stays at least; 0x80000000: none
    u32 unknown_34[4];
};
static_assert(sizeof(PresentationParameters) == 68);

struct DisplayMode {
    u32 width, height;
    u32 refresh_rate;
    u32 flags;
    u32 format;
};

struct GraphicsViewport {
    u32 x, y, width, height;
    f32 near_depth, far_depth;
};

struct GraphicsRectangle {
    s32 left, top, right, bottom;  // the last two lie outside
};

struct GraphicsPoint {
    s32 x, y;
};

/// How copied texels meet those that are there.
struct CopyState {
    u32 colour_format;
    u32 operation;  // 3: take their place
    u32 unknown_08[6];
};
static_assert(sizeof(CopyState) == 32);

struct GraphicsGammaRamp {
    u8 red[256], green[256], blue[256];
};

// ---- States ----

/// Render states that a program names; the others are only numbers here.
enum RenderState : u32 {
    // Up to 91: each is one word of the graphics chip, set by d3d_set_simple_render_state.
    render_depth_function = 57,
    render_alpha_function = 58,
    render_blend = 59,
    render_alpha_test = 60,
    render_alpha_reference = 61,
    render_blend_source = 62,
    render_blend_target = 63,
    render_depth_write = 64,
    render_colour_mask = 67,
    render_stencil_depth_fail = 68,
    render_stencil_pass = 69,
    render_stencil_function = 70,
    render_stencil_reference = 71,
    render_stencil_function_mask = 72,
    render_stencil_mask = 73,
    render_blend_equation = 74,
    render_blend_colour = 75,

    // Up to 135: the title writes their words itself.
    render_fog = 92,
    render_fog_mode = 93,  // 0 none, 1 exponential, 2 exponential squared, 3 linear
    render_fog_start = 94,
    render_fog_end = 95,
    render_fog_density = 96,
    render_fog_by_range = 97,
    render_lighting = 102,
    render_specular = 103,
    render_vertex_colours = 105,  // the next four: 0 the material's colour, 1 the vertex's diffuse, 2 its specular
    render_specular_source = 110,
    render_diffuse_source = 111,
    render_ambient_source = 112,
    render_emissive_source = 113,
    render_ambient = 115,
    render_point_size = 116,

    // Up to 165: d3d_set_render_state.
    render_texture_modes = 136,
    render_fog_colour = 138,
    render_fill_mode = 139,
    render_depth_test = 143,
    render_stencil_test = 144,
    render_stencil_fail = 145,
    render_front_face = 146,
    render_culling = 147,  // 0 none, else the direction of the triangles that are left out, as for the front face
    render_texture_factor = 148,
    render_depth_bias = 149,
    render_state_count = 166,
};

/// States of a texture stage.
enum StageState : u32 {
    stage_address_u = 0,  // 1 repeat, 2 mirror, 3 clamp, 4 border
    stage_address_v = 1,
    stage_address_w = 2,
    stage_magnify_filter = 3,  // 0 none, 1 point, 2 linear, 3 anisotropic
    stage_minify_filter = 4,
    stage_level_filter = 5,
    stage_level_bias = 6,
    stage_first_level = 7,
    stage_anisotropy = 8,
    stage_colour_operation = 12,
    stage_colour_argument1 = 14,
    stage_colour_argument2 = 15,
    stage_alpha_operation = 16,
    stage_alpha_argument1 = 18,
    stage_alpha_argument2 = 19,
    stage_transform_flags = 21,  // how many coordinates the matrix gives; 256: the last one divides the others
    stage_bump_matrix = 22,      // four states: 00, 01, 11, 10
    stage_coordinates = 28,      // the vertex's set; from bit 16 on where they come from instead
    stage_border_colour = 29,
    stage_colour_key = 30,
    stage_state_count = 32,
};

enum TransformType : u32 {
    transform_view = 0,
    transform_projection = 1,
    transform_texture0 = 2,  // to 5
    transform_world = 6,     // to 9
    transform_count = 10,
};

// The title reads and writes these itself.
inline constexpr Ptr<u32> d3d_changed_states{0x1A0F38};  // a bit for each group of states that the title has written
inline constexpr Ptr<u32> d3d_stage_states{0x1A0F40};    // [4][stage_state_count]
inline constexpr Ptr<u32> d3d_render_states{0x1A1140};   // [render_state_count]
inline constexpr Ptr<Mat4> d3d_transforms{0x1A2040};     // [transform_count]
inline constexpr Ptr<Ptr<SurfaceHeader>> d3d_targets{0x1A2DE4};  // colour and depth

}  // namespace hle
