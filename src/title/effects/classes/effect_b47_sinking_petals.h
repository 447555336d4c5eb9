// Lets pairs of petals circle a place, sink and fade, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

/// Pair of petals that face each other across the middle of their circle.
struct PetalPair {
    f32 angle;       // on the circle; radians
    f32 radius;      // of the circle
    f32 turn_speed;  // radians in a second, of all its angles
    Vec3 turns;      // of the petals about x, y and z; radians
    f32 height;      // above the centre
    f32 size;
    f32 pace;  // of sinking in class B47, of moving outwards in class B48
};
static_assert(sizeof(PetalPair) == 36);

/// Effect of the classes B47 and B48, whose petals move differently.
struct EffectB47 : AnchoredEffect {
    Ptr<PetalPair> pairs;  // owned
    u8 unknown_404[12];
};
static_assert(sizeof(EffectB47) == 416);

inline constexpr Ptr<u32> effect_b47_node_type{0x3544A4};
inline constexpr Ptr<u32> effect_b47_users{0x3544A8};

inline constexpr Ptr<char> petal_texture_name{0x20C608};  // of the classes B47 and B48

void effect_b47_draw(Ptr<EffectB47> effect, const Mat4& matrix, bool draw_now);

// What the swarms of both classes have in common.

Ptr<EffectB47> petals_create(Ptr<char> name, Ptr<u32> node_type);

/// Begins a run around the place where the effect is drawn next.
void petals_start(EffectB47& effect, f32 rate);

f32 petal_random_angle();
Vec3 petal_random_turns();

/// Turns all pairs on by a frame and draws them.
void petals_draw(EffectB47& effect, f64 alpha);

}  // namespace title
