// Lets small particles rise, grow and darken around a place.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Builds an idle effect with 200 free particles and returns it.
inline constexpr Original<Ptr<EffectB81>(Ptr<char> name, u32 node_type, u32 size)> effect_b81_construct{0x00134710};

/// Create routine of the effect name table: builds and returns a B81 effect.
inline constexpr Original<Ptr<EffectB81>(Ptr<char> name)> effect_b81_create{0x001347E0};

/// Draw callback: queues the effect, or when called back sends out new particles, moves the live ones and draws them.
inline constexpr Original<void(Ptr<EffectB81> effect, const Mat4& matrix, bool draw_now)> effect_b81_draw{0x00134800};

/// Registers the node type on first use and counts the use.
inline constexpr Original<void()> effect_b81_register{0x00134C10};

/// Drops a use; the last one frees the node type.
inline constexpr Original<void()> effect_b81_unregister{0x00134C60};

}  // namespace title
