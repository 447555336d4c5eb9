// Mixes voices without a click: whatever changes or ends does so within a block.
#include "hle/dsound/voice_mixer.h"

#include <algorithm>
#include <cstring>
#include <utility>

#include "hle/dsound/voice_loudness.h"
#include "hle/dsound/voice_playback.h"

namespace hle {

namespace {

// All of this is guarded by g_lock.
Channels sound;         // of the voice at hand
Mix fading[2]{};        // what is still heard of voices that broke off, in the next block and the one after it
u32 fading_blocks = 0;  // of those that are not silent

void add_to_mix(Voice& voice, u32 frames, const Gains& gains, Mix& mix);
void fade_away(Voice& voice, u32 frame);
void add_fading(u32 speakers, Mix& mix);

u32 channels_heard(const Voice& voice) {
    return std::min<u32>(voice.channels, max_speakers);
}

void render_voice(Voice& voice, u32 speakers, Mix& mix) {
    const u32 frames = play_voice(voice, std::min(channels_heard(voice), speakers), sound);
    Gains gains{};
    find_gains(voice, speakers, gains);
    if (!voice.gains_known) {
        std::memset(voice.gains, 0, sizeof(voice.gains));
        voice.gains_known = true;
    }
    add_to_mix(voice, frames, gains, mix);
    if (frames < block_frames) {
        fade_away(voice, frames);
    }
}

void render_all(u32 speakers, Mix& mix) {
    std::memset(mix.speakers, 0, speakers * sizeof(mix.speakers[0]));
    const std::lock_guard lock(g_lock);
    for (Voice& voice : g_voices) {
        if (voice.object && (voice.is_stream ? voice.active && !voice.paused : voice.playing)) {
            render_voice(voice, speakers, mix);
        }
    }
    add_fading(speakers, mix);
}

}  // namespace

void render(Mix& mix) {
    render_all(2, mix);
}

void render6(Mix& mix) {
    render_all(max_speakers, mix);
}

void break_off(Voice& voice) {
    if (voice.gains_known) {
        const u32 frames = play_ahead(voice, channels_heard(voice), sound);
        add_to_mix(voice, frames, Gains{}, fading[0]);
        fade_away(voice, frames);
    }
}

namespace {

constexpr f32 sample_scale = 1.0f / 32768;

/// Adds the sound at hand to each speaker, on the way from the voice's present gains to new ones.
void add_to_mix(Voice& voice, u32 frames, const Gains& gains, Mix& mix) {
    for (u32 speaker = 0; speaker < max_speakers && frames; ++speaker) {
        f32 output = 0;
        for (u32 channel = 0; channel < channels_heard(voice); ++channel) {
            const f32 from = voice.gains[channel][speaker] * sample_scale;
            const f32 step = (gains[channel][speaker] * sample_scale - from) / block_frames;
            if (from != 0 || step != 0) {
                add_with_ramp(sound.samples[channel], frames, from, step, mix.speakers[speaker]);
                output += sound.samples[channel][frames - 1] * (from + step * static_cast<f32>(frames));
            }
        }
        voice.last_output[speaker] = output;
    }
    std::memcpy(voice.gains, gains, sizeof(gains));
}

/// Brings the voice's last output to silence within a block's length, from a frame of the present block on.
void fade_away(Voice& voice, u32 frame) {
    voice.gains_known = false;
    fading_blocks = std::size(fading);
    for (u32 speaker = 0; speaker < max_speakers; ++speaker) {
        const f32 output = std::exchange(voice.last_output[speaker], 0.0f);
        for (u32 i = 0; i < block_frames && output != 0; ++i) {
            const u32 place = frame + i;
            fading[place / block_frames].speakers[speaker][place % block_frames] +=
                output * (1 - static_cast<f32>(i + 1) / block_frames);
        }
    }
}

void add_fading(u32 speakers, Mix& mix) {
    if (fading_blocks == 0) {
        return;
    }
    --fading_blocks;
    for (u32 speaker = 0; speaker < speakers; ++speaker) {
        for (u32 i = 0; i < block_frames; ++i) {
            mix.speakers[speaker][i] += fading[0].speakers[speaker][i];
        }
    }
    fading[0] = fading[1];
    fading[1] = {};
}

}  // namespace

}  // namespace hle
