// Menu page that asks whether changed options are kept or undone.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the question whether the changed options are kept.
inline constexpr Original<void()> options_confirm_page_draw{0x0001F010};

/// Moves between the two answers; the second one puts the old options back.
inline constexpr Original<void()> options_confirm_page_input{0x0001F0B0};

}  // namespace title
