// How loud a voice is at each speaker, from its volume, its mix bins and its place.
#pragma once

#include "hle/dsound/voice.h"

namespace hle {

// For all 3-D voices; guarded by g_lock.
extern f32 g_distance_factor;  // scale of all distances
extern f32 g_rolloff_factor;   // how fast sounds fade with distance

/// Loudness of each channel at each speaker.
using Gains = f32[max_speakers][max_speakers];

/// Finds the voice's gains at two or six speakers. They must be 0 before.
void find_gains(const Voice& voice, u32 speakers, Gains& gains);

/// Linear gain of a level in hundredths of a decibel; below -9999 it is silence.
f32 gain_of_level(s32 level);

/// How much distance lowers a 3-D voice.
f32 distance_gain(const Voice& voice);

}  // namespace hle
