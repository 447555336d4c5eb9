// What is heard of sound buffers: pitch, loudness, place, loops and ends.
#include "hle/dsound/voice_mixer.h"

#include "support/sound_test.h"

using namespace hle;

namespace {

// Plays sound buffers through the title's calls and measures the mixed samples that listen
// returns. Most sounds are constant at 16384, which is 0.5 in the mix, so a gain can be read from
// the last sample and a click shows as a step between neighbours. Changes glide over a block, and
// therefore the tests listen to a block or two before they measure. Tones serve where pitch and
// level matter, and a ramp shows which frame is heard.
constexpr u32 looping = 1, from_start = 2;

/// The same sound in every channel.
std::vector<u8> encode(const WaveFormat& format, const std::vector<s16>& samples) {
    if (format.tag == format_adpcm) {
        return encode_adpcm(samples);
    }
    std::vector<u8> data;
    for (const s16 sample : samples) {
        for (u32 channel = 0; channel < format.channels; ++channel) {
            // Samples of 16 bits lie with the low byte first; those of 8 bits consist of the high
            // byte alone.
            if (format.bits == 16) {
                data.push_back(static_cast<u8>(sample));
            }
            // Samples of 8 bits have no sign and their silence is 128: 16384 becomes 64 + 128 =
            // 192.
            data.push_back(static_cast<u8>((sample >> 8) + (format.bits == 8 ? 128 : 0)));
        }
    }
    return data;
}

TEST_F(SoundTest, TonesOfEveryFormatKeepTheirPitchAndLevel) {
    struct Case {
        const char* name;
        WaveFormat format;
        u32 frequency;  // 0: the format's rate
        f64 expected_hertz;
    };
    // The tone has 64 samples a period whatever the format says, so the rate sets the pitch: 16000
    // / 64 = 250 hertz, 24000 / 64 = 375.
    const Case cases[] = {
        {"16 bits", pcm(1, 48000), 0, 750},        {"stereo", pcm(2, 48000), 0, 750},
        {"low rate", pcm(1, 16000), 0, 250},       {"high rate", pcm(1, 96000), 0, 1500},
        {"8 bits", pcm(1, 48000, 8), 0, 750},      {"frequency set", pcm(2, 44100), 24000, 375},
        {"three channels", pcm(3, 48000), 0, 750}, {"ADPCM", {format_adpcm, 1, 24000, 0, 36, 4}, 0, 375},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.name);
        // 4800 samples are 75 whole periods, so the loop joins without a step.
        const Ptr<void> buffer = create_buffer(test.format, encode(test.format, tone(750, 48000, 4800)));
        dsound_buffer_set_frequency(buffer, test.frequency);
        dsound_buffer_play(buffer, 0, 0, looping);
        listen(block);  // fades in
        // The length is a multiple of 192 frames, one period at 250 hertz, so a tone is not cut
        // off within a period.
        const std::vector<Sound> heard = listen(4 * 48 * block);
        for (const Sound& side : heard) {
            EXPECT_NEAR(amplitude_at(side, test.expected_hertz), 0.5, 0.005);
            // The steepest step of a sine of height 0.5 is 0.5 * 2 * pi * hertz / rate, about
            // 0.049 at 750 hertz. The rest is allowance for coarse samples.
            EXPECT_LT(largest_jump(side), 0.5 * 2 * std::numbers::pi * test.expected_hertz / mix_rate * 1.05 + 0.008);
        }
        dsound_buffer_release(buffer);
        // Lets the released voice fade out before the next case is heard.
        listen(block);
    }
}

