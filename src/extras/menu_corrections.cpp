// Keeps the game's own menus from answering for the player and from leaving him behind a movie, and its display from
// subtitles that scroll on while nobody speaks, and from an animation that has run out before it begins.
#include <utility>

#include "title/hud/action_hud.h"
#include "title/hud/caption_line.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/menus/frontend_page.h"
#include "title/menus/opening_sequence.h"
#include "title/menus/saved_games_page.h"
#include "title/sound/speech.h"
#include "title/system/game_state.h"

namespace title {

GUEST_FUNCTION(sub_0001DF80, saved_games_page_input);
void saved_games_page_input() {
    const Ptr<InputDevice> pad = *frontend_pad;
    if (!pad || !pad->controls) {
        return saved_games_page_input_unhooked();
    }
    // The page looks at how far the confirm button is pressed: one long press would answer several questions. The next
    // frame must see again that it is held.
    InputControl& confirm = pad->controls[*confirm_control];
    const f32 pressure = std::exchange(confirm.value, confirm.press);
    saved_games_page_input_unhooked();
    confirm.value = pressure;
}

/// The speaker waits behind a menu, but the clock of his subtitle does not.
GUEST_FUNCTION(sub_00050FC0, speech_pause);
void speech_pause(bool paused) {
    speech_pause_unhooked(paused);
    if (!paused) {
        caption_line_resume();
    }
}

/// The game leaves this time to chance.
GUEST_FUNCTION(sub_00151250, action_hud_load);
void action_hud_load() {
    action_hud_load_unhooked();
    *action_45_time = 0;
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
