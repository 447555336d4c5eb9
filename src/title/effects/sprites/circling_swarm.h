// Lets a swarm of a hundred small pieces circle a place and drift apart.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct CirclingSwarm : AnchoredEffect {
    Ptr<SwarmPiece> pieces;  // each is drawn at both ends of its orbit; owned
    u8 unknown_404[12];
};
static_assert(sizeof(CirclingSwarm) == 416);

/// Tumbling piece.
struct SwarmPiece {
    f32 angle;   // on its orbit; radians
    f32 radius;  // of its orbit
    Vec3 turns;  // of the piece about x, y and z; radians
    f32 height;  // above the anchor
    f32 size;
    f32 turn_speed;  // radians in a second, of all its angles; either way
};
static_assert(sizeof(SwarmPiece) == 32);

void circling_swarm_draw(Ptr<CirclingSwarm> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> circling_swarm_node_type{0x353938};

}  // namespace title
