// Works out how much of the game the player has completed.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// The score of counting challenges, cards, levels and tracked things; 1 for all of them.
f64 shell_query_completion_score();

}  // namespace title