TEST_F(SoundTest, MixBinsChooseTheSpeakers) {
    struct Case {
        // Each entry is a bin and its volume in hundredths of a decibel: -600 gives 0.501, -2000
        // gives 0.1, and -10000 is silence.
        std::vector<MixBin> bins;
        std::vector<f32> stereo, surround;
    };
    const Case cases[] = {
        {{}, {1, 1}, {1, 1, 0, 0, 0, 0}},
        {{{0, -600}}, {0.501f, 0}, {0.501f, 0, 0, 0, 0, 0}},
        {{{2, 0}, {3, 0}}, {0.707f, 0.707f}, {0, 0, 1, 1, 0, 0}},
        {{{4, 0}, {5, -10000}, {7, -2000}}, {1, 0.1f}, {0, 0.1f, 0, 0, 1, 0}},
        // only effects: heard directly
        {{{0, -10000}, {1, -10000}, {14, -600}}, {0.501f, 0.501f}, {0.501f, 0.501f, 0, 0, 0, 0}},
        {{{0, -10000}, {1, -10000}}, {0, 0}, {0, 0, 0, 0, 0, 0}},
    };
    const Ptr<void> buffer = create_buffer(pcm(1, 48000), std::vector<s16>(1000, 16384));
    dsound_buffer_play(buffer, 0, 0, looping);
    for (const Case& test : cases) {
        set_mix_bins(buffer, test.bins);
        for (const std::vector<f32>& expected : {test.stereo, test.surround}) {
            // The number of expected values chooses the output, two speakers or six. Two blocks
            // let the change of gain finish before the last sample is read.
            const std::vector<Sound> heard = listen(2 * block, static_cast<u32>(expected.size()));
            for (u32 speaker = 0; speaker < expected.size(); ++speaker) {
                // The buffer plays at 0.5, so the expected factors are halved.
                EXPECT_NEAR(heard[speaker].back(), expected[speaker] / 2, 1e-3) << "speaker " << speaker;
            }
        }
    }
}

TEST_F(SoundTest, ChannelsGoToTheirOwnSpeakers) {
    std::vector<s16> frames;
    for (u32 i = 0; i < 100; ++i) {
        // Each channel has a level of its own, so a mistaken speaker shows: speaker 2 has to give
        // 3000 / 32768.
        frames.insert(frames.end(), {1000, 2000, 3000, 4000, 5000, 6000});
    }
    const Ptr<void> six = create_buffer(pcm(6, 48000), frames);
    dsound_buffer_play(six, 0, 0, looping);
    const std::vector<Sound> heard = listen(2 * block, 6);
    for (u32 speaker = 0; speaker < 6; ++speaker) {
        EXPECT_NEAR(heard[speaker].back(), 1000.0 * (speaker + 1) / 32768, 1e-5);
    }
    dsound_buffer_release(six);

    const Ptr<void> stereo = create_buffer(pcm(2, 48000), frames);
    // The 8 bytes are two stereo frames, which take the place of the data given at creation.
    dsound_buffer_set_data(stereo, place(std::vector<s16>{100, 200, 100, 200}), 8);
    dsound_buffer_play(stereo, 0, 0, looping);
    const std::vector<Sound> sides = listen(2 * block);
    EXPECT_NEAR(sides[0].back(), 100.0 / 32768, 1e-6);
    EXPECT_NEAR(sides[1].back(), 200.0 / 32768, 1e-6);
}

TEST_F(SoundTest, DistanceAndSideChangeTheLoudness) {
    // Behind distance 1 the gain is 1 / distance, with the distance held at max_distance: 4 gives
    // 0.25, or 0.5 when the limit is 2. The position (-3, 4) is 5 away, so the left gets 1 / 5 =
    // 0.2 and the right 0.2 * (1 - 3 / 5) = 0.08. A factor of 0.01 brings 50 down to 0.5, which is
    // near enough for full loudness, and a position that is no number is silent.
    struct Case {
        f32 x, z, distance_factor, rolloff, max_distance;
        f32 left, right;
    };
    const Case cases[] = {
        {0, 0.5f, 1, 1, 1e9f, 1, 1},      {0, 4, 1, 1, 1e9f, 0.25f, 0.25f}, {0, 4, 1, 1, 2, 0.5f, 0.5f},
        {0, 4, 1, 0, 1e9f, 1, 1},         {0, 50, 0.01f, 1, 1e9f, 1, 1},    {2, 0, 1, 1, 1e9f, 0, 0.5f},
        {-3, 4, 1, 1, 1e9f, 0.2f, 0.08f}, {NAN, 4, 1, 1, 1e9f, 0, 0},
    };
    const Ptr<void> buffer = create_buffer(pcm(1, 48000), std::vector<s16>(1000, 16384), sound_is_3d);
    const GuestLocal<f32> curve;  // which changes nothing where a sound fades by itself
    dsound_buffer_set_rolloff_curve(buffer, curve.ptr(), 1, 0);
    dsound_buffer_play(buffer, 0, 0, looping);
    for (const Case& test : cases) {
        SCOPED_TRACE(testing::Message() << test.x << ", " << test.z);
        dsound_set_distance_factor(nullptr, test.distance_factor, 0);
        dsound_set_rolloff_factor(nullptr, test.rolloff, 0);
        dsound_buffer_set_max_distance(buffer, test.max_distance, 0);
        dsound_buffer_set_position(buffer, test.x, 0, test.z, 0);
        const std::vector<Sound> heard = listen(2 * block);
        EXPECT_NEAR(heard[0].back(), test.left / 2, 1e-3);
        EXPECT_NEAR(heard[1].back(), test.right / 2, 1e-3);
        // One block is the time for a whole change of 0.5.
        EXPECT_LT(largest_jump(heard[0]), 0.5 / block + 1e-4) << "it moves without a click";
    }
}

