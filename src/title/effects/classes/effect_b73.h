// Runs a spinning ribbon that pops up with a wobble and carries a second effect.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Command 1 starts the ribbon and borrows a second effect for it, 2 starts it again, 4 ends both.
inline constexpr Original<void(Ptr<EffectB73> effect, u32 command, f32 value)> effect_b73_command{0x0012D030};

/// Runs progress, wobble and spin and gives the second effect back at the end.
inline constexpr Original<void(Ptr<EffectB73> effect)> effect_b73_update{0x0012D1A0};

/// Builds an idle B73 effect with its two materials and returns it.
inline constexpr Original<Ptr<EffectB73>(Ptr<char> name, u32 node_type, u32 size)> effect_b73_construct{0x0012D2C0};

/// Creates a B73 effect, a spinning ribbon that climbs round a place.
inline constexpr Original<Ptr<EffectB73>(Ptr<char> name)> effect_b73_create{0x0012D350};

/// Destroy callback: releases both materials and takes the effect out of the effect list.
inline constexpr Original<void(Ptr<EffectB73> effect)> effect_b73_destroy{0x0012D370};

/// Registers effect class B73 on first use, fills the sine and cosine table of its ribbon and counts the use.
inline constexpr Original<void()> effect_b73_register{0x0012E110};

/// Drops a use of effect class B73 and frees its node type with the last one.
inline constexpr Original<void()> effect_b73_unregister{0x0012E1A0};

}  // namespace title
