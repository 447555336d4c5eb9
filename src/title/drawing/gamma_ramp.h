// Sets the screen's brightness curve at the start of a level.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<const f32> quarter_turn{0x20AD18};  // in radians

/// Builds the display's gamma ramp for a brightness factor around 1.0 and sets it.
inline constexpr Original<void(f32 factor)> gamma_ramp_set{0x000F16F0};

}  // namespace title
