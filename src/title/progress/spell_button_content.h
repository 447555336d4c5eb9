// Keeps which spell lies on each of the three buttons.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr u32 action_count = 48;  // spells and all else that can have a picture on a button

/// Puts an action on one of the three spell buttons and takes it off the others; action 45 may stand on several.
void spell_button_set(u32 button, u32 action);

/// Empties a spell button.
void spell_button_clear(u32 button);

/// Returns the first button that holds the flight, or -1.
s32 spell_button_find_flight();

}  // namespace title
