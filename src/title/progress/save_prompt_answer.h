// Takes what the player answers to the questions of the save machine.
#pragma once

#include "guest/guest.h"

namespace title {

/// Changes the save state according to the player's answer to the current question.
void save_prompt_answer(u32 answer);

}  // namespace title
