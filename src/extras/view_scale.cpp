// Fits the title's cameras to a wide picture and to the player's field of view, and shows who is only in such pictures.
// Scales are those of CameraLens.
#include <algorithm>
#include <cmath>

#include "app/settings.h"
#include "gpu/window_overlay.h"
#include "title/effects/screen/level_mirror.h"
#include "title/effects/screen/live_picture.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/objects/named_objects.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_frame.h"
#include "title/special_levels/hub_frame.h"

namespace title {
namespace {

/// The cameras of mirrors take the scales of the main camera, which are right already.
bool is_mirror(Ptr<CameraNode> camera) {
    return camera && (camera == *first_mirror_camera || camera == *second_mirror_camera);
}

/// What these see is part of a flat picture: the book beside its texts, and the picture on a wall.
bool sees_part_of_picture(Ptr<CameraNode> camera) {
    return camera && (camera == *presentation_camera || camera == *live_picture_camera);
}

/// The scale that shows so many percent of the angle.
f32 with_angle(f32 scale, u32 percent) {
    return percent == 100 ? scale : 1 / std::tan(std::atan(1 / scale) * static_cast<f32>(percent) / 100);
}

/// How far away the corners of the picture are at a distance of 1.
f32 corner_distance(f32 x_scale, f32 y_scale) {
    return std::hypot(1, 1 / x_scale, 1 / y_scale);
}

/// The near plane reaches farthest in its corners, and the game keeps its camera just so far from the walls that they
/// don't reach through on the console.
void keep_near_plane_before_walls(CameraNode& camera, f32 console_corner) {
    const f32 corner = corner_distance(camera.x_scale, camera.y_scale);
    camera.near_plane = corner > console_corner ? start_near_plane * console_corner / corner : f32{start_near_plane};
}

}  // namespace

GUEST_FUNCTION(sub_0016A4A0, camera_node_set_scale);
Ptr<CameraNode> camera_node_set_scale(Ptr<CameraNode> camera, f32 x_scale, f32 y_scale) {
    constexpr f32 console_aspect = 4.0f / 3, wide_aspect = 16.0f / 9, tolerance = 0.01f;
    const bool fills_picture = std::abs(y_scale / x_scale - console_aspect) < tolerance;
    const bool is_wide = gpu::frame_aspect() == gpu::Aspect::sixteen_to_nine && fills_picture;
    if (is_mirror(camera)) {
        // Two steps up mark a scale that was left as it is; nobody can see them.
        for (u32 steps = is_wide ? 2 : 0; steps > 0; --steps) {
            x_scale = std::nextafter(x_scale, INFINITY);
        }
        return camera_node_set_scale_unhooked(camera, x_scale, y_scale);
    }
    if (sees_part_of_picture(camera)) {
        const f32 width = is_wide ? console_aspect / wide_aspect : 1;  // as src/extras/flat_shapes.cpp has the rest
        return camera_node_set_scale_unhooked(camera, x_scale * width, y_scale);
    }
    const f32 console_corner = corner_distance(x_scale, y_scale);
    const f32 x_scale_of_player = with_angle(x_scale, app::fov_percent());
    y_scale *= x_scale_of_player / x_scale;  // people keep their shape
    x_scale = is_wide ? x_scale_of_player * (console_aspect / wide_aspect) : x_scale_of_player;
    camera_node_set_scale_unhooked(camera, x_scale, y_scale);
    keep_near_plane_before_walls(*camera, console_corner);
    return camera;
}

/// The game takes everybody out who is far ahead, and draws flat pictures in the places that the console shows. Beside
/// these, where only a wider picture reaches, people stay.
GUEST_FUNCTION(sub_00145960, hub_frame_hide_facing_objects);
void hub_frame_hide_facing_objects() {
    constexpr f64 margin = 0.05;  // the game looks where the body is, which can be beside the object's place
    hub_frame_hide_facing_objects_unhooked();
    if (gpu::frame_aspect() != gpu::Aspect::sixteen_to_nine && app::fov_percent() <= 100) {
        return;
    }
    const auto beside = std::ranges::partition(
        hub_hidden_objects.first(*hub_hidden_object_count),
        [](Ptr<NamedObject> object) { return hub_frame_facing(object->frame) > hub_stand_in_facing + margin; });
    for (const Ptr<NamedObject> object : beside) {
        scene_frame_set_visible(object->frame, true);
    }
    *hub_hidden_object_count -= static_cast<u32>(beside.size());
}

}  // namespace title
