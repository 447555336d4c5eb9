// Tells the player that his controller is missing.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws a message panel with texts looked up by key while no active controller is there (its flag byte is set).
inline constexpr Original<void()> missing_pad_message_draw{0x00140330};

}  // namespace title
