// The title's own part of the camera nodes.
#include "title/scene/camera_node.h"

namespace title {

Ptr<CameraNode> camera_node_set_scale_unhooked(Ptr<CameraNode> camera, f32 x_scale, f32 y_scale) {
    camera->x_scale = x_scale;
    camera->y_scale = y_scale;
    return camera;
}

}  // namespace title
