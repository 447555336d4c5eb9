// What the camera behind the hero looks at, and the places that scripts and the player give it.
#include "title/camera/follow_camera_placement.h"

#include <utility>

#include "title/actors/actor_record.h"
#include "title/camera/camera_bounds.h"
#include "title/camera/camera_distance.h"
#include "title/camera/camera_manager.h"
#include "title/camera/camera_side.h"
#include "title/camera/follow_camera.h"
#include "title/camera/follow_camera_view.h"
#include "title/camera/scripted_camera_table.h"
#include "title/hero/climbing/ledge_hang.h"
#include "title/hero/controller.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/angles.h"
#include "title/maths/matrix_builders.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/special_levels/hub_rooms.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

/// Whether his body is not where his frame is. The image says which states are alike in this: three are known, and all
/// that are like none of them are plain.
static bool anchor_hangs_on_model(HeroController& controller) {
    constexpr s32 first = HeroState::mounting, last = HeroState::riding;
    constexpr Ptr<const u8> kinds{0x127D0};
    const s32 state = controller.state;
    // Keeps the index into kinds from running below its start or past the entry for riding.
    if (state < first || state > last) {
        return false;
    }
    const auto is_like = [&](s32 known) { return kinds[state - first] == kinds[known - first]; };
    // The scratch data is read as HeroHangState only after the state has proved to be like
    // hanging. With another ledge kind, only the two phases of letting go use the model; in the
    // rest the frame serves.
    if (is_like(HeroState::hanging)) {
        const auto phase = controller.scratch<HeroHangState>().phase;
        return controller.ledge_hang.kind == 0 || phase == HeroHangState::dropping ||
               phase == HeroHangState::touching_down;
    }
    if (is_like(HeroState::flying)) {
        return !(controller.flight.flags & FlightRecord::flies_freely);
    }
    return is_like(HeroState::mounting);
}

// Needs a camera target. Without a controller, a pose or a state that hangs on the model, the
// target's frame alone decides.
GUEST_FUNCTION(sub_00012670, follow_camera_get_anchor);
void follow_camera_get_anchor(Vec4& out) {
    const ActorRecord& target = **camera_target;
    const auto controller = hero_controller_get();
    const Mat4& world = scene_frame_world(target.frame);
    const f32 height = target.volume.half_extents.y;
    if (controller && target.models.pose && anchor_hangs_on_model(*controller)) {
        Mat4 root;
        pose_object_get_node_matrix(target.models.pose, 0, root);
        // Node 0 is given relative to the frame, so it goes through the world matrix first. It
        // gets one half height on top where the frame's origin gets two: with a half height of 90
        // and the node 90 above the origin, both ways end 180 above it.
        out.xyz() = transform(root.translation(), world);
        out.y += height;
    } else {
        out.xyz() = world.translation();
        out.y += 2 * height;
    }
    out.w = 1;
}

// The old link has to go before the new one is made. If the target's frame has no parent, the view
// is left without one.
void follow_camera_hang_view() {
    if (const Ptr<ParentLink> link = (*view_camera)->parent_link()) {
        scene_frame_unlink(link->frame, *view_camera);
    }
    if (const Ptr<ParentLink> link = (*camera_target)->frame->parent_link()) {
        scene_frame_attach(link->frame, *view_camera, SceneLink::is_visitor);
    }
}

void follow_camera_cut(Mat4 view) {
    // Swaps the anchor into the local copy of the matrix and keeps the wanted place for the move
    // below; the turn of the view stays as given.
    const Vec3 place = std::exchange(view.translation(), camera_anchor->xyz());
    scene_frame_place(*view_camera, view);
    // Comes between placing and moving, so that the move sets out from the target's room.
    follow_camera_hang_view();
    view.translation() = place;
    scene_frame_move(*view_camera, view);
    scene_frame_skip_blend(*view_camera);
}

static Mat4 place_of(const Vec3& point) {
    Mat4 place = identity;
    place.translation() = point;
    return place;
}

GUEST_FUNCTION(sub_00012AB0, follow_camera_enter);
void follow_camera_enter() {
    constexpr Number radius{0x1FABB4, 15}, height{0x1FABB8, 100};
    follow_camera_hang_view();
    const Mat4& target = scene_frame_world((*camera_target)->frame);
    // Only when the follow camera is neither running, held by a door nor next in line is a new
    // position made up. Otherwise camera_position stays as the caller left it, such as the place
    // try_place has just chosen.
    if (*camera_mode != CameraMode::follow && *camera_mode != CameraMode::held_by_door &&
        *next_camera_mode != CameraMode::follow) {
        // Needs a selected profile, as follow_camera_reset leaves the pointer null;
        // follow_camera_place selects one beforehand. With a far distance of 400, a target at the
        // origin facing along z puts the camera at (0, 100, -400).
        const f32 behind = (*current_camera_profile)->far_distance;
        camera_position->xyz() = target.translation() - target.axis(2) * behind;
        camera_position->y = static_cast<f32>(camera_position->y + height);
    }
    // From the hero's place the view goes to its own through the portals between them.
    scene_frame_place(*view_camera, place_of(target.translation()));
    scene_frame_place(*view_camera, place_of(camera_position->xyz()), !(*placement_is_running && *hub_is_set_up));
    scene_frame_skip_blend(*view_camera);
    *camera_radius = static_cast<f32>(radius);
}

