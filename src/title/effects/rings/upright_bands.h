// Two upright bands whose textures run against each other.
#pragma once

#include "guest/guest.h"
#include "title/effects/rings/sprouting_rings.h"
#include "title/records.h"

namespace title {

void upright_bands_draw(Ptr<UprightRings> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> upright_bands_node_type{0x354910};

}  // namespace title
