// What hides the displays of play.
#include "title/hud/hud_cover.h"

#include "title/system/game_state.h"

namespace title {

bool hud_is_covered() {
    return *game_state == GameStates::paused || *game_state == GameStates::collectibles ||
           *camera_mode == CameraModes::timed_shot || *next_camera_mode == CameraModes::timed_shot;
}

}  // namespace title
