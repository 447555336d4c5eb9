// Loudspeakers that are missing, come and go.
#include "platform/audio/audio_output.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>

namespace {

using namespace std::chrono_literals;

/// Whether a device takes more blocks than the queue holds before long.
bool is_played(platform::AudioOutput& output) {
    constexpr u32 queue_length = 6, block_frames = 256;
    const s16 silence[2 * block_frames] = {};
    const auto end = std::chrono::steady_clock::now() + 10s;
    for (u32 played = 0; std::chrono::steady_clock::now() < end;) {
        if (!output.wait_for_room(queue_length * block_frames)) {
            std::this_thread::yield();
        } else if (++played > 2 * queue_length) {
            return true;
        } else {
            output.queue(silence, block_frames);
        }
    }
    return false;
}

TEST(AudioOutput, FindsItsDeviceAgain) {
    setenv("SDL_AUDIODRIVER", "missing", 1);
    platform::AudioOutput output(48000, 2);
    EXPECT_FALSE(output.wait_for_room(1536));
    setenv("SDL_AUDIODRIVER", "dummy", 1);  // plays at the right pace, unheard
    EXPECT_TRUE(is_played(output));

    constexpr SDL_AudioDeviceID first_device = 2;
    SDL_CloseAudioDevice(first_device);  // vanishes without a word
    EXPECT_TRUE(is_played(output));
    unsetenv("SDL_AUDIODRIVER");
}

}  // namespace
