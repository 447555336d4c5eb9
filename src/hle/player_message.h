// Tells the player what the game itself has no words for.
#pragma once

#include <string>

namespace hle {

/// Shows a message in a window of its own; the game goes on behind it.
void tell_player(const std::string& message);

}  // namespace hle
