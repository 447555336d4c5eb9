// Mixes all playing voices into stereo or 5.1 sound, block by block.
#pragma once

#include "hle/dsound/voice.h"

namespace hle {

/// A block of sound for each speaker.
struct alignas(64) Mix {
    f32 speakers[max_speakers][block_frames];
};

/// Plays the next block of all voices in stereo.
void render(Mix& mix);

/// The same for 5.1 speakers.
void render6(Mix& mix);

/// Lets the voice's present sound fade away by itself. What the voice plays next fades in. Hold g_lock.
void break_off(Voice& voice);

}  // namespace hle
