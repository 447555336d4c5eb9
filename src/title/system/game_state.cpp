// What other modules ask about the state of play.
#include "title/system/game_state.h"

namespace title {

GUEST_FUNCTION(sub_000F26A0, shell_query_is_play_suspended);
bool shell_query_is_play_suspended() {
    switch (u32{*game_state}) {
        case 1:
        case GameStates::paused:
        case GameStates::collectibles:
        case GameStates::quest_notice:
        case GameStates::level_save:
            return true;
        default:
            return *camera_hold != 0;
    }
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
