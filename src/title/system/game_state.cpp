// What other modules ask about the state of play.
#include "title/system/game_state.h"

namespace title {

// Sorts the current state and level into the groups that other modules ask about. The answers are
// worked out from shared words in guest memory at each call, and nothing here writes them. The
// test for suspended play builds on the one for covered play, as the test for duel scenery builds
// on the one for the duel.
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
    // Caption pages cover play without suspending it: state 11 gives false here unless the camera
    // is held.
    const bool stands_still = game_state_covers_play(state) && state != GameState::caption_pages;
    return stands_still || state == nobody_knows || *camera_hold != 0;
}

// Lists levels singly because lessons, the match and other places have numbers in between, such as
// 9 between day_1 and night_1.
bool level_is_in_hub() {
    switch (*current_level) {
        case Level::night_0:
        case Level::day_1:
        case Level::night_1:
        case Level::day_2:
        case Level::night_2:
        case Level::day_3:
        case Level::night_3:
        case Level::beside_night_3:
        case Level::day_4:
        case Level::night_4:
        case Level::beside_night_4:
        case Level::day_5:
        case Level::night_5:
        case Level::day_6:
            return true;
        default:
            return false;
    }
}

bool level_is_beam_duel() {
    return *current_level == Level::beam_duel || *current_level == Level::beam_duel_2;
}

bool level_has_duel_scenery() {
    return level_is_beam_duel() || *current_level == Level::beam_duel_cutscene ||
           *current_level == Level::beam_duel_cutscene_2;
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
