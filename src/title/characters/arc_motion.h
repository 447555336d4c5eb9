// Moves thrown things along an arc.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Sets up a thrown arc from its start point, velocity, end height and fall coefficient.
inline constexpr Original<void(Ptr<ArcMotion> arc, const ArcLaunch& launch)> arc_motion_start{0x000B9B20};

/// Moves the point of a thrown arc on by one time step, up to the end of the arc.
inline constexpr Original<void(Ptr<ArcMotion> arc, f32 time_step)> arc_motion_step{0x000B9C90};

}  // namespace title
