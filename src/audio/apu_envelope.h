// The envelopes of the sound chip's voices: one shapes the volume, another is kept for the pitch.
#pragma once

#include "audio/apu_state.h"

namespace audio {

inline constexpr u32 frames_per_envelope_time = 16;  // of the times that the title gives

/// What changes while an envelope runs.
struct Envelope {
    u32 phase;
    u32 counter;  // frames
    u32 level;    // 0 to 255
};

/// The counter with which a voice enters a phase when it is turned on.
u32 first_envelope_count(const EnvelopeTimes& times, u32 phase, u32 counter);

/// Lets a frame pass; returns the envelope's height, from 0 to 1.
f32 voice_step_envelope(const EnvelopeTimes& times, u32 release_time, Envelope& envelope);

}  // namespace audio
