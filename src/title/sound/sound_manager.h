// Sets up the sound device, its pool of 3-D buffers and the listener, and holds loaded sound samples.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/linked_list.h"

namespace title {

/// Where the player hears the world from.
struct SoundListener {
    u8 unknown_0[8];
    f32 distance_factor;  // metres in a unit of the world
    u8 unknown_12[20];
    Mat4 matrix;  // place and directions in the world
    Vec3 velocity;
    u8 unknown_108[4];
};
static_assert(sizeof(SoundListener) == 112);

/// Loaded sound with its format; the sample data follow.
struct SoundSample {
    Ptr<u8> data;      // follows the record
    b8 is_compressed;  // ADPCM, else 16 bits
    u32 size;          // bytes
    u32 sample_rate;   // Hz
    u8 unknown_16[40];
    u32 loop_begin;  // byte
    u32 loop_end;    // byte behind it
};
static_assert(sizeof(SoundSample) == 64);

/// File header from which a sound sample is built.
struct SoundSampleSource {
    enum Flag : u8 { compressed = 0x2 };  // ADPCM

    u8 flags;
    u32 channel_count;  // as in WaveInfo, which is the same record
    u32 sample_rate;    // Hz
    u8 unknown_12[4];
    u32 bits_per_sample;
    u32 loop_begin;  // frames, or bytes of ADPCM data
    u32 loop_end;    // as loop_begin; 0: the whole sound
    u8 unknown_28[4];
    u32 size;  // bytes
    Ptr<u8> data;
};
static_assert(sizeof(SoundSampleSource) == 40);

/// 8: the console places sounds in the world; else the game works out their volume and pitch itself.
inline constexpr Ptr<s32> sound_mode{0x21CBD0};
inline constexpr s32 console_sound_mode = 8;

inline constexpr Ptr<ListHead> playing_voices{0x35ABF0};  // also the paused ones
inline constexpr Ptr<SoundListener> sound_listener{0x35AC00};
inline constexpr Ptr<Ptr<void>> sound_device{0x35AC74};
inline constexpr u32 sound_buffer_pool_size = 64;
inline constexpr Ptr<Ptr<void>> sound_buffer_pool{0x35AC78};  // 3-D buffers; the used ones come first
inline constexpr Ptr<ListHead> idle_voices{0x35CD7C};
inline constexpr Ptr<Ptr<TitleLock>> sound_lock{0x35CD88};
inline constexpr Ptr<s32> sound_buffers_in_use{0x35CD90};  // of sound_buffer_pool

/// Gives a 3-D buffer back to the pool and waits until it is silent.
void sound_buffer_pool_return(Ptr<void> buffer);

/// Creates the 64 3-D buffers of the pool.
void sound_buffer_pool_fill(bool make);

/// Sets up the sound device, lock, pool and listener on the first call; returns the number of calls.
s32 sound_manager_start();

/// Makes a sample with its own copy of the source's sound data; null when there is no memory.
Ptr<SoundSample> sound_sample_create(Ptr<SoundSampleSource> source);

/// Makes a sample from the next two items of a data file; null when they are damaged.
Ptr<SoundSample> sound_sample_load(Ptr<DataFileBuffer> file);

/// Frees a sample when no thread is inside the sound manager.
void sound_sample_destroy(Ptr<SoundSample> sample);

/// Sets the listener's distance factor.
void sound_listener_set_distance_factor(f32 factor);

/// Sets the listener's matrix.
void sound_listener_set_matrix(const Mat4& matrix);

/// Sets the listener's velocity.
void sound_listener_set_velocity(const Vec3& velocity);

/// Sets the sound mode, 1 when given 0, and returns it.
s32 sound_manager_set_mode(s32 mode);

}  // namespace title
