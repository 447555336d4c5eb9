// Sets up the sound device, its pool of 3-D buffers and the listener, and holds loaded sound samples.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives a 3-D buffer back to the pool and waits until it is silent.
inline constexpr Original<void(Ptr<void> buffer), Registers<ESI>> sound_buffer_pool_return{0x00162C90};

/// Creates the 64 3-D buffers of the pool.
inline constexpr Original<void(bool make)> sound_buffer_pool_fill{0x00162CF0};

/// Sets up the sound device, lock, pool and listener on the first call; returns the number of calls.
inline constexpr Original<s32()> sound_manager_start{0x00162DA0};

/// Makes a sample with its own copy of the source's sound data.
inline constexpr Original<Ptr<SoundSample>(Ptr<SoundSampleSource> source)> sound_sample_create{0x00162F30};

/// Makes a sample from the next two blocks of a data file.
inline constexpr Original<Ptr<SoundSample>(Ptr<DataFileBuffer> file)> sound_sample_load{0x00162FF0};

/// Frees a sample when no thread is inside the sound manager.
inline constexpr Original<void(Ptr<SoundSample> sample)> sound_sample_destroy{0x00163030};

/// Sets the listener's distance factor.
inline constexpr Original<void(f32 factor)> sound_listener_set_distance_factor{0x00163D70};

/// Sets the listener's matrix.
inline constexpr Original<void(const Mat4& matrix)> sound_listener_set_matrix{0x00163DA0};

/// Sets the listener's velocity.
inline constexpr Original<void(const Vec3& velocity)> sound_listener_set_velocity{0x00163DC0};

/// Sets the sound mode, 1 when given 0, and returns it.
inline constexpr Original<s32(s32 mode)> sound_manager_set_mode{0x00163F70};

}  // namespace title
