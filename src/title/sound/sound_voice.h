// Plays, pauses and stops sounds, changes their volume, place and pitch and gathers them in volume groups.
#pragma once

#include <limits>

#include "guest/guest.h"
#include "hle/dsound/sound_records.h"
#include "title/records.h"
#include "title/system/linked_list.h"

namespace title {

/// Volume group of voices and streams.
struct SoundGroup {
    ListHead voices;  // through their group_link
    u8 unknown_4[8];
    ListHead streams;  // through their group_link
    u8 unknown_16[8];
    f32 volume;  // 1 is full
};
static_assert(sizeof(SoundGroup) == 28);

/// A sound that can be played, with volume, place and pitch.
struct SoundVoice {
    enum State : u32 {
        idle = 0,
        paused = 1,
        playing = 2,
    };

    enum Change : u32 {
        position_changed = 0x1,
        facing_changed = 0x2,
        velocity_changed = 0x4,
        distances_changed = 0x8,
        frequency_changed = 0x20,
        volume_changed = 0x40,
    };

    ListNode link;    // among the idle or the playing voices
    f32 unheard_end;  // time of game_clock at which it is over, though nobody was near enough to hear it
    u32 changes;      // not yet applied
    State state;
    f32 creation_value;  // nobody reads it
    b8 is_positional;    // heard from a place in the world
    b8 has_buffer;       // one that was started
    b8 is_listed_as_playing;
    b8 uses_alternate_speakers;
    Ptr<SoundSample> sample;
    u32 loops;  // 1: it does
    Vec3 position;
    u8 unknown_52[4];
    Vec3 facing;  // nobody reads it
    u8 unknown_68[4];
    Vec3 velocity;
    u8 unknown_84[4];
    f32 minimum_distance;  // nearer it does not get louder
    f32 maximum_distance;  // beyond it a looping sound gives its buffer back
    u8 unknown_96[8];
    u32 frequency;  // Hz; at first the sample's rate
    f32 volume;     // 1 is full
    u8 unknown_112[4];
    f32 doppler_scale;      // factor of the velocity; 0: no shift
    Ptr<SoundGroup> group;  // may be null
    ListNode group_link;    // among the voices of the group
    Ptr<void> buffer;       // DirectSound buffer; null without one
};
static_assert(sizeof(SoundVoice) == 140);

/// Makes an idle voice without a place in the world.
Ptr<SoundVoice> sound_voice_create_2d(Ptr<SoundSample> sample, f32 value);

/// Makes an idle voice that is placed in the world.
Ptr<SoundVoice> sound_voice_create_3d(Ptr<SoundSample> sample, f32 value);

inline constexpr s32 inaudible = -10000;  // hundredths of a decibel

/// The volume curve: hundredths of a decibel, from silent_volume to 0, for an exponent that is 0 at full volume.
s32 sound_attenuation(f64 exponent);
inline constexpr f64 silence = std::numeric_limits<f64>::infinity();  // such an exponent

/// Sets the volume of the voice's buffer; a level of 1 is full.
void sound_voice_apply_level(Ptr<SoundVoice> voice, f32 level);

/// Takes a sound buffer for the voice, fills in its sample and starts it silently.
void sound_voice_start_buffer(Ptr<SoundVoice> voice, u32 loop);

/// Stops the voice's buffer and gives it back.
void sound_voice_stop_buffer(Ptr<SoundVoice> voice);

/// Starts a voice that has no buffer yet and applies its changed settings.
void sound_voice_update(Ptr<SoundVoice> voice);

/// Starts an idle voice; a voice that is not idle starts again from the beginning.
void sound_voice_play(Ptr<SoundVoice> voice, u32 loop);

/// Pauses a playing voice or resumes a paused one.
void sound_voice_pause(Ptr<SoundVoice> voice, bool pause);

/// Stops a voice and makes it idle.
void sound_voice_stop(Ptr<SoundVoice> voice);

/// Stores the voice's second vector, which the sound manager does not read.
void sound_voice_set_facing(Ptr<SoundVoice> voice, const Vec3& facing);

/// Sets the voice's place in the world.
void sound_voice_set_position(Ptr<SoundVoice> voice, const Vec3& position);

/// Sets the voice's velocity for the Doppler shift.
void sound_voice_set_velocity(Ptr<SoundVoice> voice, const Vec3& velocity);

/// Sets the distances between which the voice fades.
void sound_voice_set_distances(Ptr<SoundVoice> voice, f32 minimum, f32 maximum);

/// Sets the voice's linear volume.
void sound_voice_set_volume(Ptr<SoundVoice> voice, f32 level);

/// Sets the voice's playing frequency.
void sound_voice_set_frequency(Ptr<SoundVoice> voice, u32 hertz);

/// Sets the velocity scale of the Doppler shift; 0 means no shift.
void sound_voice_set_doppler(Ptr<SoundVoice> voice, f32 scale);

/// Chooses the alternative speaker mix for a voice.
void sound_voice_set_alternate_bins(Ptr<SoundVoice> voice, bool alternate);

/// Returns 1 for a paused, 2 for a playing and 0 for an idle voice.
u32 sound_voice_get_state(Ptr<SoundVoice> voice);

/// Moves a voice into a group, or out of any group when given null.
void sound_voice_set_group(Ptr<SoundVoice> voice, Ptr<SoundGroup> group);

/// Makes a sound group at full volume.
Ptr<SoundGroup> sound_group_create();

/// Sets a group's volume and re-applies the levels of its voices and streams.
void sound_group_set_volume(Ptr<SoundGroup> group, f32 volume);

/// Returns a group's volume.
f64 sound_group_get_volume(Ptr<SoundGroup> group);

/// Links a stream into the group's stream list with the given list node.
void sound_group_add_stream(Ptr<SoundGroup> group, Ptr<SoundStream> stream, Ptr<ListNode> node);

/// Stops a voice, takes it out of its lists and frees it.
void sound_voice_destroy(Ptr<SoundVoice> voice);

/// Runs the sound device's pending work, updates every playing voice and stops the finished ones; once per frame.
void sound_voice_update_all();

/// Stores the movie volume in hundredths of a decibel and returns it.
s32 sound_movie_set_volume(f32 level);

inline constexpr Ptr<Ptr<SoundGroup>> effect_sounds{0x356C00};
inline constexpr Ptr<Ptr<SoundGroup>> music_sounds{0x356C78};
inline constexpr Ptr<Ptr<SoundGroup>> speech_sounds{0x356CBC};
inline constexpr Ptr<s32> sound_buffer_count{0x35CD94};  // made outside the pool
inline constexpr Ptr<s32> movie_volume{0x35CD98};        // hundredths of a decibel

inline constexpr Number volume_curve_exponent{0x20F410, 3.5};  // see volume_curve_base

}  // namespace title
