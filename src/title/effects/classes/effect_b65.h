// Runs beams of light in the colour of the level, with a light and up to two further effects.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Command 1 starts the effect, its light and up to two named effects of the level, command 2 stops them; the rate of
/// command 1 is scaled.
inline constexpr Original<void(Ptr<EffectB65> effect, u32 command, f32 value)> effect_b65_command{0x00127330};

/// Runs the fade, keeps the light at the effect, and makes a stopped effect idle and detaches its light once no sprite
/// is left.
inline constexpr Original<void(Ptr<EffectB65> effect)> effect_b65_update{0x00127510};

/// Builds an idle B65 effect with its twenty bands in the colours of the level, its sprites and a light, and returns
/// it.
inline constexpr Original<Ptr<EffectB65>(Ptr<char> name, u32 node_type, u32 size)> effect_b65_construct{0x00127660};

/// Creates a B65 effect, beams of light in the colour of the level, with rising sprites and a light.
inline constexpr Original<Ptr<EffectB65>(Ptr<char> name)> effect_b65_create{0x00127D80};

/// Destroy callback: destroys the light and frees the bands, the sprites and both materials.
inline constexpr Original<void(Ptr<EffectB65> effect)> effect_b65_destroy{0x00127DA0};

/// Registers effect class B65 on first use and counts the use.
inline constexpr Original<void()> effect_b65_register{0x00128BA0};

/// Drops a use of effect class B65 and frees its node type with the last one.
inline constexpr Original<void()> effect_b65_unregister{0x00128BF0};

}  // namespace title
