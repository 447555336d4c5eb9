// The texts of the image that task_list reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

// Gives names to the guest addresses of the keys under which the task texts are looked up, and of
// the two file names that task_list_load needs. The entries run by rising address, which puts the
// task numbers in falling order from 41 to 0. They hold addresses only, and those match the ones
// given with the keys in the task list code.
inline constexpr Ptr<char> task_41_key{0x203918};
inline constexpr Ptr<char> task_40_key{0x203934};
inline constexpr Ptr<char> task_39_key{0x203950};
inline constexpr Ptr<char> task_38_key{0x203970};
inline constexpr Ptr<char> task_37_key{0x20398C};
inline constexpr Ptr<char> task_36_key{0x2039A8};
inline constexpr Ptr<char> task_35_key{0x2039C4};
inline constexpr Ptr<char> task_34_key{0x2039E0};
inline constexpr Ptr<char> task_33_key{0x2039FC};
inline constexpr Ptr<char> task_32_key{0x203A18};
inline constexpr Ptr<char> task_31_key{0x203A34};
inline constexpr Ptr<char> task_30_key{0x203A50};
inline constexpr Ptr<char> task_29_key{0x203A6C};
inline constexpr Ptr<char> task_28_key{0x203A88};
inline constexpr Ptr<char> task_27_key{0x203AA4};
inline constexpr Ptr<char> task_26_key{0x203ABC};
inline constexpr Ptr<char> task_25_key{0x203AD4};
inline constexpr Ptr<char> task_24_key{0x203AEC};
// Tasks 22 and 23 look up the same text, so the numbers go from 24 straight to 22 here.
inline constexpr Ptr<char> task_22_key{0x203B00};  // also for task 23
inline constexpr Ptr<char> task_21_key{0x203B18};
inline constexpr Ptr<char> task_20_key{0x203B2C};
inline constexpr Ptr<char> task_19_key{0x203B44};
inline constexpr Ptr<char> task_18_key{0x203B5C};
inline constexpr Ptr<char> task_17_key{0x203B74};
inline constexpr Ptr<char> task_16_key{0x203B8C};
inline constexpr Ptr<char> task_15_key{0x203B9C};
inline constexpr Ptr<char> task_14_key{0x203BB4};
inline constexpr Ptr<char> task_13_key{0x203BCC};
inline constexpr Ptr<char> task_12_key{0x203BE8};
inline constexpr Ptr<char> task_11_key{0x203C00};
inline constexpr Ptr<char> task_10_key{0x203C18};
inline constexpr Ptr<char> task_9_key{0x203C30};
inline constexpr Ptr<char> task_8_key{0x203C44};
inline constexpr Ptr<char> task_7_key{0x203C60};
// Follows task 7 directly, because task 6 has no key of its own.
inline constexpr Ptr<char> task_5_key{0x203C78};
inline constexpr Ptr<char> task_4_key{0x203C90};
inline constexpr Ptr<char> task_3_key{0x203CA8};
inline constexpr Ptr<char> task_2_key{0x203CC0};
inline constexpr Ptr<char> task_1_key{0x203CD8};
inline constexpr Ptr<char> task_0_key{0x203CF4};  // also for task 6
// From here on the addresses lead to file names for the resource loader, not to text keys.
inline constexpr Ptr<char> task_sound_name{0x203D08};
inline constexpr Ptr<char> task_panel_name{0x203D28};

}  // namespace title
