// The console's sound chip (APU), for titles that drive it through its registers instead of the SDK's functions.
//
// It makes frames of 32 samples at 48 kHz on a thread of its own, from voices that the title describes in its memory.
#pragma once

#include "audio/apu_state.h"

namespace audio {

/// Connects the chip's registers and starts its thread, which sleeps until the title starts the chip.
void mcpx_apu_init_standalone();

/// Ends the thread. The registers stay where they are, but keep nothing.
void mcpx_apu_shutdown();

/// Starts the chip if it sleeps: the program has a sound of its own to play.
void mcpx_apu_wake();

// The parts of the above that need no thread

u32 mcpx_apu_read(const MCPXAPUState& apu, u32 offset);
void mcpx_apu_write(MCPXAPUState& apu, u32 offset, u32 value);

/// Makes the next frame of the monitor.
void mcpx_apu_frame(MCPXAPUState& apu);

}  // namespace audio
