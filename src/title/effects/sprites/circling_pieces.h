// Scatters six tumbling pieces that circle a place, sink and fade.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct CirclingPieces : AnchoredEffect {
    Ptr<CirclingPiece> pieces;  // owned
    s32 burst_is_requested;     // the next draw asks for the burst of particles
    u8 unknown_408[8];
};
static_assert(sizeof(CirclingPieces) == 416);

/// Tumbling piece.
struct CirclingPiece {
    f32 angle;       // on its circle; radians
    f32 radius;      // of its circle
    f32 turn_speed;  // radians in a second, of all its angles; either way
    Vec3 turns;      // of the piece about x, y and z; radians
    f32 height;      // above the anchor; falls from 0
    f32 size;
    f32 fall_speed;  // in units of 100 in a second
};
static_assert(sizeof(CirclingPiece) == 36);

void circling_pieces_draw(Ptr<CirclingPieces> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> circling_pieces_node_type{0x3538F8};

}  // namespace title
