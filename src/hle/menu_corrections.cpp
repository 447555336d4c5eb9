// Keeps the game's own menus from answering for the player, from ending the game, and from leaving him behind a movie.
#include <cstdio>

#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/menus/frontend_page.h"
#include "title/menus/opening_sequence.h"
#include "title/menus/saved_games_page.h"
#include "title/progress/save_manager.h"
#include "title/system/game_state.h"

namespace title {

/// The page looks at how far the confirm button is pressed: one long press would answer several questions.
static void let_press_count_once(InputControl& confirm) {
    confirm.value = confirm.press;
}

/// On a full disk another button starts the console's own menu, which ends the game here.
static void forget_console_menu(InputControl& button) {
    constexpr u32 first_late_question = 300;  // from there on it answers
    if (button.press && *save_state < first_late_question) {
        std::fputs("[MENU] the console's menu of saved games is not here\n", stderr);
        button.press = 0;
    }
}

GUEST_FUNCTION(sub_0001DF80, saved_games_page_input);
void saved_games_page_input() {
    if (const Ptr<InputDevice> pad = *frontend_pad; pad && pad->controls) {
        let_press_count_once(pad->controls[*confirm_control]);
        forget_console_menu(pad->controls[*extra_menu_control]);
    }
    saved_games_page_input_unhooked();
}

/// In some languages no state follows the movie.
GUEST_FUNCTION(sub_00151840, opening_sequence_update_movie);
void opening_sequence_update_movie() {
    opening_sequence_update_movie_unhooked();
    if (*requested_level == *current_level) {
        *requested_level = Levels::frontend;
    }
}

}  // namespace title
