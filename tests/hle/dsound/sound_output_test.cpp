// The way of the mix to the loudspeakers and into a recording.
#include "hle/dsound/sound_output.h"

#include <unistd.h>

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <thread>

#include "app/cutscene_fast_forward.h"
#include "kernel/kernel.h"
#include "support/sound_test.h"

using namespace hle;

namespace {

// Checks what happens to finished blocks of the mix: how many are queued, how they become 16-bit
// samples, how fast forward mutes them, and what a recording holds after the program has ended.
// The queue length is a number of blocks derived from a text, and it stays between 3 and 16. The
// recording is made in a child process with the mixer's own thread, and the parent then reads the
// file.
TEST(SoundOutput, LatencyGivesTheLengthOfTheQueue) {
    EXPECT_EQ(output_queue_blocks(nullptr), 7u);
    EXPECT_EQ(output_queue_blocks(""), 7u);
    // Small and negative numbers end at the lower bound, and one too long for 32 bits ends at the
    // upper bound.
    EXPECT_EQ(output_queue_blocks("0"), 3u);
    EXPECT_EQ(output_queue_blocks("-5"), 3u);
    EXPECT_EQ(output_queue_blocks("40"), 8u);
    EXPECT_EQ(output_queue_blocks("99999999999999"), 16u);
}

TEST(SoundOutput, LoudSamplesAreCutOffAndCounted) {
    Mix mix{};
    mix.speakers[0][0] = 1;
    mix.speakers[1][0] = -1.5f;
    mix.speakers[0][1] = -0.5f;
    mix.speakers[1][1] = 7;
    s16 samples[2 * block_frames];
    EXPECT_EQ(convert_mix(mix, 2, samples), 2u);
    // Samples lie frame by frame, left before right. -0.5 * 32767 = -16383.5 loses its fraction,
    // and the 1 is full scale without counting as cut off.
    EXPECT_EQ(std::vector<s16>(samples, samples + 4), (std::vector<s16>{32767, -32767, -16383, 32767}));
}

TEST_F(SoundTest, FastForwardSkipsSoundUnheardAndWithoutClicks) {
    const Ptr<void> buffer = create_buffer(pcm(1, 48000), std::vector<s16>(20000, 16384));
    dsound_buffer_play(buffer, 0, 0, 0);
    constexpr f32 loudness = 0.5f, click = 0.01f;
    f32 last = 0;
    // Mixes one block. Since last lives on between the calls, a jump at the border of two blocks
    // is noticed as well.
    const auto hear = [&](f32 end) {
        Mix mix;
        mix_block(2, mix);
        for (const f32 sample : mix.speakers[0]) {
            ASSERT_NEAR(sample, last, click);
            last = sample;
        }
        EXPECT_NEAR(last, end, 1e-6);
    };
    hear(loudness);
    app::fast_forward_scale = 16;
    hear(0);
    hear(0);
    // One block at normal speed and two at sixteen times the speed: 1 + 2 * 16 = 33.
    EXPECT_EQ(find_voice(buffer.address)->position, position_of_frame(33 * block));
    app::fast_forward_scale = 1;
    hear(loudness);
}

class RecordingTest : public SoundTest {
  protected:
    /// Plays a tone of a fifth of a second to its end with the mixer's own thread, then ends the program in a sound.
    [[noreturn]] void play_and_exit(const std::string& recording) {
        // The variables have to be in place before the sound calls below bring the mixer up.
        setenv("RECOMP_DSOUND_WAV", recording.c_str(), 1);
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        mixer_started = false;
        const Ptr<void> buffer = create_buffer(pcm(1, 48000), tone(750, 48000, 9616));
        dsound_buffer_play(buffer, 0, 0, 0);
        // The status falls to 0 only after the mixer's thread has played the tone to its end.
        for (u32 status = 1; status;) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            dsound_buffer_get_status(buffer, status);
        }
        // This sound lasts two seconds, so after 50 milliseconds the program ends while it is
        // loud.
        dsound_buffer_play(create_buffer(pcm(1, 48000), std::vector<s16>(96000, 16384)), 0, 0, 0);
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        kernel::end_program(0);
    }
};

TEST_F(RecordingTest, HoldsWhatWasPlayedWhenTheProgramEnds) {
    const std::string path = testing::TempDir() + "mix_" + std::to_string(getpid()) + ".wav";
    // The child process keeps its environment and its exit to itself; the text is expected in its
    // error output.
    EXPECT_EXIT(play_and_exit(path), testing::ExitedWithCode(0), "recording the mix");

    std::ifstream file(path, std::ios::binary);
    // 44 bytes as eleven words: word 1 is the size of what follows it, word 6 the rate, word 10
    // the size of the samples.
    u32 header[11] = {};
    file.read(reinterpret_cast<char*>(header), sizeof(header));
    const u32 size = header[10];
    EXPECT_GE(std::filesystem::file_size(path), size + 44);
    EXPECT_EQ(header[1], size + 36);
    EXPECT_EQ(header[6], mix_rate);

    std::vector<s16> samples(size / 2);
    file.read(reinterpret_cast<char*>(samples.data()), size);
    Sound left;
    for (std::size_t i = 0; i < samples.size(); i += 2) {
        left.push_back(samples[i] / 32767.0f);
    }
    // The recording may begin with silence from before the tone.
    const auto begin = std::find_if(left.begin(), left.end(), [](f32 sample) { return sample != 0; });
    ASSERT_GE(left.end() - begin, 9000);
    // The first 256 frames are left to the fade. A period takes 48000 / 750 = 64 frames, so 8704
    // frames are 136 whole ones.
    EXPECT_NEAR(amplitude_at({begin + 256, begin + 256 + 8704}, 750), 0.5, 0.005);
    EXPECT_LT(largest_jump(left), 0.051);
    EXPECT_EQ(left.back(), 0) << "the loudspeakers would click";
    std::filesystem::remove(path);
}

}  // namespace
