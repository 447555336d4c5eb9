// Sets the screen's brightness curve at the start of a level.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<const f32> quarter_turn{0x20AD18};  // in radians

/// Sets how bright the screen shows each colour: 1 leaves all as they are, less is darker and more is brighter.
void gamma_ramp_set(f32 factor);

}  // namespace title
