// Fits the title's cameras to a wide picture and to the player's field of view.
#include <cmath>

#include "app/settings.h"
#include "gpu/window_overlay.h"
#include "title/scene/camera_node.h"

namespace title {
namespace {

// Cameras of levels with a mirror. They take the scales of the main camera, which are right already.
constexpr Ptr<const Ptr<CameraNode>> first_mirror_camera{0x34F944}, second_mirror_camera{0x34F998};

bool is_mirror(Ptr<CameraNode> camera) {
    return camera && (camera == *first_mirror_camera || camera == *second_mirror_camera);
}

/// The scale that shows so many percent of the angle.
f32 with_angle(f32 scale, u32 percent) {
    return percent == 100 ? scale : 1 / std::tan(std::atan(1 / scale) * static_cast<f32>(percent) / 100);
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
    x_scale = with_angle(x_scale, vexa_FovPercent());
    y_scale = with_angle(y_scale, vexa_FovPercent());
    return camera_node_set_scale_unhooked(camera, is_wide ? x_scale * (console_aspect / wide_aspect) : x_scale,
                                          y_scale);
}

}  // namespace title
