// Turns the player's answer to a save question into the next step.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Changes the save state according to the player's answer to the current question.
inline constexpr Original<void(u32 answer)> save_prompt_answer{0x0002AF50};

}  // namespace title
