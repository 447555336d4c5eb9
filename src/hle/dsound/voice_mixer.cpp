// Mixes voices without a click: whatever changes or ends does so within a block.
#include "hle/dsound/voice_mixer.h"

#include <algorithm>
#include <cstring>
#include <utility>

#include "hle/dsound/voice_loudness.h"
#include "hle/dsound/voice_playback.h"

namespace hle {

namespace {

void add_to_mix(Voice& voice, const Channels& sound, u32 channels, u32 frames, const Gains& gains, u32 speakers,
                Mix& mix);
void fade_away(Voice& voice, u32 frame);
void add_faded(Mix& mix, u32 speakers);

void render_voice(Voice& voice, u32 speakers, Mix& mix) {
    const u32 channels = std::min<u32>(voice.channels, speakers);
    static Channels sound;
    const u32 frames = play_voice(voice, channels, sound);

    Gains gains{};
    if (!voice.stop_pending) {
        find_gains(voice, speakers, gains);
    }
    if (!voice.gains_known) {
        std::memset(voice.gains, 0, sizeof(voice.gains));
        voice.gains_known = true;
    }
    add_to_mix(voice, sound, channels, frames, gains, speakers, mix);
    std::memcpy(voice.gains, gains, sizeof(gains));

    if (frames < block_frames) {
        fade_away(voice, frames);
    }
    if (voice.stop_pending) {
        voice.playing = voice.stop_pending = voice.gains_known = false;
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
    add_faded(mix, speakers);
}

}  // namespace

void render(Mix& mix) {
    render_all(2, mix);
}

void render6(Mix& mix) {
    render_all(max_speakers, mix);
}

void break_off(Voice& voice) {
    fade_away(voice, 0);
}

namespace {

constexpr f32 sample_scale = 1.0f / 32768;

void add_to_mix(Voice& voice, const Channels& sound, u32 channels, u32 frames, const Gains& gains, u32 speakers,
                Mix& mix) {
    if (frames == 0) {
        return;
    }
    for (u32 speaker = 0; speaker < speakers; ++speaker) {
        f32 output = 0;
        for (u32 channel = 0; channel < channels; ++channel) {
            const f32 from = voice.gains[channel][speaker] * sample_scale;
            const f32 step = (gains[channel][speaker] * sample_scale - from) / block_frames;
            if (from != 0 || step != 0) {
                add_with_ramp(sound.samples[channel], frames, from, step, mix.speakers[speaker]);
                output += sound.samples[channel][frames - 1] * (from + step * static_cast<f32>(frames));
            }
        }
        voice.last_output[speaker] = output;
    }
}

// Voices that broke off: what each speaker still gets of them in the next two blocks.
f32 faded[max_speakers][2 * block_frames];
u32 faded_blocks = 0;  // that are not silent

/// Brings the voice's last output to silence within a block's length, from a frame of the present block on.
void fade_away(Voice& voice, u32 frame) {
    voice.gains_known = false;
    for (u32 speaker = 0; speaker < max_speakers; ++speaker) {
        const f32 output = std::exchange(voice.last_output[speaker], 0.0f);
        if (output != 0) {
            for (u32 i = 0; i < block_frames; ++i) {
                faded[speaker][frame + i] += output * (1 - static_cast<f32>(i + 1) / block_frames);
            }
            faded_blocks = 2;
        }
    }
}

void add_faded(Mix& mix, u32 speakers) {
    if (faded_blocks == 0) {
        return;
    }
    --faded_blocks;
    for (u32 speaker = 0; speaker < speakers; ++speaker) {
        f32* const sound = faded[speaker];
        for (u32 i = 0; i < block_frames; ++i) {
            mix.speakers[speaker][i] += sound[i];
        }
        std::memcpy(sound, sound + block_frames, block_frames * sizeof(f32));
        std::memset(sound + block_frames, 0, block_frames * sizeof(f32));
    }
}

}  // namespace

}  // namespace hle
