// Puts the frames of the sound chip together and queues them for the device.
#include "audio/apu_output.h"

#include <cstdio>
#include <cstdlib>

#include "audio/apu_core.h"
#include "audio/host_voices.h"

namespace audio {

namespace {

// 8 frames of 32 samples are 256, about 5.3 ms.
constexpr u32 group_samples = monitor_frames * frame_samples;
constexpr u32 queue_samples = 6 * group_samples;  // 32 ms

}  // namespace

ApuOutput::ApuOutput() : recording_("APU", std::getenv("RECOMP_APU_WAV")) {}

void ApuOutput::wait() {
    const bool has_device = output_.wait_for_room(queue_samples);
    // has_device_ is empty at first and equals neither answer, so the first call reports the
    // output; later ones report just changes.
    if (has_device != has_device_) {
        has_device_ = has_device;
        std::fprintf(stderr,
                     has_device ? "[APU] SDL2 output, %u Hz stereo\n" : "[APU] SDL2 unavailable: silent at %u Hz\n",
                     chip_rate);
    }
    if (!has_device) {
        // Without a device nothing else would hold the chip back to its rate.
        wall_clock_.wait_for_block(group_samples, chip_rate);
    }
}

void ApuOutput::play(const MCPXAPUState& apu) {
    // A copy, since the program's own sounds are mixed into it and the monitor must stay as it is.
    StereoSample samples[group_samples];
    std::memcpy(samples, apu.monitor.data(), sizeof(samples));
    add_host_voices(samples, group_samples);
    // Recorded before the device is asked about, so a silent run is recorded too.
    recording_.add(&samples[0].left, group_samples);
    if (has_device_ == true) {
        output_.queue(&samples[0].left, group_samples);
    }
}

}  // namespace audio
