// Moves the mouths of cutscene actors while they talk.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Collects the mouth frames of the episode's talking actors.
inline constexpr Original<void()> talking_frames_start{0x000CCFC0};

/// Moves the mouths of the talking actors at random for one frame.
inline constexpr Original<void()> talking_frames_update{0x000CD210};

}  // namespace title
