// Registers the scene nodes that mark openings between the sectors of a level and finds the sector behind one.
#pragma once

#include "title/scene/scene_frame.h"

namespace title {

/// An opening between two sectors, flat and convex, in the portal node's own space.
struct PortalOutline {
    u32 point_count;
    Vec3 normal;
    u32 unknown_16;
    Ptr<Vec4> points;
};
static_assert(sizeof(PortalOutline) == 24);

struct PortalNode : SceneFrame {
    u32 outline_count;
    Ptr<PortalOutline> outlines;
    u32 unknown_232[2];
};
static_assert(sizeof(PortalNode) == 240);

/// Creates a portal node with its own copies of the given outlines; null when there is no memory.
Ptr<PortalNode> portal_node_create(u32 outline_count, Ptr<Ptr<PortalOutline>> outlines, Ptr<char> name);

/// Frees the outlines of a node that is destroyed.
void portal_node_destroy(Ptr<PortalNode> node);

/// Returns the sector behind an opening, or null.
Ptr<SceneFrame> portal_node_get_attached(Ptr<SceneFrame> node);

/// Registers the portal node type on the first call and counts every call.
void portal_node_register();

inline constexpr Ptr<u32> portal_node_type{0x374228};

}  // namespace title
