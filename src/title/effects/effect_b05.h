// Shows a yellow-white ring from which sparks fall.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Commands 1, 2 and 4 start, hold and stop the ring at the given rate; other commands do nothing.
inline constexpr Original<void(Ptr<EffectB05> effect, u32 command, f32 value)> effect_b05_command{0x001000B0};

/// Runs the phase and makes a stopped effect idle once its last sprite is gone.
inline constexpr Original<void(Ptr<EffectB05> effect)> effect_b05_update{0x00100110};

/// Builds an idle B05 effect with its sprites and returns it.
inline constexpr Original<Ptr<EffectB05>(Ptr<char> name, u32 node_type, u32 size)> effect_b05_construct{0x001001D0};

/// Creates a B05 effect, a yellow-white ring with falling sparks.
inline constexpr Original<Ptr<EffectB05>(Ptr<char> name)> effect_b05_create{0x00100280};

/// Destroy callback: frees the sprites, their motion records and both materials.
inline constexpr Original<void(Ptr<EffectB05> effect)> effect_b05_destroy{0x001002A0};

/// Adds one segment of the ring to the open batch as twelve vertices; the corners are overwritten with the midpoints it
/// uses.
inline constexpr Original<void(Vec3& corner_0, Vec3& corner_1, Vec3& corner_2, Vec3& corner_3, u32 colour, f32 u_start,
                               f32 u_end)>
    effect_b05_emit_ring_strip{0x001002E0};

/// Adds one of the ring's two closing strips to the open batch in the same way.
inline constexpr Original<void(Vec3& corner_0, Vec3& corner_1, Vec3& corner_2, Vec3& corner_3, u32 colour, f32 u_start,
                               f32 u_end)>
    effect_b05_emit_closing_strip{0x001007D0};

/// Draw callback: queues the effect, or when called back moves the sprites and draws ring and sprites.
inline constexpr Original<void(Ptr<EffectB05> effect, const Mat4& matrix, bool draw_now)> effect_b05_draw{0x00100CC0};

/// Registers effect class B05 on first use and counts the use.
inline constexpr Original<void()> effect_b05_register{0x001016C0};

/// Drops a use of effect class B05 and frees its node type with the last one.
inline constexpr Original<void()> effect_b05_unregister{0x00101710};

}  // namespace title
