// Plays, pauses and stops sounds, changes their volume, place and pitch and gathers them in volume groups.
#pragma once

#include "guest/guest.h"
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

    ListNode link;  // among the idle or the playing voices
    u8 unknown_12[4];
    u32 changes;  // not yet applied
    State state;
    u8 unknown_24[4];
    bool is_positional;  // heard from a place in the world
    bool has_buffer;     // one that was started
    bool is_listed_as_playing;
    bool uses_alternate_speakers;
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

inline constexpr Ptr<Ptr<SoundGroup>> effect_sounds{0x356C00};
inline constexpr Ptr<Ptr<SoundGroup>> music_sounds{0x356C78};
inline constexpr Ptr<Ptr<SoundGroup>> speech_sounds{0x356CBC};
inline constexpr Ptr<s32> sound_buffer_count{0x35CD94};  // made outside the pool
inline constexpr Ptr<s32> movie_volume{0x35CD98};        // hundredths of a decibel

/// Hundredths of a decibel are -(base ^ (exponent * (1 - level))).
inline constexpr Ptr<const f64> volume_curve_base{0x20F040};

inline constexpr Ptr<const f32> sound_rolloff_curve{0x20F1E4};    // its only point
inline constexpr Ptr<const f32> volume_curve_exponent{0x20F410};  // see volume_curve_base
inline constexpr Ptr<const f32> silent_volume{0x20F414};          // hundredths of a decibel
inline constexpr Ptr<const hle::MixBins> usual_speakers{0x21CC10};
inline constexpr Ptr<const hle::MixBins> alternate_speakers{0x21CC20};  // of sounds without a place, when they start
inline constexpr Ptr<const hle::MixBins> alternate_speakers_while_playing{0x21CC30};

/// Makes an idle voice without a place in the world.
inline constexpr Original<Ptr<SoundVoice>(Ptr<SoundSample> sample, f32 value)> sound_voice_create_2d{0x00163050};

/// Makes an idle voice that is placed in the world.
inline constexpr Original<Ptr<SoundVoice>(Ptr<SoundSample> sample, f32 value)> sound_voice_create_3d{0x001630E0};

/// Turns a linear level into hundredths of a decibel and sends it to the voice's buffer.
inline constexpr Original<void(Ptr<SoundVoice> voice, f32 level), Registers<ESI>> sound_voice_apply_level{0x00163180};

/// Takes a sound buffer for the voice, fills in its sample and starts it silently.
inline constexpr Original<void(Ptr<SoundVoice> voice, u32 loop)> sound_voice_start_buffer{0x00163210};

/// Stops the voice's buffer and gives it back.
inline constexpr Original<void(Ptr<SoundVoice> voice)> sound_voice_stop_buffer{0x001634D0};

/// Starts a voice that has no buffer yet and applies its changed settings.
inline constexpr Original<void(Ptr<SoundVoice> voice)> sound_voice_update{0x00163A20};

/// Starts an idle voice; a voice that is not idle starts again from the beginning.
inline constexpr Original<void(Ptr<SoundVoice> voice, u32 loop)> sound_voice_play{0x00163AF0};

/// Pauses a playing voice or resumes a paused one.
inline constexpr Original<void(Ptr<SoundVoice> voice, bool pause)> sound_voice_pause{0x00163B80};

/// Stops a voice and makes it idle.
inline constexpr Original<void(Ptr<SoundVoice> voice)> sound_voice_stop{0x00163BF0};

/// Stores the voice's second vector, which the sound manager does not read.
inline constexpr Original<void(Ptr<SoundVoice> voice, const Vec3& facing)> sound_voice_set_facing{0x00163C40};

/// Sets the voice's place in the world.
inline constexpr Original<void(Ptr<SoundVoice> voice, const Vec3& position)> sound_voice_set_position{0x00163C60};

/// Sets the voice's velocity for the Doppler shift.
inline constexpr Original<void(Ptr<SoundVoice> voice, const Vec3& velocity)> sound_voice_set_velocity{0x00163C80};

/// Sets the distances between which the voice fades.
inline constexpr Original<void(Ptr<SoundVoice> voice, f32 minimum, f32 maximum)> sound_voice_set_distances{0x00163CA0};

/// Sets the voice's linear volume.
inline constexpr Original<void(Ptr<SoundVoice> voice, f32 level)> sound_voice_set_volume{0x00163CD0};

/// Sets the voice's playing frequency.
inline constexpr Original<void(Ptr<SoundVoice> voice, u32 hertz)> sound_voice_set_frequency{0x00163CF0};

/// Sets the velocity scale of the Doppler shift; 0 means no shift.
inline constexpr Original<void(Ptr<SoundVoice> voice, f32 scale)> sound_voice_set_doppler{0x00163D00};

/// Chooses the alternative speaker mix for a voice.
inline constexpr Original<void(Ptr<SoundVoice> voice, bool alternate)> sound_voice_set_alternate_bins{0x00163D10};

/// Returns 1 for a paused, 2 for a playing and 0 for an idle voice.
inline constexpr Original<u32(Ptr<SoundVoice> voice)> sound_voice_get_state{0x00163D50};

/// Moves a voice into a group, or out of any group when given null.
inline constexpr Original<void(Ptr<SoundVoice> voice, Ptr<SoundGroup> group)> sound_voice_set_group{0x00163E00};

/// Makes a sound group at full volume.
inline constexpr Original<Ptr<SoundGroup>()> sound_group_create{0x00163E90};

/// Sets a group's volume and re-applies the levels of its voices and streams.
inline constexpr Original<void(Ptr<SoundGroup> group, f32 volume)> sound_group_set_volume{0x00163EB0};

/// Returns a group's volume.
inline constexpr Original<f64(Ptr<SoundGroup> group)> sound_group_get_volume{0x00163F40};

/// Links a stream into the group's stream list with the given list node.
inline constexpr Original<void(Ptr<SoundGroup> group, Ptr<SoundStream> stream, Ptr<ListNode> node)>
    sound_group_add_stream{0x00163F50};

/// Stops a voice, takes it out of its lists and frees it.
inline constexpr Original<void(Ptr<SoundVoice> voice)> sound_voice_destroy{0x00163F90};

/// Runs the sound device's pending work, updates every playing voice and stops the finished ones; once per frame.
inline constexpr Original<void()> sound_voice_update_all{0x00163FD0};

/// Stores the movie volume in hundredths of a decibel and returns it.
inline constexpr Original<s32(f32 level)> sound_movie_set_volume{0x00164700};

}  // namespace title
