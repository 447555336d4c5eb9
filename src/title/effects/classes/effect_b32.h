// Lets a swarm of a hundred small pieces circle a place and drift apart.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives the hundred pieces new random orbits, turns, heights and sizes.
inline constexpr Original<void(Ptr<EffectB32> effect)> effect_b32_scatter_pieces{0x00112B30};

/// Adds the 18 vertices of one pale green three-panel strip to the open batch.
inline constexpr Original<void(f32 size, f32 alpha)> effect_b32_emit_strip{0x00112C10};

/// Command 1 starts the swarm with new random pieces, command 2 lets it widen and fade; both at the given rate.
inline constexpr Original<void(Ptr<EffectB32> effect, u32 command, f32 value)> effect_b32_command{0x00113350};

/// Runs the progress of the start or the stop and makes a stopped effect idle at its end.
inline constexpr Original<void(Ptr<EffectB32> effect)> effect_b32_update{0x001133C0};

/// Builds an idle B32 effect with its hundred pieces and returns it.
inline constexpr Original<Ptr<EffectB32>(Ptr<char> name, u32 node_type, u32 size)> effect_b32_construct{0x00113450};

/// Creates a B32 effect, a swarm of small pieces that circle a place.
inline constexpr Original<Ptr<EffectB32>(Ptr<char> name)> effect_b32_create{0x001134E0};

/// Draw callback: queues the effect, or when called back moves the pieces and draws each of them twice.
inline constexpr Original<void(Ptr<EffectB32> effect, const Mat4& matrix, bool draw_now)> effect_b32_draw{0x00113500};

/// Registers effect class B32 on first use and counts the use.
inline constexpr Original<void()> effect_b32_register{0x00113850};

/// Drops a use of effect class B32 and frees its node type with the last one.
inline constexpr Original<void()> effect_b32_unregister{0x001138A0};

}  // namespace title
