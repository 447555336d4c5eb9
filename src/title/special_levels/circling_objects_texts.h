// The texts of the image that circling_objects reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> circling_companion_name{0x204D28};  // its expression is set with the hero's
inline constexpr Ptr<char> circling_effect_class{0x209978};    // name of the effect's class
inline constexpr Ptr<char> circling_effect_name{0x209984};
inline constexpr Ptr<char> circling_object_3_name{0x209988};
inline constexpr Ptr<char> circling_object_2_name{0x209990};
inline constexpr Ptr<char> circling_object_1_name{0x209998};
inline constexpr Ptr<char> catcher_rise_sound_suffix{0x2099A0};
inline constexpr Ptr<char> catcher_sound_suffix{0x2099B0};
inline constexpr Ptr<char> second_catcher_name{0x2099C0};
inline constexpr Ptr<char> first_catcher_name{0x2099CC};
inline constexpr Ptr<char> circling_room_d_name{0x2099D8};  // room whose links change
inline constexpr Ptr<char> circling_room_e_name{0x2099DC};  // room whose links change
inline constexpr Ptr<char> circling_room_c_name{0x2099E0};  // room whose links change; the effect hangs in room c
inline constexpr Ptr<char> circling_room_a_name{0x2099E4};  // room whose links change

}  // namespace title
