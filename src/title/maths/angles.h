// Whole, half and quarter turns in radians, as the image has them.
#pragma once

#include "guest/guest.h"

namespace title {

inline constexpr Number radians_per_degree{0x1FABC4, 0.017453292};
inline constexpr Number right_angle{0x1FACDC, 1.5707964};
inline constexpr Number half_turn{0x2043A8, 3.1415927}, minus_half_turn{0x2043B0, -3.1415927};
inline constexpr Number full_turn{0x2043A4, 6.2831855};

// Effects and turning objects read theirs from other places, whose last digits may differ.
inline constexpr Number effect_half_turn{0x20A044, 3.1415927}, effect_full_turn{0x1FD080, 6.2831855};

}  // namespace title
