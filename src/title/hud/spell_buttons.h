// Keeps which spell lies on each of the three buttons.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Puts an action on one of the three spell buttons and takes it off the others; action 45 may stand on several.
inline constexpr Original<void(u32 button, u32 action)> spell_button_set{0x0014FEB0};

/// Empties a spell button.
inline constexpr Original<void(u32 button)> spell_button_clear{0x0014FF10};

/// Returns the first button that holds action 32, or -1.
inline constexpr Original<s32()> spell_button_find_action_32{0x0014FF20};

}  // namespace title
