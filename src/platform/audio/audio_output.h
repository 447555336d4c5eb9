// Sound to the PC's loudspeakers, on whatever device there is at the moment.
#pragma once

#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>
#include <vector>

#include "guest/types.h"

namespace platform {

/// Finds how much a device takes at a time. SDL asks for it in small buffers, one right after the other.
class DeviceGulps {
  public:
    using Clock = std::chrono::steady_clock;

    void add(u32 samples, Clock::time_point now);

    /// Samples of a gulp behind its first buffer: these have to be queued as well when it begins.
    u32 extra() const { return extra_; }

  private:
    Clock::time_point last_;
    u32 gulp_ = 0, extra_ = 0;
};

/// A queue of 16-bit sound between one thread that makes it and the device. The device is opened, watched and opened
/// again on a thread of its own: it may be missing, vanish, hang or come back without holding up anybody.
class AudioOutput {
  public:
    AudioOutput(u32 rate, u32 channels);
    ~AudioOutput();
    AudioOutput(const AudioOutput&) = delete;
    AudioOutput& operator=(const AudioOutput&) = delete;

    /// Waits until fewer than `frames` are queued. False when there is no device that plays them.
    bool wait_for_room(u32 frames);

    void queue(const s16* samples, u32 frames);

    /// Whether the device wanted more than there was since the last call.
    bool ran_short();

  private:
    using Clock = std::chrono::steady_clock;
    enum class Device { opening, playing, missing };

    void keep_device();
    bool open_device();
    void close_device();
    bool device_is_lost();
    void take(s16* samples, u32 count);

    const u32 rate_, channels_;
    u32 device_ = 0;  // of SDL; this and the next one are used by the device's thread only
    int device_count_ = 0;

    std::mutex mutex_;
    std::condition_variable room_, end_;  // for the writer, and for the device's thread
    Device state_ = Device::opening;
    bool ended_ = false;
    std::vector<s16> ring_;
    u64 written_ = 0, taken_ = 0;  // samples since the start
    bool ran_short_ = false;
    DeviceGulps gulps_;
    Clock::time_point last_call_;  // of the device for more sound

    std::thread device_thread_;
};

/// Lets the calling thread run before all others, as far as the system allows.
void make_thread_time_critical();

}  // namespace platform
