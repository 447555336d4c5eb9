// Plays, pauses and stops sounds, changes their volume, place and pitch and gathers them in volume groups.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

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
inline constexpr Original<void(Ptr<SoundGroup> group, Ptr<SoundStream> stream, Ptr<void> node)> sound_group_add_stream{
    0x00163F50};

/// Stops a voice, takes it out of its lists and frees it.
inline constexpr Original<void(Ptr<SoundVoice> voice)> sound_voice_destroy{0x00163F90};

/// Runs the sound device's pending work, updates every playing voice and stops the finished ones; once per frame.
inline constexpr Original<void()> sound_voice_update_all{0x00163FD0};

/// Stores the movie volume in hundredths of a decibel and returns it.
inline constexpr Original<s32(f32 level)> sound_movie_set_volume{0x00164700};

}  // namespace title
