// The page of the collectibles screen that shows a notice about a tracked entry.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> notice_6_key{0x1FCF70};  // about tracked entry 6
inline constexpr Ptr<char> notice_5_key{0x1FCF88};  // about tracked entry 5
inline constexpr Ptr<char> notice_4_key{0x1FCFA4};  // about tracked entry 4
inline constexpr Ptr<char> notice_3_key{0x1FCFC0};  // about tracked entry 3
inline constexpr Ptr<char> notice_2_key{0x1FCFE0};  // about tracked entry 2
inline constexpr Ptr<char> notice_1_key{0x1FD000};  // about tracked entry 1

/// Goes back from the notice page to the fourth page when the player presses the button.
void notice_page_update();

/// Draws the notice picture with the text of the chosen tracked entry.
void notice_page_draw();

}  // namespace title
