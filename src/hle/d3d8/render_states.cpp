// Takes the title's states, transforms, lights, textures and pixel shaders. update_state makes sense of them.
#include <algorithm>
#include <bit>
#include <cstring>

#include "hle/d3d8/device.h"

namespace hle {
namespace {

using d3d::g_device;
using d3d::g_lock;

// Records what the title sets and notes what has changed, so that update_state can do the costly
// work once before a draw. Render states, stage states and transforms are kept in the title's own
// memory, the chip's words in g_device.methods, and material, lights, textures and shaders
// elsewhere in g_device. Words of the chip pass through set_method, which raises a flag only for a
// real change. Functions that write g_device take g_lock; the helpers in the unnamed namespace
// expect it to be held and must not lock it again.
void set_method(nv2a::Method method, u32 value);
void load_pixel_shader();
void set_depth_bias(u32 value);
void set_culling();

}  // namespace

// ---- Render states ----

void d3d_set_render_state(u32 state, u32 value) {
    using nv2a::Method;
    const std::lock_guard lock(g_lock);
    // Stored before the switch, because set_culling reads both of its states back from these
    // words.
    d3d_render_states[state] = value;
    switch (state) {
        case render_texture_modes:
            set_method(Method::texture_modes, value);
            break;
        case render_fill_mode:
            set_method(Method::fill_mode, value);
            break;
        case render_depth_test:
            set_method(Method::depth_test_enable, value != 0);  // the one that measures w, too
            break;
        case render_stencil_test:
            set_method(Method::stencil_test_enable, value);
            break;
        case render_stencil_fail:
            set_method(Method::stencil_fail, value);
            break;
        case render_front_face:
        case render_culling:
            // The face to cull depends on both states, so a change of either one works it out
            // anew.
            set_culling();
            break;
        case render_depth_bias:
            set_depth_bias(value);
            break;
        default:
            // Fog colour and texture factor are read from the title's words. The others concern antialiasing, line
            // widths and what the chip does to go faster.
            g_device.changes.shading = true;
            break;
    }
}

GUEST_REGISTERS(sub_00190750, d3d_set_simple_render_state, ECX, EDX);
u32 d3d_set_simple_render_state(u32 method, u32 value) {
    const std::lock_guard lock(g_lock);
    // The remainder brings the title's number below the size of MethodWords, within which it is a
    // byte offset. d3d_render_states is not touched here.
    set_method(static_cast<nv2a::Method>(method % sizeof(nv2a::MethodWords)), value);
    return 0;
}

// The title has a function for each of the states that d3d_set_render_state sets.
#define GUEST_RENDER_STATE(entry, function, state) \
    static void function(u32 value) {              \
        d3d_set_render_state(state, value);        \
    }                                              \
    GUEST_STDCALL(entry, function)

// The last argument is the state that the function sets, so it must agree with the entry point.
// 149, for example, ends in set_depth_bias, while a number without a case, such as 140, is stored
// and marks the shading as changed.
GUEST_RENDER_STATE(sub_00190720, d3d_set_render_state_136, 136);
GUEST_RENDER_STATE(sub_00190F70, d3d_set_render_state_137, 137);
GUEST_RENDER_STATE(sub_00190AD0, d3d_set_render_state_138, 138);
GUEST_RENDER_STATE(sub_00190E40, d3d_set_render_state_139, 139);
GUEST_RENDER_STATE(sub_00190E90, d3d_set_render_state_140, 140);
GUEST_RENDER_STATE(sub_00190EF0, d3d_set_render_state_141, 141);
GUEST_RENDER_STATE(sub_00190BD0, d3d_set_render_state_142, 142);
GUEST_RENDER_STATE(sub_001919A0, d3d_set_render_state_143, 143);
GUEST_RENDER_STATE(sub_00191A30, d3d_set_render_state_144, 144);
GUEST_RENDER_STATE(sub_00191AC0, d3d_set_render_state_145, 145);
GUEST_RENDER_STATE(sub_00190B90, d3d_set_render_state_146, 146);
GUEST_RENDER_STATE(sub_00190B20, d3d_set_render_state_147, 147);
GUEST_RENDER_STATE(sub_00190C10, d3d_set_render_state_148, 148);
GUEST_RENDER_STATE(sub_00190D60, d3d_set_render_state_149, 149);
GUEST_RENDER_STATE(sub_00190DE0, d3d_set_render_state_150, 150);
GUEST_RENDER_STATE(sub_00190A50, d3d_set_render_state_151, 151);
GUEST_RENDER_STATE(sub_00191D00, d3d_set_render_state_152, 152);
GUEST_RENDER_STATE(sub_00191D80, d3d_set_render_state_153, 153);
GUEST_RENDER_STATE(sub_00191CA0, d3d_set_render_state_154, 154);
GUEST_RENDER_STATE(sub_00191CD0, d3d_set_render_state_155, 155);
GUEST_RENDER_STATE(sub_00190A90, d3d_set_render_state_156, 156);
GUEST_RENDER_STATE(sub_00190C70, d3d_set_render_state_157, 157);
GUEST_RENDER_STATE(sub_00191DD0, d3d_set_render_state_158, 158);
GUEST_RENDER_STATE(sub_00190CE0, d3d_set_render_state_159, 159);
GUEST_RENDER_STATE(sub_00191B30, d3d_set_render_state_160, 160);
GUEST_RENDER_STATE(sub_00191B60, d3d_set_render_state_161, 161);
GUEST_RENDER_STATE(sub_00191BD0, d3d_set_render_state_162, 162);
GUEST_RENDER_STATE(sub_00191C40, d3d_set_render_state_163, 163);
GUEST_RENDER_STATE(sub_00191C60, d3d_set_render_state_164, 164);
GUEST_RENDER_STATE(sub_00191C80, d3d_set_render_state_165, 165);

// ---- Texture stages ----

static void set_stage_state(u32 stage, u32 state, u32 value) {
    // Each stage has 32 words in one flat array: state 28 of stage 2 is word 92. Out of range, the
    // call does nothing. No change is flagged, and none could be relied on, since the title also
    // writes these words itself.
    if (stage < nv2a::texture_stages && state < stage_state_count) {
        d3d_stage_states[stage * stage_state_count + state] = value;
    }
}

GUEST_STDCALL(sub_001910D0, d3d_set_bump_state);
void d3d_set_bump_state(u32 stage, u32 state, u32 value) {
    set_stage_state(stage, state, value);
}

GUEST_STDCALL(sub_00190FC0, d3d_set_texture_state_28);
void d3d_set_texture_state_28(u32 stage, u32 value) {
    set_stage_state(stage, stage_coordinates, value);
}

GUEST_STDCALL(sub_00191140, d3d_set_texture_state_29);
void d3d_set_texture_state_29(u32 stage, u32 value) {
    set_stage_state(stage, stage_border_colour, value);
}

GUEST_STDCALL(sub_00191180, d3d_set_texture_state_30);
void d3d_set_texture_state_30(u32 stage, u32 value) {
    set_stage_state(stage, stage_colour_key, value);
}

GUEST_STDCALL(sub_00193250, d3d_set_texture);
void d3d_set_texture(u32 stage, Ptr<TextureHeader> texture) {
    const std::lock_guard lock(g_lock);
    if (stage < nv2a::texture_stages) {
        d3d::bind(g_device.bound.textures[stage], texture);
    }
}

GUEST_STDCALL(sub_00193400, d3d_set_palette);
void d3d_set_palette(u32 stage, Ptr<GraphicsResource> palette) {
    const std::lock_guard lock(g_lock);
    if (stage < nv2a::texture_stages) {
        d3d::bind(g_device.bound.palettes[stage], palette);
    }
}

// ---- Transforms and light ----

GUEST_STDCALL(sub_00191ED0, d3d_set_transform);
void d3d_set_transform(u32 type, const Mat4& matrix) {
    const std::lock_guard lock(g_lock);
    // The range is tested first, as the comparison reads the array. It compares bytes, so setting
    // the same matrix again causes no work.
    if (type >= transform_count || std::memcmp(&d3d_transforms[type], &matrix, sizeof(Mat4)) == 0) {
        return;
    }
    d3d_transforms[type] = matrix;
    g_device.changes.transforms = true;
    // A new view matrix makes the lights stale as well. The |= keeps a flag that an earlier call
    // has raised.
    g_device.changes.lights |= type == transform_view;
}

GUEST_STDCALL(sub_00191FF0, d3d_get_transform);
void d3d_get_transform(u32 type, Mat4& out) {
    // For an unknown type the title's matrix stays as it was.
    if (type < transform_count) {
        out = d3d_transforms[type];
    }
}

GUEST_STDCALL(sub_00192020, d3d_set_material);
void d3d_set_material(const GraphicsMaterial& material) {
    const std::lock_guard lock(g_lock);
    if (std::memcmp(&g_device.fixed.material, &material, sizeof(material)) != 0) {
        g_device.fixed.material = material;
        // The material has no flag of its own; whoever handles changed transforms must refresh it
        // too.
        g_device.changes.transforms = true;
    }
}

GUEST_STDCALL(sub_00192E30, d3d_set_light);
void d3d_set_light(u32 index, const GraphicsLight& light) {
    const std::lock_guard lock(g_lock);
    if (index < g_device.fixed.lights.size()) {
        g_device.fixed.lights[index] = light;
        g_device.changes.lights = true;
    }
}

GUEST_STDCALL(sub_001930F0, d3d_enable_light);
void d3d_enable_light(u32 index, u32 on) {
    const std::lock_guard lock(g_lock);
    if (index < g_device.fixed.lights.size()) {
        // Light 3 has bit 0x08: with 0x05 enabled, switching it on gives 0x0D, and off gives 0x05
        // again. The mask is a u8, so more than eight lights would need a wider one.
        const u8 bit = static_cast<u8>(1 << index);
        g_device.fixed.enabled_lights = static_cast<u8>((g_device.fixed.enabled_lights & ~bit) | (on ? bit : 0));
        g_device.changes.lights = true;
    }
}

// ---- Pixel shaders ----

GUEST_STDCALL(sub_001952B0, d3d_create_pixel_shader);
s32 d3d_create_pixel_shader(const nv2a::PixelShaderDefinition& definition, u32& handle) {
    const std::lock_guard lock(g_lock);
    g_device.pixel_shaders.push_back(definition);
    // The handle is the position plus one, which leaves 0 to mean no shader. Entries must
    // therefore never be moved or removed while the title holds handles.
    handle = static_cast<u32>(g_device.pixel_shaders.size());
    return 0;
}

GUEST_STDCALL(sub_00195300, d3d_set_pixel_shader);
void d3d_set_pixel_shader(u32 handle) {
    const std::lock_guard lock(g_lock);
    // An unknown handle selects no shader. In that case the combiner words keep what the last
    // shader put there, and only the flag below tells of the change.
    g_device.pixel_shader = handle <= g_device.pixel_shaders.size() ? handle : 0;
    if (g_device.pixel_shader) {
        load_pixel_shader();
    }
    g_device.changes.shading = true;
}

GUEST_STDCALL(sub_00195500, d3d_set_pixel_shader_constants);
void d3d_set_pixel_shader_constants(u32 first, Ptr<nv2a::Colour> values, u32 count) {
    const std::lock_guard lock(g_lock);
    // Maps 0 to 1 onto 0 to 255, rounded: 0.5 gives 128, and 2.0 gives 255. Negative parts give 0,
    // and so does NaN, for which the comparison is false.
    const auto byte = [](f32 part) {
        constexpr f32 half = 0.5f, largest = 255;
        return part > 0 ? static_cast<u32>(std::min(part, 1.0f) * largest + half) : 0;
    };
    // Both indices advance together, so values[0] belongs to the constant that the title named
    // first. Constants past the last one are dropped.
    for (u32 i = 0; i < count && first < d3d::pixel_shader_constants; ++i, ++first) {
        const nv2a::Colour& value = values[i];
        // The title gives red, green, blue, alpha; the word has alpha on top. Thus {1, 0, 0, 0.5}
        // becomes 0x80FF0000.
        g_device.shader_constants[first] =
            byte(value[3]) << 24 | byte(value[0]) << 16 | byte(value[1]) << 8 | byte(value[2]);
    }
    // With no shader selected the constants just wait, and go in when d3d_set_pixel_shader next
    // loads one.
    if (g_device.pixel_shader) {
        load_pixel_shader();
    }
}

namespace {

void set_method(nv2a::Method method, u32 value) {
    u32& word = nv2a::method_word(g_device.methods, method);
    // Thanks to this test, callers can write whole groups of words again without marking the
    // methods as changed.
    if (word != value) {
        word = value;
        g_device.changes.methods = true;
    }
}

/// The title counts steps by which a surface comes nearer.
void set_depth_bias(u32 value) {
    // The value is a signed number of steps, negated and kept as float bits: 2 becomes -2.0, or
    // 0xC0000000.
    const u32 steps = std::bit_cast<u32>(-static_cast<f32>(static_cast<s32>(value)));
    constexpr u32 modes = 3;  // points, lines and triangles
    for (u32 i = 0; i < modes; ++i) {
        // The three switches lie one word apart, counting down from depth_offset_enable: at 0, 4
        // and 8 bytes below it.
        set_method(static_cast<nv2a::Method>(static_cast<u32>(nv2a::Method::depth_offset_enable) - 4 * i), value != 0);
    }
    set_method(nv2a::Method::depth_offset_scale, steps);
    set_method(nv2a::Method::depth_offset_bias, steps);
}

void set_culling() {
    constexpr u32 front_side = 0x404, back_side = 0x405;
    const u32 front_face = d3d_render_states[render_front_face], culled = d3d_render_states[render_culling];
    set_method(nv2a::Method::cull_enable, culled != 0);
    set_method(nv2a::Method::front_face, front_face);
    // The title names the winding to leave out, the chip a side. With front face 0x900, culling
    // 0x900 removes the front and 0x901 the back. Culling 0 also picks the back, but cull_enable
    // is then 0.
    set_method(nv2a::Method::cull_face, culled == front_face ? front_side : back_side);
}

/// Puts the selected shader and the constants that the title has set into the chip's words, where single words can
/// still be changed by render states 0 to 56.
void load_pixel_shader() {
    using nv2a::Method;
    // Callers make sure that pixel_shader is not 0, since handles start at 1.
    const nv2a::PixelShaderDefinition& definition = g_device.pixel_shaders[g_device.pixel_shader - 1];
    // Starts from the definition each time, so that nothing patched in for an earlier load
    // remains.
    auto [program, constants] = nv2a::combiner_settings_from_definition(definition);
    for (u32 i = 0; i < d3d::pixel_shader_constants; ++i) {
        // A constant that the title has not set keeps the value from the shader's definition.
        // Those it has set carry over to each shader selected later.
        if (g_device.shader_constants[i]) {
            nv2a::combiner_constant_set(definition, i, *g_device.shader_constants[i], constants);
        }
    }

    // Words of neighbouring stages are 4 bytes apart, so index 2 is 8 bytes past the first.
    const auto set = [](Method first, u32 index, u32 value) {
        set_method(static_cast<Method>(static_cast<u32>(first) + 4 * index), value);
    };
    // Writes all stages, or the former shader's settings would remain in some.
    for (u32 i = 0; i < nv2a::combiner_stages; ++i) {
        set(Method::combiner_colour_inputs, i, program.stages[i].colour_inputs);
        set(Method::combiner_alpha_inputs, i, program.stages[i].alpha_inputs);
        set(Method::combiner_colour_outputs, i, program.stages[i].colour_outputs);
        set(Method::combiner_alpha_outputs, i, program.stages[i].alpha_outputs);
        set(Method::combiner_constants0, i, constants.constant0[i]);
        set(Method::combiner_constants1, i, constants.constant1[i]);
    }
    set_method(Method::combiner_final_abcd, program.final_abcd);
    set_method(Method::combiner_final_efg, program.final_efg);
    set_method(Method::combiner_final_constant0, constants.final_constant0);
    set_method(Method::combiner_final_constant1, constants.final_constant1);
    set_method(Method::combiner_control, program.control);
    // The same word that render_texture_modes sets, so whichever comes later wins. The title's
    // copy in d3d_render_states does not follow.
    set_method(Method::texture_modes, program.texture_modes);
    set_method(Method::clip_plane_mode, program.clip_plane_mode);
}

}  // namespace

}  // namespace hle
