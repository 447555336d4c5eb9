// Builds a model's collision tree from its triangles while the model loads.
#pragma once

#include "title/collision/collision_tree.h"

namespace title {

struct CollisionSourceVertex {
    Vec3 position;
    u32 unknown_12;
};
static_assert(sizeof(CollisionSourceVertex) == 16);

/// Builds a tree; null without vertices or memory. Triangles without an area are left out.
Ptr<CollisionTree> collision_tree_build(u32 triangle_count, Ptr<CollisionTriangle> triangles, u32 vertex_count,
                                        Ptr<CollisionSourceVertex> vertices);

// Steps of the building that the title's code can also reach. A node is a leaf until it is split; its list of
// triangles is borrowed until it gets one of its own.

void collision_tree_fit_node_box(Ptr<CollisionTree> tree, Ptr<CollisionNode> node);
void collision_tree_make_leaf(Ptr<CollisionTree> tree, Ptr<CollisionNode> node);
void collision_tree_split_node(Ptr<CollisionTree> tree, Ptr<CollisionNode> node);

}  // namespace title
