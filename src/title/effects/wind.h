// The wind that carries snow. Its direction and strength wander at random within bounds.
#pragma once

#include "guest/guest.h"
#include "guest/unhooked.h"
#include "title/records.h"

namespace title {

void wind_init();

/// Lets the wind change 60 times a second.
void wind_update();
inline constexpr Unhooked<void()> wind_update_unhooked{0x000E4FC0};

inline constexpr Ptr<Vec3> wind_direction{0x347130};  // unit length
inline constexpr Ptr<f32> wind_strength{0x34713C};
inline constexpr Ptr<Vec3> wind_velocity{0x347140};  // direction times strength

}  // namespace title
