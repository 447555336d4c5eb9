// The following camera reads its settings anew in every frame.
#include "title/script/commands/script_camera.h"

#include "title/actors/actor_record.h"
#include "title/camera/camera_bounds.h"
#include "title/camera/camera_goals.h"
#include "title/camera/camera_manager.h"
#include "title/camera/follow_camera.h"
#include "title/camera/follow_camera_placement.h"
#include "title/camera/follow_camera_view.h"
#include "title/camera/scripted_camera_table.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/scalar_math.h"
#include "title/minigames/board_puzzle.h"
#include "title/objects/named_objects.h"
#include "title/scene/camera_node.h"
#include "title/script/script_command.h"
#include "title/system/game_state.h"

namespace title {

// Lets scripts steer the camera, in large part by writing shared variables such as zoom, trails,
// freeze and goal. Rows of the scripted camera table are picked by the name in a TypePath, and
// bounds, board view and look override go through calls. The field of view is stored and also
// given to the current camera at once. Some switches arrive as numbers and become a bool by a test
// for above zero.
SCRIPT_COMMAND(sub_0004BD40, script_camera_side_start);
void script_camera_side_start(Ptr<VolumeDef> volume, s32 side, f32 height) {
    camera_bounds_start(volume, static_cast<u32>(side), height);
}

SCRIPT_COMMAND(sub_0004BD80, script_camera_side_start_room);
void script_camera_side_start_room() {
    // Nothing starts without a hero. Null is passed in place of a volume, together with fixed
    // values for side and height.
    if (*hero_actor) {
        camera_bounds_start(nullptr, 1, 500);
    }
}

SCRIPT_COMMAND(sub_0004BD70, script_camera_side_end);
void script_camera_side_end() {
    camera_bounds_end();
}

SCRIPT_COMMAND(sub_0004C220, script_camera_set_zoom);
void script_camera_set_zoom(f32 x, f32 y) {
    *camera_zoom_x = x;
    *camera_zoom_y = y;
}

SCRIPT_COMMAND(sub_0004C250, script_camera_set_profile);
void script_camera_set_profile(f32 distance) {
    *camera_near_distance = distance;
}

SCRIPT_COMMAND(sub_0004C2D0, script_camera_row_enable);
void script_camera_row_enable(Ptr<TypePath> row, f32 is_enabled) {
    // The number is handed on unchanged, and the name in the row's record is the key, as in the
    // four commands that follow.
    scripted_camera_table_set_enabled(row->name, is_enabled);
}

SCRIPT_COMMAND(sub_0004C2F0, script_camera_row_set_keep_distance);
void script_camera_row_set_keep_distance(Ptr<TypePath> row, f32 keeps_distance) {
    scripted_camera_table_set_keep_distance(row->name, keeps_distance);
}

SCRIPT_COMMAND(sub_0004C310, script_camera_row_set_minimum);
void script_camera_row_set_minimum(Ptr<TypePath> row, f32 distance) {
    scripted_camera_table_set_minimum(row->name, distance);
}

SCRIPT_COMMAND(sub_0004C330, script_camera_row_set_target);
void script_camera_row_set_target(Ptr<TypePath> row, OrNone<NamedObject> target, f32 value, f32 mode) {
    scripted_camera_table_set_target(row->name, target, value, mode);
}

SCRIPT_COMMAND(sub_0004C360, script_camera_row_set_radius);
void script_camera_row_set_radius(Ptr<TypePath> row, f32 outer, f32 inner) {
    scripted_camera_table_set_range(row->name, outer, inner);
}

SCRIPT_COMMAND(sub_0004C410, script_camera_set_focus_trail);
void script_camera_set_focus_trail(f32 value) {
    *focus_trail_switch = value;
}

SCRIPT_COMMAND(sub_0004C520, script_camera_set_trail);
void script_camera_set_trail(f32 value) {
    *trail_switch = value;
}

SCRIPT_COMMAND(sub_0004C540, script_camera_reset_trails);
// Goes back to no scripted point and both trail switches at 1, overwriting what the two commands
// above have set.
void script_camera_reset_trails() {
    *scripted_point_in_use = false;
    *focus_trail_switch = *trail_switch = 1;
}

SCRIPT_COMMAND(sub_0004C780, script_camera_set_freeze);
void script_camera_set_freeze(f32 value) {
    *camera_freeze = value;
}

SCRIPT_COMMAND(sub_0004C960, script_camera_set_follow_target);
void script_camera_set_follow_target(s32 value) {
    *follow_target_switch = value;
}

SCRIPT_COMMAND(sub_0004CAE0, script_camera_show_board);
void script_camera_show_board() {
    board_puzzle_show_board(nullptr);
}

SCRIPT_COMMAND(sub_0004CB20, script_camera_look_override);
void script_camera_look_override(OrNone<VolumeDef> volume, f32 angle, s32 is_on) {
    follow_camera_set_script_view(volume, angle, is_on != 0);
}

/// Holds for this level. The next one begins with camera_field_of_view, which therefore stays as it is.
SCRIPT_COMMAND(sub_0004CD60, script_camera_set_field_of_view);
void script_camera_set_field_of_view(f32 degrees) {
    // Written as a negation so that NaN is turned away too. At 0 the tangent is 0 and cannot be
    // divided by, and at 180 the half angle reaches 90 degrees, where the tangent has no value.
    if (!(degrees > 0 && degrees < 180)) {
        return;
    }
    // Half the angle counts: 90 degrees give a tangent of 1 and x = 1, while 60 degrees give about
    // 1.73, a narrower view with a larger scale.
    const f32 x = static_cast<f32>(1 / math_tangent(degrees * half_degree));
    // The angle is the horizontal one; the vertical scale follows from it by the shape of the
    // screen.
    const f32 y = x * screen_ratio;
    *default_projection_x = *projection_scale_x = x;
    *default_projection_y = *projection_scale_y = y;
    // Without a current camera the stored scales are all that changes.
    if (*view_camera) {
        camera_node_set_scale(*view_camera, x, y);
    }
}

SCRIPT_COMMAND(sub_0004D0D0, script_camera_goal_switch);
void script_camera_goal_switch(f32 value) {
    *camera_goal_is_active = value > 0;
    // Switching off also forgets the object, so it has to be set again before the next use;
    // distance and drop stay.
    if (!*camera_goal_is_active) {
        *camera_goal_object = nullptr;
    }
}

SCRIPT_COMMAND(sub_0004D100, script_camera_goal_set);
// Does not switch the goal on; script_camera_goal_switch does that, and a later switch with 0
// drops the object given here.
void script_camera_goal_set(OrNone<NamedObject> object, f32 distance, f32 drop) {
    *camera_goal_object = object;
    *camera_goal_distance = distance;
    *camera_goal_drop = drop;
}

SCRIPT_COMMAND(sub_0004D130, script_camera_set_focus_timing);
void script_camera_set_focus_timing(f32 value) {
    *view_tilts_to_focus = value > 0;
}

}  // namespace title
