// Lets sprites fly from a glow in all directions until the effect is stopped.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Shared command handler: 1 starts an effect and clears its sprites, 4 stops it; B45, B54 and B81 use it too.
inline constexpr Original<void(Ptr<EffectObject> effect, u32 command, f32 value)> effect_b68_command{0x0012A4F0};

/// Builds an idle B68 effect with its 250 sprites and returns it.
inline constexpr Original<Ptr<EffectB68>(Ptr<char> name, u32 node_type, u32 size)> effect_b68_construct{0x0012A580};

/// Creates a B68 effect, a glow from which sprites fly in all directions.
inline constexpr Original<Ptr<EffectB68>(Ptr<char> name)> effect_b68_create{0x0012A670};

/// Destroy callback: frees the sprites, their motion records and both materials; B45 uses it too.
inline constexpr Original<void(Ptr<EffectObject> effect)> effect_b68_destroy{0x0012A690};

/// Draw callback: queues the effect, or when called back makes, moves and draws the sprites and the glow.
inline constexpr Original<void(Ptr<EffectB68> effect, const Mat4& matrix, bool draw_now)> effect_b68_draw{0x0012A6D0};

/// Registers effect class B68 on first use and counts the use.
inline constexpr Original<void()> effect_b68_register{0x0012ABC0};

/// Drops a use of effect class B68 and frees its node type with the last one.
inline constexpr Original<void()> effect_b68_unregister{0x0012AC10};

}  // namespace title
