// The texts of the image that save_manager reads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> single_save_name{0x1FCD60};  // of the file that holds all three slots
inline constexpr Ptr<char> locale_file_name{0x1FCD74};  // its first character is the digit of console_language
inline constexpr Ptr<char> slot_1_name{0x1FCDE0};       // in languages without a name of their own
inline constexpr Ptr<char> slot_2_name{0x1FCDEC};       // in languages without a name of their own
inline constexpr Ptr<char> slot_3_name{0x1FCDF8};       // in languages without a name of their own

/// Each: in one of languages 2 to 7.
inline constexpr Ptr<char> slot_1_name_7{0x1FCE04};
inline constexpr Ptr<char> slot_2_name_7{0x1FCE14};
inline constexpr Ptr<char> slot_3_name_7{0x1FCE24};
inline constexpr Ptr<char> slot_1_name_6{0x1FCE34};
inline constexpr Ptr<char> slot_2_name_6{0x1FCE3C};
inline constexpr Ptr<char> slot_3_name_6{0x1FCE44};
inline constexpr Ptr<char> slot_1_name_5{0x1FCE4C};
inline constexpr Ptr<char> slot_2_name_5{0x1FCE60};
inline constexpr Ptr<char> slot_3_name_5{0x1FCE74};
inline constexpr Ptr<char> slot_1_name_4{0x1FCE88};
inline constexpr Ptr<char> slot_2_name_4{0x1FCE98};
inline constexpr Ptr<char> slot_3_name_4{0x1FCEA8};
inline constexpr Ptr<char> slot_1_name_3{0x1FCEB8};
inline constexpr Ptr<char> slot_2_name_3{0x1FCEC8};
inline constexpr Ptr<char> slot_3_name_3{0x1FCED8};
inline constexpr Ptr<char> slot_1_name_2{0x1FCEE8};
inline constexpr Ptr<char> slot_2_name_2{0x1FCEF8};
inline constexpr Ptr<char> slot_3_name_2{0x1FCF08};

inline constexpr Ptr<char> slot_1_name_8{0x1FCF18};  // only looked for by the scan
inline constexpr Ptr<char> slot_2_name_8{0x1FCF2C};  // only looked for by the scan
inline constexpr Ptr<char> slot_3_name_8{0x1FCF40};  // only looked for by the scan

}  // namespace title
