// The player sees through the hero's eyes.
#include "title/camera/look_around_camera.h"

#include "title/actors/actor_record.h"
#include "title/camera/camera_manager.h"
#include "title/cutscenes/cutscene_scenery.h"
#include "title/effects/effect_list.h"
#include "title/hero/controller.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/maths/matrix_builders.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/objects/named_objects.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

// Sets the view at the hero's head and turns it with the stick until the hold control reads 0,
// then asks for the follow camera. Entering zeroes the angles, moves the view node under the
// parent of the hero's frame and hides him; leaving undoes both. The old parent and the flag for
// the casting part are kept in single places between the two calls, so each entry needs its exit
// before the next one.
constexpr Ptr<Mat4> look_head_matrix{0x320860};  // scratch
constexpr Ptr<f32> look_yaw{0x32084C};           // radians
constexpr Ptr<f32> look_pitch{0x320848};         // radians

/// Where he looks: turned to him by yaw and pitch.
static void place_view() {
    const ActorRecord& hero = **camera_target;
    const auto controller = hero_controller_get();
    const f32 height = hero.volume.half_extents.y;
    Mat4& head = *look_head_matrix;
    head = scene_frame_world(hero.frame);
    // While he rides, the first node of his pose is applied on top of his frame, and the eyes lie
    // one half height above it. Otherwise they lie 1.8 half heights above the frame's origin: with
    // a half height of 10, that is 18 instead of 10. The head matrix is a copy, so raising it does
    // not move him.
    if (controller && controller->state == HeroState::riding && hero.models.pose) {
        Mat4 root;
        pose_object_get_node_matrix(hero.models.pose, 0, root);
        head = root * head;
        head.translation().y += height;
    } else {
        head.translation().y = static_cast<f32>(head.translation().y + height * eye_height);
    }

    Mat4 yaw = identity, pitch = identity;
    mat4_rotate_y(yaw, *look_yaw);
    mat4_rotate_x(pitch, *look_pitch);
    // The angles are applied before the head's own matrix, so they count from the way he faces,
    // and with both at 0 the view looks straight along it.
    Mat4 view = pitch * yaw * head;
    view.translation() = head.translation();
    scene_frame_move(*view_camera, view);
}

constexpr Ptr<b8> casting_part_was_shown{0x320840};  // when the hero began to look around

/// What he wears and carries would fill the picture.
static void show_hero(bool is_shown) {
    const Ptr<SceneFrame> model = (*camera_target)->frame;
    scene_frame_set_visible(model, is_shown);
    const auto controller = hero_controller_get();
    // Hiding notes whether the part was visible, and showing reads the note, so a part that was
    // already hidden does not appear when he stops looking around.
    if (const Ptr<SceneFrame> part = controller ? controller->casting_part : nullptr) {
        if (!is_shown) {
            *casting_part_was_shown = !part->is(SceneFrame::hidden);
        } else if (!*casting_part_was_shown) {
            part->set(SceneFrame::hidden, true);
        }
    }
    for (const Ptr<char> name : {worn_frame_1_name, Text{0x1FAD98, "part2"}, Text{0x1FAD90, "part3"},
                                 Text{0x1FAD88, "part4"}, Text{0x1FAD80, "part5"}}) {
        if (const Ptr<SceneFrame> part = scene_frame_find(model, name, 0)) {
            scene_frame_set_visible(part, is_shown);
        }
    }
    // These effects are found by name among all objects, not below his model. Those that do not
    // exist now are passed over.
    for (const Ptr<char> name : worn_effects) {
        if (const Ptr<NamedObject> effect = named_object_find(name); effect && effect->frame) {
            effect_object_set_off(effect->frame.as<EffectObject>(), !is_shown);
        }
    }
}

constexpr Ptr<Ptr<SceneFrame>> look_view_parent{held<0x320850>};  // parent of the view before

/// Parent of the hero's frame, which carries the view meanwhile.
constexpr Ptr<Ptr<SceneFrame>> look_hero_parent{held<0x320844>};

GUEST_FUNCTION(sub_000189E0, look_around_camera_enter);
void look_around_camera_enter() {
    *look_pitch = *look_yaw = 0;
    *look_view_parent = (*view_camera)->parent_link()->frame;
    *look_hero_parent = (*hero_actor)->frame->parent_link()->frame;
    // Both parents have been read by now. After this call the view's link no longer leads to the
    // old one.
    scene_frame_unlink(*look_view_parent, *view_camera);
    scene_frame_attach(*look_hero_parent, *view_camera, SceneLink::is_visitor);
    place_view();
    // Without this, the next picture would be blended between the old camera place and his eyes.
    scene_frame_skip_blend(*view_camera);
    show_hero(false);
}

GUEST_FUNCTION(sub_00019950, look_around_camera_update);
void look_around_camera_update() {
    constexpr Number range{0x1FAF30, 0.7};  // radians at full stick
    const Ptr<InputControl> controls = (*active_pad)->controls;
    const auto follow = [range](f32& angle, f32 stick) {
        constexpr Number look_ease{0x1FAF2C, 0.15};  // share of the way to the stick's angle in a frame
        // At full stick the angle goes from 0 to 0.105, then to about 0.194, and nears 0.7 without
        // passing it. A released stick draws the view back to straight ahead in the same way.
        angle = static_cast<f32>(angle + look_ease * (stick * range - angle));
    };
    follow(*look_yaw, controls[*move_horizontal_control].value);
    follow(*look_pitch, controls[*move_vertical_control].value);
    place_view();
    if (controls[*look_hold_control].value == 0) {
        *next_camera_mode = CameraMode::follow;
    }
}

GUEST_FUNCTION(sub_00018E00, look_around_camera_exit);
void look_around_camera_exit() {
    // Copied before the links change, and written back below once the old parent holds the view
    // again, so that the view keeps its place in the world.
    const Mat4 view = scene_frame_world(*view_camera);
    // It may have passed a portal meanwhile.
    scene_frame_unlink((*view_camera)->parent_link()->frame, *view_camera);
    scene_frame_attach(*look_view_parent, *view_camera, SceneLink::is_visitor);
    scene_frame_place(*view_camera, view);
    scene_frame_skip_blend(*view_camera);
    show_hero(true);
}

}  // namespace title
