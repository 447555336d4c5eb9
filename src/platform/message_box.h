// Tells the player something that the log alone would hide.
#pragma once

namespace platform {

/// Shows a message in a window that stays until the player closes it, even when the program ends meanwhile.
/// Does nothing without a screen. Call it before other threads have begun.
void show_message(const char* title, const char* text);

}  // namespace platform
