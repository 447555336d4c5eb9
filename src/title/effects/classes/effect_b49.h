// Shows a puff of thirty grey sprites, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Command 1 starts a new puff at a scaled rate; other commands do nothing.
inline constexpr Original<void(Ptr<EffectB49> effect, u32 command, f32 value)> effect_b49_command{0x0011D750};

/// Builds an idle B49 effect with its thirty sprites and returns it.
inline constexpr Original<Ptr<EffectB49>(Ptr<char> name, u32 node_type, u32 size)> effect_b49_construct{0x0011D940};

/// Creates a B49 effect, a one-time puff of thirty grey sprites.
inline constexpr Original<Ptr<EffectB49>(Ptr<char> name)> effect_b49_create{0x0011DA50};

/// Draw callback: queues the effect, or when called back moves, grows and fades the sprites and draws them.
inline constexpr Original<void(Ptr<EffectB49> effect, const Mat4& matrix, bool draw_now)> effect_b49_draw{0x0011DA70};

/// Registers effect class B49 on first use and counts the use.
inline constexpr Original<void()> effect_b49_register{0x0011DC70};

/// Drops a use of effect class B49 and frees its node type with the last one.
inline constexpr Original<void()> effect_b49_unregister{0x0011DCC0};

}  // namespace title
