// The states that a new device has, before the title sets any.
#include <algorithm>
#include <bit>

#include "hle/d3d8/device.h"
#include "hle/d3d8/state_values.h"

namespace d3d {
namespace {

using namespace hle;
using nv2a::Method;

// Gives a device its first states by running tables through the same setters and memory words that
// the title uses. Render states land in d3d_render_states and, where the chip has a word for them,
// in g_device.methods too; stage states go straight into d3d_stage_states. Transforms and the
// material follow through their own setters. Those setters take g_lock, a plain std::mutex, so
// set_first_states must be called without holding it.
constexpr u32 keep = 0x1E00, less_or_equal = 0x203, always = 0x207, filled = 0x1B02, add = 0x8006;
constexpr u32 clockwise = 0x900, counter_clockwise = 0x901, all_channels = 0x01010101, all_bits = 0xFFFF'FFFF;
// States are 32-bit words, so a fraction is stored as the bits of its float: 1.0 becomes
// 0x3F800000.
constexpr u32 one = std::bit_cast<u32>(1.0f);

// Each of these is one word of the chip.
constexpr struct {
    u32 state;
    Method method;
    u32 value;
} simple_states[] = {
    {render_depth_function, Method::depth_function, less_or_equal},
    {render_alpha_function, Method::alpha_function, always},
    {render_blend, Method::blend_enable, 0},
    {render_alpha_test, Method::alpha_test_enable, 0},
    {render_alpha_reference, Method::alpha_reference, 0},
    {render_blend_source, Method::blend_source, blend_in_full},
    {render_blend_target, Method::blend_destination, blend_nothing},
    {render_depth_write, Method::depth_mask, 1},
    {render_colour_mask, Method::colour_mask, all_channels},
    {render_stencil_depth_fail, Method::stencil_depth_fail, keep},
    {render_stencil_pass, Method::stencil_pass, keep},
    {render_stencil_function, Method::stencil_function, always},
    {render_stencil_reference, Method::stencil_reference, 0},
    {render_stencil_function_mask, Method::stencil_function_mask, all_bits},
    {render_stencil_mask, Method::stencil_mask, all_bits},
    {render_blend_equation, Method::blend_equation, add},
    {render_blend_colour, Method::blend_colour, 0},
};

// The order matters little for most rows, but set_culling reads front face and culling together:
// only after the second of them is the pair 0x900 and 0x901 complete, which culls the back side.
constexpr u32 other_states[][2] = {
    {render_fog, 0},
    {render_fog_mode, 0},
    {render_fog_start, 0},
    {render_fog_end, one},
    {render_fog_density, one},
    {render_fog_by_range, 0},
    {render_lighting, 1},
    {render_specular, 0},
    {render_vertex_colours, 1},
    {render_specular_source, 2},
    {render_diffuse_source, 1},
    {render_ambient_source, 0},
    {render_emissive_source, 0},
    {render_ambient, 0},
    {render_point_size, one},
    {render_fog_colour, 0},
    {render_fill_mode, filled},
    {render_depth_test, 1},
    {render_stencil_test, 0},
    {render_stencil_fail, keep},
    {render_front_face, clockwise},
    {render_culling, counter_clockwise},
    {render_texture_factor, all_bits},
    {render_depth_bias, 0},
};

constexpr u32 stage_states[][2] = {
    {stage_address_u, address_repeats},
    {stage_address_v, address_repeats},
    {stage_address_w, address_repeats},
    {stage_magnify_filter, 1},
    {stage_minify_filter, 1},
    {stage_level_filter, 0},
    {stage_anisotropy, 1},
    {stage_colour_operation, operation_ends_stages},
    {stage_colour_argument1, argument_texture},
    {stage_colour_argument2, argument_current},
    {stage_alpha_operation, operation_ends_stages},
    {stage_alpha_argument1, argument_texture},
    {stage_alpha_argument2, argument_current},
};

}  // namespace

void set_first_states() {
    for (const auto& [state, method, value] : simple_states) {
        // This setter changes the chip's word only, so the title's copy is written separately on
        // the next line.
        d3d_set_simple_render_state(static_cast<u32>(method), value);
        d3d_render_states[state] = value;
    }
    for (const auto& [state, value] : other_states) {
        d3d_render_states[state] = value;
        // States below 136 are words that the title writes itself, without a call; storing them is
        // enough.
        if (state >= render_texture_modes) {
            d3d_set_render_state(state, value);
        }
    }
    for (u32 stage = 0; stage < nv2a::texture_stages; ++stage) {
        const Ptr<u32> states = d3d_stage_states + stage * stage_state_count;
        // Clears what an earlier device left, and gives 0 to each state that the table does not
        // name.
        std::fill_n(states.get(), u32{stage_state_count}, 0);
        for (const auto& [state, value] : stage_states) {
            states[state] = value;
        }
        // Stage 2 takes coordinate set 2, and so on; the table cannot say this, as it is the same
        // for all stages.
        states[stage_coordinates] = stage;
    }
    // The first stage multiplies its texture with the vertex's colour.
    d3d_stage_states[stage_colour_operation] = operation_multiplies;
    // Without a stage offset the index means stage 0. This has to follow the loop, which gives
    // every stage operation_ends_stages.
    d3d_stage_states[stage_alpha_operation] = operation_takes_first;

    for (u32 i = 0; i < transform_count; ++i) {
        d3d_set_transform(i, identity);
    }
    d3d_set_material({.diffuse = {1, 1, 1, 1}});
}

}  // namespace d3d
