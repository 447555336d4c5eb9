// Keeps the camera out of walls.
#include "title/camera/camera_push_out.h"

#include <algorithm>

#include "title/camera/camera_bounds.h"
#include "title/camera/camera_colliders.h"
#include "title/camera/camera_distance.h"
#include "title/camera/camera_drift_path.h"
#include "title/camera/camera_goals.h"
#include "title/camera/camera_manager.h"
#include "title/camera/camera_sight.h"
#include "title/camera/camera_stick.h"
#include "title/camera/camera_trail.h"
#include "title/camera/camera_triangle.h"
#include "title/camera/follow_camera.h"
#include "title/collision/collision_query.h"
#include "title/drawing/sprite_batch.h"
#include "title/files/file_stream.h"
#include "title/level_files/level_object_loader.h"
#include "title/models/model_collision_query.h"
#include "title/models/model_instance.h"
#include "title/objects/named_objects.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"
#include "title/system/text_compare.h"

namespace title {

/// Adds the triangles of a model that touch a ball to the open query, where they are in the world.
static void collect_touched(Ptr<SceneFrame> model, const Vec3& centre, f32 radius) {
    const Mat4 world = scene_frame_world(model);
    Mat4 ball = identity;
    ball.rows[0].x = ball.rows[1].y = ball.rows[2].z = radius;
    ball.translation() = centre;
    model_collision_query_sphere(model.as<ModelInstance>(), ball * rigid_inverse(world), {radius, radius, radius},
                                 radius, world);
}

/// Runs an action for each model that could be in the way.
template <class Action>
static void for_each_model(const Action& action) {
    for (u32 i = 0; i < *camera_collider_count; ++i) {
        if (camera_collider_kinds[i] == CameraColliderKind::model) {
            action((*camera_colliders)[i]);
        }
    }
}

/// Moves the camera off a triangle whose front it is too near to.
static bool push_out(CollisionHit& hit) {
    constexpr Number clearance{0x1FABC8, 0.01};
    Vec3& position = camera_position->xyz();
    const Vec3 &a = hit.corners[0].xyz(), &b = hit.corners[1].xyz(), &c = hit.corners[2].xyz();
    const Vec3 normal = normalised(cross(b - a, c - a));
    const f32 away = static_cast<f32>(dot(position - a, normal)), wanted = *camera_radius;
    if (!(away < wanted && away > 0)) {
        return false;
    }
    const f32 gap = static_cast<f32>(wanted + clearance);
    position += normal * (gap - away);

    // Beside the triangle the nearest point of its edge counts.
    for (Vec4& corner : hit.corners) {
        corner.xyz() -= position;
    }
    CameraTriangle triangle{};
    triangle.vertices = Ptr<Vec4>::of(hit.corners[0]);
    Vec3 nearest;
    camera_triangle_get_nearest(triangle, nearest);
    position += nearest;
    position -= normalised(nearest) * gap;
    *camera_was_pushed = true;
    return true;
}

constexpr Ptr<u32> most_push_triangles{0x32037C};  // that one pass has ever found
constexpr Ptr<b8> push_limit_was_hit{0x320380};
constexpr Ptr<u32> push_out_passes{0x320210};  // of the last run

GUEST_FUNCTION(sub_00014770, camera_push_out_run);
bool camera_push_out_run() {
    constexpr u32 most_triangles = 1000, most_passes = 10;
    bool was_pushed = false;
    u32 passes = 0;
    for (bool is_done = false; !is_done;) {
        collision_query_begin(true, most_triangles);
        // Looking only half as far, it would sink into walls and be thrown out again, and shake.
        for_each_model([](Ptr<SceneFrame> model) { collect_touched(model, camera_position->xyz(), *camera_radius); });
        bool is_pushed = false;
        const u32 count = *collision_hit_count;
        *most_push_triangles = std::max(*most_push_triangles, count);
        for (CollisionHit& hit : items(*collision_hits, count)) {
            is_pushed |= push_out(hit);
        }
        collision_query_end();

        was_pushed |= is_pushed;
        if (count > 0) {
            *push_limit_was_hit = ++passes > most_passes;
        }
        is_done = !is_pushed || passes > most_passes;
    }
    *push_out_passes = passes;
    return was_pushed;
}

template <class Filter>
static bool touches(const Vec3& point, f32 radius, const Filter& is_wanted) {
    constexpr u32 most_triangles = 200;
    collision_query_begin(true, most_triangles);
    for_each_model([&](Ptr<SceneFrame> model) {
        if (is_wanted(model)) {
            collect_touched(model, point, radius);
        }
    });
    const bool is_hit = *collision_hit_count > 0;
    collision_query_end();
    return is_hit;
}

GUEST_FUNCTION(sub_00014B00, camera_push_out_touches);
bool camera_push_out_touches(const Vec3& point, f32 radius) {
    return touches(point, radius, [](Ptr<SceneFrame>) { return true; });
}

constexpr Text stairs_core_name{0x1FAC14, "stairs core"};  // model in the room of stairs_room_name

GUEST_FUNCTION(sub_00014C40, camera_push_out_touches_named);
bool camera_push_out_touches_named(const Vec3& point, f32 radius) {
    return touches(point, radius, [](Ptr<SceneFrame> model) { return text_equals(model->name, stairs_core_name); });
}

GUEST_FUNCTION(sub_00014DA0, camera_push_out_cut_segment);
bool camera_push_out_cut_segment(const Vec3& from, Vec3& to) {
    bool is_hit = false;
    for_each_model([&](Ptr<SceneFrame> model) {
        if (camera_collider_is_stairs_wall(model->name)) {
            const Mat4 world = scene_frame_world(model);
            Vec3 hit;
            if (model_collision_query_segment(model.as<ModelInstance>(), untransform(from, world),
                                              untransform(to, world), hit, nullptr, nullptr)) {
                to = transform(hit, world);
                is_hit = true;
            }
        }
    });
    return is_hit;
}

/// Whether the models of the tall staircase are there, and the camera is between its walls.
static bool is_between_stairs_walls() {
    constexpr Number lower_end{0x1FABB8, 100}, upper_end{0x1FAB38, 300};
    Vec3 from = camera_position->xyz(), to = from;
    from.y = static_cast<f32>(from.y + lower_end);
    to.y = static_cast<f32>(to.y + upper_end);
    return camera_push_out_cut_segment(from, to);
}

static bool has_stairs() {
    return *root_object &&
           std::ranges::all_of(
               std::initializer_list<Ptr<char>>{stairs_core_name, stairs_wall_1_name, stairs_wall_2_name},
               [](Ptr<char> name) { return bool{scene_frame_find((*root_object)->frame, name, 0)}; });
}

GUEST_FUNCTION(sub_000162F0, camera_push_out_update_volume_flag);
void camera_push_out_update_volume_flag() {
    constexpr u32 frames_to_stay = 49;
    if (!camera_is_in_room(stairs_room_name) || !has_stairs()) {
        *camera_is_in_stairs = false;
        return;
    }
    const bool was_inside = *camera_is_in_stairs, is_inside = is_between_stairs_walls();
    u32& left = *stairs_frames_left;
    *camera_is_in_stairs = was_inside || is_inside;
    if (left != 0) {
        *camera_is_in_stairs = left-- != 1 && *camera_is_in_stairs;
    } else if (was_inside && !is_inside) {
        left = frames_to_stay;
    }
}

/// Whether the hero comes so near that the camera would have to go back into the wall right behind it.
static bool is_pressed_to_wall() {
    constexpr f32 room_behind = 120;
    const Mat4& view = scene_frame_world(*view_camera);
    const Vec3& position = camera_position->xyz();
    Vec3 end = position - view.axis(2) * room_behind;
    return camera_goals_has_no_room() && camera_sight_shorten(position, end) && !*sphere_blocks_sight &&
           *anchor_is_in_sight && follow_camera_hero_state() != HeroState::hanging;
}

/// Between the stairs' walls, and on some of the flight, the camera may be anywhere.
static bool may_be_anywhere() {
    return (*current_level == Level::winglock_flight && *corrections_are_off) || *camera_is_in_stairs;
}

/// Without this, a fast camera would end up behind a wall, and jump.
void camera_push_out_stop_at_wall(const Vec3& start) {
    constexpr f32 gap = 1;
    Vec3& position = camera_position->xyz();
    Vec3 hit;
    if (!may_be_anywhere() && camera_sight_shorten_by_models(start, position, hit, nullptr)) {
        position += normalised(start - position) * gap;
    }
}

GUEST_FUNCTION(sub_00015E50, camera_push_out_settle);
void camera_push_out_settle(bool push_out, const Vec3& from) {
    constexpr Number radius{0x1FABB4, 15};
    constexpr int most_passes = 10;
    Vec3& position = camera_position->xyz();
    int passes = 0;
    for (bool has_moved = !may_be_anywhere(); has_moved && passes < most_passes; ++passes) {
        Vec3 before = position;
        has_moved = push_out && camera_push_out_run();
        if (camera_sight_shorten(from, position)) {
            if (has_moved && !camera_sight_shorten(from, before)) {
                position = before;  // too near to a corner is better than the leap to where it is seen again
                break;
            }
            position += normalised(from - position) * *camera_radius;
            has_moved = true;
        }
        *obstruction_moved_camera = *obstruction_moved_camera || has_moved;
    }

    const bool is_free = !*placement_is_running && !*camera_side_is_active;
    if (*obstruction_moved_camera) {
        *obstruction_moved_camera = false;
        if (passes > 1 && !*camera_side_is_active) {
            camera_distance_blend_lower_to_anchor();
        }
    }
    // Once above the hero, the camera stays there until there is room behind him again. Coming down whenever he stands,
    // it would hardly let him walk towards it at a wall.
    *camera_may_rise = *camera_may_rise && *space_behind_is_blocked;
    if (is_free && (*camera_was_pushed || (*negative_swing_is_blocked && *positive_swing_is_blocked))) {
        *camera_radius = static_cast<f32>(radius);
        *zoom_value = static_cast<f32>(zoom_values[*zoom_level]);
        *drift_is_running = false;  // and no new drift is allowed, or it would set out against the wall for ever
        *camera_may_rise = *camera_may_rise || is_pressed_to_wall();
    }
}

}  // namespace title
