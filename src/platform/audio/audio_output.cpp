// Sound output through SDL.
#include "platform/audio/audio_output.h"

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <string_view>
#include <utility>

#include "platform/sdl.h"

namespace platform {

using namespace std::chrono_literals;

constexpr u32 ring_frames = 16384;
constexpr u32 longest_gulp = 16384;   // samples
constexpr u16 device_frames = 512;    // that SDL asks for at a time
constexpr auto shortest_pause = 2ms;  // between two gulps; SDL fills each in less time
constexpr auto patience = 500ms;      // with a device that takes nothing, until the sound goes on without it
constexpr auto retry_time = 1000ms;   // between looks for a new one
constexpr auto longest_pause = 5s;    // of a device that is not lost; some wake up slowly

AudioOutput::AudioOutput(u32 rate, u32 channels)
    : rate_(rate), channels_(channels), ring_(ring_frames * channels), device_thread_([this] { keep_device(); }) {}

AudioOutput::~AudioOutput() {
    {
        const std::lock_guard lock(mutex_);
        ended_ = true;
    }
    end_.notify_one();
    device_thread_.join();
}

bool AudioOutput::wait_for_room(u32 frames) {
    std::unique_lock lock(mutex_);
    const bool is_known = room_.wait_for(lock, patience, [&] {
        const bool has_room = written_ - taken_ < u64{frames} * channels_ + gulps_.extra();
        return state_ == Device::missing || (state_ == Device::playing && has_room);
    });
    if (!is_known) {
        state_ = Device::missing;  // until it takes something
    }
    return state_ == Device::playing;
}

bool AudioOutput::ran_short() {
    const std::lock_guard lock(mutex_);
    return std::exchange(ran_short_, false);
}

void AudioOutput::queue(const s16* samples, u32 frames) {
    const std::lock_guard lock(mutex_);
    const u32 count = std::min<u32>(frames * channels_, static_cast<u32>(ring_.size() - (written_ - taken_)));
    for (u32 i = 0; i < count; ++i) {
        ring_[written_++ % ring_.size()] = samples[i];
    }
}

void DeviceGulps::add(u32 samples, Clock::time_point now) {
    if (now - last_ > shortest_pause) {
        gulp_ = 0;
        extra_ -= (extra_ + 63) / 64;  // in case that they have become smaller
    }
    last_ = now;
    extra_ = std::max(extra_, std::min(gulp_, longest_gulp));
    gulp_ += samples;
}

/// The device wants sound; what is missing is silence.
void AudioOutput::take(s16* samples, u32 count) {
    {
        const std::lock_guard lock(mutex_);
        last_call_ = Clock::now();
        gulps_.add(count, last_call_);
        if (state_ != Device::playing) {
            state_ = Device::playing;
            taken_ = written_;  // that sound is old
        }
        const u32 there = std::min<u32>(count, static_cast<u32>(written_ - taken_));
        for (u32 i = 0; i < there; ++i) {
            samples[i] = ring_[taken_++ % ring_.size()];
        }
        std::fill(samples + there, samples + count, s16{0});
        ran_short_ |= there < count;
    }
    room_.notify_one();
}

void AudioOutput::keep_device() {
    std::unique_lock lock(mutex_);
    while (!ended_) {
        lock.unlock();
        const bool is_lost = device_ && device_is_lost();
        if (is_lost) {
            close_device();
        }
        const bool is_open = device_ || open_device();
        lock.lock();
        if (is_lost || !is_open) {
            state_ = Device::missing;
            room_.notify_one();
        }
        end_.wait_for(lock, is_open ? patience : retry_time, [&] { return ended_; });
    }
    lock.unlock();
    close_device();
    SDL_TLSCleanup();  // SDL cleans up only after threads that it has made
}

/// Opens the default device. Without a sound server a stereo card has none for 5.1, but plays that when asked by name.
static u32 open_sound(const SDL_AudioSpec& wanted) {
    if (SDL_GetNumAudioDevices(false) == 0) {
        return 0;  // trying would only fill the log with the sound system's complaints
    }
    const u32 device = SDL_OpenAudioDevice(nullptr, false, &wanted, nullptr, 0);
    if (device || wanted.channels <= 2) {
        return device;
    }
    return SDL_OpenAudioDevice(SDL_GetAudioDeviceName(0, false), false, &wanted, nullptr, 0);
}

bool AudioOutput::open_device() {
    if (!sdl_start(SDL_INIT_AUDIO)) {
        return false;
    }
    SDL_AudioSpec wanted{};
    wanted.freq = static_cast<int>(rate_);
    wanted.format = AUDIO_S16SYS;
    wanted.channels = static_cast<u8>(channels_);
    wanted.samples = device_frames;
    wanted.userdata = this;
    wanted.callback = [](void* output, u8* samples, int bytes) {
        static_cast<AudioOutput*>(output)->take(reinterpret_cast<s16*>(samples), static_cast<u32>(bytes) / 2);
    };
    device_ = open_sound(wanted);
    if (!device_) {
        sdl_stop(SDL_INIT_AUDIO);
        return false;
    }
    {
        const std::lock_guard lock(mutex_);
        last_call_ = Clock::now();
    }
    device_count_ = SDL_GetNumAudioDevices(false);
    SDL_PauseAudioDevice(device_, false);
    return true;
}

void AudioOutput::close_device() {
    if (device_) {
        SDL_CloseAudioDevice(device_);
        sdl_stop(SDL_INIT_AUDIO);
        device_ = 0;
    }
}

/// SDL 3 plays on into nothing when a PulseAudio server ends.
static bool hides_a_lost_server() {
    return is_built_upon_sdl3() && std::string_view(SDL_GetCurrentAudioDriver()) == "pulseaudio";
}

/// SDL goes on asking for sound when a device is gone, and says so only in the device's status. A hidden loss shows in
/// the number of devices: there is one less, which may have been ours.
bool AudioOutput::device_is_lost() {
    const bool has_stopped = SDL_GetAudioDeviceStatus(device_) == SDL_AUDIO_STOPPED;
    const int count = SDL_GetNumAudioDevices(false);
    const bool may_be_silent = count < std::exchange(device_count_, count) && hides_a_lost_server();
    const std::lock_guard lock(mutex_);
    return has_stopped || may_be_silent || Clock::now() - last_call_ > longest_pause;
}

void make_thread_time_critical() {
    SDL_SetThreadPriority(SDL_THREAD_PRIORITY_TIME_CRITICAL);
}

}  // namespace platform
