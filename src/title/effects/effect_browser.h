// Shows a debugging list of the live effects that the pad can page through and switch on and off.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

void effect_browser_reset();

/// Opens or closes the list and returns whether it is open.
bool effect_browser_toggle();

/// Reads the pad while the list is open: up and down choose an effect, left and right show or hide it.
void effect_browser_update();
void effect_browser_draw();

inline constexpr Ptr<u32> effect_browser_scroll{0x3562CC};  // first shown effect
inline constexpr Ptr<u32> effect_browser_row{0x3562D0};     // 0 to 11, from the first shown effect

}  // namespace title
