// The thread that mixes the title's sound and sends it to the loudspeakers.
#pragma once

#include <atomic>

#include "hle/dsound/voice_mixer.h"

namespace hle {

/// Whether the mixer thread has been started. Who sets it first, as tests do, mixes by hand.
inline std::atomic<bool> mixer_started = false;

/// Starts the mixer thread, once; it runs as long as the program.
void start_mixer();

/// Blocks that the output may hold, for a latency in milliseconds as the user gives it; null for the default.
u32 output_queue_blocks(const char* latency);

/// Mixes the next block. While a cutscene is fast-forwarded, many blocks pass in the time of one, unheard but for the
/// first, in which the sound fades away.
void mix_block(u32 channels, Mix& mix);

/// Interleaved 16-bit samples of a mix. Returns how many had to be cut off.
u32 convert_mix(const Mix& mix, u32 channels, s16* samples);

}  // namespace hle
