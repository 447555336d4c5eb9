// The four pads of the console, played by the PC's pads, by scripts, and the first one by the keyboard.
#pragma once

#include "app/pad_state.h"
#include "guest/types.h"

namespace app {

enum PadResult : u32 { PadSuccess = 0, PadNotConnected = 1167 };

}  // namespace app

/// Starts the host's pads; that may take a moment.
void xbox_InputInit();

/// Reads a pad as the player holds it. When nobody plays it the state is neutral and the result PadNotConnected.
app::PadResult xbox_InputGetState(u32 port, app::PadState& state);

/// Sets the speeds of a pad's motors.
app::PadResult xbox_InputSetState(u32 port, u16 left, u16 right);

bool xbox_InputIsConnected(u32 port);
