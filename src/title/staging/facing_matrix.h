// Starts and ends small effect modules (beams, collect effect, hero-placed effect), and defines one kind of particles.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes the matrix that turns upright effects to the camera anew each frame.
inline constexpr Original<void()> facing_matrix_update{0x000E1490};

}  // namespace title
