// Stands in for the sound chip's two signal processors, whose programs are not run.
#pragma once

#include <string_view>
#include <vector>

#include "audio/apu_state.h"

namespace audio {

/// Mixes the bins down to stereo: the next frame of the monitor.
void mcpx_apu_dsp_frame(MCPXAPUState& apu, const MixBins& bins);

/// Answers commands that the title has left for the processors, so that it does not wait for ever.
void mcpx_apu_dsp_ack_poll();

/// The guest addresses in a list like "0x1000,0x2000", 8 at most; 0 is left out, and the list ends at what is no
/// number.
std::vector<u32> parse_doorbells(std::string_view list);

}  // namespace audio
