// The four pads of the console, played by the PC's pads, by scripts, and the first one by the keyboard.
#pragma once

#include "app/pad_state.h"
#include "guest/types.h"

namespace app {

enum PadResult : u32 { PadSuccess = 0, PadNotConnected = 1167 };

/// Starts the host's pads; that may take a moment.
void start_pads();

/// Reads a pad as the player holds it. When nobody plays it the state is neutral and the result PadNotConnected.
PadResult read_pad(u32 port, PadState& state);

/// Sets the speeds of a pad's motors.
PadResult rumble_pad(u32 port, u16 left, u16 right);

bool pad_is_connected(u32 port);

/// Whether the player used the PC's pad there when it was last read, and whether he has since it was plugged in.
struct PadUse {
    bool now, ever;
};
PadUse pad_use(u32 port);

}  // namespace app
