// Prepares the level for each cutscene, and leaves it as it has to be afterwards.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

// Jump tables: code addresses, and for each cutscene the entry that it takes.

/// Runs the opening actions of the current cutscene on the level's named objects and counters.
inline constexpr Original<void()> cutscene_opening_actions_run{0x000D1CF0};

/// Runs the closing actions of the current cutscene on the level's named objects and undoes scripted attachments.
void cutscene_closing_actions_run();

inline constexpr Text closing_prop_a_name{0x2083C8, "prop a"};  // object that is switched off after a cutscene

inline constexpr Text carrier_name{0x208AE0, "carrier"};  // object with a load, and with a lamp in cutscene 23

/// Frame of the carrier that is shown after a cutscene.
inline constexpr Text carrier_load_name{0x20943C, "load"};

}  // namespace title
