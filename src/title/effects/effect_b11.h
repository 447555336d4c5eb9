// Shows a bright trough with rays that flicker along its rim.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Builds an idle B11 effect with its ten random ray phases and returns it.
inline constexpr Original<Ptr<EffectB11>(Ptr<char> name, u32 node_type, u32 size)> effect_b11_construct{0x00103B10};

/// Creates a B11 effect, a bright trough with flickering rays along its rim.
inline constexpr Original<Ptr<EffectB11>(Ptr<char> name)> effect_b11_create{0x00103BB0};

/// Draw callback: queues the effect, or when called back moves the ray phases and draws rays and trough.
inline constexpr Original<void(Ptr<EffectB11> effect, const Mat4& matrix, bool draw_now)> effect_b11_draw{0x00103BD0};

/// Registers effect class B11 on first use, builds the shared tables of its eighty rays and counts the use.
inline constexpr Original<void()> effect_b11_register{0x001045B0};

/// Drops a use of effect class B11 and frees its node type with the last one.
inline constexpr Original<void()> effect_b11_unregister{0x00104870};

}  // namespace title
