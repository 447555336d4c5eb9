// Where the camera behind the hero stands. A frame of it has a fixed order: what the camera could run into is gathered,
// the movements that lead to its goals are added up and made at once, and then walls push it back.
#include "title/camera/follow_camera.h"

#include <algorithm>

#include "title/actors/actor_record.h"
#include "title/camera/camera_bounds.h"
#include "title/camera/camera_colliders.h"
#include "title/camera/camera_distance.h"
#include "title/camera/camera_drift_path.h"
#include "title/camera/camera_goals.h"
#include "title/camera/camera_manager.h"
#include "title/camera/camera_push_out.h"
#include "title/camera/camera_side.h"
#include "title/camera/camera_sight.h"
#include "title/camera/camera_stick.h"
#include "title/camera/camera_trail.h"
#include "title/camera/follow_camera_placement.h"
#include "title/camera/follow_camera_view.h"
#include "title/camera/scripted_camera_table.h"
#include "title/hero/controller.h"
#include "title/maths/curve_path.h"
#include "title/maths/matrix_builders.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/script_context.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

constexpr Ptr<b8> placement_is_deferred{0x3203C0};  // until the start-up script is over

GUEST_FUNCTION(sub_00012CD0, follow_camera_reset);
void follow_camera_reset() {
    constexpr Number goal_distance{0x1FAB38, 300};
    constexpr u32 first_zoom_level = 2;
    *current_camera_profile = nullptr;
    *focus_trail_switch = *trail_switch = 1;
    *recentre_is_running = *recentre_is_due = false;
    *scripted_point_in_use = false;
    *scripted_point_is_far = true;
    *camera_side_is_active = false;
    *camera_freeze = 0;
    *camera_freeze_is_latched = false;
    *script_view_volume = nullptr;
    *placement_is_deferred = false;
    *drift_is_running = false;
    *drift_path = {3, drift_points, false, {}};
    *kept_near_distance = 0;
    *camera_goal_is_active = false;
    *camera_goal_object = nullptr;
    *camera_goal_distance = static_cast<f32>(goal_distance);
    *camera_goal_drop = 0;
    *view_tilts_to_focus = false;
    *stairs_frames_left = 0;
    *camera_is_in_stairs = false;
    *zoom_level = first_zoom_level;
}

HeroState follow_camera_hero_state() {
    const auto controller = hero_controller_get();
    return controller ? controller->state : HeroState{};
}

/// Distance of the anchor from camera_reference that chooses the path of a frame.
constexpr Ptr<f32> anchor_step_limit{0x210FF0};

/// What carries a standing hero may sway. But who walks, however slowly, stands only when he has come to rest: the
/// camera would let him go.
static bool hardly_moves() {
    constexpr f32 most_sway = 1, sway_reach = 10, rest = 0.05f;
    const bool stood_here = *trail_is_held && distance(*camera_anchor, camera_trail[*trail_head]) < sway_reach;
    const f32 step = distance(*camera_anchor, *camera_reference);  // which is a step behind who walks
    return step <= std::min(*anchor_step_limit, stood_here ? most_sway : rest);
}

/// Whether he stands and nothing but the chase has a say. Then the trail gets no new points.
static bool hero_stands() {
    if (!hardly_moves()) {
        return false;
    }
    switch (follow_camera_hero_state()) {
        case HeroState::hanging:
        case HeroState::at_wall:
        case HeroState::flying:
        case HeroState::riding:
            return false;
        default:
            return !*camera_side_is_active && !*scripted_point_in_use && *anchor_is_in_sight && !*placement_is_running;
    }
}

/// A camera path of the level takes over near one of its points and holds the camera while the hero is in its range. It
/// must not count as a scripted side as well, which would keep the camera from getting there.
static void look_for_scripted_point() {
    const Vec3& anchor = camera_anchor->xyz();
    const bool is_near = scripted_camera_table_select(anchor);
    *scripted_point_in_use = (is_near || *scripted_point_in_use) && !scripted_camera_table_is_out_of_band(anchor);
    if (*scripted_point_in_use) {
        *sphere_blocks_sight = *space_behind_is_blocked = *camera_may_rise = false;
    } else if (!*camera_side_is_active) {
        *projection_factor_x = *camera_zoom_x;
        *projection_factor_y = *camera_zoom_y;
    }
}

/// A script can ask for the place behind the object at which the hero aims.
static void pull_behind_focus() {
    constexpr Number zoom_share{0x1FABD0, 50}, least_zoom{0x1FAC70, 70};
    constexpr f32 behind = 260, weight = 0.2f;
    if (!*follow_target_switch || !*focus_object || !(*focus_object)->frame || *zoom_value * zoom_share <= least_zoom) {
        return;
    }
    const Mat4& focus = scene_frame_world((*focus_object)->frame);
    follow_camera_pull(focus.translation() - focus.axis(2) * behind, weight);
    *camera_pending_move = {};
}

