// Registers the scene nodes that mark openings between the sectors of a level and finds the sector behind one.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Destroy callback: frees the point arrays and the outline array of a portal node.
inline constexpr Original<void(Ptr<SceneFrame> node)> portal_node_destroy{0x001822A0};

/// Returns the first frame in the node's kind-2 link list whose link lacks flag 0x10 (the sector behind an opening), or
/// 0.
inline constexpr Original<Ptr<SceneFrame>(Ptr<SceneFrame> node)> portal_node_get_attached{0x001823D0};

/// Registers the portal node type on the first call and counts every call.
inline constexpr Original<void()> portal_node_register{0x00182400};

/// Creates a portal node with its own copies of the given outlines.
inline constexpr Original<Ptr<SceneFrame>(u32 outline_count, Ptr<Ptr<PortalOutline>> outlines, Ptr<char> name)>
    portal_node_create{0x00182450};

}  // namespace title
