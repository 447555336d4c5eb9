// Reads ready-made collision trees from compiled model files, and frees trees of both kinds.
//
// In the file, the tree and its vertices come first. Then follow the children of each node, a node's own before those
// of what lies below it, and at last the triangles of each leaf, from left to right.
#pragma once

#include "title/collision/collision_tree.h"

namespace title {

struct DataFileBuffer;
struct DataItemReader;

/// Takes a tree from an open file; null when it is damaged. The tree lies in the blocks of its items.
Ptr<CollisionTree> collision_tree_take(DataItemReader& items);
Ptr<CollisionTree> collision_tree_read(Ptr<DataFileBuffer> file);

/// Frees a built tree. One from a file stays: its blocks belong to the model.
void collision_tree_release(Ptr<CollisionTree> tree);

// Steps of both that the title's code can also reach.

void collision_tree_link_children(Ptr<DataFileBuffer> file, Ptr<CollisionNode> node);
void collision_tree_link_leaves(Ptr<DataFileBuffer> file, Ptr<CollisionNode> node);
void collision_tree_free_leaves(Ptr<CollisionNode> node);
void collision_tree_free_children(Ptr<CollisionNode> node);

}  // namespace title
