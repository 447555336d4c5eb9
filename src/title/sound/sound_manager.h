// Sets up the sound device, its pool of 3-D buffers and the listener, and holds loaded sound samples.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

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
    Ptr<u8> data;        // follows the record
    bool is_compressed;  // ADPCM, else 16 bits
    u32 size;            // bytes
    u32 sample_rate;     // Hz
    u8 unknown_16[40];
    u32 loop_begin;  // byte
    u32 loop_end;    // byte behind it
};
static_assert(sizeof(SoundSample) == 64);

/// File header from which a sound sample is built.
struct SoundSampleSource {
    u8 flags;           // bit 1: ADPCM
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

/// 8: the console's own 3-D sound; else the game works out volume and pitch.
inline constexpr Ptr<s32> sound_mode{0x21CBD0};

inline constexpr Ptr<ListHead> playing_voices{0x35ABF0};  // also the paused ones
inline constexpr Ptr<SoundListener> sound_listener{0x35AC00};
inline constexpr Ptr<u32> sound_device_id{0x35AC70};
inline constexpr Ptr<Ptr<void>> sound_device{0x35AC74};
inline constexpr Ptr<Ptr<void>> sound_buffer_pool{0x35AC78};  // 64 entries; 3-D buffers; the used ones come first
inline constexpr Ptr<f32> sound_curve{0x35AD78};              // 2049 entries; nobody reads it
inline constexpr Ptr<ListHead> idle_voices{0x35CD7C};
inline constexpr Ptr<Ptr<TitleLock>> sound_lock{0x35CD88};
inline constexpr Ptr<s32> sound_manager_start_count{0x35CD8C};
inline constexpr Ptr<s32> sound_buffers_in_use{0x35CD90};  // of sound_buffer_pool

inline constexpr Ptr<const f32> half_turn_inverse{0x20F3F4};  // 1 / pi
inline constexpr Ptr<const f32> sound_curve_step{0x20F3F8};   // 1 / 1024

/// Begin of a record for the console's sound effects; only its address is used.
inline constexpr Ptr<const u32> sound_effect_parameters{0x21C68C};

inline constexpr Ptr<char> sound_effects_file{0x20F3FC};  // program of the console's sound effects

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
