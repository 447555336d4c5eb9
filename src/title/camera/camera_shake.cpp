// The ground quakes, and the view with it.
#include "title/camera/camera_shake.h"

#include <optional>
#include <string>

#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/maths/matrix_builders.h"
#include "title/maths/random_numbers.h"
#include "title/objects/named_objects.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

namespace title {

/// One of the level's ten falling effects, unless it falls already.
static void start_falling_effect() {
    constexpr u32 name_count = 10;
    constexpr f32 rate = 2;
    constexpr Text falling_effect_name{0x2072F4, "falling effect  "};  // a number from 1 to 10 follows
    const std::string name = falling_effect_name.get() + std::to_string(random_u32() % name_count + 1);
    const Ptr<NamedObject> object = named_object_find(GuestText(name));
    if (object && object->frame && !effect_object_get_state(object->frame.as<EffectObject>())) {
        scene_frame_set_visible(object->frame, true);
        effect_object_command(object->frame.as<EffectObject>(), EffectCommand::start, rate);
    }
}

void camera_shake_start_unhooked(f32 duration, f32 strength) {
    constexpr Number scale{0x1FABC8, 0.01};
    constexpr int most_effects = 5;
    *shake_end = *game_clock + duration;
    *shake_strength = static_cast<f32>(strength * scale);
    if (*current_level == Level::cutting_lesson) {
        for (int i = 0; i < most_effects; ++i) {
            start_falling_effect();
        }
    }
}

static std::optional<Mat4> still_view;  // while the view trembles

void camera_shake_tremble() {
    if (!(*shake_end > *game_clock)) {
        return;
    }
    // How a shake moves the view is known to the game's image alone. Here its strength is the widest angle.
    const auto angle = [] { return static_cast<f32>((random_f32() * 2 - 1) * *shake_strength); };
    const f32 pitch = angle(), heading = angle();
    Mat4 turn = identity;
    mat4_set_euler_angles(turn, pitch, heading, 0);
    still_view = scene_frame_world(*view_camera);
    Mat4 view = turn * *still_view;
    view.translation() = still_view->translation();
    scene_frame_place(*view_camera, view);
}

void camera_shake_hold_still() {
    if (still_view) {
        scene_frame_place(*view_camera, *still_view);
        still_view.reset();
    }
}

}  // namespace title
