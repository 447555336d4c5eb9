// Defines the tree of boxes over a model's triangles that collision tests walk, and unpacks its leaves.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns a leaf's plain triangle list, unpacking a packed list into the caller's buffer of eight.
inline constexpr Original<Ptr<CollisionTriangle>(Ptr<CollisionNode> leaf, Ptr<CollisionTriangle> buffer)>
    collision_tree_get_triangles{0x00173590};

}  // namespace title
