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

GUEST_FUNCTION(sub_000F26E0, shell_query_level_flag_a);
u32 shell_query_level_flag_a() {
    return *is_level_of_group_a;
}

GUEST_FUNCTION(sub_000F26D0, shell_query_level_flag_b);
u32 shell_query_level_flag_b() {
    return *is_level_of_group_b;
}

}  // namespace title
