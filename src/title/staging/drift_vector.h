// A direction that wanders at random within bounds.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Sets the first direction and strength of the drift.
inline constexpr Original<void()> drift_vector_init{0x000E4F70};

/// Lets the drift wander at random within its bounds.
inline constexpr Original<void()> drift_vector_update{0x000E4FC0};

}  // namespace title
