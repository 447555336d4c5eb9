// Whole, half and quarter turns in radians, as the image has them.
#pragma once

#include "guest/guest.h"

namespace title {

inline constexpr Ptr<const f32> radians_per_degree{0x1FABC4};
inline constexpr Ptr<const f32> right_angle{0x1FACDC}, minus_right_angle{0x206778};
inline constexpr Ptr<const f32> half_turn{0x2043A8}, minus_half_turn{0x2043B0};
inline constexpr Ptr<const f32> full_turn{0x2043A4};

// Effects and turning objects read theirs from other places, whose last digits may differ.
inline constexpr Ptr<const f32> effect_half_turn{0x20A044}, effect_full_turn{0x1FD080};

}  // namespace title