void follow_camera_pull(const Vec3& goal, f32 weight) {
    camera_displacement->xyz() += (goal - camera_position->xyz()) * weight;
}

/// The goals of scripts and of what the hero does. Each looks by itself whether it is wanted.
static void pull_to_goals() {
    camera_drift_step();
    follow_camera_pull_to_scripted_point();
    if (!*scripted_point_in_use) {
        camera_goals_pull_beside();
        camera_goals_show_front();
        camera_goals_pull_behind();
    }
    if (*camera_goal_is_active) {
        camera_goals_pull_scripted(false);
    }
    pull_behind_focus();
}

/// Follows the hero's trail, unless a script has switched that off. While he aims, either switch keeps it on.
static void follow_trail() {
    if (*trail_switch != 0 || (*focus_object && *focus_trail_switch != 0)) {
        camera_trail_update();
    }
}

/// At a scripted side the camera does not follow but stands.
static void stand_at_side() {
    if (!*camera_side_is_active) {
        return;
    }
    *camera_displacement = *camera_pending_move = {};
    if (!*camera_side_is_second) {  // beginning anew in each frame would leave a hidden hero hidden
        follow_camera_place_at_side();
    }
    camera_side_update();
}

/// Keeps the camera out of walls, and the hero in sight. Where that would throw it far away, such as past a corner, it
/// only goes straight to him. While he stands, it creeps along a wall to its full distance, or where the player turns
/// it: where that hardly leads on, or back, it stays, or it would come again and again, and shake.
static void settle(const Vec3& start) {
    constexpr f64 least_share = 0.1;
    Vec3& position = camera_position->xyz();
    const Vec3& hero = camera_trail_point();
    camera_push_out_stop_at_wall(start);
    const Vec3 way = position - start;
    camera_push_out_settle(true, hero);
    const Vec3 made = position - start;
    const bool is_thrown = length(made) > length(way) + 2 * *camera_radius;
    if (is_thrown || (*trail_is_held && dot(way, made) < least_share * dot(way, way))) {
        const Vec3 ahead = normalised(hero - start);
        position = start + ahead * static_cast<f32>(is_thrown ? std::max(dot(way, ahead), 0.0) : 0);
        camera_push_out_settle(true, hero);  // a wall may have moved
    }
}

GUEST_FUNCTION(sub_00017180, follow_camera_update);
void follow_camera_update() {
    *trail_is_held = hero_stands();
    *camera_goal_is_set = true;

    camera_colliders_gather();
    camera_distance_select_profile();
    const CameraOffset offset = camera_distance_offset();
    *trail_length = offset.distance;
    *trail_height = offset.height;
    *camera_displacement = *camera_pending_move = {};
    follow_camera_apply_script_view();
    follow_camera_get_anchor(*camera_anchor);  // always: a path that keeps the old one would never let the camera go
    look_for_scripted_point();

    camera_stick_turn_view();  // also while the hero stands, or the player could not turn the view then
    camera_distance_blend_raise();
    camera_goals_update(camera_position->xyz());
    if (*camera_freeze == 0) {  // otherwise trail and goals would move a frozen camera
        pull_to_goals();
        if (!*scripted_point_in_use) {
            follow_trail();  // before the movement: coming after it, the camera would jump at corners
        }
        stand_at_side();
    }
    const Vec3 start = camera_position->xyz();
    follow_camera_apply_movement();

    camera_push_out_update_volume_flag();
    if (*camera_goal_is_set && !*scripted_point_in_use) {
        settle(start);
    }
    camera_colliders_release();
    follow_camera_update_recentre();
}

GUEST_FUNCTION(sub_00016240, follow_camera_apply_movement);
void follow_camera_apply_movement() {
    Vec3 &goal_move = camera_displacement->xyz(), &pending = camera_pending_move->xyz();
    if (length_squared(goal_move) > 0) {
        const Vec3 way = normalised(goal_move);
        pending -= way * static_cast<f32>(dot(pending, way));
    }
    camera_position->xyz() += pending;
    camera_position->xyz() += goal_move;
    if (*camera_side_is_active && camera_bounds_clamp()) {
        pending = goal_move = {};
    }
}

// Placing the camera afresh

constexpr Ptr<b8> deferred_snap{0x3202A0};  // argument of the placement that was put off

/// The level's start-up script may still move the hero. True when the placement has to wait for it.
static bool is_put_off(bool& snap) {
    if (*intro_script_runs && !*current_room) {
        *deferred_snap = snap;
        *placement_is_deferred = true;
        return true;
    }
    if (*placement_is_deferred) {
        snap = *deferred_snap;
        *placement_is_deferred = false;
    }
    return false;
}

