// A change waits until the screen is black.
#include "title/levels/level_change.h"

#include "title/cutscenes/cutscene_episode_driver.h"
#include "title/cutscenes/cutscene_episode_end.h"
#include "title/effects/screen/screen_fade.h"
#include "title/levels/return_point.h"
#include "title/menus/frontend_state.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"

namespace title {

constexpr f32 fade_time = 1;  // seconds

GUEST_FUNCTION(sub_00146110, level_change_request);
void level_change_request(Level level) {
    if (return_point_is_kept()) {
        player_progress->return_level = player_progress->level;
        player_progress->return_save_point = player_progress->save_point;
    }
    player_progress->save_point = 0;
    *pending_level = level;
    frontend_state_set_resumed(0);
    *resumed_save_point = 0;
    game_state_set(GameState::level_change);

    // These cutscenes fade the picture themselves.
    constexpr u32 first_faded = 46, last_faded = 67;
    if (*current_level < first_faded || *current_level > last_faded) {
        screen_fade_start_to_black(fade_time);
    }
}

GUEST_FUNCTION(sub_001461B0, level_change_apply);
bool level_change_apply() {
    if (!screen_fade_await_black(fade_time)) {
        return false;
    }
    *requested_level = static_cast<Level>(*pending_level);
    if (*episode_step_count != 0) {
        cutscene_episode_end();  // or the cutscenes of the next level would wait for this one
    }
    return true;
}

}  // namespace title
