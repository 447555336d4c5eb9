// Makes the game's pad of the player's: other buttons, dead zones, keyboard and mouse, the sneak toggle.
#pragma once

#include "app/pad_state.h"
#include "guest/types.h"

namespace app {

/// Whether the sneak key or button has been pressed an odd number of times.
bool SneakOn();

}  // namespace app

/// Turns the state of a host pad into what the game reads.
void app_InputPad(u32 port, app::PadState& pad);

/// Scales the speeds of the motors as the player wants it.
void app_InputRumble(u16& left, u16& right);
