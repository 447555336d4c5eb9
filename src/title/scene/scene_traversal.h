// Draws the scene as a camera sees it, sector by sector through the openings between them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<Ptr<CameraNode>> scene_camera{0x36EAF4};  // through which the scene is drawn

/// Openings between the camera and the sector that is drawn.
inline constexpr Ptr<u32> sector_depth{0x36EB90};

/// Draws a node and its children once per pass, collects the portal nodes on the way and returns their new number.
inline constexpr Original<u32(Ptr<SceneFrame> node, Ptr<Ptr<SceneFrame>> portals, u32 portal_count, u32 group_count,
                              Ptr<u32> plane_counts, Ptr<Vec4> planes, const Mat4* matrix)>
    scene_traversal_walk_node{0x00177E50};

/// Draws one sector and then, through each visible portal with narrowed planes, the sectors behind.
inline constexpr Original<void(Ptr<SceneFrame> sector, u32 group_count, Ptr<u32> plane_counts, Ptr<Vec4> planes)>
    scene_traversal_walk_sector{0x00177FE0};

/// Brings the scene up to date, sets the view of a camera and walks the scene from the camera's sector.
inline constexpr Original<void(Ptr<CameraNode> camera)> scene_traversal_set_up{0x001783B0};

/// Draws the scene as a camera sees it, the deferred objects last.
inline constexpr Original<void(Ptr<CameraNode> camera)> scene_traversal_draw{0x001787F0};

}  // namespace title
