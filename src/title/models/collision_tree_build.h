// Builds a model's collision tree from its triangles while the model loads.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Computes a node's box around its triangles, grown by the margin.
inline constexpr Original<void(Ptr<CollisionTree> tree, Ptr<CollisionNode> node)> collision_tree_fit_node_box{
    0x001736F0};

/// Gives a node a triangle list block of its own.
inline constexpr Original<void(Ptr<CollisionTree> tree, Ptr<CollisionNode> node)> collision_tree_make_leaf{0x001738C0};

/// Splits a node by the cheapest cut and builds both subtrees.
inline constexpr Original<void(Ptr<CollisionTree> tree, Ptr<CollisionNode> node)> collision_tree_split_node{0x00173970};

/// Builds a collision tree from a triangle mesh; returns 0 without vertices.
inline constexpr Original<Ptr<CollisionTree>(u32 triangle_count, Ptr<CollisionTriangle> triangles, u32 vertex_count,
                                             Ptr<Vec4> vertices)>
    collision_tree_build{0x001747C0};

}  // namespace title