static void forget_goals() {
    *camera_goal_is_active = false;
    *camera_freeze = 0;
    *camera_may_rise = *sphere_blocks_sight = *space_behind_is_blocked = false;
    *camera_side_is_active = *camera_side_is_second = false;
    *zoom_value = 0;
    *distance_blend = 0;
}

/// Whether something hides the hero from a place: seen from there, or from above or below it. Low walls count, too.
static bool is_hidden_from(const Vec3& place) {
    constexpr Number rise{0x1FABB8, 100}, drop{0x1FABA8, 200}, drop_among_stairs{0x1FABC0, 150};
    // Where the placed camera is tested at other heights, as in stairs_room_name.
    constexpr Text low_probe_room_name{0x1FACB4, "cellar"};
    const bool is_among_stairs = camera_is_in_room(stairs_room_name) || camera_is_in_room(low_probe_room_name);
    const f64 lowest = rise - (is_among_stairs ? f64{drop_among_stairs} : f64{drop});
    return std::ranges::any_of(std::initializer_list<f64>{0, rise, lowest}, [&](f64 height) {
        const Vec3 up{0, static_cast<f32>(height), 0};
        Vec3 end = place + up;
        return camera_sight_shorten(camera_anchor->xyz() + up, end);
    });
}

/// Moves the camera out of walls and towards the hero until he is in sight; false when that does not end.
static bool clear_sight() {
    constexpr Number radius{0x1FABB4, 15}, radius_in_stairs{0x1FAC64, 12};
    constexpr int most_rounds = 10;
    camera_colliders_gather();
    *camera_radius = static_cast<f32>(*camera_is_in_stairs ? f64{radius_in_stairs} : f64{radius});
    const Vec3& anchor = camera_anchor->xyz();
    Vec3& position = camera_position->xyz();
    bool has_moved = true;
    for (int round = 0; round < most_rounds && has_moved; ++round) {
        has_moved = camera_push_out_run();
        if (is_hidden_from(position)) {
            position += normalised(anchor - position) * *camera_radius;
            has_moved = true;
        }
    }
    *camera_radius = static_cast<f32>(radius);
    camera_colliders_release();
    return !has_moved;
}

/// Lets the camera come to rest and tells whether that is a good place.
static bool settles_well() {
    constexpr Number greatest_drop{0x1FABD0, 50}, least_distance{0x1FABB8, 100};
    constexpr int frames = 20;
    follow_camera_update_view();
    for (int i = 0; i < frames; ++i) {
        follow_camera_update();
        follow_camera_update_view();
    }
    camera_colliders_gather();
    Vec3 end = camera_position->xyz();
    const bool is_hidden = camera_sight_shorten(camera_anchor->xyz(), end);
    camera_colliders_release();
    return !is_hidden && camera_position->y > camera_anchor->y - greatest_drop &&
           distance(camera_position->xyz(), camera_anchor->xyz()) >= least_distance;
}

/// Puts the camera at a place and lets the trail begin at the anchor.
static bool try_place(const Vec3& offset) {
    const Vec3 place = camera_anchor->xyz() + rotate(offset, scene_frame_world((*camera_target)->frame));
    *camera_position = {place.x, place.y, place.z, 1};
    *camera_look_at = *camera_anchor;
    Mat4 view = identity;
    mat4_set_look_at_rolled(view, place, camera_look_at->xyz(), 0);
    view.translation() = place;
    scene_frame_place(*view_camera, view);
    std::ranges::fill(camera_trail, *camera_anchor);
    *trail_tail = *trail_head;
    *camera_pending_move = {};
    follow_camera_enter();
    return clear_sight() && settles_well();
}

GUEST_FUNCTION(sub_000177D0, follow_camera_place);
void follow_camera_place(bool snap) {
    constexpr Number snap_share{0x1FAC2C, 0.8}, near_distance{0x1FAB38, 300};
    if (!*camera_target || is_put_off(snap)) {
        return;
    }
    forget_goals();
    *placement_is_running = true;
    camera_manager_find_room();
    follow_camera_get_anchor(*camera_anchor);
    if (snap) {
        *kept_near_distance = *camera_near_distance;
        *camera_near_distance = static_cast<f32>(*camera_near_distance * snap_share);
    }
    camera_distance_select_profile();

    // Behind the hero, or before him when the camera snaps; then the other sides. The last resort is the first place.
    const f32 behind = camera_distance_offset().distance * (snap ? 1.0f : -1.0f);
    *camera_near_distance = static_cast<f32>(near_distance);
    const Vec3 offsets[] = {{0, 0, behind}, {0, 0, -behind}, {behind, 0, 0}, {-behind, 0, 0}, {0, 0, behind}};
    if (std::ranges::none_of(offsets, try_place)) {
        settles_well();  // or the first picture would come from inside a wall
    }

    follow_camera_cut(scene_frame_world(*view_camera));
    *placement_is_running = false;
}

}  // namespace title
