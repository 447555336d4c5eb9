// Sets Direct3D render states, stage states and textures, and passes on only what has changed.
#pragma once

#include "guest/guest.h"
#include "hle/d3d8/graphics_records.h"
#include "title/records.h"

namespace title {

/// Size of a stage's texture when it is addressed in texels.
struct StageTexelScale {
    b8 is_active;  // the texture of the stage is addressed in texels
    u32 width;     // texels
    u32 height;    // texels
};
static_assert(sizeof(StageTexelScale) == 12);

// The caller holds the render lock, but for the depth bias.

/// Sets a render state. The title has the function twice.
void render_state_set(u32 value, u8 state);
void render_state_cache_set(u32 value, u8 state);

/// Sets a state of a texture stage.
void render_set_stage_state(u32 state, u32 stage, u32 value);

/// Binds a texture, or none, to a stage.
void render_set_stage_texture(Ptr<hle::TextureHeader> texture, u8 stage);

/// The same, and lets the texture end at its edges (clamp_flags 1: to the sides, 2: above and below) or repeat.
void render_state_cache_bind_texture(Ptr<hle::TextureHeader> texture, u8 stage, u8 clamp_flags);

/// Binds a texture record with its palette and filters; `addressing` as clamp_flags. Without a record the stage keeps
/// its texture.
void render_bind_stage_record(u32 stage, Ptr<TextureRecord> record, u32 addressing);

/// Writes the stage's texel-scale matrix and returns true when its texture is addressed in texels.
bool render_get_stage_texel_scale(Mat4& out, u32 stage);

/// Moves what is drawn next towards the viewer. Takes the render lock.
void render_set_depth_bias(u32 hundredths);
void render_clear_depth_bias();

/// Forgets what Direct3D was given, and gives all states that matter their first values.
void render_state_initialise();

/// Addresses last given to the graphics library; 0xFFFFFFFF: none yet; only the first four are used.
inline constexpr Array<u32, 8> cached_stage_textures{0x35A5F0};

inline constexpr Array<StageTexelScale, 4> stage_texel_scales{0x35A9A0};

}  // namespace title
