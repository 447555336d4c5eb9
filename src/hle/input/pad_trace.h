// Logs the game's controller calls, for who looks for a fault in them: RECOMP_PAD_TRACE=1 or 2, RECOMP_RUMBLE_TRACE=1.
#pragma once

#include "hle/input/xinput_calls.h"

namespace hle {

/// Writes a line about a call.
[[gnu::format(printf, 1, 2)]] void trace_pads(const char* format, ...);

/// Writes changes of the state, the number of calls every five seconds, and on level 2 every stick.
void trace_state(u32 handle, u32 result, const PadReport& report);

void trace_rumble(u32 handle, const PadFeedback& feedback, u32 host_result);

}  // namespace hle
