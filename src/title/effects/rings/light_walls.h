// Lets two round walls of light rise and then fade.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct LightWalls : MaterialEffect {
    f32 scroll;  // of the texture, 0 to 1
};
static_assert(sizeof(LightWalls) == 384);

void light_walls_draw(Ptr<LightWalls> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> light_walls_node_type{0x354528};

/// Also the least outward speed of sprites that fall back, and the radius of the green ring light's rings.
inline constexpr Number second_light_wall_radius{0x207C34, 80};

}  // namespace title
