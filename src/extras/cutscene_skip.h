// Holding Start or Back plays a cutscene sixteen times faster, with all that belongs to it.
#pragma once

#include "guest/types.h"

namespace extras {

/// Whether a cutscene shows, or a scripted shot of a level, and no menu over it.
bool is_in_cutscene();

/// Begins and ends the fast-forward. Gets the buttons each time the game reads the first pad, and returns those that it
/// is to see.
u16 cutscene_skip_pad(u16 buttons);

/// Ends the fast-forward with its cutscene, although nobody may read a pad any more.
void cutscene_skip_end_in_time();

}  // namespace extras
