// Makes sounds in the world fade with distance and change pitch with speed as the listener moves.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives the sound device a voice's place and speed relative to the listener, or takes its buffer away out of range.
inline constexpr Original<void(Ptr<SoundVoice> voice), Registers<EAX>> sound_spatial_update_hardware{0x00163550};

/// Works out a voice's level and Doppler-shifted frequency itself, or takes its buffer away out of range.
inline constexpr Original<void(Ptr<SoundVoice> voice), Registers<EAX>> sound_spatial_update_software{0x00163780};

}  // namespace title
