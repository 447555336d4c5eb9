// Reads what a voice plays: a buffer with its loop, or the packets of a stream.
#pragma once

#include "hle/dsound/voice.h"

namespace hle {

/// What a voice plays in a block, each channel by itself, in the range of the 16-bit samples.
struct alignas(64) Channels {
    f32 samples[max_speakers][block_frames];
};

/// Plays a voice's next block at the mixer's rate. Returns how many frames there were before it came to its end.
u32 play_voice(Voice& voice, u32 channels, Channels& out);

/// The same as far as it is certain, leaving the voice where it is: what would have been heard of a sound that breaks
/// off now.
u32 play_ahead(Voice& voice, u32 channels, Channels& out);

}  // namespace hle
