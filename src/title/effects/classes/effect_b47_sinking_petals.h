// Lets pairs of petals circle a place, sink and fade, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Effect of class B47. Lets pairs of petals circle a place, sink and fade, once for each start.
struct EffectB47 : AnchoredEffect {
    Ptr<EffectB47Petals> pairs;  // owned
    u8 unknown_404[12];
};
static_assert(sizeof(EffectB47) == 416);

/// Pair of sinking petals of class B47.
struct EffectB47Petals {
    f32 angle;       // on the circle; radians
    f32 radius;      // of the circle
    f32 turn_speed;  // radians in a second, of all its angles
    Vec3 turns;      // of the petals about x, y and z; radians
    f32 height;      // above the centre
    f32 size;
    f32 fall_factor;  // of the speed at which the pair sinks
};
static_assert(sizeof(EffectB47Petals) == 36);

inline constexpr Ptr<u32> effect_b47_node_type{0x3544A4};
inline constexpr Ptr<u32> effect_b47_users{0x3544A8};

inline constexpr Ptr<char> petal_texture_name{0x20C608};  // of the classes B47 and B48

/// Gives all pairs of petals new random orbits, turns, sizes and fall speeds.
inline constexpr Original<void(Ptr<EffectB47> effect)> effect_b47_scatter_petals{0x0011C500};

/// Adds the 18 vertices of one folded petal to the open batch; B48 uses it too.
inline constexpr Original<void(f32 size, f32 alpha)> effect_b47_emit_petal{0x0011C5E0};

/// Command 1 starts a new swarm at a scaled rate; other commands do nothing.
inline constexpr Original<void(Ptr<EffectB47> effect, EffectCommand command, f32 value)> effect_b47_command{0x0011CD20};

/// Builds an idle B47 effect with its 25 pairs of petals and returns it.
inline constexpr Original<Ptr<EffectB47>(Ptr<char> name, u32 node_type, u32 size)> effect_b47_construct{0x0011CD70};

/// Creates a B47 effect, a one-time swarm of petals that circle a place, sink and fade.
inline constexpr Original<Ptr<EffectB47>(Ptr<char> name)> effect_b47_create{0x0011CE00};

/// Draw callback: queues the effect, or when called back takes the place of a new run, moves the petals and draws them.
inline constexpr Original<void(Ptr<EffectB47> effect, const Mat4& matrix, bool draw_now)> effect_b47_draw{0x0011CE20};

}  // namespace title
