// Sends the mix to the PC's loudspeakers at a steady pace, or keeps time silently without them.
#include "hle/dsound/sound_output.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <optional>
#include <thread>
#include <utility>

#include "app/cutscene_fast_forward.h"
#include "app/settings.h"
#include "audio/mix_recording.h"
#include "kernel/kernel.h"
#include "platform/audio/audio_output.h"
#include "platform/audio/wall_clock.h"

namespace hle {

namespace {

using Clock = std::chrono::steady_clock;
using namespace std::chrono_literals;

// Set by fade_out and read in mix_block on the mixer thread, hence atomic.
std::atomic<bool> program_ends = false;

/// Sound that is cut off clicks: it fades, and is heard until then, before the program is gone.
void fade_out() {
    constexpr auto queue_time = 100ms;  // in the output, the sound server and the device
    // The flag comes before the sleep, during which the mixer thread must still mix the fading
    // block and the output must play it.
    program_ends = true;
    std::this_thread::sleep_for(queue_time);
}

/// Counts what went wrong and tells of it every ten seconds.
class Statistics {
  public:
    void count(u32 clipped, bool is_underrun) {
        clipped_ += clipped;
        underruns_ += is_underrun;
        // The time is looked at only when a block is counted, so a period can last longer than ten
        // seconds; the message gives its real length.
        const auto passed = Clock::now() - since_;
        if (passed < 10s) {
            return;
        }
        if (clipped_ || underruns_) {
            std::fprintf(stderr, "[DSOUND] last %lds: %u output underruns, %u clipped samples\n",
                         std::chrono::duration_cast<std::chrono::seconds>(passed).count(), underruns_, clipped_);
        }
        *this = {};
    }

  private:
    Clock::time_point since_ = Clock::now();
    u32 clipped_ = 0, underruns_ = 0;
};

[[noreturn]] void run_mixer() {
    const u32 channels = static_cast<u32>(app::speaker_count());
    // One block less than the limit, because the loop below already has a finished block in hand
    // while it waits for room. The result is 2 to 15.
    const u32 queue_blocks = output_queue_blocks(std::getenv("RECOMP_AUDIO_LATENCY_MS")) - 1;
    std::fprintf(stderr, "[DSOUND] output queue %u x %u frames (~%u ms)\n", queue_blocks, block_frames,
                 queue_blocks * block_frames * 1000 / mix_rate);
    platform::make_thread_time_critical();

    platform::AudioOutput output(mix_rate, channels);
    audio::MixRecording recording("DSOUND", channels == 2 ? std::getenv("RECOMP_DSOUND_WAV") : nullptr);
    Statistics statistics;
    platform::WallClock wall_clock;
    Mix mix{};
    s16 samples[block_frames * max_speakers];
    // Empty at first, which differs from both true and false, so the first round always logs which
    // way the sound goes.
    std::optional<bool> is_heard;
    u32 blocks_queued = 0;  // since the device began to play
    for (;;) {
        // Mixing comes before the wait, so the block is ready as soon as there is room. It takes
        // place with or without a device, which keeps the title's sounds moving.
        mix_block(channels, mix);
        const u32 clipped = convert_mix(mix, channels, samples);
        recording.add(samples, block_frames);

        const bool has_device = output.wait_for_room(queue_blocks * block_frames);
        if (has_device != is_heard) {
            is_heard = has_device;
            blocks_queued = 0;
            if (has_device) {
                std::fprintf(stderr, "[DSOUND] SDL2 output, %u Hz %s\n", mix_rate, channels == 2 ? "stereo" : "5.1");
            } else {
                std::fputs("[DSOUND] no sound device: mixing on a wall clock, silently\n", stderr);
            }
        }
        if (has_device) {
            // Running short is expected while the queue first fills and is not counted then. With
            // 2 queue blocks, the count starts when 4 blocks went before this one.
            statistics.count(clipped, output.ran_short() && blocks_queued > queue_blocks + 1);
            ++blocks_queued;
            output.queue(samples, block_frames);
        } else {
            // Without a device nothing else slows the loop, and the sounds would rush by.
            wall_clock.wait_for_block(block_frames, mix_rate);
        }
    }
}

}  // namespace

void start_mixer() {
    // The exchange lets only the first caller through, even when several threads call at once. The
    // thread is detached because run_mixer never returns.
    if (!mixer_started.exchange(true)) {
        std::fputs("[DSOUND] host mixer (HLE)\n", stderr);
        kernel::at_end(fade_out);
        std::thread(run_mixer).detach();
    }
}

u32 output_queue_blocks(const char* latency) {
    constexpr s64 default_latency = 32;
    // An empty text counts as no setting, while one that is not a number reads as 0 and so ends at
    // the least queue.
    const s64 wanted = latency && *latency ? std::strtol(latency, nullptr, 10) : default_latency;
    const s64 milliseconds = std::clamp<s64>(wanted, 0, 1000);
    // The division rounds down, so one block is added to cover the wanted time. A latency of 0
    // gives 1 block, which is raised to 3.
    return static_cast<u32>(std::clamp<s64>(milliseconds * mix_rate / 1000 / block_frames + 1, 3, 16));
}

/// Takes a block from one loudness to another, without a click.
static void ramp(Mix& mix, u32 channels, f32 from, f32 to) {
    for (u32 channel = 0; channel < channels; ++channel) {
        for (u32 i = 0; i < block_frames; ++i) {
            // Counting from i + 1 makes the last sample reach `to` exactly, so the next block can
            // go on from there without a jump.
            mix.speakers[channel][i] *= std::lerp(from, to, static_cast<f32>(i + 1) / block_frames);
        }
    }
}

void mix_block(u32 channels, Mix& mix) {
    // The loudness at the end of the previous block. It is kept between calls without a lock, so
    // only one thread may mix.
    static f32 loudness = 1;
    const auto render_block = channels == 2 ? render : render6;
    const s32 speed = app::game_speed();
    const f32 goal = speed > 1 || program_ends ? 0 : 1;
    render_block(mix);
    if (loudness != 1 || goal != 1) {
        // The exchange hands the old loudness to the ramp and stores the new one. The ramp also
        // runs from 0 to 0, which keeps later blocks silent, and from 0 to 1 when normal speed
        // returns.
        ramp(mix, channels, std::exchange(loudness, goal), goal);
    }
    // At speed 4 this renders three more blocks and throws them away; at speed 1 or less, none.
    for (s32 i = 1; i < speed; ++i) {
        static Mix unheard;
        render_block(unheard);
    }
}

u32 convert_mix(const Mix& mix, u32 channels, s16* samples) {
    constexpr f32 loudest = 32767;
    u32 clipped = 0;
    for (u32 channel = 0; channel < channels; ++channel) {
        for (u32 i = 0; i < block_frames; ++i) {
            const f32 sample = mix.speakers[channel][i];
            const f32 held = std::clamp(sample, -1.0f, 1.0f);
            // Only samples beyond the limits count: 1.5 is held to 1.0, becomes 32767 and is
            // counted, while exactly 1.0 is not.
            clipped += held != sample;
            samples[i * channels + channel] = static_cast<s16>(held * loudest);
        }
    }
    return clipped;
}

}  // namespace hle
