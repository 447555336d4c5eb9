// The texts of the image that object_sound reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Each: language code in the folder of speech; which language has which is not known.
inline constexpr Ptr<char> speech_folder_8{0x1FB0FC};
inline constexpr Ptr<char> speech_folder_7{0x1FB104};
inline constexpr Ptr<char> speech_folder_6{0x1FB10C};
inline constexpr Ptr<char> speech_folder_5{0x1FB114};
inline constexpr Ptr<char> speech_folder_4{0x1FB11C};
inline constexpr Ptr<char> speech_folder_3{0x1FB124};

/// Each: language code in the folder of speech; which language has which is not known.
inline constexpr Ptr<char> speech_folder_10{0x1FCCD4};
inline constexpr Ptr<char> speech_folder_9{0x1FCCEC};
inline constexpr Ptr<char> speech_folder_2{0x1FCD04};

inline constexpr Ptr<char> sound_folder{0x209FC8};
inline constexpr Ptr<char> speech_folder_format{0x20E2A8};  // takes a speech_folder and its first three letters

/// Language code in the folder of speech; which language has which is not known.
inline constexpr Ptr<char> speech_folder_1{0x20E2B8};

inline constexpr Ptr<char> speech_name_begin{0x20E2C0};  // four letters with which the names of speech files begin
inline constexpr Ptr<char> object_sound_name{0x20E2C8};  // of the emitters
inline constexpr Ptr<char> variant_count_property{0x20E2D0};
inline constexpr Ptr<char> sound_file_property{0x20E2D8};  // the name format of an object sound
inline constexpr Ptr<char> minimum_distance_property{0x20E2E4};
inline constexpr Ptr<char> maximum_distance_property{0x20E2F4};
inline constexpr Ptr<char> volume_property{0x20E304};
inline constexpr Ptr<char> alternate_speakers_property{0x20E30C};  // not 0: the sound may use the alternative speakers

}  // namespace title
