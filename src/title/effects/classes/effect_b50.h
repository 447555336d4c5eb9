// Keeps the turning strands of light that all effects of this class share.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Builds an idle B50 effect and returns it; the first one also makes the 25 random strands that all of them share.
inline constexpr Original<Ptr<EffectB50>(Ptr<char> name, u32 node_type, u32 size)> effect_b50_construct{0x0011DCE0};

/// Creates a B50 effect, turning strands of light round a place.
inline constexpr Original<Ptr<EffectB50>(Ptr<char> name)> effect_b50_create{0x0011DF30};

/// Destroy callback: releases the material, and frees the shared strands with the last effect of the class.
inline constexpr Original<void(Ptr<EffectB50> effect)> effect_b50_destroy{0x0011DF50};

/// Registers effect class B50 on first use, sets its number of live effects to 0 and counts the use.
inline constexpr Original<void()> effect_b50_register{0x0011E370};

/// Drops a use of effect class B50 and frees its node type with the last one.
inline constexpr Original<void()> effect_b50_unregister{0x0011E3D0};

}  // namespace title
