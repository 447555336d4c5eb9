// Lets ten sprites swell up and vanish inside a small ball.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Command 1 scatters the ten sprites anew and starts them at the given rate, command 4 lets the run end.
inline constexpr Original<void(Ptr<EffectB09> effect, u32 command, f32 value)> effect_b09_command{0x00102BE0};

/// Advances the sprites' clocks and makes a stopped effect idle when its time is up.
inline constexpr Original<void(Ptr<EffectB09> effect)> effect_b09_update{0x00102D60};

/// Builds an idle B09 effect with its ten sprites and returns it.
inline constexpr Original<Ptr<EffectB09>(Ptr<char> name, u32 node_type, u32 size)> effect_b09_construct{0x00102E30};

/// Creates a B09 effect, ten sprites in a ball that swell and shrink once.
inline constexpr Original<Ptr<EffectB09>(Ptr<char> name)> effect_b09_create{0x00102EC0};

/// Draw callback: queues the effect, or when called back sizes the sprites by their clocks and draws them.
inline constexpr Original<void(Ptr<EffectB09> effect, const Mat4& matrix, bool draw_now)> effect_b09_draw{0x00102EE0};

/// Registers effect class B09 on first use and counts the use.
inline constexpr Original<void()> effect_b09_register{0x00103000};

/// Drops a use of effect class B09 and frees its node type with the last one.
inline constexpr Original<void()> effect_b09_unregister{0x00103050};

}  // namespace title
