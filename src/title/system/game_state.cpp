// What other modules ask about the state of play.
#include "title/system/game_state.h"

namespace title {

bool game_state_covers_play(GameState state) {
    switch (state) {
        case GameState::paused:
        case GameState::collectibles:
        case GameState::quest_notice:
        case GameState::level_save:
        case GameState::caption_pages:
            return true;
        default:
            return false;
    }
}

GUEST_FUNCTION(sub_000F26A0, shell_query_is_play_suspended);
bool shell_query_is_play_suspended() {
    constexpr GameState nobody_knows{1};
    const GameState state = *game_state;
    const bool stands_still = game_state_covers_play(state) && state != GameState::caption_pages;
    return stands_still || state == nobody_knows || *camera_hold != 0;
}

GUEST_FUNCTION(sub_000F26E0, level_is_by_night);
u32 level_is_by_night() {
    return *is_level_by_night;
}

GUEST_FUNCTION(sub_000F26D0, level_is_by_day);
u32 level_is_by_day() {
    return *is_level_by_day;
}

}  // namespace title
