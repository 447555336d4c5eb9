// The title's own part of the camera nodes.
#include "title/scene/camera_node.h"

#include "title/scene/node_type.h"
#include "title/system/engine_config.h"

namespace title {

// Makes scene frames that carry camera lens values, and lets callers read or replace the two view
// scales. Creation uses the handle in this word as the node's type, so camera_node_register_type
// has to run first. That function counts its callers, and only the one that finds zero registers
// the type.
constexpr Ptr<u32> camera_node_type{0x36CC18};

GUEST_FUNCTION(sub_0016A3C0, camera_node_create);
Ptr<CameraNode> camera_node_create(Ptr<char> name) {
    constexpr Number far_distance{0x1FBE6C, 10000};
    constexpr Number start_scale{0x1FB5A0, 1.2};
    const auto camera = scene_frame_create(name, *camera_node_type, sizeof(CameraNode)).as<CameraNode>();
    if (camera) {
        camera->x_scale = start_scale;
        // Width over height widens the second scale: at 640 by 480 the camera starts with 1.2 for
        // x and 1.2 * 640 / 480 = 1.6 for y.
        camera->y_scale = start_scale * engine_config->width / engine_config->height;
        camera->near_plane = start_near_plane;
        camera->far_plane = far_distance;
    }
    return camera;
}

Ptr<CameraNode> camera_node_set_scale_unhooked(Ptr<CameraNode> camera, f32 x_scale, f32 y_scale) {
    camera->x_scale = x_scale;
    camera->y_scale = y_scale;
    return camera;
}

GUEST_FUNCTION(sub_0016A480, camera_node_get_scale);
f64 camera_node_get_scale(Ptr<CameraNode> camera, u8 axis) {
    return axis == 'x' ? camera->x_scale : camera->y_scale;
}

constexpr Ptr<u32> camera_node_users{0x36CC1C};

GUEST_FUNCTION(sub_0016A4D0, camera_node_register_type);
void camera_node_register_type() {
    if ((*camera_node_users)++ == 0) {
        *camera_node_type = node_type_register({});
    }
}

}  // namespace title
