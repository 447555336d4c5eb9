// A test of the title's sounds: it plays files that each test puts on the disc, and listens to them.
#pragma once

#include <string>

#include "support/disc_test.h"
#include "support/sound_test.h"
#include "title/scene/node_type.h"
#include "title/sound/sound_emitter.h"
#include "title/sound/sound_manager.h"
#include "title/sound/sound_voice.h"
#include "title/system/frame_clock.h"

class TitleSoundTest : public ListeningTest<DiscTest> {
  protected:
    // Tones that repeat after 64 frames, as the blocks of compressed sound do, or after a part of them.
    static constexpr u32 rate = 48000;
    static constexpr f64 low = 750, high = 1500, highest = 3000;  // Hz
    static constexpr f64 audible = 0.1, silent = 1e-4;            // amplitudes

    void SetUp() override {
        ListeningTest::SetUp();
        title::sound_manager_start();
    }

    /// Lets objects of the scene sound.
    static void start_sound_emitters() {
        start_resource_cache();
        title::node_type_start_module();
        title::sound_emitter_set_mode(0);
        title::sound_emitter_register();
        *title::tick_rate = 50;
    }

    static std::string to_bytes(const auto& data) {
        return {reinterpret_cast<const char*>(data.data()), data.size() * sizeof(data[0])};
    }

    static void append_chunk(std::string& file, const char* name, const std::string& contents) {
        file += name;
        append(file, static_cast<u32>(contents.size()));
        file += contents;
    }

    static std::string make_wave(const hle::WaveFormat& format, const std::string& samples) {
        std::string file = "RIFF", header;
        append(file, static_cast<u32>(samples.size()) + 36);
        file += "WAVE";
        append(header, format);
        append_chunk(file, "fmt ", header.substr(0, 16));
        append_chunk(file, "data", samples);
        return file;
    }

    /// A file with a tone.
    static std::string make_tone(f64 hertz, u32 frames = rate / 10) {
        return make_wave(pcm(1, rate), to_bytes(tone(static_cast<f32>(hertz), rate, frames)));
    }

    /// Compressed stereo sound as music has it.
    static std::string make_music(f64 hertz, u32 blocks = 1) {
        const std::vector<u8> mono = encode_adpcm(tone(static_cast<f32>(hertz), rate, audio::adpcm_frames));
        std::string stereo;
        for (std::size_t i = 0; i < mono.size(); i += 4) {
            const std::string word(mono.begin() + static_cast<s32>(i), mono.begin() + static_cast<s32>(i) + 4);
            stereo += word + word;
        }
        std::string samples;
        for (u32 i = 0; i < blocks; ++i) {
            samples += stereo;
        }
        return make_wave(pcm(2, rate), samples);
    }

    /// Runs a frame of the title, and returns how loud a tone is in the next tenth of a second.
    static f64 hear(f64 hertz, u32 speaker = 0) {
        title::sound_voice_update_all();
        listen(4 * block);  // changes of loudness are smooth
        return amplitude_at(listen(16 * block)[speaker], hertz);
    }
};
