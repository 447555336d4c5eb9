// Lets every part of the game make the pad rumble when the player allows it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes the active pad rumble when the player's option allows it.
void pad_feedback_request(u32 channel, f32 strength, f32 duration);

inline void pad_rumble(f32 strength, f32 duration) {
    pad_feedback_request(0, strength, duration);
}

/// Stops all rumble of the active pad.
void pad_feedback_stop();

}  // namespace title
