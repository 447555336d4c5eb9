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

inline constexpr Ptr<char> light_data_extension{0x20AEF4};  // at most three characters

}  // namespace title
