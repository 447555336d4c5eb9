// Draws the flip-book sprites upright towards the camera, each picture fading into the next.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draw callback: queues the effect, or when called back draws each visible sprite with two pictures that fade into
/// each other.
inline constexpr Original<void(Ptr<EffectA11> effect, const Mat4& matrix, bool draw_now)> effect_a11_draw{0x000FA980};

}  // namespace title
