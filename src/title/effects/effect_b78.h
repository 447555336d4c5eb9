// Runs the effect that ties a wavering band to a target, with its two lights.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Command handler: 1 starts the effect and attaches its two lights, 4 lets it fade out, both at the given rate.
inline constexpr Original<void(Ptr<EffectB78> effect, u32 command, f32 value)> effect_b78_command{0x00130EC0};

/// Update callback: shows the lights while the effect shows, moves the fade on and ends the effect.
inline constexpr Original<void(Ptr<EffectB78> effect)> effect_b78_update{0x00130F80};

/// Builds an idle effect without a target, with two materials and two lights, and returns it.
inline constexpr Original<Ptr<EffectB78>(Ptr<char> name, u32 node_type, u32 size)> effect_b78_construct{0x00131090};

/// Create routine of the effect name table: builds and returns a B78 effect.
inline constexpr Original<Ptr<EffectB78>(Ptr<char> name)> effect_b78_create{0x001312B0};

/// Destroy callback: frees the materials and the lights.
inline constexpr Original<void(Ptr<EffectB78> effect)> effect_b78_destroy{0x001312D0};

/// Registers the node type on first use and counts the use.
inline constexpr Original<void()> effect_b78_register{0x00133A50};

/// Drops a use; the last one frees the node type.
inline constexpr Original<void()> effect_b78_unregister{0x00133AA0};

}  // namespace title
