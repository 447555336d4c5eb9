// The graphics chip's methods (its command registers) and what their words mean for the state of a draw.
#pragma once

#include <array>

#include "guest/types.h"
#include "platform/graphics/graphics.h"

namespace nv2a {

/// Addresses of the methods. Plural names stand for several words, of which the first has this address.
enum class Method : u16 {
    // Showing pictures
    flip_read = 0x0120,
    flip_write = 0x0124,
    flip_modulo = 0x0128,
    flip_advance = 0x012C,
    flip = 0x0130,

    // The memory objects to which other methods' offsets belong; each takes an object's handle.
    memory_textures_a = 0x0184,
    memory_textures_b = 0x0188,
    memory_colour = 0x0194,
    memory_depth = 0x0198,
    memory_vertices_a = 0x019C,
    memory_vertices_b = 0x01A0,
    memory_semaphores = 0x01A4,
    memory_reports = 0x01A8,

    // What is drawn into
    clip_x = 0x0200,  // the first pixel in the low half, their number in the high one
    clip_y = 0x0204,
    surface_format = 0x0208,
    surface_pitches = 0x020C,  // colour in the low half, depth in the high one
    colour_surface = 0x0210,
    depth_surface = 0x0214,

    // How a draw is done
    fog_mode = 0x029C,
    fog_enable = 0x02A4,
    fog_colour = 0x02A8,
    alpha_test_enable = 0x0300,
    blend_enable = 0x0304,
    cull_enable = 0x0308,
    depth_test_enable = 0x030C,
    stencil_test_enable = 0x032C,
    depth_offset_enable = 0x0338,  // for filled triangles
    alpha_function = 0x033C,
    alpha_reference = 0x0340,
    blend_source = 0x0344,
    blend_destination = 0x0348,
    blend_colour = 0x034C,
    blend_equation = 0x0350,
    depth_function = 0x0354,
    colour_mask = 0x0358,
    depth_mask = 0x035C,
    stencil_mask = 0x0360,
    stencil_function = 0x0364,
    stencil_reference = 0x0368,
    stencil_function_mask = 0x036C,
    stencil_fail = 0x0370,
    stencil_depth_fail = 0x0374,
    stencil_pass = 0x0378,
    depth_offset_scale = 0x0384,  // float
    depth_offset_bias = 0x0388,   // float
    fill_mode = 0x038C,
    cull_face = 0x039C,
    front_face = 0x03A0,
    fog_parameters = 0x09C0,  // floats: bias and scale

    // The register combiners; the plural names stand for eight words, one for each stage.
    combiner_alpha_inputs = 0x0260,
    combiner_final_abcd = 0x0288,
    combiner_final_efg = 0x028C,
    combiner_constants0 = 0x0A60,
    combiner_constants1 = 0x0A80,
    combiner_alpha_outputs = 0x0AA0,
    combiner_colour_inputs = 0x0AC0,
    clip_plane_mode = 0x17F8,
    combiner_final_constant0 = 0x1E20,
    combiner_final_constant1 = 0x1E24,
    combiner_colour_outputs = 0x1E40,
    combiner_control = 0x1E60,
    texture_modes = 0x1E70,

    // Vertex programs
    viewport_offset = 0x0A20,  // four floats, as the scale
    viewport_scale = 0x0AF0,
    program_words = 0x0B00,
    program_constants = 0x0B80,
    vertex_mode = 0x1E94,  // its low two bits are 2 for vertex programs
    program_writes_constants = 0x1E98,
    program_load = 0x1E9C,
    program_start = 0x1EA0,
    program_constants_load = 0x1EA4,

