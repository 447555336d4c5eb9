// Updates the sounds that have a place in the world, in one of two ways: the sound device can work out how they are
// heard, or the title does it.
#include "title/sound/sound_spatial.h"

#include <algorithm>
#include <cmath>

#include "hle/dsound/dsound_calls.h"
#include "title/sound/sound_manager.h"
#include "title/sound/sound_voice.h"

namespace title {

namespace {

constexpr Number speed_of_sound{0x204E88, 340};

bool is_finite(const Vec3& v) {
    return std::isfinite(v.x) && std::isfinite(v.y) && std::isfinite(v.z);
}

/// A loop gives its buffer to others until it comes into range again. Everything else plays on to its end.
void leave_range(Ptr<SoundVoice> voice) {
    if (voice->has_buffer && voice->loops) {
        hle::dsound_buffer_set_volume(voice->buffer, inaudible);
        sound_voice_stop_buffer(voice);
    }
}

void enter_range(Ptr<SoundVoice> voice) {
    if (!voice->has_buffer) {
        sound_voice_start_buffer(voice, voice->loops);
    }
}

f64 group_volume(Ptr<SoundVoice> voice) {
    return voice->group ? voice->group->volume : 1;
}

/// How much of a voice is heard at a distance, in the direction of the unit vector `way` from the listener. What is
/// behind the listener is quieter, unless it is so near that it is all around.
f64 find_gain(Ptr<SoundVoice> voice, f64 distance, const Vec3& way) {
    const f64 nearest = voice->minimum_distance, farthest = voice->maximum_distance;
    f64 gain = 1, directed = 1;
    if (distance <= nearest) {
        directed = nearest > 0 ? distance / nearest * (distance / nearest) : 0;
    } else {
        gain = 1 - (distance - nearest) / (farthest - nearest);
    }
    const f64 everywhere = 1 - directed / 2;
    const f64 ahead = dot(sound_listener->matrix.axis(2), way);
    return gain * (everywhere + (1 - everywhere) * (1 + ahead) / 2);
}

constexpr Number speed_of_sound_inverse{0x20F420, 1 / 340.0};  // of speed_of_sound

/// By what factor the pitch changes while voice and listener move.
f64 find_doppler(Ptr<SoundVoice> voice, const Vec3& way) {
    if (voice->doppler_scale == 0) {
        return 1;
    }
    const f64 speed = dot(way, sound_listener->velocity - voice->velocity);
    return static_cast<f32>(speed_of_sound_inverse *
                            (speed_of_sound - voice->doppler_scale * speed * sound_listener->distance_factor));
}

}  // namespace

u32 playable_frequency(f64 hertz) {
    return static_cast<u32>(hertz > lowest_frequency ? std::min<f64>(hertz, highest_frequency) : lowest_frequency);
}

GUEST_REGISTERS(sub_00163550, sound_spatial_update_hardware, EAX);
void sound_spatial_update_hardware(Ptr<SoundVoice> voice) {
    const f64 range = voice->maximum_distance;
    if (range * range <= length_squared(voice->position - sound_listener->matrix.translation())) {
        leave_range(voice);
        return;
    }
    enter_range(voice);
    if (!voice->has_buffer) {
        return;
    }
    const Ptr<void> buffer = voice->buffer;
    hle::dsound_buffer_set_frequency(buffer, playable_frequency(voice->frequency));
    const Vec3 place = untransform(voice->position, sound_listener->matrix);
    if (is_finite(place)) {
        hle::dsound_buffer_set_position(buffer, place.x, place.y, place.z, 1);
    }
    const Vec3 velocity = unrotate(sound_listener->velocity - voice->velocity, sound_listener->matrix);
    if (is_finite(velocity)) {
        const Vec3 scaled = velocity * voice->doppler_scale;
        hle::dsound_buffer_set_velocity(buffer, scaled.x, scaled.y, scaled.z, 1);
    }
    sound_voice_apply_level(voice, static_cast<f32>(voice->volume * group_volume(voice)));
}

GUEST_REGISTERS(sub_00163780, sound_spatial_update_software, EAX);
void sound_spatial_update_software(Ptr<SoundVoice> voice) {
    Vec3 way = voice->position - sound_listener->matrix.translation();
    const f64 distance = normalise(way);
    if (distance >= voice->maximum_distance) {
        leave_range(voice);
        return;
    }
    enter_range(voice);
    const f64 gain = find_gain(voice, distance, way);
    sound_voice_apply_level(voice, static_cast<f32>(voice->volume * group_volume(voice) * gain));

    if (voice->buffer && (voice->changes & SoundVoice::frequency_changed || voice->doppler_scale != 0)) {
        const f64 doppler = find_doppler(voice, way);
        hle::dsound_buffer_set_frequency(voice->buffer, playable_frequency(voice->frequency * doppler));
    }
    voice->changes = 0;
}

}  // namespace title
