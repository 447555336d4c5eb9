// Draws the action buttons with the spells that are on them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the four action buttons, lit while pressed, with the spells that are on them.
inline constexpr Original<void()> spell_button_panel_draw{0x00036BD0};

}  // namespace title
