// Marks a square of the board with a rising wall of scrolling light in one of three looks.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_material.h"
#include "title/records.h"

namespace title {

/// Effect of class B16. Marks a square of the board with a rising wall of scrolling light in one of three looks.
struct EffectB16 : PhasedEffect {
    /// 0 to 2: which material; the square under the cursor or selection, a free one, an own piece.
    u32 look;
    EffectMaterial materials[3];  // by look
    f32 scroll;                   // of the texture, 0 to 1
    f32 half_width;               // of the square
    u8 unknown_584[8];
};
static_assert(sizeof(EffectB16) == 592);

inline constexpr Ptr<u32> effect_b16_node_type{0x35374C};
inline constexpr Ptr<u32> effect_b16_users{0x353750};

inline constexpr Ptr<char> third_wall_texture_name{0x20C280};   // look 2
inline constexpr Ptr<char> second_wall_texture_name{0x20C2A4};  // look 1; look 0 has rising_band_texture_name

/// Command 1 lets the wall rise, command 4 lets it sink, from its present height at the given rate.
inline constexpr Original<void(Ptr<EffectB16> effect, EffectCommand command, f32 value)> effect_b16_command{0x00107A60};

/// Moves the wall's height up or down between nothing and full.
inline constexpr Original<void(Ptr<EffectB16> effect)> effect_b16_update{0x00107AB0};

/// Builds a B16 effect with its three materials, its wall sunk, and returns it.
inline constexpr Original<Ptr<EffectB16>(Ptr<char> name, u32 node_type, u32 size)> effect_b16_construct{0x00107B30};

/// Creates a B16 effect, a square wall of scrolling light that marks a square of the board.
inline constexpr Original<Ptr<EffectB16>(Ptr<char> name)> effect_b16_create{0x00107C20};

/// Destroy callback: releases the three materials.
inline constexpr Original<void(Ptr<EffectB16> effect)> effect_b16_destroy{0x00107C40};

/// Draw callback: queues the effect twice over and draws the wall when the deferred queue calls it.
inline constexpr Original<void(Ptr<EffectB16> effect, const Mat4& matrix, bool draw_now)> effect_b16_draw{0x00107C80};

/// Gives the wall its first material.
inline constexpr Original<void(Ptr<EffectB16> effect)> effect_b16_set_mode_0{0x001088D0};

/// Gives the wall its second material.
inline constexpr Original<void(Ptr<EffectB16> effect)> effect_b16_set_mode_1{0x001088E0};

/// Gives the wall its third material.
inline constexpr Original<void(Ptr<EffectB16> effect)> effect_b16_set_mode_2{0x001088F0};

}  // namespace title
