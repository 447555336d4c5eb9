// Sets the screen's brightness curve at the start of a level.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Sets how bright the screen shows each colour: 1 leaves all as they are, less is darker and more is brighter.
void gamma_ramp_set(f32 factor);

inline constexpr Number quarter_turn{0x20AD18, 1.5707964};  // in radians

}  // namespace title
