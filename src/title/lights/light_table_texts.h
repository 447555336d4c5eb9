// The texts of the image that light_table reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Object whose lights are always shown in cutscene 5.
inline constexpr Ptr<char> cutscene_5_shown_lights_owner{0x20ACE0};

inline constexpr Ptr<char> always_shown_lights_owner_3{0x20ACE8};  // object whose lights are always shown
inline constexpr Ptr<char> always_shown_lights_owner_2{0x20ACF4};  // object whose lights are always shown
inline constexpr Ptr<char> always_shown_lights_owner_1{0x20AD00};  // object whose lights are always shown

/// Object of level 9 that loses the common lights and gets none of its own.
inline constexpr Ptr<char> level_9_unlisted_object_name{0x20AD0C};

/// Object that gets lights of its own in the levels 7, 8, 10, 11, 13, 15, 17 to 19, 21 to 23, 25 and 31.
inline constexpr Ptr<char> level_7_lit_object_name{0x20AD58};

/// Each: object that gets lights of its own.
inline constexpr Ptr<char> level_29_lit_object_4_name{0x20ADCC};
inline constexpr Ptr<char> level_29_lit_object_3_name{0x20ADDC};
inline constexpr Ptr<char> level_29_lit_object_2_name{0x20ADEC};
inline constexpr Ptr<char> level_29_lit_object_1_name{0x20ADFC};
inline constexpr Ptr<char> level_9_lit_object_2_name{0x20AED0};
inline constexpr Ptr<char> level_9_lit_object_1_name{0x20AED8};

inline constexpr Ptr<char> light_data_extension{0x20AEF4};  // at most three characters

}  // namespace title
