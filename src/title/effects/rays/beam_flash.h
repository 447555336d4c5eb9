// Flashes a straight beam between two points that fades at once.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_class.h"
#include "title/records.h"

namespace title {

struct BeamFlash : MaterialEffect {
    Vec3 begin;  // of the beam in the world; who uses the effect sets both ends
    Vec3 end;
    Vec4 colour;  // red, green, blue, alpha; a new tint at each start
    u8 unknown_420[12];
};
static_assert(sizeof(BeamFlash) == 432);

void beam_flash_draw(Ptr<BeamFlash> effect, const Mat4& matrix, bool draw_now);

inline constexpr Ptr<u32> beam_flash_node_type{0x352690};

}  // namespace title
