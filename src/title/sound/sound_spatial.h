// Makes sounds in the world fade with distance and change pitch with speed as the listener moves.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr f32 lowest_frequency = 188.0f;      // Hz
inline constexpr f32 highest_frequency = 191983.0f;  // Hz

/// The frequency that the sound device gets for a wanted one.
u32 playable_frequency(f64 hertz);

/// Gives the sound device a voice's place and speed relative to the listener, or takes its buffer away out of range.
void sound_spatial_update_hardware(Ptr<SoundVoice> voice);

/// Works out a voice's level and Doppler-shifted frequency itself, or takes its buffer away out of range.
void sound_spatial_update_software(Ptr<SoundVoice> voice);

}  // namespace title
