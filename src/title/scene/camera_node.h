// Makes camera nodes with a projection that fits the screen and changes their view scales.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/scene/scene_frame.h"

namespace title {

struct CameraNode : SceneFrame {
    u32 view_flags;
    f32 x_scale, y_scale;  // half the picture is as wide as 1 / x_scale at a distance of 1
    u32 unknown_236[9];
};
static_assert(sizeof(CameraNode) == 272);

inline constexpr Ptr<u32> camera_node_type{0x36CC18};
inline constexpr Ptr<u32> camera_node_users{0x36CC1C};

/// Makes a camera with a projection that fits the screen.
inline constexpr Original<Ptr<CameraNode>(Ptr<char> name)> camera_node_create{0x0016A3C0};

/// Returns the camera's x view scale for the character x, else its y view scale.
inline constexpr Original<f64(Ptr<CameraNode> camera, u8 axis)> camera_node_get_scale{0x0016A480};

/// Sets the camera's two view scales and returns the camera. src/hle/view_scale.cpp fits them to the player's screen.
Ptr<CameraNode> camera_node_set_scale(Ptr<CameraNode> camera, f32 x_scale, f32 y_scale);
Ptr<CameraNode> camera_node_set_scale_unhooked(Ptr<CameraNode> camera, f32 x_scale, f32 y_scale);

/// Registers the camera node type on first use and counts the users.
inline constexpr Original<void()> camera_node_register_type{0x0016A4D0};

}  // namespace title
