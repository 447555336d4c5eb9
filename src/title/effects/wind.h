// A direction that wanders at random within bounds.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<Vec3> wind_direction{0x347130};  // unit length
inline constexpr Ptr<f32> wind_strength{0x34713C};
inline constexpr Ptr<Vec3> wind_velocity{0x347140};  // direction times strength

/// Sets the first direction and strength of the drift.
void wind_init();

/// Lets the drift wander at random within its bounds.
inline constexpr Original<void()> wind_update{0x000E4FC0};

}  // namespace title
