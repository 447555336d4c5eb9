// Shows, hides and switches the named objects that each cutscene needs before it plays.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Cutscene that is prepared together with another one.
inline constexpr Ptr<char> chained_opening_cutscene_name{0x208758};

/// Runs the opening actions of the current cutscene on the level's named objects and counters.
inline constexpr Original<void()> cutscene_opening_actions_run{0x000D1CF0};

}  // namespace title
