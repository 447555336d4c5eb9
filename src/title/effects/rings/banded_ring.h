// Shows a flat ring with a low standing band of moving texture that stays where it was started.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct BandedRing : MaterialEffect {
    s32 wants_anchor;  // the next draw takes its place as the anchor
    Vec3 anchor;       // in the world
    f32 scroll;        // of the standing band's texture, 0 to 1
    u8 unknown_400[256];
};
static_assert(sizeof(BandedRing) == 656);

void banded_ring_draw(Ptr<BandedRing> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> banded_ring_node_type{0x354570};

}  // namespace title
