// Shows a debugging list of the live effects that the pad can page through and switch on and off.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<u32> effect_browser_scroll{0x3562CC};  // first shown effect
inline constexpr Ptr<u32> effect_browser_row{0x3562D0};     // 0 to 11, from the first shown effect
inline constexpr Ptr<u32> effect_browser_detail_row{0x3562D4};
inline constexpr Ptr<u32> effect_browser_detail_scroll{0x3562D8};
inline constexpr Ptr<u32> effect_browser_delay{0x3562DC};  // frames until the pad is read again
inline constexpr Ptr<u32> effect_browser_shows_details{0x3562E0};
inline constexpr Ptr<u32> effect_browser_is_on{0x3562E4};

/// Switches the effect browser off and scrolls it to the top.
inline constexpr Original<void()> effect_browser_reset{0x0013E6E0};

/// Draws the effect browser's panel with twelve effects or the details of one.
inline constexpr Original<void()> effect_browser_draw{0x0013E6F0};

/// Switches the effect browser on or off and returns whether it is on.
inline constexpr Original<bool()> effect_browser_toggle{0x0013EF20};

/// Reads the pad for the effect browser: moves, shows or hides effects and opens details.
inline constexpr Original<void()> effect_browser_update{0x0013EF50};

}  // namespace title
