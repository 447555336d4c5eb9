// Shows a burst of narrow blue rays.
#pragma once

#include "guest/guest.h"
#include "title/effects/rays/violet_ray_burst.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> blue_ray_burst_node_type{0x35598C};
inline constexpr Ptr<u32> blue_ray_burst_users{0x355990};

void blue_ray_burst_draw(Ptr<RayBurst> effect, const Mat4& matrix, bool draw_now);

}  // namespace title
