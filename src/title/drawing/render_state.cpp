// Keeps what Direct3D was last given, and passes on only what differs.
#include "title/drawing/render_state.h"

#include <algorithm>
#include <utility>

#include "hle/d3d8/state_values.h"
#include "hle/d3d8_calls.h"
#include "title/drawing/render_device.h"
#include "title/drawing/texture_record.h"
#include "title/system/title_lock.h"

namespace title {

namespace {

using hle::RenderState;
using hle::StageState;

// Every setter here compares the new value with a copy in guest memory and returns early when
// nothing differs; otherwise the state's number decides which way the value reaches Direct3D.
// Binding a texture record goes through the same setters for its texture, addressing and filters,
// so those share the copies. The copies are right only while these states are changed through
// these functions, and render_state_initialise has to fill them with the unknown mark before the
// first values are set.
constexpr u32 stage_count = 4;
constexpr u32 unknown = 0xFFFFFFFF;  // in the caches: Direct3D was given nothing yet

constexpr u8 render_yuv_textures = 160;
constexpr u32 format_with_palette = 11, format_yuy2 = 36, format_uyvy = 37;

// How Direct3D takes a render state depends on its number.
constexpr u8 first_deferred_state = 92, first_function_state = 136;

/// Notes a value; false when it was there already.
bool note(u32& cached, u32 value) {
    // The new value is stored before the comparison is known, so a caller that gets true has to
    // pass the value on; the next call with it returns false.
    return std::exchange(cached, value) != value;
}

constexpr Array<u32, 128> cached_stage_states{0x35A6C8};  // 32 for each stage; 0xFFFFFFFF: none yet

// The stages lie one after another, so state 10 of stage 2 is word 2 * 32 + 10 = 74. Both numbers
// must have been checked by the caller.
u32& cached_stage_state(u32 stage, u32 state) {
    return cached_stage_states[stage * hle::stage_state_count + state];
}

// A magnify or minify filter of 0 in the record means no wish, and the stage keeps the filter of
// the texture before it. The level filter is set even when it is 0.
void set_filters(u32 stage, const TextureRecord& record) {
    if (record.magnify_filter) {
        render_set_stage_state(hle::stage_magnify_filter, stage, record.magnify_filter);
    }
    if (record.minify_filter) {
        render_set_stage_state(hle::stage_minify_filter, stage, record.minify_filter);
    }
    render_set_stage_state(hle::stage_level_filter, stage, record.level_filter);
}

struct FirstState {
    u8 state;
    u32 value;
};

// Applied from top to bottom through render_state_set. No value equals the unknown mark, so none
// is held back as already given once the caches have been emptied.
constexpr FirstState first_render_states[] = {
    {142, 1},
    {hle::render_depth_test, 1},
    {hle::render_fill_mode, 0x1B02},
    {hle::render_depth_write, 1},
    {hle::render_alpha_test, 0},
    {hle::render_blend_source, 1},
    {hle::render_blend_target, 0},
    {hle::render_culling, 0x901},
    {hle::render_depth_function, 0x203},
    {hle::render_alpha_reference, 0x80},
    {hle::render_alpha_function, 0x206},
    {65, 1},
    {hle::render_fog, 0},
    {hle::render_fog_colour, 0},
    {hle::render_fog_mode, 0},
    {151, 0},
    {hle::render_blend, 0},
    {hle::render_depth_bias, 0},
    {hle::render_fog_by_range, 0},
    {hle::render_specular, 1},
    {hle::render_ambient_source, 0},
    {hle::render_diffuse_source, 0},
    {hle::render_emissive_source, 1},
    {hle::render_colour_mask, 0x01010101},
};

void set_first_stage_states(u32 stage) {
    constexpr u32 smooth = 2;
    for (const StageState filter : {hle::stage_magnify_filter, hle::stage_minify_filter, hle::stage_level_filter}) {
        render_set_stage_state(filter, stage, smooth);
    }
    // Each stage starts with the texture coordinates of its own number.
    render_set_stage_state(hle::stage_coordinates, stage, stage);
    const u32 addressing = stage == 2 ? hle::address_clamps : hle::address_repeats;
    render_set_stage_state(hle::stage_address_u, stage, addressing);
    render_set_stage_state(hle::stage_address_v, stage, addressing);
    // Only stage 0 starts with a working colour operation. The others end the chain, so their
    // arguments and alpha operation are left unset until a material needs them.
    if (stage != 0) {
        render_set_stage_state(hle::stage_colour_operation, stage, hle::operation_ends_stages);
        return;
    }
    for (const StageState argument : {hle::stage_colour_argument1, hle::stage_colour_argument2,
                                      hle::stage_alpha_argument1, hle::stage_alpha_argument2}) {
        render_set_stage_state(argument, stage, 0);  // the vertices' colour
    }
    // Taking the first argument alone makes draws show the plain vertex colour and alpha until a
    // texture is blended in.
    render_set_stage_state(hle::stage_colour_operation, stage, hle::operation_takes_first);
    render_set_stage_state(hle::stage_alpha_operation, stage, hle::operation_takes_first);
}

}  // namespace

/// Last values given to the graphics library; 0xFFFFFFFF: none yet.
constexpr Array<u32, 256> cached_render_states{0x35A030};

/// For the render states 0 to 91, as hle::d3d_set_simple_render_state takes them; 0x40310 for state 65.
constexpr Array<const u32, 92> render_state_methods{0x1FB2B0};

/// For the render states 92 to 135, in d3d_changed_states.
constexpr Array<const u32, 44> render_state_change_bits{0x1FB200};

GUEST_REGISTERS(sub_0015BAD0, render_state_set, EDI);
// States below 92 go out at once with a method word from the table, and their value is also
// written to the library's own array. States 92 to 135 only store the value and mark a change bit,
// which leaves the work to the library; state 100 uses entry 8 of the bit table. Later ones, such
// as 142, go through the library's general function.
void render_state_set(u32 value, u8 state) {
    if (!note(cached_render_states[state], value)) {
        return;
    }
    if (state < first_deferred_state) {
        hle::d3d_set_simple_render_state(render_state_methods[state], value);
        hle::d3d_render_states[state] = value;
    } else if (state < first_function_state) {
        *hle::d3d_changed_states |= render_state_change_bits[state - first_deferred_state];
        hle::d3d_render_states[state] = value;
    } else if (state < hle::render_state_count) {
        hle::d3d_set_render_state(state, value);
    }
}

GUEST_REGISTERS(sub_00138AA0, render_state_cache_set, EDI);
// Forwards, so that both entry points share one cache and neither can make the other's values
// stale.
void render_state_cache_set(u32 value, u8 state) {
    render_state_set(value, state);
}

/// For the stage states 12 to 21, in d3d_changed_states.
constexpr Array<const u32, 10> stage_state_change_bits{0x1FB1D8};

GUEST_REGISTERS(sub_0015C7E0, render_set_stage_state, EAX, ECX, EDI);
void render_set_stage_state(u32 state, u32 stage, u32 value) {
    // The range checks must come before note, which would otherwise write outside the cache.
    if (stage >= stage_count || state >= hle::stage_state_count || !note(cached_stage_state(stage, state), value)) {
        return;
    }
    constexpr u32 first_combiner_state = hle::stage_colour_operation;
    // Below the first combiner state the change bit stands for the stage, so stage 2 marks 1 << 2
    // = 4. From there up to the bump matrix it stands for the state and is the same for all
    // stages. The value itself is stored per stage in both cases.
    if (state < hle::stage_bump_matrix) {
        *hle::d3d_changed_states |=
            state < first_combiner_state ? 1u << stage : stage_state_change_bits[state - first_combiner_state];
        hle::d3d_stage_states[stage * hle::stage_state_count + state] = value;
    } else if (state < hle::stage_coordinates) {
        hle::d3d_set_bump_state(stage, state, value);
    } else if (state == hle::stage_coordinates) {
        hle::d3d_set_texture_state_28(stage, value);
    } else if (state == hle::stage_border_colour) {
        hle::d3d_set_texture_state_29(stage, value);
    } else if (state == hle::stage_colour_key) {
        hle::d3d_set_texture_state_30(stage, value);
    }
}

GUEST_REGISTERS(sub_0015C8E0, render_set_stage_texture, EDI);
// Only the address is compared: a texture whose header changes in place is not given to Direct3D
// again.
void render_set_stage_texture(Ptr<hle::TextureHeader> texture, u8 stage) {
    if (stage < stage_count && note(cached_stage_textures[stage], texture.address)) {
        hle::d3d_set_texture(stage, texture);
    }
}

GUEST_REGISTERS(sub_00138EF0, render_state_cache_bind_texture, EAX);
// With clamp_flags 2 the texture repeats sideways and ends above and below; with 3 it ends on all
// sides.
void render_state_cache_bind_texture(Ptr<hle::TextureHeader> texture, u8 stage, u8 clamp_flags) {
    render_set_stage_texture(texture, stage);
    render_set_stage_state(hle::stage_address_u, stage, clamp_flags & 1 ? hle::address_clamps : hle::address_repeats);
    render_set_stage_state(hle::stage_address_v, stage, clamp_flags & 2 ? hle::address_clamps : hle::address_repeats);
}

GUEST_FUNCTION(sub_0015CB50, render_bind_stage_record);
void render_bind_stage_record(u32 stage, Ptr<TextureRecord> record, u32 addressing) {
    if (stage >= stage_count) {
        return;
    }
    // Cleared before the record is looked at, so the scale of the texture before it ends even when
    // there is no new record.
    stage_texel_scales[stage].is_active = false;
    if (!record) {
        render_state_set(false, render_yuv_textures);
        return;
    }
    // Runs after the scale is cleared and before the record's texture, palette and filters are
    // read, so what the callback changes in them already holds for this binding.
    if (record->on_bind) {
        record->on_bind(stage, record);
    }
    render_state_cache_bind_texture(Ptr<hle::TextureHeader>::of(record->colours), static_cast<u8>(stage),
                                    static_cast<u8>(addressing));
    // The palette has no cache and is passed on at each binding of such a texture.
    if (record->format == format_with_palette) {
        hle::d3d_set_palette(stage, Ptr<hle::GraphicsResource>::of(record->palette));
    }
    const bool is_yuv = record->format == format_yuy2 || record->format == format_uyvy;
    // The state belongs to no stage, so the record bound last decides it for all of them.
    render_state_set(is_yuv, render_yuv_textures);
    set_filters(stage, *record);
}

GUEST_FUNCTION(sub_0015C9C0, render_get_stage_texel_scale);
// The stage must be below 4, as it is used as an index directly. When the result is false, `out`
// is left as it was. For a texture of 256 x 128 the matrix scales the first coordinate by 256 and
// the second by 128.
bool render_get_stage_texel_scale(Mat4& out, u32 stage) {
    const StageTexelScale& scale = stage_texel_scales[stage];
    if (!scale.is_active) {
        return false;
    }
    out = {{{static_cast<f32>(scale.width), 0, 0, 0},
            {0, static_cast<f32>(scale.height), 0, 0},
            {0, 0, 1, 0},
            {0, 0, 1, 0}}};
    return true;
}

GUEST_FUNCTION(sub_0015C4C0, render_set_depth_bias);
void render_set_depth_bias(u32 hundredths) {
    const TitleLockScope lock(render_lock);
    // The division drops the remainder: 250 gives a bias of 2, and anything below 100 gives none.
    render_state_set(hundredths / 100, hle::render_depth_bias);
}

GUEST_FUNCTION(sub_0015C500, render_clear_depth_bias);
void render_clear_depth_bias() {
    render_set_depth_bias(0);
}

GUEST_FUNCTION(sub_0015BDE0, render_state_initialise);
void render_state_initialise() {
    constexpr u32 light_count = 8;
    // The caches are emptied first; otherwise a first value that happened to match an old entry
    // would never reach Direct3D.
    std::ranges::fill(cached_render_states, unknown);
    std::ranges::fill(cached_stage_states, unknown);
    std::ranges::fill(cached_stage_textures, unknown);
    for (const FirstState& first : first_render_states) {
        render_state_set(first.value, first.state);
    }
    for (u32 stage = 0; stage < stage_count; ++stage) {
        set_first_stage_states(stage);
    }
    for (u32 light = 0; light < light_count; ++light) {
        // The lights have no cache here, so they are switched off directly.
        hle::d3d_enable_light(light, false);
    }
}

}  // namespace title
