// A test that makes sound calls as the title does, mixes by hand and listens to the result.
#pragma once

#include <cmath>
#include <numbers>
#include <vector>

#include "hle/dsound/dsound_calls.h"
#include "hle/dsound/sound_output.h"
#include "support/guest_test.h"

using Sound = std::vector<f32>;

/// Encodes mono sound as the console's ADPCM, always taking the code that comes nearest.
inline std::vector<u8> encode_adpcm(const std::vector<s16>& samples) {
    std::vector<u8> data;
    // Goes block by block, so the number of samples has to be a multiple of adpcm_frames;
    // otherwise the last block would read past the end.
    for (auto in = samples.begin(); in != samples.end(); in += audio::adpcm_frames) {
        // The first sample is stored as it is, low byte first: 0x1234 becomes 0x34, 0x12. Codes
        // therefore begin with frame 1, at byte 4.
        u8 block[audio::adpcm_block_bytes] = {static_cast<u8>(in[0]), static_cast<u8>(in[0] >> 8), 55};
        for (u32 frame = 1; frame < audio::adpcm_frames; ++frame) {
            // Two codes share a byte, the earlier one in the low half: frame 1 is in byte 4 at
            // shift 0, frame 2 in byte 4 at shift 4, frame 3 in byte 5 at shift 0.
            u8& codes = block[4 + (frame - 1) / 2];
            const u32 shift = (frame - 1) % 2 * 4;
            // Keeps the byte as it was before this frame, so that each attempt replaces the last
            // one and leaves the neighbour's code alone. The block is decoded from its start
            // because a frame depends on the codes before it.
            const auto error_of = [&, before = codes](u32 code) {
                s16 decoded[audio::adpcm_frames];
                codes = static_cast<u8>(before | code << shift);
                audio::adpcm_decode(block, 1, 1, decoded);
                return std::abs(decoded[frame] - in[frame]);
            };
            u32 best = 0;
            for (u32 code = 1; code < 16; ++code) {
                // The comparison is strict, so of two equally near codes the lower one stays.
                best = error_of(code) < error_of(best) ? code : best;
            }
            error_of(best);  // leaves its code in the block
        }
        data.insert(data.end(), std::begin(block), std::end(block));
    }
    return data;
}

/// A test that listens, on top of whatever else the test needs.
template <class Base>
class ListeningTest : public Base {
  protected:
    static constexpr u32 block = hle::block_frames;

    void SetUp() override {
        Base::SetUp();
        hle::dsound_set_distance_factor(nullptr, 1, 0);
        hle::dsound_set_rolloff_factor(nullptr, 1, 0);
    }

    void TearDown() override {
        for (hle::Voice& voice : hle::g_voices) {
            const Ptr<void> object{voice.object};
            if (voice.object) {
                // However many references the test still holds, the one release below is then the
                // last.
                voice.references = 1;
                voice.is_stream ? hle::dsound_stream_release(object) : hle::dsound_buffer_release(object);
            }
        }
        listen(2 * block);  // until released voices have faded
        // Freed only after the fade, as a fading voice may still read its data.
        for (const u32 address : blocks_) {
            kernel::heap_free(address);
        }
        Base::TearDown();
    }

    /// Puts data where the title has it.
    template <class T>
    Ptr<T> place(const std::vector<T>& data) {
        // The block comes from the guest heap and is remembered in blocks_, so a test never frees
        // it itself.
        const u32 size = static_cast<u32>(data.size() * sizeof(T));
        const Ptr<T> result{kernel::heap_allocate(size, 16)};
        std::copy(data.begin(), data.end(), result.get());
        blocks_.push_back(result.address);
        return result;
    }

    static hle::WaveFormat pcm(u32 channels, u32 rate, u32 bits = 16) {
        // Bytes for one sample of all channels: stereo with 16 bits has 4, which at a rate of
        // 48000 makes 192000 bytes per second.
        const u32 frame = channels * bits / 8;
        return {hle::format_pcm, static_cast<u16>(channels), rate,
                rate * frame,    static_cast<u16>(frame),    static_cast<u16>(bits)};
    }

