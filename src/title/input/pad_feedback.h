// Lets every part of the game make the pad rumble when the player allows it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes the active pad rumble when the player's option allows it.
inline constexpr Original<void(u32 channel, f32 strength, f32 duration)> pad_feedback_request{0x0002EBF0};

/// Stops all rumble of the active pad.
inline constexpr Original<void()> pad_feedback_stop{0x0002EC50};

}  // namespace title
