// Steps the envelopes from phase to phase.
#include "audio/apu_envelope.h"

#include <cmath>
#include <cstdio>

#include "runtime/log_limit.h"

namespace audio {

namespace {

constexpr u32 full_level = 255;

// This phase counts up from 0, unlike the others, which count down. With an attack time of 2 the
// length is 32 frames, so a counter of 8 gives the height 0.25 and the level 63.
f32 attack(const EnvelopeTimes& times, Envelope& envelope) {
    const u32 length = frames_per_envelope_time * times.attack;
    // With a length of 0 the comparison fails at once. That avoids a division by zero, gives full
    // height and lets the same frame move on to hold.
    const f32 height = envelope.counter < length ? static_cast<f32>(envelope.counter) / static_cast<f32>(length) : 1;
    envelope.level = static_cast<u32>(height * full_level);
    if (envelope.counter == length) {
        envelope.phase = envelope_hold;
        envelope.counter = frames_per_envelope_time * times.hold;
    } else {
        ++envelope.counter;
    }
    return height;
}

// Writes the whole envelope anew in each frame, so a sustain level that the title changes
// meanwhile is heard at once. The level is kept for a release to fade from.
f32 sustain(const EnvelopeTimes& times, Envelope& envelope) {
    envelope = {envelope_sustain, 0, times.sustain};
    return static_cast<f32>(times.sustain) / full_level;
}

/// Falls until the sustained level is reached.
f32 decay(const EnvelopeTimes& times, Envelope& envelope) {
    if (times.decay == 0) {
        return sustain(times, envelope);
    }
    // The counter starts at 16 times the decay time and falls. For a time of 10, passed is 0 at a
    // counter of 160, which gives level 255; at 80 the level is about 6.5.
    const f32 passed = static_cast<f32>(frames_per_envelope_time * times.decay) - static_cast<f32>(envelope.counter);
    const f32 level = full_level * std::pow(0.999888f, passed * 4096 / static_cast<f32>(times.decay));
    // After the full time the level is about 0.17, so the margin of 0.2 ends the phase even for a
    // sustain of 0, before the counter could fall below 0. A level above 255 means that the
    // counter was larger than the whole decay, as it may be when a voice starts in this phase.
    if (level <= static_cast<f32>(times.sustain) + 0.2f || level > full_level) {
        return sustain(times, envelope);
    }
    --envelope.counter;
    envelope.level = static_cast<u32>(level);
    return level / full_level;
}

/// Fades from the level that the envelope had.
f32 release(u32 time, Envelope& envelope) {
    // A time of 0 has to be caught here, as it is a divisor below.
    if (time == 0 || envelope.counter == 0) {
        envelope.phase = envelope_force_release;
        return 0;
    }
    const f32 left = static_cast<f32>(envelope.counter) / static_cast<f32>(frames_per_envelope_time * time);
    --envelope.counter;
    // The level stays untouched during the release, so each frame scales the same starting point:
    // by 1 at first, by about 0.001 (-60 dB) at the end. The max keeps a counter that is too large
    // from raising the volume.
    return static_cast<f32>(envelope.level) / full_level * std::exp(-6.91f * std::max(0.0f, 1 - left));
}

}  // namespace

// Delay and hold count down from their length and attack counts up from 0. The other phases go on
// with the counter that the record holds.
u32 first_envelope_count(const EnvelopeTimes& times, u32 phase, u32 counter) {
    switch (phase) {
        case envelope_delay:
            return frames_per_envelope_time * times.delay;
        case envelope_attack:
            return 0;
        case envelope_hold:
            return frames_per_envelope_time * times.hold;
        default:
            return counter;
    }
}

f32 voice_step_envelope(const EnvelopeTimes& times, u32 release_time, Envelope& envelope) {
    switch (envelope.phase) {
        case envelope_off:
            envelope.counter = 0;
            // A release that follows then fades from full volume.
            envelope.level = full_level;
            return 1;
        case envelope_delay:
            envelope.level = 0;
            if (envelope.counter > 0) {
                --envelope.counter;
            } else {
                // The counter is 0 here, which is where attack has to begin. The change takes a
                // frame of its own: a delay of 1 is 16 frames of counting and one more of silence.
                envelope.phase = envelope_attack;
            }
            return 0;
        case envelope_attack:
            return attack(times, envelope);
        case envelope_hold:
            envelope.level = full_level;
            if (envelope.counter > 0) {
                --envelope.counter;
            } else {
                envelope.phase = envelope_decay;
                envelope.counter = frames_per_envelope_time * times.decay;
            }
            return 1;
        case envelope_decay:
            return decay(times, envelope);
        case envelope_sustain:
            return sustain(times, envelope);
        case envelope_release:
            return release(release_time, envelope);
        case envelope_force_release:
            return 0;
        default:
            static runtime::LogLimit limit(20);
            if (limit.passes()) {
                std::fprintf(stderr, "[APU] Unknown envelope state 0x%x\n", envelope.phase);
            }
            return 0;
    }
}

}  // namespace audio
