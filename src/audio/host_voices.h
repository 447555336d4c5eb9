// Sounds of the program itself, played by the sound chip's output on top of the title's.
#pragma once

#include "audio/apu_state.h"

namespace audio {

/// 16-bit sound in host memory, which has to stay there while it plays.
struct HostVoice {
    bool is_active;
    bool loops;
    const s16* data;  // null: the voice is free
    u32 size;         // bytes
    u32 channels;     // 1 or 2
    u32 rate;
    u64 position;  // in samples, with 16 binary places
    f32 volume;
};

/// The number of a free voice, -1 when there is none. It is taken when its data has been set.
s32 apu_mixer_alloc_voice();
void apu_mixer_free_voice(u32 voice);

/// The voice, to set its data and sound while it is silent; null for a number that none has.
HostVoice* apu_mixer_get_voice(u32 voice);

void apu_mixer_play(u32 voice, bool loop);
void apu_mixer_stop(u32 voice);

/// Returns false when the data has no such place, which is given in bytes.
bool apu_mixer_set_position(u32 voice, u32 position);

struct HostVoiceState {
    u32 position;  // bytes
    bool is_active;
    bool is_looping;
};
HostVoiceState apu_mixer_get_state(u32 voice);

/// Adds what all voices play next.
void add_host_voices(StereoSample* samples, u32 count);

}  // namespace audio
