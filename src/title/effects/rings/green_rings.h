// Shows spinning green rings that stay where they were started, widen and fade.
#pragma once

#include "guest/guest.h"
#include "title/effects/turning_arcs.h"
#include "title/records.h"

namespace title {

struct GreenRings : AnchoredArcsEffect {};
static_assert(sizeof(GreenRings) == 416);

void green_rings_draw(Ptr<GreenRings> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> green_rings_node_type{0x353968};

}  // namespace title
