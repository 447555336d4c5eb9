// Reads the sound data of the chip's voices from the title's memory.
#pragma once

#include "audio/apu_state.h"

namespace audio {

using VoiceSamples = std::array<std::array<f32, frame_samples>, 2>;  // of two channels

/// Where a voice's data lies, and in which form.
struct SampleSource {
    bool is_buffer;  // addresses go through the table of the buffers' pages
    u32 address;     // of sample 0
    bool is_adpcm;
};

/// Reads samples from a position on, to `first` and behind it. A mono voice has the same ones in both channels.
void read_samples(const MCPXAPUState& apu, const ApuVoice& voice, const SampleSource& source, u32 position, u32 count,
                  u32 first, VoiceSamples& samples);

}  // namespace audio
