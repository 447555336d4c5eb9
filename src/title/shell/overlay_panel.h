// Draws a panel with one line of text over the picture while its switch is set.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws a panel of four shapes and one line of text while its switch word is set.
inline constexpr Original<void()> overlay_panel_draw{0x000F1870};

}  // namespace title
