// Loudspeakers that are missing, come and go.
#include "platform/audio/audio_output.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>

namespace {

using namespace std::chrono_literals;

// The queue is 1536 frames long. A frame is two samples, so a block of silence holds 512.
constexpr u32 block_frames = 256, queue_frames = 6 * block_frames;
constexpr s16 silence[2 * block_frames] = {};
// SDL reserves 1 for its old single-device interface, so the first device that is opened gets 2.
constexpr SDL_AudioDeviceID first_device = 2;

/// Whether a device takes more blocks than the queue holds before long.
bool is_played(platform::AudioOutput& output) {
    // Room is found for the 13th time when 13 * 256 = 3328 exceeds 3072. Twelve blocks were queued
    // by then, twice what fits, so a device must have taken some. The deadline turns a hang into a
    // failure.
    const auto end = std::chrono::steady_clock::now() + 10s;
    for (u32 played = 0; std::chrono::steady_clock::now() < end;) {
        if (!output.wait_for_room(queue_frames)) {
            std::this_thread::yield();
        } else if (++played * block_frames > 2 * queue_frames) {
            return true;
        } else {
            output.queue(silence, block_frames);
        }
    }
    return false;
}

TEST(AudioOutput, QueuesWhatADeviceTakesAtATime) {
    constexpr u32 buffer = 1024;
    platform::DeviceGulps gulps;
    platform::DeviceGulps::Clock::time_point now{};
    const auto take = [&](u32 buffers) {
        now += 10ms * buffers;
        for (u32 i = 0; i < buffers; ++i) {
            gulps.add(buffer, now += 10us);
        }
        return gulps.extra();
    };
    take(4);
    // Four buffers arrive 10 us apart after a pause. One is the usual amount, the other three are
    // extra: 3072 frames.
    EXPECT_EQ(take(4), 3 * buffer);
    for (u32 i = 0; i < 1000; ++i) {
        take(1);
    }
    EXPECT_EQ(gulps.extra(), 0u) << "a device with small buffers needs no long queue";
}

TEST(AudioOutput, FindsItsDeviceAgain) {
    setenv("SDL_AUDIODRIVER", "missing", 1);
    platform::AudioOutput output(48000, 2);
    EXPECT_FALSE(output.wait_for_room(queue_frames));
    // The same output has to pick up the new driver, without being made again.
    setenv("SDL_AUDIODRIVER", "dummy", 1);  // plays at the right pace, unheard
    EXPECT_TRUE(is_played(output));

    SDL_CloseAudioDevice(first_device);  // vanishes without a word
    EXPECT_TRUE(is_played(output));
    unsetenv("SDL_AUDIODRIVER");
}

TEST(AudioOutput, WaitsForADeviceThatIsSlowToStart) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    platform::AudioOutput output(48000, 2);
    EXPECT_TRUE(is_played(output));
    SDL_PauseAudioDevice(first_device, true);
    // A paused device takes nothing, so this ends when the queue is full.
    while (output.wait_for_room(queue_frames)) {
        output.queue(silence, block_frames);
    }
    std::this_thread::sleep_for(1100ms);
    EXPECT_FALSE(output.wait_for_room(queue_frames)) << "another one would start as slowly";
    SDL_PauseAudioDevice(first_device, false);
    EXPECT_TRUE(is_played(output));
    unsetenv("SDL_AUDIODRIVER");
}

}  // namespace
