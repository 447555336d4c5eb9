// Sets Direct3D render states, stage states and textures, and passes on only what has changed.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Size of a stage's texture when it is addressed in texels.
struct StageTexelScale {
    bool is_active;  // the texture of the stage is addressed in texels
    u32 width;       // texels
    u32 height;      // texels
};
static_assert(sizeof(StageTexelScale) == 12);

/// 256 entries; last values given to the graphics library; 0xFFFFFFFF: none yet.
inline constexpr Ptr<u32> cached_render_states{0x35A030};

/// 8 entries; addresses last given to the graphics library; 0xFFFFFFFF: none yet; only the first four are used.
inline constexpr Ptr<u32> cached_stage_textures{0x35A5F0};

/// 128 entries; 32 for each stage; 0xFFFFFFFF: none yet.
inline constexpr Ptr<u32> cached_stage_states{0x35A6C8};

inline constexpr Ptr<StageTexelScale> stage_texel_scales{0x35A9A0};  // 4 entries

/// 10 entries; for the stage states 12 to 21, in d3d_changed_states.
inline constexpr Ptr<const u32> stage_state_change_bits{0x1FB1D8};

/// 44 entries; for the render states 92 to 135, in d3d_changed_states.
inline constexpr Ptr<const u32> render_state_change_bits{0x1FB200};

/// 92 entries; for the render states 0 to 91, as hle::d3d_set_simple_render_state takes them; 0x40310 for state 65.
inline constexpr Ptr<const u32> render_state_methods{0x1FB2B0};

/// Passes a render state on to Direct3D only when its value differs from the last one set.
inline constexpr Original<void(u32 value, u8 state), Registers<EDI>> render_state_cache_set{0x00138AA0};

/// Binds a texture to a stage and sets its U and V addressing, each only when it changed.
inline constexpr Original<void(Ptr<void> texture, u8 stage, u8 clamp_flags), Registers<EAX>>
    render_state_cache_bind_texture{0x00138EF0};

/// Sets a render state through the title's cache and tells Direct3D only about a changed value.
inline constexpr Original<void(u32 value, u8 state), Registers<EDI>> render_state_set{0x0015BAD0};

/// Empties the state caches and sets the initial render, stage and light states of the device.
inline constexpr Original<void()> render_state_initialise{0x0015BDE0};

/// Sets the depth bias state to the value divided by 100 under the render lock.
inline constexpr Original<void(u32 hundredths)> render_set_depth_bias{0x0015C4C0};

/// Sets the depth bias state to 0 under the render lock.
inline constexpr Original<void()> render_clear_depth_bias{0x0015C500};

/// Sets a texture-stage state through the title's cache.
inline constexpr Original<void(u32 state, u32 stage, u32 value), Registers<EAX, ECX, EDI>> render_set_stage_state{
    0x0015C7E0};

/// Binds a Direct3D texture, or none, to a stage when it is not bound there already.
inline constexpr Original<void(Ptr<void> texture, u8 stage), Registers<EDI>> render_set_stage_texture{0x0015C8E0};

/// Writes the stage's texel-scale matrix and returns true when its texture is addressed in texels.
inline constexpr Original<bool(Mat4& out, u32 stage)> render_get_stage_texel_scale{0x0015C9C0};

/// Binds a texture record to a stage with its palette, filters and addressing flags; a null record unbinds.
inline constexpr Original<void(u32 stage, Ptr<TextureRecord> record, u32 addressing)> render_bind_stage_record{
    0x0015CB50};

}  // namespace title
