// Sets Direct3D render states, stage states and stage textures through caches, so that only changes reach the device.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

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
