// Draws the spinning marker over the hero's target and drops a target that can no longer be reached.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Keeps or drops the focus object each frame and draws the spinning marker over it.
inline constexpr Original<void()> focus_marker_update{0x001535E0};

}  // namespace title
