// Runs the camera mode that is asked for. What moves the view is in a file for each mode.
#include "title/camera/camera_manager.h"

#include "title/actors/actor_record.h"
#include "title/actors/level_object_slots.h"
#include "title/camera/camera_bounds.h"
#include "title/camera/camera_colliders.h"
#include "title/camera/camera_goals.h"
#include "title/camera/follow_camera.h"
#include "title/camera/follow_camera_placement.h"
#include "title/camera/follow_camera_view.h"
#include "title/camera/free_camera.h"
#include "title/camera/look_around_camera.h"
#include "title/camera/scripted_camera_table.h"
#include "title/camera/shot_camera.h"
#include "title/hero/walking/door_passage.h"
#include "title/maths/scalar_math.h"
#include "title/objects/borrowed_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/section_profiler.h"
#include "title/system/text_compare.h"

namespace title {

/// Names the numbers of the image on which it depends how calmly the camera follows in narrow places.
static void log_distances(f32 near_distance) {
    constexpr Number far_distance{0x1FABD4, 900}, radius{0x1FABB4, 15};
    static bool is_told = false;
    // The exchange hands back the old value and leaves true behind, so the line is printed at the
    // first start alone; a later start prints nothing, even with other numbers.
    if (!std::exchange(is_told, true)) {
        std::fprintf(stderr, "[CAMERA] %g to %g behind the hero, %g before walls\n", near_distance,
                     static_cast<f64>(far_distance), static_cast<f64>(radius));
    }
}

constexpr Ptr<Ptr<ProfileSection>> camera_section{0x31FA24};

// The order matters: the field of view gives the default scales, these give the current ones, and
// the target must be set before the test that hangs the view.
GUEST_FUNCTION(sub_00011DA0, camera_manager_start);
void camera_manager_start() {
    constexpr Number near_distance{0x1FAB38, 300};
    log_distances(static_cast<f32>(near_distance));
    *projection_factor_x = *projection_factor_y = *camera_zoom_x = *camera_zoom_y = 1;
    *camera_near_distance = static_cast<f32>(near_distance);
    *default_projection_x = static_cast<f32>(1 / math_tangent(static_cast<f32>(*camera_field_of_view * half_degree)));
    *default_projection_y = static_cast<f32>(*default_projection_x * screen_ratio);
    *projection_scale_x = *default_projection_x;
    *projection_scale_y = *default_projection_y;
    // The field of view in degrees times half_degree is half the angle in radians: 90 gives about
    // 0.785, whose tangent is 1, so the horizontal scale is 1 and the vertical one equals
    // screen_ratio. Both factors were set to 1 above, so they can be left out here.
    camera_node_set_scale(*view_camera, *projection_scale_x, *projection_scale_y);

    *camera_target = *hero_actor;
    *next_camera_mode = CameraMode::follow;
    *camera_mode = {};
    // Without a hero the view is not hung, and the update and the take-over return at once for as
    // long as the target stays null.
    if (*camera_target) {
        follow_camera_hang_view();
    }
    *camera_section = profile_section_create(Text{0x1FAB2C, "camera"});
    follow_camera_reset();
    *camera_shot_count = 0;
    *probe_ignored_instance = nullptr;
    scripted_camera_table_build();
    *camera_hold = 0;
    *camera_colliders = nullptr;
    *camera_collider_count = 0;
}

GUEST_FUNCTION(sub_00011EC0, camera_manager_release);
void camera_manager_release() {
    // The loop variable refers to the head of each list itself. Unlinking changes that head, which
    // is what ends the inner loop; with a copy it would never end.
    for (Ptr<SceneLink>& first : (*view_camera)->links) {
        while (first) {
            scene_frame_unlink(*view_camera, first->frame);
        }
    }
    // The test and the reset keep the section from being destroyed twice. The target is cleared
    // below, so the update returns before it could use the null section.
    if (*camera_section) {
        profile_section_destroy(*camera_section);
        *camera_section = nullptr;
    }
    *projection_scale_x = *default_projection_x;
    *projection_scale_y = *default_projection_y;
    *camera_target = nullptr;
    *camera_room = nullptr;
}

/// A lift may have carried the hero away while he looked around. Coming after him, the camera would be held up by what
/// he stands on.
static void catch_up_with_hero() {
    constexpr f32 far_away = 200;
    Vec4 anchor;
    follow_camera_get_anchor(anchor);
    // If something other than the chase places the camera or holds it still, a distant anchor is
    // no reason to move it.
    const bool is_led =
        *camera_side_is_active || *scripted_point_in_use || *camera_goal_is_active || *camera_freeze != 0;
    // This compares the anchor that fits the hero now with the one last kept. At exactly 200 the
    // camera still follows by itself; only beyond that is it placed anew.
    if (!is_led && distance(anchor, *camera_anchor) > far_away) {
        follow_camera_place();
    }
}

/// Also forgets where there was no room for the camera behind the hero.
static void leave_mode(CameraMode mode) {
    if (mode == CameraMode::timed_shot || mode == CameraMode::held_by_door) {
        *camera_may_rise = *space_behind_is_blocked = false;
    }
    // The next mode is still the one being entered here, so the camera catches up only on the way
    // back to the chase, not on the way into a shot.
    if (mode == CameraMode::look_around) {
        look_around_camera_exit();
        if (*next_camera_mode == CameraMode::follow) {
            catch_up_with_hero();
        }
    } else if (mode == CameraMode::timed_shot) {
        shot_camera_exit();
    }
}

static void enter_mode(CameraMode mode) {
    switch (mode) {
        case CameraMode::follow:
            follow_camera_enter();
            break;
        case CameraMode::look_around:
            look_around_camera_enter();
            break;
        case CameraMode::timed_shot:
            *camera_may_rise = *space_behind_is_blocked = false;
            shot_camera_start_shot();
            break;
        case CameraMode::stored_view:
            scene_frame_place(*view_camera, *stored_view);
            scene_frame_skip_blend(*view_camera);
            break;
        // Neither entering nor running this mode touches the view, so it stays as the mode before
        // left it.
        case CameraMode::held_by_door:
            break;
    }
}

static void run_mode(CameraMode mode) {
    switch (mode) {
        case CameraMode::follow:
            // Only the view is updated here; follow_camera_update has already run in
            // camera_manager_take_over, earlier in the same update.
            follow_camera_update_view();
            break;
        case CameraMode::look_around:
            look_around_camera_update();
            break;
        case CameraMode::timed_shot:
            shot_camera_update();
            break;
        case CameraMode::stored_view:
            if (!*staged_walk_is_running) {
                hero_door_passage_place_camera();
            }
            break;
        case CameraMode::held_by_door:
            break;
    }
}

constexpr Ptr<b8> camera_has_taken_over{0x31F5EC};  // the follow camera has moved in this step
constexpr Ptr<s32> previous_camera_hold{0x31F5D4};  // camera_hold in the last frame

GUEST_FUNCTION(sub_00011FB0, camera_manager_update);
void camera_manager_update() {
    if (!*camera_target) {
        return;
    }
    profile_section_begin(*camera_section);
    // Asking for the mode that already runs is no change, so it is neither left nor entered again.
    const bool has_new_mode = *camera_mode != *next_camera_mode;
    if (has_new_mode) {
        // Leaving comes before the assignment and entering after it, because leave_mode needs both
        // the old mode and the requested one.
        leave_mode(*camera_mode);
        *camera_mode = *next_camera_mode;
        enter_mode(*camera_mode);
    }
    // The game also asks for this after each picture, which must not move the camera: it goes the same way however fast
    // pictures follow. Moving there, it would be a step behind the hero in some pictures and not in others.
    *camera_has_taken_over = false;
    camera_manager_take_over();
    // Comparing the hold with its last value finds the frame in which it starts or ends. Mode
    // changes above are carried out during a hold too, but the mode itself runs only once the hold
    // is over.
    if (*camera_hold) {
        if (!*previous_camera_hold) {
            free_camera_enter();
        }
        free_camera_update();
    } else {
        if (*previous_camera_hold) {
            free_camera_exit();
        }
        run_mode(*camera_mode);
        if (has_new_mode && *camera_mode == CameraMode::follow) {
            scene_frame_skip_blend(*view_camera);  // until now it had its place, but no direction
        }
    }
    profile_section_end(*camera_section);
    *previous_camera_hold = *camera_hold;
}

GUEST_FUNCTION(sub_00011F40, camera_manager_take_over);
void camera_manager_take_over() {
    // The flag is set at the end of this function and cleared only by the update, so further calls
    // in between do nothing.
    if (*camera_has_taken_over || *camera_hold || !*camera_target) {
        return;
    }
    // Called from the update, this opens the section a second time inside the update's own pair,
    // so each begin here needs its end below.
    profile_section_begin(*camera_section);
    // The room is looked up in every mode, and before the follow camera moves, so it belongs to
    // the place where the view hung until then.
    camera_manager_find_room();
    // A requested change already stops the chase, even before the update has carried it out.
    if (*camera_mode == CameraMode::follow && *next_camera_mode == CameraMode::follow) {
        follow_camera_update();
    }
    profile_section_end(*camera_section);
    *camera_has_taken_over = true;
}

void camera_manager_find_room() {
    // A view that hangs on nothing has no room, and camera_is_in_room then answers false for every
    // name.
    const Ptr<ParentLink> link = (*view_camera)->parent_link();
    *camera_room = link ? room_find_by_frame(link->frame) : nullptr;
}

bool camera_is_in_room(Ptr<char> name) {
    return *camera_room && text_equals((*camera_room)->frame->name, name);
}

GUEST_FUNCTION(sub_00012110, camera_manager_apply_projection);
// The products go to the view only and the stored scales stay as they are, so repeated calls do
// not add up: a scale of 1 with a factor of 2 gives 2 each time.
void camera_manager_apply_projection() {
    camera_node_set_scale(*view_camera, *projection_scale_x * *projection_factor_x,
                          *projection_scale_y * *projection_factor_y);
}

GUEST_FUNCTION(sub_00012160, camera_manager_request_mode);
// This only notes the wish. A later request before the update replaces it, and asking for the
// current mode cancels a pending change.
u32 camera_manager_request_mode(CameraMode mode) {
    *next_camera_mode = mode;
    return static_cast<u32>(mode);
}

}  // namespace title
