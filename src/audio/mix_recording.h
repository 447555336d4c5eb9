// Records the stereo mix to a WAV file, for listening and for tests.
#pragma once

#include <cstdio>

#include "guest/types.h"

namespace audio {

class MixRecording {
  public:
    /// Begins a recording in a new file; without a name, or when the file cannot be made, nothing is recorded.
    /// `tag` begins the log lines about it.
    MixRecording(const char* tag, const char* path);
    ~MixRecording();
    MixRecording(const MixRecording&) = delete;
    MixRecording& operator=(const MixRecording&) = delete;

    /// Adds a block of interleaved stereo frames. The file is whole after each; at 180 seconds it is closed.
    void add(const s16* samples, u32 frames);

  private:
    void finish();

    const char* const tag_;
    std::FILE* file_ = nullptr;
    u32 frames_ = 0;
};

}  // namespace audio