// Runs in each frame that is not frozen, even without a point in use: that call sets the far flag
// again, so that the next point is approached slowly from the start.
GUEST_FUNCTION(sub_00012DA0, follow_camera_pull_to_scripted_point);
void follow_camera_pull_to_scripted_point() {
    constexpr Number near_by{0x1FABA8, 200};
    constexpr f32 behind = 450, far_weight = 0.05f, near_weight = 0.2f;
    if (!*scripted_point_in_use) {
        *scripted_point_is_far = true;
        return;
    }
    *camera_goal_is_set = true;
    const Mat4& target = scene_frame_world((*camera_target)->frame);
    scripted_camera_table_place_point(target.translation() - target.axis(2) * behind);
    const Vec3& point = scripted_camera_point->xyz();
    // From 1000 units away the slow weight adds 50 units to this frame's movement, the fast one
    // would add 200. The distance is tested only afterwards, so the faster weight begins in the
    // next frame, and it stays until the point is no longer in use.
    follow_camera_pull(point, *scripted_point_is_far ? far_weight : near_weight);
    if (distance(camera_position->xyz(), point) < near_by) {
        *scripted_point_is_far = false;
    }
}

GUEST_FUNCTION(sub_00012FE0, follow_camera_place_at_side);
void follow_camera_place_at_side() {
    constexpr Number away{0x1FABC0, 150};
    // At a wall the side is left as it is, and so is the mark for the second side.
    if (*camera_side_is_active && follow_camera_hero_state() != HeroState::at_wall) {
        camera_side_set(static_cast<f32>(away));
        *camera_side_is_second = false;
    }
}

GUEST_FUNCTION(sub_000130D0, follow_camera_update_recentre);
void follow_camera_update_recentre() {
    constexpr u32 most_look_frames = 3;
    constexpr s32 first_wall_state = 15;
    const HeroState state = follow_camera_hero_state();
    // A press during these states is not noted, but one noted earlier stays due. The check of
    // placement_is_running also matters because follow_camera_place runs whole camera updates,
    // which come back here.
    if ((state >= first_wall_state && state <= HeroState::at_wall) || state == HeroState::start_flying ||
        state == HeroState::flying || state == HeroState::riding || *placement_is_running || *focus_object ||
        *look_around_frames > most_look_frames) {
        return;
    }
    const InputControl& control = pad_control(camera_centre_control);
    if (control.press) {
        *recentre_is_due = true;
    }
    // The button has to be let go: held on, it may still mean to look around.
    if (*recentre_is_due && control.value == 0 && !*recentre_is_running && !*scripted_point_in_use &&
        !*camera_side_is_active) {
        *recentre_is_running = true;
        // Both flags are cleared only after this returns, so the updates inside it cannot start
        // another recentring.
        follow_camera_place();
        *recentre_is_running = *recentre_is_due = false;
        event_post(*camera_placed_event, *hero_actor, 0);
    }
}

constexpr Ptr<Mat4> script_view_start{0x320180};  // the hero's place when a script turned the view
constexpr Ptr<Mat4> script_view{0x3201D0};

// The volume doubles as the switch: a null one leaves the view off even with enable set. Ending
// the view leaves both matrices as they were, since they are not read without a volume.
GUEST_FUNCTION(sub_000131F0, follow_camera_set_script_view);
void follow_camera_set_script_view(Ptr<VolumeDef> volume, f32 angle, bool enable) {
    *script_view_volume = enable ? volume : nullptr;
    if (enable) {
        scene_frame_copy_world_matrix((*hero_actor)->frame, *script_view_start);
        *script_view = *script_view_start;
        // Only this copy is turned. The difference between it and script_view_start is what
        // follow_camera_apply_script_view carries over to the moving hero.
        mat4_rotate_x(*script_view, static_cast<f32>(angle * radians_per_degree));
    }
}

GUEST_FUNCTION(sub_00013260, follow_camera_apply_script_view);
void follow_camera_apply_script_view() {
    constexpr f32 behind = 360;
    if (*script_view_volume) {
        // Turned to the hero as it was when the script began it.
        const Mat4 turn = *script_view * rigid_inverse(*script_view_start);
        // While the hero has not moved, the inverse and his matrix cancel out and the view equals
        // script_view.
        Mat4 view = turn * scene_frame_world((*hero_actor)->frame);
        // Steps back along the axis of the turned view, so it has to follow the multiplication;
        // the hero's own axis would ignore the script's angle. Only the view's frame is placed,
        // and camera_position keeps its value.
        view.translation() -= view.axis(2) * behind;
        scene_frame_place(*view_camera, view);
    }
}

}  // namespace title
