// Fills a box around the place where it is drawn with 2,500 falling and drifting sprites.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Creates an effect with 2,500 sprites spread at random in a box, takes a reference to the shared A10 effect and
/// returns it.
inline constexpr Original<Ptr<EffectA09>(Ptr<char> name)> effect_a09_create{0x000F9320};

/// Destroy callback: gives back the shared A10 effect, the sprites, the vertex record and the texture.
inline constexpr Original<void(Ptr<EffectA09> effect)> effect_a09_destroy{0x000F95C0};

/// Draw callback: queues the effect, or when called back lets the sprites fall and drift through the box and draws
/// them.
inline constexpr Original<void(Ptr<EffectA09> effect, const Mat4& matrix, bool draw_now)> effect_a09_draw{0x000F9600};

/// Registers the node type on first use and counts the use.
inline constexpr Original<void()> effect_a09_register{0x000F99D0};

/// Drops a use; the last one frees the node type.
inline constexpr Original<void()> effect_a09_unregister{0x000F9A20};

}  // namespace title