    /// A buffer at full volume that plays data of the title.
    template <class T>
    Ptr<void> create_buffer(const hle::WaveFormat& format, const std::vector<T>& data, u32 flags = 0) {
        // The description refers to the format by guest address, so a copy has to be in guest
        // memory during the call.
        const GuestLocal<hle::WaveFormat> format_copy(format);
        Ptr<void> buffer;
        const hle::SoundBufferDescription description{24, flags | hle::sound_has_no_headroom, 0, format_copy, nullptr};
        EXPECT_EQ(hle::dsound_buffer_create(nullptr, description, buffer, nullptr), 0u);
        // The length is in bytes, not in samples.
        hle::dsound_buffer_set_data(buffer, place(data), static_cast<u32>(data.size() * sizeof(T)));
        return buffer;
    }

    // Each stream gets the same stream_context in its description, next to the callback.
    Ptr<void> create_stream(const hle::WaveFormat& format, hle::StreamCallback callback = nullptr,
                            u32 packet_limit = 64) {
        const GuestLocal<hle::WaveFormat> format_copy(format);
        Ptr<void> stream;
        const hle::SoundStreamDescription description{hle::sound_has_no_headroom, packet_limit, format_copy, callback,
                                                      stream_context};
        EXPECT_EQ(hle::dsound_stream_create(description, stream), 0u);
        return stream;
    }

    static void set_mix_bins(Ptr<void> object, const std::vector<hle::MixBin>& bins) {
        // Holds sixteen pairs at most. The list below points to them, so both have to live until
        // the call returns.
        const GuestLocal<std::array<hle::MixBin, 16>> pairs;
        std::copy(bins.begin(), bins.end(), pairs->begin());
        const GuestLocal<hle::MixBins> list({static_cast<u32>(bins.size()), pairs.ptr().as<hle::MixBin>()});
        // The object has to belong to a voice that exists, because the result of the search is
        // used unchecked.
        const bool is_stream = hle::find_voice(object.address)->is_stream;
        EXPECT_EQ((is_stream ? hle::dsound_stream_set_mix_bins : hle::dsound_buffer_set_mix_bins)(object, list), 0u);
    }

    /// What the speakers play next, for a number of frames in whole blocks.
    static std::vector<Sound> listen(u32 frames, u32 speakers = 2) {
        std::vector<Sound> heard(speakers);
        hle::Mix mix;
        // Rounds up to whole blocks: a single frame still renders one block, and the result is
        // then longer than what was asked for.
        for (u32 done = 0; done < frames; done += block) {
            // Any number but 2 takes the mix for six speakers, of which the first ones are
            // returned.
            speakers == 2 ? hle::render(mix) : hle::render6(mix);
            for (u32 speaker = 0; speaker < speakers; ++speaker) {
                heard[speaker].insert(heard[speaker].end(), mix.speakers[speaker], mix.speakers[speaker] + block);
            }
        }
        return heard;
    }

    // Starts at zero and rises. With 750 Hz at a rate of 48000 a period is 64 frames, so frame 16
    // has the full amplitude. That may not exceed 32767, or the cast to s16 would change the
    // value.
    static std::vector<s16> tone(f32 hertz, u32 rate, u32 frames, f32 amplitude = 16384) {
        std::vector<s16> samples(frames);
        for (u32 i = 0; i < frames; ++i) {
            samples[i] = static_cast<s16>(
                std::lround(amplitude * std::sin(2 * std::numbers::pi * hertz * static_cast<f64>(i) / rate)));
        }
        return samples;
    }

    /// The amplitude of one frequency in a sound.
    static f64 amplitude_at(const Sound& sound, f64 hertz) {
        // Correlates the sound with a cosine and a sine, so its phase does not matter. Over whole
        // periods a sine of amplitude 0.5 sums to a quarter of the frame count, and the factor 2 /
        // size turns that back into 0.5. Parts of a period blur the result, and an empty sound has
        // none.
        f64 real = 0, imaginary = 0;
        for (std::size_t i = 0; i < sound.size(); ++i) {
            const f64 angle = 2 * std::numbers::pi * hertz * static_cast<f64>(i) / hle::mix_rate;
            real += sound[i] * std::cos(angle);
            imaginary += sound[i] * std::sin(angle);
        }
        return 2 * std::hypot(real, imaginary) / static_cast<f64>(sound.size());
    }

    /// The largest difference between neighbours: a click stands out.
    static f32 largest_jump(const Sound& sound) {
        // Stays 0 for a sound with fewer than two samples.
        f32 largest = 0;
        for (std::size_t i = 1; i < sound.size(); ++i) {
            largest = std::max(largest, std::abs(sound[i] - sound[i - 1]));
        }
        return largest;
    }

    static constexpr u32 stream_context = 0x1234;

  private:
    std::vector<u32> blocks_;
};

using SoundTest = ListeningTest<GuestTest>;