TEST_F(SoundTest, LoopsRepeatTheirRegionWithoutASeam) {
    std::vector<s16> ramp(2 * 1000);
    for (u32 i = 0; i < ramp.size(); ++i) {
        // Both channels of a frame hold the frame's number, so the sample heard tells the
        // position.
        ramp[i] = static_cast<s16>(i / 2);
    }
    const Ptr<void> buffer = create_buffer(pcm(2, 48000), ramp);
    // In bytes, at 4 a frame: the region begins at frame 250 and is 500 long, so 749 is its last.
    EXPECT_EQ(dsound_buffer_set_loop_region(buffer, 1000, 2000), 0u);
    // Half the mix rate, so frame n is heard at sample 2 * n and the odd samples lie between two
    // frames.
    dsound_buffer_set_frequency(buffer, 24000);
    dsound_buffer_play(buffer, 0, 0, looping);
    const Sound heard = listen(8 * block)[0];
    const auto frame_at = [&](u32 i) { return heard[i] * 32768; };
    EXPECT_NEAR(frame_at(1000), 500, 0.01);
    EXPECT_NEAR(frame_at(2 * 749), 749, 0.01);
    EXPECT_NEAR(frame_at(2 * 749 + 1), (749 + 250) / 2.0, 0.01) << "between the region's last and first frame";
    // Sample 1500 would be frame 750, the first behind the region, and is frame 250 again.
    EXPECT_NEAR(frame_at(2 * 750), 250, 0.01);

    // A position far behind the region comes back into it.
    dsound_buffer_set_play_offset(buffer, 4 * (750 + 5 * 500 + 20));
    listen(block);
    // The block before this one hid the move in a fade and advanced the position by half a block.
    EXPECT_NEAR(listen(block)[0][0] * 32768, 270 + block / 2, 0.01);
}

TEST_F(SoundTest, AStoppedBufferFadesInOneBlock) {
    const Ptr<void> buffer = create_buffer(pcm(1, 48000), std::vector<s16>(10000, 16384));
    u32 status = 9;
    dsound_buffer_play(buffer, 0, 0, looping);
    dsound_buffer_get_status(buffer, status);
    // 1 for playing and 4 for looping.
    EXPECT_EQ(status, 5u);
    listen(block);
    dsound_buffer_stop(buffer);
    dsound_buffer_get_status(buffer, status);
    // The title sees the stop at once, although the fade is still to be heard.
    EXPECT_EQ(status, 0u);
    const Sound heard = listen(2 * block)[0];
    EXPECT_NEAR(heard[0], 0.5, 0.01);
    // From the last sample of the first block on there is pure silence: 2 * block - (block - 1) =
    // block + 1 samples.
    EXPECT_EQ(Sound(heard.begin() + block - 1, heard.end()), Sound(block + 1, 0.0f));
}

