// The page of the collectibles screen that shows a notice about a tracked entry.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Goes back from the notice page to the fourth page when the player presses the button.
inline constexpr Original<void()> notice_page_update{0x000368B0};

/// Draws the notice picture with the text of the chosen tracked entry.
inline constexpr Original<void()> notice_page_draw{0x0003E600};

}  // namespace title
