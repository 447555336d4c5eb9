// Draws the scene as a camera sees it, sector by sector through the openings between them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the scene, the see-through objects last.
void scene_traversal_draw(Ptr<CameraNode> camera);

// The steps of that. What is in view lies on the inner side of groups of planes, which are in the camera's space.

/// Draws all but the see-through objects.
void scene_traversal_set_up(Ptr<CameraNode> camera);

constexpr u32 portal_limit = 128;  // of a sector

/// Draws a node and all below it, unless that was done already. Adds the openings that it finds to the array and
/// returns their new number. Without a matrix the node has its own place.
u32 scene_traversal_walk_node(Ptr<SceneFrame> node, Ptr<Ptr<SceneFrame>> portals, u32 portal_count, u32 group_count,
                              Ptr<u32> plane_counts, Ptr<Vec4> planes, const Mat4* matrix);

inline constexpr Ptr<Ptr<CameraNode>> scene_camera{0x36EAF4};  // through which the scene is drawn

}  // namespace title