    // Vertices: each word, or group of words, belongs to one of 16 attributes.
    immediate_xyz = 0x1500,
    immediate_xyzw = 0x1518,
    array_offsets = 0x1720,
    array_formats = 0x1760,
    begin_end = 0x17FC,
    indices_16 = 0x1800,
    indices_32 = 0x1808,
    index_range = 0x1810,
    inline_vertices = 0x1818,
    immediate_floats_2 = 0x1880,
    immediate_shorts_2 = 0x1900,
    immediate_bytes_4 = 0x1940,
    immediate_shorts_4 = 0x1980,
    immediate_floats_4 = 0x1A00,

    // Textures: 16 words for each of the four stages, which begin with these.
    texture_offset = 0x1B00,
    texture_format = 0x1B04,
    texture_wraps = 0x1B08,
    texture_control = 0x1B0C,
    texture_pitch = 0x1B10,
    texture_filter = 0x1B14,
    texture_size = 0x1B1C,
    texture_palette = 0x1B20,
    texture_border = 0x1B24,
    texture_offset_matrix = 0x1B28,  // four floats

    // Reports, fences and clears
    count_reset = 0x17C8,
    count_enable = 0x17CC,
    count_report = 0x17D0,
    semaphore_offset = 0x1D6C,
    semaphore_release = 0x1D70,
    clear_depth_stencil = 0x1D8C,
    clear_colour = 0x1D90,
    clear = 0x1D94,
    clear_rect_x = 0x1D98,  // the first pixel in the low half, the last one in the high half
    clear_rect_y = 0x1D9C,
};

/// The last word sent to each method; method m stands at index m / 4.
using MethodWords = std::array<u32, 2048>;

constexpr u32& method_word(MethodWords& words, Method method, u32 index = 0) {
    return words[static_cast<u32>(method) / 4 + index];
}
constexpr u32 method_word(const MethodWords& words, Method method, u32 index = 0) {
    return words[static_cast<u32>(method) / 4 + index];
}

/// The words before anything is sent: all channels written, stencil passing and keeping, filled triangles.
MethodWords method_words_initial();

using graphics::Compare;
using BlendFactor = graphics::Factor;
using BlendEquation = graphics::Equation;
using graphics::StencilAction;

/// Triangles whose corners run in this direction on the screen are left out.
enum class Culling : u8 { none, clockwise, counter_clockwise };

enum class FillMode : u8 { solid, lines, points };

/// How a draw passes through the tests and into the surface.
struct DrawState {
    bool blend = false;
    BlendFactor blend_source = BlendFactor::one;
    BlendFactor blend_target = BlendFactor::zero;
    BlendEquation blend_equation = BlendEquation::add;
    u32 blend_constant = 0;  // A8R8G8B8
    u8 write_mask = 15;      // 1 red, 2 green, 4 blue, 8 alpha

    Compare alpha_compare = Compare::always;  // always also when the alpha test is off
    u8 alpha_reference = 0;

    bool depth_test = false;  // true also when depth is only written
    bool depth_write = false;
    Compare depth_compare = Compare::always;
    f32 depth_offset = 0;        // in the smallest steps of the depth buffer
    f32 depth_offset_slope = 0;  // times the slope of the triangle

    bool stencil_test = false;
    Compare stencil_compare = Compare::always;
    u8 stencil_reference = 0;
    u8 stencil_read_mask = 0xFF;
    u8 stencil_write_mask = 0xFF;
    StencilAction stencil_fail = StencilAction::keep;
    StencilAction stencil_depth_fail = StencilAction::keep;
    StencilAction stencil_pass = StencilAction::keep;

    Culling culling = Culling::none;
    FillMode fill = FillMode::solid;

    bool operator==(const DrawState&) const = default;
};

DrawState draw_state_from_methods(const MethodWords& words);

/// The same in the words of the graphics device, whose pipelines hold the rest.
graphics::Raster device_raster(const DrawState& state);
graphics::DepthStencil device_depth_stencil(const DrawState& state);

/// Comparison codes 0x200 (never) to 0x207 (always); any other code passes always.
Compare compare_from_code(u32 code);

}  // namespace nv2a
