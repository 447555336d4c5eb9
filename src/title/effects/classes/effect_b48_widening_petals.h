// Lets pairs of petals circle a place ever wider and fade, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B48. Lets pairs of petals circle a place ever wider and fade, once for each start.
struct EffectB48 : AnchoredEffect {
    Ptr<EffectB48Petals> pairs;  // owned
    u8 unknown_404[12];
};
static_assert(sizeof(EffectB48) == 416);

/// Pair of petals of class B48.
struct EffectB48Petals {
    f32 angle;       // on the circle; radians
    f32 radius;      // of the circle
    f32 turn_speed;  // radians in a second, of all its angles
    Vec3 turns;      // of the petals about x, y and z; radians
    f32 height;      // above the centre
    f32 size;
    f32 growth;  // of the radius in a second
};
static_assert(sizeof(EffectB48Petals) == 36);

inline constexpr Ptr<u32> effect_b48_node_type{0x3544AC};
inline constexpr Ptr<u32> effect_b48_users{0x3544B0};

/// Gives all pairs of petals new random orbits, turns, sizes and speeds.
inline constexpr Original<void(Ptr<EffectB48> effect)> effect_b48_scatter_petals{0x0011D1A0};

/// Command 1 starts a new swarm at a scaled rate; other commands do nothing.
inline constexpr Original<void(Ptr<EffectB48> effect, EffectCommand command, f32 value)> effect_b48_command{0x0011D290};

/// Builds an idle B48 effect with its 25 pairs of petals and returns it.
inline constexpr Original<Ptr<EffectB48>(Ptr<char> name, u32 node_type, u32 size)> effect_b48_construct{0x0011D340};

/// Creates a B48 effect, a one-time swarm of petals whose circles widen while they fade.
inline constexpr Original<Ptr<EffectB48>(Ptr<char> name)> effect_b48_create{0x0011D3D0};

/// Draw callback: queues the effect, or when called back takes the place of a new run, moves the petals and draws them.
inline constexpr Original<void(Ptr<EffectB48> effect, const Mat4& matrix, bool draw_now)> effect_b48_draw{0x0011D3F0};

}  // namespace title