/// However a voice comes to its end or changes, no sample differs from its neighbour by more than a fade's step.
TEST_F(SoundTest, NothingClicks) {
    const std::vector<s16> loud(1000, 16384);  // ends at its loudest
    struct Case {
        const char* name;
        std::function<void(Ptr<void>)> change;
    };
    const Case cases[] = {
        {"the data ends", [](Ptr<void> buffer) { dsound_buffer_play(buffer, 0, 0, 0); }},
        {"it is released", [](Ptr<void> buffer) { dsound_buffer_release(buffer); }},
        {"it is stopped and started again",
         [](Ptr<void> buffer) {
             dsound_buffer_stop(buffer);
             dsound_buffer_play(buffer, 0, 0, looping);
         }},
        {"it gets new data",
         [&](Ptr<void> buffer) { dsound_buffer_set_data(buffer, place(std::vector<s16>(500, -16384)), 1000); }},
        {"it is loud at once", [](Ptr<void> buffer) { dsound_buffer_set_volume(buffer, -300); }},
        {"it falls silent at once", [](Ptr<void> buffer) { dsound_buffer_set_volume(buffer, -10000); }},
        {"it goes to the other side",
         [](Ptr<void> buffer) {
             set_mix_bins(buffer, {{1, 0}});
         }},
    };
    for (const Case& test : cases) {
        const Ptr<void> buffer = create_buffer(pcm(1, 48000), loud);
        // The sound begins on the left alone, so that the move to the right is a change from full
        // to nothing on the side that is heard.
        set_mix_bins(buffer, {{0, 0}});
        dsound_buffer_play(buffer, 0, 0, looping);
        Sound heard = listen(2 * block)[0];
        test.change(buffer);
        // Long enough for the 1000 frames to run out in the case that stops looping.
        const Sound after = listen(8 * block)[0];
        heard.insert(heard.end(), after.begin(), after.end());
        // The widest change is the new data, from 0.5 to -0.5, and it may take no less than one
        // block.
        EXPECT_LT(largest_jump(heard), 2.0f * 0.5f / block + 1e-4f) << test.name;
        // In the case that released the buffer already, this second release just fails.
        dsound_buffer_release(buffer);
        listen(2 * block);
    }
}

TEST_F(SoundTest, ALoopMovesAwayWithoutAClick) {
    std::vector<s16> halves(4000, 16384);
    // The first 2000 frames sound at -0.5 and the others at 0.5, so the sign tells which half is
    // playing.
    std::fill_n(halves.begin(), 2000, s16{-16384});
    const Ptr<void> buffer = create_buffer(pcm(1, 48000), halves);
    Sound heard;
    const auto go_on = [&](f32 expected) {
        const Sound part = listen(2 * block)[0];
        EXPECT_NEAR(part.back(), expected, 1e-3);
        heard.insert(heard.end(), part.begin(), part.end());
    };
    // 4100 bytes are frame 2050, just inside the second half.
    dsound_buffer_set_play_offset(buffer, 4100);
    dsound_buffer_play(buffer, 0, 0, looping);
    go_on(0.5f);
    // The region is the first half, and the position behind it has to come back into it.
    dsound_buffer_set_loop_region(buffer, 0, 4000);
    go_on(-0.5f);
    // Without looping the region no longer binds, so the position set next stays in the second
    // half. Looping again pulls it back.
    dsound_buffer_play(buffer, 0, 0, 0);
    dsound_buffer_set_play_offset(buffer, 4100);
    go_on(0.5f);
    dsound_buffer_play(buffer, 0, 0, looping);
    go_on(-0.5f);
    EXPECT_LT(largest_jump(heard), 1.0f / block + 1e-4f);
}

