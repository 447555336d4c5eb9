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

inline constexpr Ptr<u32> circling_pieces_node_type{0x3538F8};
inline constexpr Ptr<u32> circling_pieces_users{0x3538FC};

/// Texture coordinate where the floor of the strip ends.
inline constexpr Ptr<const f32> strip_floor_end_texture{0x20C32C};

/// Texture coordinate where the floor of the strip begins.
inline constexpr Ptr<const f32> strip_floor_begin_texture{0x20C330};

/// Where the floor of the strip begins, in its length from -0.5 to 0.5.
inline constexpr Ptr<const f32> strip_floor_begin{0x20C334};

inline constexpr Ptr<char> tumbling_piece_texture_name{0x20C338};

void circling_pieces_draw(Ptr<CirclingPieces> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
