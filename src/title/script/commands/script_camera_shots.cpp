// The camera plays the shots that scripts have queued, one after another.
#include "title/script/commands/script_camera_shots.h"

#include "title/camera/camera_manager.h"
#include "title/camera/shot_camera.h"
#include "title/hud/bean_counter.h"
#include "title/level_files/object_type_file.h"
#include "title/objects/named_objects.h"
#include "title/script/script_command.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"

namespace title {

// Each command hands its work to the shot camera, the camera manager or the bean counter and keeps
// no state of its own. Shots gather in a queue counted by camera_shot_count, and the camera modes
// decide when they play. The commands that return a bool answer false while the shot camera still
// runs and true once the script may go on.
SCRIPT_COMMAND(sub_000486C0, script_camera_shot_add);
void script_camera_shot_add(Owned<TypePath> path, OrNone<NamedObject> target, f32 seconds) {
    constexpr u32 shot_limit = 20;
    // While the camera runs, a shot beyond 20 is dropped without a message; an idle camera takes
    // it whatever the count says.
    if (*camera_shot_count < shot_limit || !shot_camera_is_running()) {
        shot_camera_queue_shot(path, path.owner, target, seconds, true);
    }
}

SCRIPT_COMMAND(sub_000486F0, script_camera_shots_end);
void script_camera_shots_end() {
    if (*cutscene_is_running && *next_camera_mode == CameraMode::timed_shot) {
        camera_manager_update();  // else shots that wait for the cutscene's end would begin then, and hold him for ever
    }
    // If either mode differs, queue and modes stay as they are.
    if (*camera_mode == CameraMode::timed_shot && *next_camera_mode == CameraMode::timed_shot) {
        *camera_shot_count = 0;
        *next_camera_mode = CameraMode::follow;
        camera_manager_update();
    }
}

SCRIPT_COMMAND(sub_00048760, script_camera_shots_wait);
bool script_camera_shots_wait() {
    return !shot_camera_is_running();
}

SCRIPT_COMMAND(sub_00048720, script_bean_counter_show);
bool script_bean_counter_show(f32 value) {
    constexpr Number display_time{0x2017E8, 4};
    // The negation also sends NaN here. A positive value only means "show", since the duration
    // comes from display_time.
    if (!(value > 0)) {
        *bean_counter_time = 0;
        return true;
    }
    if (shot_camera_is_running()) {
        return false;
    }
    bean_counter_refresh();
    *bean_counter_time = display_time;
    return true;
}

SCRIPT_COMMAND(sub_00048B30, script_camera_shot_set_target);
void script_camera_shot_set_target(Ptr<NamedObject> target, f32 seconds) {
    shot_camera_set_target(target, seconds);
}

SCRIPT_COMMAND(sub_00048B50, script_camera_shot_set_zoom);
void script_camera_shot_set_zoom(f32 begin, f32 end, f32 seconds) {
    shot_camera_set_zoom(begin, end, seconds);
}

}  // namespace title
