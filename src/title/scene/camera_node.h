// Makes camera nodes with a projection that fits the screen and changes their view scales.
#pragma once

#include "guest/guest.h"
#include "title/drawing/render_transform.h"
#include "title/records.h"
#include "title/scene/scene_frame.h"

namespace title {

struct CameraNode : SceneFrame, CameraLens {};
static_assert(sizeof(CameraNode) == 272 && sizeof(SceneFrame) == CameraLens::place);

/// Makes a camera with a projection that fits the screen; null when there is no memory.
Ptr<CameraNode> camera_node_create(Ptr<char> name);

/// Returns the camera's x view scale for the character x, else its y view scale.
f64 camera_node_get_scale(Ptr<CameraNode> camera, u8 axis);

/// Sets the camera's two view scales and returns the camera. src/extras/view_scale.cpp fits them to the screen.
Ptr<CameraNode> camera_node_set_scale(Ptr<CameraNode> camera, f32 x_scale, f32 y_scale);
Ptr<CameraNode> camera_node_set_scale_unhooked(Ptr<CameraNode> camera, f32 x_scale, f32 y_scale);

/// Registers the camera node type on first use and counts the users.
void camera_node_register_type();

inline constexpr Number screen_ratio{0x1FAB28, 1.3333334};  // width to height

/// The near plane of new cameras.
inline constexpr Number start_near_plane{0x1FAC6C, 10};

}  // namespace title
