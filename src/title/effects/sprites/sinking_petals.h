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
    f32 pace;  // of sinking, or of moving outwards
};
static_assert(sizeof(PetalPair) == 36);

/// Sinking or widening petals.
struct PetalSwarm : AnchoredEffect {
    Ptr<PetalPair> pairs;  // owned
    u8 unknown_404[12];
};
static_assert(sizeof(PetalSwarm) == 416);

void sinking_petals_draw(Ptr<PetalSwarm> effect, const Mat4& matrix, bool draw_now);

// What the swarms of both classes have in common.

Ptr<PetalSwarm> petals_create(Ptr<char> name, Ptr<u32> node_type);

/// Begins a run around the place where the effect is drawn next.
void petals_start(PetalSwarm& effect, f32 rate);

f32 petal_random_angle();
Vec3 petal_random_turns();

/// Turns all pairs on by a frame and draws them.
void petals_draw(PetalSwarm& effect, f64 alpha);

inline constexpr Ptr<u32> sinking_petals_node_type{0x3544A4};

}  // namespace title
