// Reads ready-made collision trees from model files and frees trees of both kinds.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Takes the child pairs of a stored subtree from the file in order and links them.
inline constexpr Original<void(Ptr<DataFileBuffer> reader, Ptr<CollisionNode> node)> collision_tree_link_children{
    0x00174A80};

/// Takes the triangle lists of a stored subtree's leaves from the file in order and links them.
inline constexpr Original<void(Ptr<DataFileBuffer> reader, Ptr<CollisionNode> node)> collision_tree_link_leaves{
    0x00174AC0};

/// Reads a stored collision tree from an open model file and returns its header.
inline constexpr Original<Ptr<CollisionTree>(Ptr<DataFileBuffer> reader)> collision_tree_read{0x00174B00};

/// Frees the triangle lists of all leaves below a node.
inline constexpr Original<void(Ptr<CollisionNode> node)> collision_tree_free_leaves{0x00174ED0};

/// Frees the child pairs below a node, children before parents.
inline constexpr Original<void(Ptr<CollisionNode> node)> collision_tree_free_children{0x00174F10};

/// Frees a built tree; a tree read from a file stays with that file's data.
inline constexpr Original<void(Ptr<CollisionTree> tree)> collision_tree_release{0x00174F50};

}  // namespace title
