// Menu page that shows the three saved games and asks the save manager's questions.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws a prompt of the saved games page with up to three options, the option under the cursor highlighted.
inline constexpr Original<void(Ptr<char> option_1, Ptr<char> option_2, Ptr<char> message, Ptr<char> option_0),
                          Registers<EDX, ECX>>
    saved_games_page_draw_prompt{0x0001D5E0};

/// Runs the save manager one step and passes it the player's answers and slot picks.
inline constexpr Original<void()> saved_games_page_input{0x0001DF80};

/// Draws the sparkles, the save manager's current message or question, and the three saved games.
inline constexpr Original<void()> saved_games_page_draw{0x000213C0};

}  // namespace title
