// What hides the displays of play.
#include "title/hud/hud_cover.h"

#include "title/system/game_state.h"

namespace title {

bool hud_is_covered() {
    return *game_state == GameState::paused || *game_state == GameState::collectibles ||
           *camera_mode == CameraMode::timed_shot || *next_camera_mode == CameraMode::timed_shot;
}

}  // namespace title
