// Menu page that asks whether changed options are kept or undone.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> no_key{0x1FB578};
inline constexpr Ptr<char> accept_key{0x1FB580};        // answer yes
inline constexpr Ptr<char> keep_options_key{0x1FB588};  // question

/// Draws the question whether the changed options are kept.
void options_confirm_page_draw();

/// Moves between the two answers; the second one puts the old options back.
void options_confirm_page_input();

}  // namespace title
