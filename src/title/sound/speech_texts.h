// The texts of the image that speech reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> face_frame_name{0x203740};      // frames of the speaker that get the lip-sync animation
inline constexpr Ptr<char> speech_disc_ending{0x203748};   // five characters
inline constexpr Ptr<char> speech_sound_ending{0x203750};  // four characters
inline constexpr Ptr<char> speech_folder{0x203758};        // seven characters

/// Folder of a voice language; its first three characters also begin the files.
inline constexpr Ptr<char> speech_language_1_name{0x203768};

inline constexpr Ptr<char> speech_language_2_name{0x203774};
inline constexpr Ptr<char> speech_language_3_name{0x203780};
inline constexpr Ptr<char> speech_language_4_name{0x20378C};
inline constexpr Ptr<char> speech_language_5_name{0x203794};
inline constexpr Ptr<char> speech_language_6_name{0x2037A0};
inline constexpr Ptr<char> speech_language_7_name{0x2037AC};
inline constexpr Ptr<char> speech_language_8_name{0x2037B4};
inline constexpr Ptr<char> speech_language_9_name{0x2037BC};
inline constexpr Ptr<char> speech_language_10_name{0x2037C8};
inline constexpr Ptr<char> speech_emitter_name{0x2037F4};

}  // namespace title
