// Reads the controllers, picks the one that plays, pauses when it is pulled out and maps its buttons.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Fills the action-to-button words for the current layout number.
inline constexpr Original<void()> active_pad_set_button_layout{0x00148740};

/// Clears all input values and edges of a pad record.
inline constexpr Original<void(Ptr<InputDevice> pad)> active_pad_clear_inputs{0x00148F60};

/// Chooses the controller that plays and pauses the game when it is pulled out.
inline constexpr Original<Ptr<InputDevice>()> active_pad_select{0x00148FB0};

/// Reads the four controllers and returns the record of the active one.
inline constexpr Original<Ptr<InputDevice>()> active_pad_update{0x00149260};

}  // namespace title
