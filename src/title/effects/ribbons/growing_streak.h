// Draws a streak that grows along a curved path and then fades out.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct GrowingStreak : MaterialEffect {
    u8 unknown_380[4];
};
static_assert(sizeof(GrowingStreak) == 384);

void growing_streak_draw(Ptr<GrowingStreak> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> growing_streak_node_type{0x3538D8};

inline constexpr Ptr<char> ribbon_texture_name{
    0x20C2FC};  // of the growing streak, the spinning bands and the fading trail

}  // namespace title
