// What stands between the camera and the hero.
#include "title/camera/camera_sight.h"

#include "title/camera/camera_colliders.h"
#include "title/camera/camera_drift_path.h"
#include "title/camera/camera_goals.h"
#include "title/camera/camera_push_out.h"
#include "title/camera/camera_triangle.h"
#include "title/camera/follow_camera.h"
#include "title/collision/collision_query.h"
#include "title/collision/collision_shape.h"
#include "title/models/model_collision_query.h"
#include "title/models/model_instance.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"

namespace title {

/// Objects block as spheres that stand on their frame's origin, and only while the camera follows the hero freely.
static bool spheres_take_part() {
    return !*scripted_point_in_use && !*drift_is_running && !*placement_is_running;
}

static bool line_enters_sphere(const Vec3& from, const Vec3& to, const NamedObject& object, Vec3& entry) {
    const f32 radius = object.half_extents.y;
    Vec3 centre = scene_frame_world(object.frame).translation();
    centre.y += radius;
    return collision_shape_segment_hits_sphere(from, to, centre, radius, &entry);
}

static bool shorten_at_sphere(const Vec3& from, Vec3& to, const NamedObject& object) {
    constexpr Number reach{0x1FABCC, 400};
    Vec3 entry;
    if (!line_enters_sphere(from, to, object, entry) || distance(entry, to) >= reach) {
        return false;
    }
    // The entry is in the world already. So only spheres near the world's origin shorten a line, and levels are built
    // for a camera that passes through the others.
    const Vec3 end = transform(entry, scene_frame_world(object.frame));
    if (distance(end, to) >= reach) {
        return false;
    }
    to = end;
    return true;
}

static bool shorten_at_model(const Vec3& from, Vec3& to, Ptr<SceneFrame> model, Vec3& hit, Vec3* normal) {
    const Mat4 world = scene_frame_world(model);
    if (!model_collision_query_segment(model.as<ModelInstance>(), untransform(from, world), untransform(to, world), hit,
                                       normal, nullptr)) {
        return false;
    }
    to = transform(hit, world);
    return true;
}

GUEST_FUNCTION(sub_000138E0, camera_sight_shorten);
bool camera_sight_shorten(const Vec3& from, Vec3& to) {
    bool is_shorter = false;
    for (u32 i = 0; i < *camera_collider_count; ++i) {
        const Ptr<SceneFrame> collider = (*camera_colliders)[i];
        if (camera_collider_kinds[i] == CameraColliderKind::model) {
            Vec3 hit;
            is_shorter |= shorten_at_model(from, to, collider, hit, nullptr);
        } else if (spheres_take_part()) {
            is_shorter |= shorten_at_sphere(from, to, *collider.as<NamedObject>());
        }
    }
    return is_shorter;
}

GUEST_FUNCTION(sub_00013D60, camera_sight_shorten_by_models);
bool camera_sight_shorten_by_models(const Vec3& from, Vec3& to, Vec3& hit, Vec3* normal) {
    bool is_shorter = false;
    for (u32 i = 0; i < *camera_collider_count; ++i) {
        if (camera_collider_kinds[i] == CameraColliderKind::model) {
            is_shorter |= shorten_at_model(from, to, (*camera_colliders)[i], hit, normal);
        }
    }
    return is_shorter;
}

constexpr Ptr<b8> occluder_is_known{0x31FAE6};
constexpr Ptr<Vec4> last_occluder{0x31FAE8};  // 3 entries; triangle that blocked the last line of sight

/// Remembers the triangle that is in the way: most likely it still is in the next frame.
static bool model_blocks(const Vec3& from, const Vec3& to, Ptr<SceneFrame> model) {
    constexpr u32 see_through = 128;  // surface flags
    const Mat4 world = scene_frame_world(model);
    *occluder_is_known = false;
    collision_query_begin();
    Vec3 end;
    if (model_collision_query_segment(model.as<ModelInstance>(), untransform(from, world), untransform(to, world), end,
                                      nullptr, last_occluder.as<CollisionHit>().get())) {
        for (const CollisionHit& hit : items(*collision_hits, *collision_hit_count)) {
            if (hit.surface_flags != see_through) {
                for (int i = 0; i < 3; ++i) {
                    last_occluder[i].xyz() = transform(hit.corners[i].xyz(), world);
                }
                *occluder_is_known = true;
                break;
            }
        }
    }
    collision_query_end();
    return *occluder_is_known;
}

static bool sphere_blocks(const Vec3& from, const Vec3& to, const NamedObject& object) {
    Vec3 entry;
    *sphere_blocks_sight = line_enters_sphere(from, to, object, entry);
    if (*sphere_blocks_sight) {
        *occluder_is_known = false;
        *space_behind_is_blocked = false;
    }
    return *sphere_blocks_sight;
}

GUEST_FUNCTION(sub_00013AF0, camera_sight_is_blocked);
bool camera_sight_is_blocked(const Vec3& from, const Vec3& to) {
    Vec4 crossing;
    if (*occluder_is_known && camera_triangle_crosses_segment(last_occluder[0].xyz(), last_occluder[1].xyz(),
                                                              last_occluder[2].xyz(), from, to, crossing)) {
        return true;
    }
    for (u32 i = 0; i < *camera_collider_count; ++i) {
        const Ptr<SceneFrame> collider = (*camera_colliders)[i];
        if (camera_collider_kinds[i] == CameraColliderKind::model) {
            if (model_blocks(from, to, collider)) {
                return true;
            }
        } else if (spheres_take_part() && sphere_blocks(from, to, *collider.as<NamedObject>())) {
            return true;
        }
    }
    return false;
}

GUEST_FUNCTION(sub_00014300, camera_sight_recovery_search);
f64 camera_sight_recovery_search(const Vec3& from, const Vec3& a, const Vec3& b) {
    // The first test is at b itself; each further one halves what is left.
    u32 parts = 1;
    for (u32 step = 0; step < 8; ++step) {
        const f32 share = static_cast<f32>(parts) / static_cast<f32>(1u << step);
        if (camera_sight_is_blocked(from, a * (1 - share) + b * share)) {
            parts = 2 * parts - 1;
        } else if (step == 0) {
            return 1;
        } else {
            parts = 2 * parts + 1;
        }
    }
    return parts == 1 ? 0 : parts / 256.0;
}

/// Moves the camera along a direction, or against it, to where the tail of the trail is seen better.
static void nudge(const Vec3& position, const Vec3& tail_point, const Vec3& direction, f32 reach, f32 gain) {
    const auto search = [&](const Vec3& way) {
        Vec3 end = position + way * reach;
        if (camera_sight_shorten(position, end)) {
            end -= way * *camera_radius;
        }
        return camera_sight_recovery_search(tail_point, position, end);
    };
    const f64 ahead = search(direction), behind = search(-direction);
    if (ahead == 1 && behind == 1) {
        return;
    }
    const f64 share = ahead != 1 && behind != 1 ? 0.5 : 1;
    camera_displacement->xyz() += direction * static_cast<f32>((ahead - behind) * share * gain);
    *camera_was_pushed = true;
}

GUEST_FUNCTION(sub_00014420, camera_sight_recovery_step);
void camera_sight_recovery_step(const Vec3& position, const Vec3& tail_point) {
    constexpr Number side_gain{0x1FAC10, 50}, height_gain{0x1FABD0, 50};
    constexpr f32 side_reach = 90, height_reach = 50;
    constexpr Vec3 up{0, 1, 0};
    if (*camera_mode == CameraMode::follow || *next_camera_mode == CameraMode::follow) {
        // To which a positive swing leads. With the two flags exchanged, the player could turn the camera into a wall,
        // but not away from it.
        const Vec3 side = normalised(cross(tail_point - position, up));
        Vec3 end = position + side * camera_swing_reach;
        *positive_swing_is_blocked = camera_sight_shorten(position, end);
        end = position - side * camera_swing_reach;
        *negative_swing_is_blocked = camera_sight_shorten(position, end);
        nudge(position, tail_point, side, side_reach, side_gain);
    }
    nudge(position, tail_point, up, height_reach, height_gain);
}

}  // namespace title
