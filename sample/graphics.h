// The console's Direct3D 8, as far as the sample uses it. src/hle/d3d8_calls.h explains its functions, and
// src/hle/d3d8/graphics_records.h its records and the numbers of its states.
#pragma once

#include "kernel.h"
#include "title_functions.h"

// Declares the types, numbers and functions with which the sample drives the graphics of the
// console. Textures, surfaces and vertex buffers stay opaque: the sample holds pointers from the
// create and get functions and passes them back. The other records are filled in or read by the
// sample itself, so the order and size of their fields must match what the functions expect.
// Numbers from the enums go into the functions' plain u32 parameters or serve as indices into the
// two state tables, so the compiler doesn't notice a mix-up.
typedef struct Texture Texture;
typedef struct Surface Surface;
typedef struct VertexBuffer VertexBuffer;

// Filled by d3d_surface_lock. The pitch is in bytes, so row y begins y * pitch bytes after texels.
typedef struct {
    u32 pitch;
    void* texels;
} LockedRectangle;

typedef struct {
    f32 red, green, blue, alpha;
} Colour;

typedef struct {
    Colour diffuse, ambient, specular, emissive;
    f32 power;
} Material;

enum { POINT_LIGHT = 1, SUNLIGHT = 3 };
typedef struct {
    u32 type;
    // Here specular comes before ambient, while Material has them the other way round, which
    // matters to initialisers without names.
    Colour diffuse, specular, ambient;
    Vec3 position, direction;
    f32 range, falloff, attenuation[3], inner_angle, outer_angle;
} Light;

// These are 60 words, or 240 bytes. The arrays of eight have an entry for each general combiner
// stage.
typedef struct {
    u32 alpha_inputs[8], final_abcd, final_efg, constant0[8], constant1[8], alpha_outputs[8], colour_inputs[8];
    u32 clip_planes, final_constants[2], colour_outputs[8], control, texture_modes, unknown[2];
    u32 constant0_sources, constant1_sources, final_constant_sources;
} PixelShader;

enum { FORMAT_A8R8G8B8 = 6 };
enum { TRIANGLES = 5, TRIANGLE_STRIP = 6, QUADS = 8 };
enum { FLAT_TEXTURE = 3 };
// These are bits to be joined: 0xF3 clears colour, depth and stencil at once.
enum { CLEAR_DEPTH = 1, CLEAR_STENCIL = 2, CLEAR_COLOUR = 0xF0 };
enum { LOCK_READ_ONLY = 0x80 };
enum { VIEW = 0, PROJECTION = 1, WORLD = 6 };  // transforms

// What vertices hold
enum { PLACE = 0x002, NORMAL = 0x010, DIFFUSE = 0x040, ONE_TEXTURE = 0x100, TWO_TEXTURES = 0x200 };

// Render states. Those up to 91 are words of the graphics chip, whose addresses stand in the title's own table; the
// next ones are written to d3d_render_states; from 136 on each has a function.
enum {
    FOG = 92,
    FOG_MODE = 93,
    FOG_START = 94,
    FOG_END = 95,
    LIGHTING = 102,
    SPECULAR = 103,
    DIFFUSE_SOURCE = 111,
    AMBIENT = 115
};
// Words for the first parameter of d3d_set_simple_render_state, with the blend factors below as
// values for source and target.
enum { CHIP_BLEND = 0x40304, CHIP_BLEND_SOURCE = 0x40344, CHIP_BLEND_TARGET = 0x40348, CHIP_DEPTH_WRITE = 0x4035C };
enum { BLEND_ONE = 1, BLEND_ALPHA = 0x302, BLEND_REST_OF_ALPHA = 0x303 };
// Values for d3d_set_render_state_147.
enum { CULL_NONE = 0, CULL_CLOCKWISE = 0x900, CULL_COUNTER_CLOCKWISE = 0x901 };
// Indexed by the numbers above, so d3d_render_states[LIGHTING] is word 102.
extern u32 d3d_render_states[166];

// States of the texture stages
enum {
    ADDRESS_U = 0,
    ADDRESS_V = 1,
    MAGNIFY = 3,
    MINIFY = 4,
    COLOUR_OPERATION = 12,
    COLOUR_1 = 14,
    COLOUR_2 = 15,
    ALPHA_OPERATION = 16,
    ALPHA_1 = 18,
    ALPHA_2 = 19
};
enum { LINEAR = 2, CLAMP = 3 };
enum { DISABLE = 1, SELECT_1 = 2, MODULATE = 4, ADD = 7 };
enum { FROM_DIFFUSE = 0, FROM_CURRENT = 1, FROM_TEXTURE = 2 };
// The stage comes first and then the state, as in d3d_stage_states[0][COLOUR_OPERATION].
extern u32 d3d_stage_states[4][32];

// The argument has to be declared though it is unused: a STDCALL function takes its arguments off
// the stack itself, and a wrong number would leave the stack pointer off.
STDCALL u32 d3d_present(u32 unused);

STDCALL Texture* d3d_texture_create(u32 width, u32 height, u32 depth, u32 levels, u32 usage, u32 format, u32 type);
STDCALL Surface* d3d_texture_get_surface(Texture* texture, u32 level);
STDCALL void d3d_surface_lock(Surface* surface, LockedRectangle* locked, const void* rectangle, u32 flags);
STDCALL VertexBuffer* d3d_vertex_buffer_create(u32 size);
STDCALL void* d3d_vertex_buffer_lock(VertexBuffer* buffer, u32 flags);
STDCALL u32 d3d_resource_release(void* resource);

STDCALL Surface* d3d_get_back_buffer(u32 index);
STDCALL Surface* d3d_get_render_target(void);
STDCALL Surface* d3d_get_depth_surface(void);
STDCALL void d3d_set_render_target(Surface* colour, Surface* depth);
STDCALL void d3d_clear(u32 count, const void* rectangles, u32 flags, u32 colour, f32 depth, u32 stencil);

// FASTCALL passes both arguments in registers, so it can't be swapped for STDCALL.
FASTCALL void d3d_set_simple_render_state(u32 chip_word, u32 value);
STDCALL void d3d_set_render_state_138(u32 fog_colour);
STDCALL void d3d_set_render_state_147(u32 culling);
STDCALL void d3d_set_scissors(u32 count, u32 outside, const void* rectangles);
STDCALL void d3d_set_transform(u32 type, const Mat4* matrix);
STDCALL void d3d_set_material(const Material* material);
STDCALL void d3d_set_light(u32 index, const Light* light);
STDCALL void d3d_enable_light(u32 index, u32 on);
STDCALL void d3d_set_texture(u32 stage, Texture* texture);
STDCALL void d3d_create_pixel_shader(const PixelShader* shader, u32* handle);
STDCALL void d3d_set_pixel_shader(u32 handle);

// Takes the bits of what vertices hold: PLACE, NORMAL and ONE_TEXTURE make 0x112.
STDCALL void d3d_set_vertex_shader(u32 format);
STDCALL void d3d_set_stream_source(u32 stream, VertexBuffer* buffer, u32 stride);
// Counts indices and not primitives: four triangles as TRIANGLES need 12.
STDCALL void d3d_draw_indexed_vertices(u32 primitive, u32 count, const u16* indices);
// Reads the vertices from the caller's memory, stride bytes apart, without a vertex buffer.
STDCALL void d3d_draw_vertices_from_memory(u32 primitive, u32 count, const void* vertices, u32 stride);
