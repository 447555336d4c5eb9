// Scatters six tumbling pieces that circle a place, sink and fade.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives the six pieces new random orbits, turns, sizes and fall speeds.
inline constexpr Original<void(Ptr<EffectB24> effect)> effect_b24_scatter_pieces{0x0010D970};

/// Adds the 18 vertices of one white three-panel strip to the open batch.
inline constexpr Original<void(f32 size, f32 alpha)> effect_b24_emit_strip{0x0010DA50};

/// Command 1 starts a new burst of pieces at the given rate; other commands do nothing.
inline constexpr Original<void(Ptr<EffectB24> effect, u32 command, f32 value)> effect_b24_command{0x0010E190};

/// Builds an idle B24 effect with its six pieces and returns it.
inline constexpr Original<Ptr<EffectB24>(Ptr<char> name, u32 node_type, u32 size)> effect_b24_construct{0x0010E1F0};

/// Creates a B24 effect, a burst of six tumbling pieces that circle, sink and fade.
inline constexpr Original<Ptr<EffectB24>(Ptr<char> name)> effect_b24_create{0x0010E290};

/// Draw callback: queues the effect, or when called back moves and draws the pieces; the first draw of a run also
/// requests a particle burst.
inline constexpr Original<void(Ptr<EffectB24> effect, const Mat4& matrix, bool draw_now)> effect_b24_draw{0x0010E2B0};

/// Registers effect class B24 on first use and counts the use.
inline constexpr Original<void()> effect_b24_register{0x0010E580};

/// Drops a use of effect class B24 and frees its node type with the last one.
inline constexpr Original<void()> effect_b24_unregister{0x0010E5D0};

}  // namespace title
