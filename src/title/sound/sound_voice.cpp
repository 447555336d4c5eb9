// Gives each playing sound a buffer of the sound device, and takes it back at the end.
#include "title/sound/sound_voice.h"

#include <algorithm>
#include <cmath>

#include "hle/dsound/dsound_calls.h"
#include "title/maths/scalar_math.h"
#include "title/sound/sound_manager.h"
#include "title/sound/sound_spatial.h"
#include "title/sound/sound_stream.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/list_records.h"
#include "title/system/title_lock.h"

namespace title {

namespace {

// Keeps voices on an idle or a playing list and lends them sound device buffers. Playing a voice
// moves it to the playing list. A repeated update walks that list, starts missing buffers, applies
// settings marked as changed and stops voices that have ended, which gives their buffers back.
// Many setters just store a value with a change bit and leave the device to that update.
// Positional voices are handed to the spatial code, and in console sound mode their buffers come
// from a fixed pool. The sound lock guards this shared state and is taken again in nested calls,
// so it has to be re-entrant.
constexpr u32 in_a_loop = 1, from_start = 2;
// Has each change bit set, so that the first update after a start gives the new buffer the
// settings it has not had yet.
constexpr u32 everything_changed = 0xFFFFFFFF;
constexpr Number least_level{0x204C64, 0.001};
constexpr Number shortest_distance{0x1FABC8, 0.01};

// Decides between the pool and a separate buffer, both when a buffer is taken and when it is given
// back. The sound mode must stay the same between the two, or the buffer goes back to the wrong
// place.
bool plays_in_console_space(Ptr<SoundVoice> voice) {
    return *sound_mode == console_sound_mode && voice->is_positional;
}

u32 loop_flag(Ptr<SoundVoice> voice) {
    return voice->loops == 1 ? in_a_loop : 0;
}

// A voice has one link for both lists, so it leaves the old one before it enters the new one. The
// flag changes together with the list, and sound_voice_get_state relies on that. The caller holds
// the sound lock.
void move_to(Ptr<ListHead> list, Ptr<SoundVoice> voice) {
    ListNode& link = voice->link;
    list_node_unlink(link);
    list_node_insert(*list, link, voice);
    voice->is_listed_as_playing = list == playing_voices;
}

Ptr<SoundVoice> create(Ptr<SoundSample> sample, f32 value, bool is_positional) {
    const Ptr<SoundVoice> voice = heap_new<SoundVoice>();
    if (!voice) {
        return nullptr;
    }
    voice->creation_value = value;
    voice->sample = sample;
    voice->is_positional = is_positional;
    voice->frequency = sample ? sample->sample_rate : 0;
    voice->volume = 1;
    const TitleLockScope lock(*sound_lock);
    list_node_insert(*idle_voices, voice->link, voice);
    return voice;
}

hle::WaveFormat format_of(const SoundSample& sample) {
    if (sample.is_compressed) {
        const GuestLocal<hle::WaveFormat> format;
        hle::dsound_adpcm_format_build(1, sample.sample_rate, *format);
        return *format;
    }
    // 16-bit mono: a frame takes 2 bytes, so 22050 Hz means 44100 bytes per second.
    return {hle::format_pcm, 1, sample.sample_rate, 2 * sample.sample_rate, 2, 16, 0, 0};
}

/// Takes the next free 3-D buffer; null when all are in use.
Ptr<void> take_from_pool(Ptr<hle::WaveFormat> format) {
    if (*sound_buffers_in_use >= static_cast<s32>(sound_buffer_pool_size)) {
        return nullptr;
    }
    // The number in use is also the index of the next free buffer, so the buffers in use must stay
    // at the front of the pool. An empty slot is not counted.
    const Ptr<void> buffer = sound_buffer_pool[*sound_buffers_in_use];
    if (buffer) {
        ++*sound_buffers_in_use;
        hle::dsound_buffer_set_format(buffer, format);
    }
    return buffer;
}

Ptr<void> create_buffer(Ptr<hle::WaveFormat> format) {
    const hle::SoundBufferDescription description{sizeof(description), 0, 0, format, nullptr, 0};
    Ptr<void> buffer;
    if (hle::dsound_buffer_create(*sound_device, description, buffer, nullptr) != hle::sound_done) {
        return nullptr;
    }
    ++*sound_buffer_count;
    return buffer;
}

void place_in_console_space(Ptr<SoundVoice> voice) {
    constexpr Number sound_rolloff_curve{0x20F1E4, 0};  // its only point
    const Ptr<void> buffer = voice->buffer;
    // Keeps the near distance from exceeding the far one, then raises it to at least 0.01:
    // distances 50 and 20 give 20, and 0 and 20 give 0.01.
    const f64 nearest = std::min(voice->minimum_distance, voice->maximum_distance);
    // The last argument 1 defers a setting until the device settings are committed, which
    // sound_voice_update_all does after its loop.
    hle::dsound_buffer_set_distance_factor(buffer, sound_listener->distance_factor, 1);
    hle::dsound_buffer_set_min_distance(buffer, static_cast<f32>(std::max(nearest, f64{shortest_distance})), 1);
    hle::dsound_buffer_set_max_distance(buffer, voice->maximum_distance, 1);
    hle::dsound_buffer_set_rolloff_curve(buffer, Ptr<f32>{sound_rolloff_curve.address}, 1, 1);
    hle::dsound_buffer_end_at_max_distance(buffer);
    hle::dsound_buffer_set_doppler_factor(buffer, 10, 0);
}

f32 level_in_group(Ptr<SoundVoice> voice) {
    return voice->group ? voice->volume * voice->group->volume : voice->volume;
}

void leave_group(Ptr<SoundVoice> voice) {
    if (voice->group) {
        list_node_unlink(voice->group_link);
        voice->group = nullptr;
    }
}

/// In seconds.
f64 length_of(Ptr<SoundVoice> voice) {
    constexpr u32 compressed_block = 36, block_frames = 64;
    const SoundSample& sample = *voice->sample;
    // A compressed block of 36 bytes holds 64 frames, and dividing first drops an incomplete
    // block: 3600 bytes are 6400 frames, or 0.2 seconds at 32000 Hz. Uncompressed frames take 2
    // bytes, so 64000 bytes last 1 second at that rate.
    const u32 frames = sample.is_compressed ? sample.size / compressed_block * block_frames : sample.size / 2;
    return f64{frames} / playable_frequency(voice->frequency);
}

/// Whether the sound device has come to the end of a voice's sound, or would have if the voice were in range. Else who
/// comes near would hear what happened long ago.
bool has_ended(Ptr<SoundVoice> voice) {
    // A paused buffer is stopped and would look finished to the status test below, so this has to
    // come first.
    if (voice->state == SoundVoice::paused) {
        return false;
    }
    if (!voice->has_buffer) {
        // Without a buffer there is no status to ask for, so the clock decides, against the end
        // reckoned when the voice was played. A looping voice has no such end.
        return !voice->loops && *game_clock > voice->unheard_end;
    }
    const TitleLockScope lock(*sound_lock);
    const GuestLocal<u32> status;
    hle::dsound_buffer_get_status(voice->buffer, *status);
    return (*status & 1) == 0;
}

}  // namespace

GUEST_FUNCTION(sub_00163050, sound_voice_create_2d);
Ptr<SoundVoice> sound_voice_create_2d(Ptr<SoundSample> sample, f32 value) {
    return create(sample, value, false);
}

GUEST_FUNCTION(sub_001630E0, sound_voice_create_3d);
Ptr<SoundVoice> sound_voice_create_3d(Ptr<SoundSample> sample, f32 value) {
    return create(sample, value, true);
}

GUEST_FUNCTION(sub_00163F90, sound_voice_destroy);
void sound_voice_destroy(Ptr<SoundVoice> voice) {
    if (!voice) {
        return;
    }
    const TitleLockScope lock(*sound_lock);
    // Stopping comes first because it gives the buffer back and relinks the voice among the idle
    // ones. The unlink below then takes it out of whichever list it is in.
    sound_voice_stop(voice);
    list_node_unlink(voice->link);
    leave_group(voice);
    heap_free(voice);
}

GUEST_FUNCTION(sub_00163AF0, sound_voice_play);
void sound_voice_play(Ptr<SoundVoice> voice, u32 loop) {
    if (voice->state != SoundVoice::idle) {
        // A voice under way restarts with the loop setting it already has; the argument counts
        // only for an idle one. Without a buffer the call changes nothing.
        if (voice->has_buffer) {
            hle::dsound_buffer_play(voice->buffer, 0, 0, from_start | loop_flag(voice));
            voice->state = SoundVoice::playing;
        }
        return;
    }
    if (!voice->sample) {
        return;  // it would never end
    }
    const TitleLockScope lock(*sound_lock);
    voice->loops = loop;
    // Uses the frequency of this moment, so a later change of pitch does not move the unheard end.
    // A clock of 10 and a length of 0.2 give 10.2.
    voice->unheard_end = static_cast<f32>(*game_clock + length_of(voice));
    voice->state = SoundVoice::playing;
    voice->changes = everything_changed;
    sound_voice_update(voice);
    move_to(playing_voices, voice);
}

GUEST_FUNCTION(sub_00163BF0, sound_voice_stop);
void sound_voice_stop(Ptr<SoundVoice> voice) {
    if (voice->state == SoundVoice::idle) {
        return;
    }
    const TitleLockScope lock(*sound_lock);
    // The buffer goes back before the state becomes idle, since sound_voice_stop_buffer does
    // nothing for an idle voice.
    sound_voice_stop_buffer(voice);
    move_to(idle_voices, voice);
    voice->state = SoundVoice::idle;
}

GUEST_FUNCTION(sub_00163B80, sound_voice_pause);
void sound_voice_pause(Ptr<SoundVoice> voice, bool pause) {
    // Without a buffer there is nothing to halt or resume, and the request is dropped rather than
    // remembered.
    if (!voice->has_buffer) {
        return;
    }
    if (pause && voice->state == SoundVoice::playing) {
        hle::dsound_buffer_stop(voice->buffer);
        voice->state = SoundVoice::paused;
    } else if (!pause && voice->state == SoundVoice::paused) {
        // Leaves out from_start, so the sound goes on where it stopped. The loop flag has to be
        // given again with the play call.
        hle::dsound_buffer_play(voice->buffer, 0, 0, loop_flag(voice));
        voice->state = SoundVoice::playing;
    }
}

GUEST_FUNCTION(sub_00163D50, sound_voice_get_state);
u32 sound_voice_get_state(Ptr<SoundVoice> voice) {
    if (voice->state == SoundVoice::paused) {
        return SoundVoice::paused;
    }
    // Goes by the list and not by the state, because sound_voice_stop_buffer on its own makes the
    // state idle while the voice stays listed as playing.
    return voice->is_listed_as_playing ? SoundVoice::playing : SoundVoice::idle;
}

GUEST_FUNCTION(sub_00163FD0, sound_voice_update_all);
void sound_voice_update_all() {
    hle::dsound_callbacks_run();
    const TitleLockScope lock(*sound_lock);  // the loading icon's thread calls this, too
    for (const Ptr<SoundVoice> voice : records<SoundVoice>(*playing_voices)) {
        if (has_ended(voice)) {
            sound_voice_stop(voice);
        } else {
            sound_voice_update(voice);
        }
    }
    hle::dsound_device_settings_commit(*sound_device);
}

GUEST_FUNCTION(sub_00163A20, sound_voice_update);
void sound_voice_update(Ptr<SoundVoice> voice) {
    if (voice->is_positional) {
        if (*sound_mode == console_sound_mode) {
            sound_spatial_update_hardware(voice);
        } else {
            sound_spatial_update_software(voice);
        }
        return;
    }
    // Comes first, as a successful start sets all change bits, and the tests below then give the
    // silent buffer its volume and frequency in the same call.
    if (!voice->has_buffer) {
        sound_voice_start_buffer(voice, voice->loops);
    }
    if (voice->changes & SoundVoice::volume_changed) {
        sound_voice_apply_level(voice, level_in_group(voice));
    }
    if (voice->changes & SoundVoice::frequency_changed && voice->buffer) {
        hle::dsound_buffer_set_frequency(voice->buffer, playable_frequency(voice->frequency));
    }
    // Nothing is lost by clearing the bits when no buffer could be had, because a later start sets
    // them all again.
    voice->changes = 0;
}

constexpr Ptr<hle::MixBins> alternate_speakers{0x21CC20};  // of sounds without a place, when they start
constexpr Ptr<hle::MixBins> usual_speakers{0x21CC10};

// The buffer starts silent. The update behind the start gives it its volume.
GUEST_FUNCTION(sub_00163210, sound_voice_start_buffer);
void sound_voice_start_buffer(Ptr<SoundVoice> voice, u32 loop) {
    if (voice->has_buffer || !voice->sample) {
        return;
    }
    const TitleLockScope lock(*sound_lock);
    const SoundSample& sample = *voice->sample;
    const GuestLocal<hle::WaveFormat> format(format_of(sample));
    const Ptr<void> buffer = plays_in_console_space(voice) ? take_from_pool(format) : create_buffer(format);
    voice->buffer = buffer;
    if (!buffer) {
        return;  // the next update tries again
    }
    hle::dsound_buffer_set_data(buffer, sample.data, sample.size);
    hle::dsound_buffer_set_play_offset(buffer, 0);
    hle::dsound_buffer_set_volume(buffer, inaudible);
    if (plays_in_console_space(voice)) {
        place_in_console_space(voice);
    }
    if (*sound_mode == console_sound_mode) {
        const bool alternate = !voice->is_positional && voice->uses_alternate_speakers;
        hle::dsound_buffer_set_mix_bins(buffer, alternate ? alternate_speakers : usual_speakers);
    }
    // Has to precede the play call below, since loop_flag reads it.
    voice->loops = loop;
    voice->state = SoundVoice::playing;
    voice->changes = everything_changed;
    voice->has_buffer = true;
    hle::dsound_buffer_set_play_region(buffer, 0, sample.size);
    // The device takes a start and a length: a loop from 1000 to 5000 is passed as 1000 and 4000.
    hle::dsound_buffer_set_loop_region(buffer, sample.loop_begin, sample.loop_end - sample.loop_begin);
    hle::dsound_buffer_play(buffer, 0, 0, loop_flag(voice));
}

GUEST_FUNCTION(sub_001634D0, sound_voice_stop_buffer);
void sound_voice_stop_buffer(Ptr<SoundVoice> voice) {
    if (!voice->has_buffer || voice->state == SoundVoice::idle) {
        return;
    }
    const TitleLockScope lock(*sound_lock);
    hle::dsound_buffer_stop(voice->buffer);
    if (plays_in_console_space(voice)) {
        sound_buffer_pool_return(voice->buffer);
    } else {
        hle::dsound_buffer_release(voice->buffer);
        --*sound_buffer_count;
    }
    voice->buffer = nullptr;
    voice->state = SoundVoice::idle;
    voice->has_buffer = false;
}

// ---- Volume ----

constexpr Ptr<const f64> volume_curve_base{0x20F040};  // hundredths of a decibel are -(base ^ (exponent * (1 - level)))

// An exponent of 0 gives a power of 1 whatever the base, so full volume comes out as -1, a
// hundredth of a decibel below the top. Clamping comes before the conversion to an integer, so
// that even an infinite power ends as -10000.
s32 sound_attenuation(f64 exponent) {
    constexpr Number silent_volume{0x20F414, -10000};  // hundredths of a decibel
    const f64 level = -std::pow(*volume_curve_base, exponent);
    return math_floor_to_int(static_cast<f32>(std::clamp(level, f64{silent_volume}, 0.0)));
}

GUEST_REGISTERS(sub_00163180, sound_voice_apply_level, ESI);
void sound_voice_apply_level(Ptr<SoundVoice> voice, f32 level) {
    if (voice->buffer) {
        // Level 1 gives exponent 0 and level 0.5 gives 1.75. Level 0 would give a finite 3.5, so
        // levels below 0.001 get the infinite exponent instead.
        const f64 exponent = level < least_level ? silence : volume_curve_exponent * (1 - level);
        hle::dsound_buffer_set_volume(voice->buffer, sound_attenuation(exponent));
    }
}

GUEST_FUNCTION(sub_00164700, sound_movie_set_volume);
s32 sound_movie_set_volume(f32 level) {
    return *movie_volume = std::clamp(sound_attenuation(volume_curve_exponent * (1 - level)), inaudible, 0);
}

GUEST_FUNCTION(sub_00163E90, sound_group_create);
Ptr<SoundGroup> sound_group_create() {
    const Ptr<SoundGroup> group = heap_new<SoundGroup>();
    if (group) {
        group->volume = 1;
    }
    return group;
}

GUEST_FUNCTION(sub_00163EB0, sound_group_set_volume);
void sound_group_set_volume(Ptr<SoundGroup> group, f32 volume) {
    group->volume = volume;
    for (const Ptr<SoundVoice> voice : records<SoundVoice>(group->voices)) {
        if (!voice->is_positional) {
            voice->changes |= SoundVoice::volume_changed;
        } else if (*sound_mode == console_sound_mode) {
            sound_voice_apply_level(voice, level_in_group(voice));
        }
    }
    for (const Ptr<SoundStream> stream : records<SoundStream>(group->streams)) {
        // The stream's own volume does not change; setting it again makes its level follow the
        // group's new volume.
        sound_stream_set_volume(stream, stream->volume);
    }
}

GUEST_FUNCTION(sub_00163F40, sound_group_get_volume);
f64 sound_group_get_volume(Ptr<SoundGroup> group) {
    return group->volume;
}

GUEST_FUNCTION(sub_00163F50, sound_group_add_stream);
void sound_group_add_stream(Ptr<SoundGroup> group, Ptr<SoundStream> stream, Ptr<ListNode> node) {
    list_node_insert(group->streams, *node, stream);
}

GUEST_FUNCTION(sub_00163E00, sound_voice_set_group);
void sound_voice_set_group(Ptr<SoundVoice> voice, Ptr<SoundGroup> group) {
    // The group link can be in one list at a time, so the old group is left before the new one is
    // joined.
    leave_group(voice);
    voice->group = group;
    if (group) {
        list_node_insert(group->voices, voice->group_link, voice);
    }
    if (!voice->is_positional) {
        voice->changes |= SoundVoice::volume_changed;
        if (*sound_mode == console_sound_mode) {
            sound_voice_apply_level(voice, level_in_group(voice));
        }
    }
}

// ---- Settings, which the next update applies ----

GUEST_FUNCTION(sub_00163C60, sound_voice_set_position);
void sound_voice_set_position(Ptr<SoundVoice> voice, const Vec3& position) {
    voice->position = position;
    // The bit is added to those already there, so several settings changed between two updates all
    // stay marked.
    voice->changes |= SoundVoice::position_changed;
}

GUEST_FUNCTION(sub_00163C40, sound_voice_set_facing);
void sound_voice_set_facing(Ptr<SoundVoice> voice, const Vec3& facing) {
    voice->facing = facing;
    voice->changes |= SoundVoice::facing_changed;
}

GUEST_FUNCTION(sub_00163C80, sound_voice_set_velocity);
void sound_voice_set_velocity(Ptr<SoundVoice> voice, const Vec3& velocity) {
    voice->velocity = velocity;
    voice->changes |= SoundVoice::velocity_changed;
}

GUEST_FUNCTION(sub_00163CA0, sound_voice_set_distances);
void sound_voice_set_distances(Ptr<SoundVoice> voice, f32 minimum, f32 maximum) {
    voice->minimum_distance = minimum;
    voice->maximum_distance = maximum;
    voice->changes |= SoundVoice::distances_changed;
}

GUEST_FUNCTION(sub_00163CF0, sound_voice_set_frequency);
void sound_voice_set_frequency(Ptr<SoundVoice> voice, u32 hertz) {
    voice->frequency = hertz;
    voice->changes |= SoundVoice::frequency_changed;
}

GUEST_FUNCTION(sub_00163CD0, sound_voice_set_volume);
void sound_voice_set_volume(Ptr<SoundVoice> voice, f32 level) {
    voice->volume = level;
    if (!voice->is_positional) {
        voice->changes |= SoundVoice::volume_changed;
    }
}

GUEST_FUNCTION(sub_00163D00, sound_voice_set_doppler);
void sound_voice_set_doppler(Ptr<SoundVoice> voice, f32 scale) {
    voice->doppler_scale = scale;
}

constexpr Ptr<hle::MixBins> alternate_speakers_while_playing{0x21CC30};

GUEST_FUNCTION(sub_00163D10, sound_voice_set_alternate_bins);
void sound_voice_set_alternate_bins(Ptr<SoundVoice> voice, bool alternate) {
    voice->uses_alternate_speakers = alternate;
    // Without a buffer the choice is just stored, and sound_voice_start_buffer reads it later. A
    // sound that already has a buffer gets a different alternate table than one that is starting.
    if (*sound_mode == console_sound_mode && voice->buffer) {
        hle::dsound_buffer_set_mix_bins(voice->buffer, alternate ? alternate_speakers_while_playing : usual_speakers);
    }
}

}  // namespace title
