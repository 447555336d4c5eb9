// Menu page that shows the three saved games and asks the save manager's questions.
#pragma once

#include "guest/guest.h"
#include "guest/unhooked.h"
#include "title/records.h"

namespace title {

/// Draws a prompt of the saved games page with up to three options, the option under the cursor highlighted.
void saved_games_page_draw_prompt(Ptr<char> option_1, Ptr<char> option_2, Ptr<char> message, Ptr<char> option_0);

/// Runs the save manager one step and passes it the player's answers and slot picks.
void saved_games_page_input();
inline constexpr Unhooked<void()> saved_games_page_input_unhooked{0x0001DF80};

/// Draws the sparkles, the save manager's current message or question, and the three saved games.
inline constexpr Original<void()> saved_games_page_draw{0x000213C0};

inline constexpr Ptr<s32> save_slot_row{0x325370};  // 0 to 2

/// Highlighted answer, 0 to 2; shared with the question whether options are kept.
inline constexpr Ptr<u32> prompt_choice{0x325380};

}  // namespace title
