// The changed options count already: who does not want them gets the old ones back.
#include "title/menus/options_confirm_page.h"

#include "guest/format.h"
#include "title/input/active_pad.h"
#include "title/menus/frontend_page.h"
#include "title/menus/frontend_state.h"
#include "title/menus/menu_input.h"
#include "title/menus/options_page.h"
#include "title/menus/question_box.h"
#include "title/menus/saved_games_page.h"
#include "title/menus/sparkle_field.h"
#include "title/system/player_progress.h"
#include "title/text/game_text.h"

namespace title {

// Asks whether changed options stay, and carries out the answer. Drawing and input share the
// choice in prompt_choice and read it through chosen_answer, so a value other than undo counts as
// keep. The new options are already in force here, so keep has nothing to store, while undo copies
// previous_options over them.
enum Answer : u32 { keep = 0, undo = 1 };

/// The saved games page, which has three answers, can have left another one.
static Answer chosen_answer() {
    return *prompt_choice == undo ? undo : keep;
}

// Both answers lead to the first frontend page with the same sound; they differ only in what
// happens to the options.
static void answer(Answer chosen) {
    if (*frontend_fades_out) {
        return;  // answered already
    }
    frontend_page_change(*first_frontend_page);
    frontend_page_play_sound(MenuSound::confirm);
    if (chosen == undo) {
        *player_options = *previous_options;
        // Reads the levels from player_options, so the old options must be copied back before this
        // call.
        options_page_apply_levels();
    }
}

GUEST_FUNCTION(sub_0001F0B0, options_confirm_page_input);
void options_confirm_page_input() {
    const MenuInput input = menu_input_read(*frontend_pad);
    const Answer chosen = chosen_answer();
    // Confirm goes first: when a direction is pressed in the same frame, the choice stays as it
    // was.
    if (input.confirm) {
        answer(chosen);
    } else if (input.left && chosen == undo) {
        *prompt_choice = keep;
        frontend_page_play_sound(MenuSound::confirm);
    } else if (input.right && chosen == keep) {
        *prompt_choice = undo;
        frontend_page_play_sound(MenuSound::confirm);
    }
}

GUEST_FUNCTION(sub_0001F010, options_confirm_page_draw);
void options_confirm_page_draw() {
    sparkle_field_update();
    sparkle_field_draw();
    *prompt_choice = chosen_answer();
    const auto text = [](Ptr<char> key) { return GuestText(format_message(game_text_find(key), {})); };
    question_box_draw(text(Text{0x1FB588, "keep_options"}), text(accept_key), text(no_key), nullptr, 0, 0);
}

}  // namespace title