TEST_F(SoundTest, OddRequestsAreHarmless) {
    const Ptr<void> buffer = create_buffer(pcm(1, 48000), tone(1000, 48000, 1000));
    // The data has 2000 bytes. A region may begin exactly at the end, but not one byte behind it.
    EXPECT_EQ(dsound_buffer_set_loop_region(buffer, 2000, 0), 0u);
    EXPECT_EQ(dsound_buffer_set_loop_region(buffer, 2001, 0), sound_invalid_region);
    // 4 + 0xFFFF'FFFE wraps to 2 in 32 bits, so the sum alone would look like a region inside the
    // data.
    EXPECT_EQ(dsound_buffer_set_loop_region(buffer, 4, 0xFFFF'FFFE), sound_invalid_region);
    EXPECT_EQ(dsound_buffer_set_play_region(buffer, 2001, 1), sound_invalid_region);
    // Unlike a loop region, a play region may be longer than the data; only its begin has to fit.
    EXPECT_EQ(dsound_buffer_set_play_region(buffer, 100, 0xFFFF'FFFE), 0u);

    const auto expect_sane = [&](const char* what) {
        for (const Sound& side : listen(16 * block)) {
            for (const f32 sample : side) {
                // A sample that is no number fails here too, because no comparison with it holds.
                ASSERT_LE(std::abs(sample), 1.001f) << what;
            }
        }
    };
    u32 status = 9;
    dsound_buffer_set_loop_region(buffer, 100, 1);  // no whole frame
    dsound_buffer_play(buffer, 0, 0, looping);
    expect_sane("an empty region");
    dsound_buffer_get_status(buffer, status);
    // There is nothing to repeat, so the voice ends instead of looping forever.
    EXPECT_EQ(status, 0u);

    dsound_buffer_set_loop_region(buffer, 100, 2);  // one frame
    for (const u32 hertz : {1u, 48000u, 0xFFFF'FFFFu}) {
        dsound_buffer_set_frequency(buffer, hertz);
        dsound_buffer_play(buffer, 0, 0, looping | from_start);
        expect_sane("a region of one frame");
    }
    // The last frequency is still set: 0xFFFF'FFFF / 48000 is about 89478 frames a step, many
    // times the whole buffer.
    dsound_buffer_set_loop_region(buffer, 0, 0);
    expect_sane("thousands of frames a step");
    for (const Ptr<void> data : {Ptr<void>{0x83FF'FFF0}, Ptr<void>{0x7000'0000}, Ptr<void>{0xFFFF'FFFF}}) {
        dsound_buffer_set_data(buffer, data, 0xFFFF'FFFF);
        dsound_buffer_play(buffer, 0, 0, looping);
        expect_sane("data outside the memory");
    }

    const WaveFormat formats[] = {{},
                                  {format_adpcm, 9, 48000, 0, 9 * 36, 4},
                                  {format_adpcm, 8, 48000, 0, 1, 4},
                                  {0x55, 65535, 1, 0, 65535, 24},
                                  {format_pcm, 2, 48000, 0, 1, 16}};
    const Ptr<s16> data = place(tone(1000, 48000, 5000));
    for (const WaveFormat& format : formats) {
        // Brings back proper data after the addresses above, so that the format alone is odd.
        dsound_buffer_set_data(buffer, data, 10000);
        dsound_buffer_set_format(buffer, GuestLocal<WaveFormat>(format));
        dsound_buffer_play(buffer, 0, 0, looping | from_start);
        expect_sane("an odd format");
    }
    // An address beside a buffer, null and a buffer taken for a stream must fail as handles
    // without being followed.
    EXPECT_EQ(dsound_buffer_play(Ptr<void>{buffer.address + 4}, 0, 0, 0), sound_failed);
    EXPECT_EQ(dsound_buffer_play(nullptr, 0, 0, 0), sound_failed);
    EXPECT_EQ(dsound_stream_release(buffer), sound_failed);
}

TEST_F(SoundTest, VoicesRunOutAndComeBack) {
    std::vector<Ptr<void>> buffers;
    const SoundBufferDescription description{.size = 24, .data_size = 64};
    Ptr<void> buffer;
    // Creates until the first failure, so the count is the number of voices there are.
    while (dsound_buffer_create(nullptr, description, buffer, nullptr) == sound_done) {
        buffers.push_back(buffer);
    }
    EXPECT_EQ(buffers.size(), max_voices);
    EXPECT_EQ(dsound_buffer_release(buffers[100]), 0u);
    // A second release must fail and not free the voice once more.
    EXPECT_EQ(dsound_buffer_release(buffers[100]), sound_failed);
    EXPECT_EQ(dsound_buffer_create(nullptr, description, buffer, nullptr), sound_done);
    dsound_buffer_release(buffer);
    // The data is far too large. The call has to give back the voice it may have taken, or the
    // next creation would find none.
    EXPECT_EQ(dsound_buffer_create(nullptr, {.size = 24, .data_size = 0xFFFF'FFF0}, buffer, nullptr), sound_failed);
    EXPECT_EQ(dsound_buffer_create(nullptr, description, buffer, nullptr), sound_done) << "its voice is free again";
}

}  // namespace
