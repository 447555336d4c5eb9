// Shows a burst of narrow blue rays.
#pragma once

#include "guest/guest.h"
#include "title/effects/rays/violet_ray_burst.h"
#include "title/records.h"

namespace title {

void blue_ray_burst_draw(Ptr<RayBurst> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> blue_ray_burst_node_type{0x35598C};

}  // namespace title
