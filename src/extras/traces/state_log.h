// Tells the log how the game gets from menu to level, and where it stays on the way.
#pragma once

namespace extras {

/// Looks at the game before each pass of its main loop.
void log_state();

}  // namespace extras
