// Lets 75 flat arcs turn around a place.
#pragma once

#include "guest/guest.h"
#include "title/effects/turning_arcs.h"
#include "title/records.h"

namespace title {

struct ArcWhirl : MaterialEffect {
    s32 arc_count;         // 75
    Ptr<TurningArc> arcs;  // owned
    u8 unknown_388[12];
};
static_assert(sizeof(ArcWhirl) == 400);

void arc_whirl_draw(Ptr<ArcWhirl> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> arc_whirl_node_type{0x354928};

inline constexpr Text arc_texture_name{0x20C518,
                                       "arc.tga"};  // of ribbons, green rings, light strands and the arc whirl

}  // namespace title
