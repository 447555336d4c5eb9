// Draws a fading trail behind whatever the effect hangs on.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct FadingTrail : MaterialEffect {
    Ptr<Vec3> points;  // where the effect was in each 60th of a second since the start, up to 50; owned
    s32 point_count;
    f32 length;  // points that it should have by now
    u8 unknown_392[8];
};
static_assert(sizeof(FadingTrail) == 400);

void fading_trail_draw(Ptr<FadingTrail> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> fading_trail_node_type{0x3538E8};

}  // namespace title
