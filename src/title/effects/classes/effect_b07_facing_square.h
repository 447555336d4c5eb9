// Shows one textured square that always faces the camera.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/records.h"

namespace title {

/// Effect of class B07. Shows one textured square that always faces the camera.
struct EffectB07 : CommandedEffect {
    s32 state;                   // 0: hidden, 1: shown
    Ptr<TextureRecord> texture;  // null: nothing is drawn
    f32 half_size;
    u8 unknown_284[4];
};
static_assert(sizeof(EffectB07) == 288);

inline constexpr Ptr<u32> effect_b07_node_type{0x3526B8};
inline constexpr Ptr<u32> effect_b07_users{0x3526BC};

/// Reserves the next vertex of the open batch and writes its position; the caller adds colour and texture place. The
/// focus marker uses it too.
inline constexpr Original<void(f32 x, f32 y, f32 z)> effect_b07_emit_vertex{0x00101D80};

/// Command 1 shows the square, command 4 hides it.
inline constexpr Original<void(Ptr<EffectB07> effect, EffectCommand command, f32 value)> effect_b07_command{0x00101DC0};

/// Creates a hidden B07 effect, a camera-facing textured square, and returns it.
inline constexpr Original<Ptr<EffectB07>(Ptr<char> name)> effect_b07_create{0x00101DF0};

/// Draw callback: queues the effect, or when called back draws the square if it is shown and has a texture.
inline constexpr Original<void(Ptr<EffectB07> effect, const Mat4& matrix, bool draw_now)> effect_b07_draw{0x00101E40};

/// Sets half the edge length of the square.
inline constexpr Original<void(Ptr<EffectB07> effect, f32 half_size)> effect_b07_set_half_size{0x00102160};

}  // namespace title
