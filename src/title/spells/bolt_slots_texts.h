// The texts of the image that bolt_slots reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> bolt_floor_room_name{0x20A920};  // room in which bolts end below bolt_floor_height
inline constexpr Ptr<char> knock_back_effect_4_name{0x20A950};
inline constexpr Ptr<char> knock_back_effect_3_name{0x20A95C};
inline constexpr Ptr<char> knock_back_effect_2_name{0x20A968};
inline constexpr Ptr<char> knock_back_effect_1_name{0x20A974};
inline constexpr Ptr<char> aimed_second_effect_1_name{0x20ABD4};  // second effect of the slot
inline constexpr Ptr<char> aimed_effect_1_name{0x20ABE0};         // first effect of the slot
inline constexpr Ptr<char> aimed_second_effect_2_name{0x20ABEC};  // second effect of the slot
inline constexpr Ptr<char> aimed_effect_2_name{0x20ABF8};         // first effect of the slot
inline constexpr Ptr<char> aimed_second_effect_3_name{0x20AC04};  // second effect of the slot
inline constexpr Ptr<char> aimed_effect_3_name{0x20AC10};         // first effect of the slot
inline constexpr Ptr<char> fire_effect_4_name{0x20AC1C};
inline constexpr Ptr<char> fire_effect_3_name{0x20AC30};
inline constexpr Ptr<char> fire_effect_2_name{0x20AC44};
inline constexpr Ptr<char> fire_effect_1_name{0x20AC58};

}  // namespace title
