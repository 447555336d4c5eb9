// Puts the frames of the sound chip together and queues them for the device.
#include "audio/apu_output.h"

#include <atomic>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <numbers>

#include "audio/apu_core.h"
#include "audio/host_voices.h"

namespace audio {

namespace {

constexpr u32 group_samples = monitor_frames * frame_samples;
constexpr u32 queue_samples = 6 * group_samples;  // 32 ms
constexpr s16 tone_height = 6000;

std::atomic<bool> tone_is_on = false;

}  // namespace

ApuOutput::ApuOutput() : recording_("APU", std::getenv("RECOMP_APU_WAV")) {}

void ApuOutput::wait() {
    const bool has_device = output_.wait_for_room(queue_samples);
    if (has_device != has_device_) {
        has_device_ = has_device;
        std::fprintf(stderr,
                     has_device ? "[APU] SDL2 output, %u Hz stereo\n" : "[APU] SDL2 unavailable: silent at %u Hz\n",
                     chip_rate);
    }
    if (!has_device) {
        wall_clock_.wait_for_block(group_samples, chip_rate);
    }
}

void ApuOutput::play(const MCPXAPUState& apu) {
    StereoSample samples[group_samples];
    std::memcpy(samples, apu.monitor.data(), sizeof(samples));
    if (tone_is_on) {
        add_test_tone(samples);
    }
    add_host_voices(samples, group_samples);
    recording_.add(&samples[0].left, group_samples);
    if (has_device_ == true) {
        output_.queue(&samples[0].left, group_samples);
    }
}

void ApuOutput::add_test_tone(StereoSample* samples) {
    constexpr f64 turn = 2 * std::numbers::pi;
    for (u32 i = 0; i < group_samples; ++i) {
        const s16 sample = static_cast<s16>(std::sin(tone_phase_) * tone_height);
        samples[i] = {sample, sample};
        tone_phase_ = std::fmod(tone_phase_ + turn * 440 / chip_rate, turn);
    }
}

void mcpx_apu_play_test_tone() {
    tone_is_on = !tone_is_on;
    if (tone_is_on) {
        std::fprintf(stderr, "[APU-TEST] Test tone ON - 440Hz sine, amplitude=%d\n", tone_height);
        mcpx_apu_wake();
    } else {
        std::fputs("[APU-TEST] Test tone OFF\n", stderr);
    }
}

}  // namespace audio
