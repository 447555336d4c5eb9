// The sound chip's voice processor: takes the title's commands, and plays the voices of its lists.
#pragma once

#include "audio/apu_state.h"

namespace audio {

/// Carries out a method: a command of the title, or one of the chip to itself.
void fe_method(MCPXAPUState& apu, u32 method, u32 argument);

/// What the title reads in the window through which it sends methods.
u32 mcpx_apu_vp_read(u32 offset);

/// Adds a frame of all voices to the bins.
void mcpx_apu_vp_frame(MCPXAPUState& apu, MixBins& bins);

/// Ends a voice and tells the title.
void voice_off(MCPXAPUState& apu, u32 voice);

/// Logs the voices in the lists.
void mcpx_apu_vp_dump(const MCPXAPUState& apu);

/// The title's record of a voice.
inline ApuVoice& voice_record(const MCPXAPUState& apu, u32 voice) {
    return physical<ApuVoice>(apu.registers[VOICES] + voice * static_cast<u32>(sizeof(ApuVoice)));
}

/// Tells the title that a voice has played a list of its segments, or all of its buffer (list 0).
void notify(MCPXAPUState& apu, u32 voice, u32 list);

inline constexpr u32 method_idle_voice = 0x8000;  // of the chip to itself: the title should take it out of its list

}  // namespace audio
