// The texts of the image that focus_selection reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> focus_node_2_object_3{0x1FADB8};
inline constexpr Ptr<char> never_focused_object_name{0x1FAE58};  // object of class 105 that cannot be in focus

/// Can be in focus in level 19 only; also the parent of a staged effect.
inline constexpr Ptr<char> level_19_focus_object_name{0x208B2C};

inline constexpr Ptr<char> focus_range_2_type_3{0x20E998};
inline constexpr Ptr<char> focus_range_2_type_2{0x20E9B4};
inline constexpr Ptr<char> focus_range_2_type_1{0x20E9D0};
inline constexpr Ptr<char> focus_range_1_type_3{0x20E9E4};
inline constexpr Ptr<char> focus_range_1_type_2{0x20E9FC};
inline constexpr Ptr<char> focus_range_1_type_1{0x20EA14};

/// Node over which the marker stands on the six focus_node_1 objects.
inline constexpr Ptr<char> focus_node_1_name{0x20EA30};

/// Node over which the marker stands on the three focus_node_2 objects.
inline constexpr Ptr<char> focus_node_2_name{0x20EA38};

inline constexpr Ptr<char> focus_node_2_object_2{0x20EA40};  // stays in focus outside the screen
inline constexpr Ptr<char> focus_node_1_object_6{0x20EA50};
inline constexpr Ptr<char> focus_node_1_object_5{0x20EA80};
inline constexpr Ptr<char> focus_node_1_object_4{0x20EAB0};  // stays in focus outside the screen
inline constexpr Ptr<char> focus_node_1_object_3{0x20EAD0};  // stays in focus outside the screen
inline constexpr Ptr<char> focus_node_1_object_2{0x20EAEC};
inline constexpr Ptr<char> focus_node_1_object_1{0x20EB0C};

}  // namespace title
