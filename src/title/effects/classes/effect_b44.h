// Lets yellowish sprites fall through a standing column.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Builds an idle B44 effect with its fifty sprites in two crossed planes and returns it.
inline constexpr Original<Ptr<EffectB44>(Ptr<char> name, u32 node_type, u32 size)> effect_b44_construct{0x0011ADC0};

/// Creates a B44 effect, a column of falling yellowish sprites.
inline constexpr Original<Ptr<EffectB44>(Ptr<char> name)> effect_b44_create{0x0011AF60};

/// Draw callback: queues the effect, or when called back lets the sprites fall and draws them.
inline constexpr Original<void(Ptr<EffectB44> effect, const Mat4& matrix, bool draw_now)> effect_b44_draw{0x0011AF80};

/// Registers effect class B44 on first use and counts the use.
inline constexpr Original<void()> effect_b44_register{0x0011B0F0};

/// Drops a use of effect class B44 and frees its node type with the last one.
inline constexpr Original<void()> effect_b44_unregister{0x0011B140};

}  // namespace title
