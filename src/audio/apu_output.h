// The way from the sound chip to the PC's loudspeakers, which sets the chip's pace.
#pragma once

#include <optional>

#include "audio/apu_state.h"
#include "audio/mix_recording.h"
#include "platform/audio/audio_output.h"
#include "platform/audio/wall_clock.h"

namespace audio {

class ApuOutput {
  public:
    ApuOutput();

    /// Waits until the next frames are due: until the device has room, or by the clock when there is none.
    void wait();

    /// Plays the monitor's frames, with the program's own sounds.
    void play(const MCPXAPUState& apu);

  private:
    platform::AudioOutput output_{chip_rate, 2};
    platform::WallClock wall_clock_;
    MixRecording recording_;
    std::optional<bool> has_device_;
};

}  // namespace audio
