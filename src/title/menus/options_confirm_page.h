// Menu page that asks whether changed options are kept or undone.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the question whether the changed options are kept.
void options_confirm_page_draw();

/// Moves between the two answers; the second one puts the old options back.
void options_confirm_page_input();

inline constexpr Text no_key{0x1FB578, "no"};
inline constexpr Text accept_key{0x1FB580, "accept"};  // answer yes

}  // namespace title
