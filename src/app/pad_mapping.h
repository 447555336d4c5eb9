// Makes the game's pad of the player's: other buttons, dead zones, keyboard and mouse, the sneak toggle.
#pragma once

#include "app/pad_state.h"
#include "guest/types.h"

namespace app {

/// Whether the sneak key or button has been pressed an odd number of times.
bool SneakOn();

}  // namespace app

/// Turns the state of a host pad into what the game reads. Keyboard and mouse add to the pad that leads: the game
/// obeys no other.
void app_InputPad(bool leads, app::PadState& pad);

/// Scales the speeds of the motors as the player wants it.
void app_InputRumble(u16& left, u16& right);
