// Lets pairs of petals circle a place ever wider and fade, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives all pairs of petals new random orbits, turns, sizes and speeds.
inline constexpr Original<void(Ptr<EffectB48> effect)> effect_b48_scatter_petals{0x0011D1A0};

/// Command 1 starts a new swarm at a scaled rate; other commands do nothing.
inline constexpr Original<void(Ptr<EffectB48> effect, u32 command, f32 value)> effect_b48_command{0x0011D290};

/// Lets the progress of a running effect rise and makes the effect idle when it passes 1.0; B13, B17 and further
/// classes use it too.
inline constexpr Original<void(Ptr<EffectObject> effect)> effect_b48_update{0x0011D2E0};

/// Builds an idle B48 effect with its 25 pairs of petals and returns it.
inline constexpr Original<Ptr<EffectB48>(Ptr<char> name, u32 node_type, u32 size)> effect_b48_construct{0x0011D340};

/// Creates a B48 effect, a one-time swarm of petals whose circles widen while they fade.
inline constexpr Original<Ptr<EffectB48>(Ptr<char> name)> effect_b48_create{0x0011D3D0};

/// Draw callback: queues the effect, or when called back takes the place of a new run, moves the petals and draws them.
inline constexpr Original<void(Ptr<EffectB48> effect, const Mat4& matrix, bool draw_now)> effect_b48_draw{0x0011D3F0};

/// Registers effect class B48 on first use and counts the use.
inline constexpr Original<void()> effect_b48_register{0x0011D6E0};

/// Drops a use of effect class B48 and frees its node type with the last one.
inline constexpr Original<void()> effect_b48_unregister{0x0011D730};

}  // namespace title
