// Opens the pause menu when the player has pulled his controller out.
#include "title/effects/screen/screen_fade.h"
#include "title/input/active_pad.h"
#include "title/system/game_state.h"

namespace title {

void active_pad_pause_level() {
    const bool is_in_level = *current_level >= Level::day_0 && *current_level <= Level::day_6;
    if (*game_state == GameState::playing && is_in_level && !screen_fade_is_covering()) {
        game_state_set(GameState::paused);
    }
}

}  // namespace title
