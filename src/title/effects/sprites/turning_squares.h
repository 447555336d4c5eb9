// Shows ten turning squares that always face the camera and grow or shrink away.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct TurningSquares : MaterialEffect {
    s32 square_count;            // 10
    Ptr<TurningSquare> squares;  // owned
    u8 unknown_388[12];
};
static_assert(sizeof(TurningSquares) == 400);

/// Turning square.
struct TurningSquare {
    f32 angle;       // radians
    f32 turn_speed;  // radians in a second; either way
    f32 size;        // half the edge of the full-grown square
};
static_assert(sizeof(TurningSquare) == 12);

void turning_squares_draw(Ptr<TurningSquares> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> turning_squares_node_type{0x353910};

}  // namespace title
