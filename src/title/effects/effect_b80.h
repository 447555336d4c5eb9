// Effect class B80: two upright bands whose textures run against each other.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Create routine of the effect name table: builds and returns a B80 effect.
inline constexpr Original<Ptr<EffectB80>(Ptr<char> name)> effect_b80_create{0x00133E60};

/// Draw callback: queues the effect, or when called back draws two upright bands whose textures run against each other.
inline constexpr Original<void(Ptr<EffectB80> effect, const Mat4& matrix, bool draw_now)> effect_b80_draw{0x00133E80};

/// Registers the node type on first use and counts the use.
inline constexpr Original<void()> effect_b80_register{0x001346A0};

/// Drops a use; the last one frees the node type.
inline constexpr Original<void()> effect_b80_unregister{0x001346F0};

}  // namespace title
