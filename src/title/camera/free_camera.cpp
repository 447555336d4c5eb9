// A camera that flies wherever the pad leads it, for those who make levels.
#include "title/camera/free_camera.h"

#include <cmath>

#include "title/cutscenes/cutscene_bars.h"
#include "title/input/pad_port.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/scalar_math.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

namespace title {

// Keeps a position and two angles in fixed memory and builds the view afresh from them in each
// update. Entering takes them from the matrix of the scene camera, so the flight begins where the
// picture was. Updates add the sticks to them and place the view node. Entering has to come first,
// or the view would jump to whatever the three values held last.
constexpr Ptr<Vec3> free_camera_position{0x33F8C0};
constexpr Ptr<f32> free_camera_yaw{0x33F8BC};    // radians
constexpr Ptr<f32> free_camera_pitch{0x33F8B8};  // radians

GUEST_FUNCTION(sub_000CC130, free_camera_enter);
void free_camera_enter() {
    // Only the third axis is read, so a roll in the old view is lost. An axis of (1, 0, 0) gives a
    // yaw of a quarter turn and a pitch of 0.
    const Mat4& view = *scene_camera_world;
    *free_camera_position = view.translation();
    *free_camera_yaw = static_cast<f32>(math_arctangent_2(view.axis(2).x, view.axis(2).z));
    *free_camera_pitch = static_cast<f32>(-math_arcsine(view.axis(2).y));
}

GUEST_FUNCTION(sub_000CC1A0, free_camera_exit);
void free_camera_exit() {
    cutscene_bars_open();
}

// A press while the bars still move turns them round: opening counts as open already, closing as
// closed.
static void toggle_bars() {
    switch (cutscene_bars_get_state()) {
        case CutsceneBarsState::none:
        case CutsceneBarsState::opening:
            cutscene_bars_close();
            break;
        case CutsceneBarsState::closed:
        case CutsceneBarsState::closing:
            cutscene_bars_open();
            break;
    }
}

constexpr Ptr<u8> free_camera_switch{0x33F8CC};  // toggled by a button

GUEST_FUNCTION(sub_000CC1B0, free_camera_update);
void free_camera_update() {
    constexpr Number slow_speed{0x1FAC6C, 10}, fast_speed{0x1FB690, 60}, turn_speed{0x1FABBC, 0.05};
    const Ptr<InputControl> controls = (*active_pad)->controls;
    if (controls[PadControl::white].press) {
        toggle_bars();
    }
    if (controls[PadControl::black].press) {
        *free_camera_switch ^= 1;
    }
    const auto read = [controls](PadControl control) {
        // Up to 0.2 a stick counts as 0. Beyond that its value passes unscaled, so turning sets in
        // at about 0.01 radians a frame and reaches 0.05.
        constexpr Number free_camera_dead_zone{0x1FAC5C, 0.2};  // of a stick
        const f32 value = controls[control].value;
        return std::fabs(value) > free_camera_dead_zone ? value : 0;
    };
    *free_camera_yaw = static_cast<f32>(*free_camera_yaw + read(PadControl::right_stick_x) * turn_speed);
    *free_camera_pitch = static_cast<f32>(*free_camera_pitch - read(PadControl::right_stick_y) * turn_speed);

    Mat4 view = identity, yaw = identity;
    // Pitch comes before yaw, so that the view tilts about its own side axis and turns about the
    // upright one. The other order would bring in a roll.
    mat4_rotate_x(view, *free_camera_pitch);
    mat4_rotate_y(yaw, *free_camera_yaw);
    view = view * yaw;
    const f32 speed = static_cast<f32>(read(PadControl::left_trigger) != 0 ? f64{fast_speed} : f64{slow_speed});
    *free_camera_position +=
        (view.axis(2) * read(PadControl::left_stick_y) + view.axis(0) * read(PadControl::left_stick_x)) * speed;
    view.translation() = *free_camera_position;
    scene_frame_place(*view_camera, view);
}

}  // namespace title
