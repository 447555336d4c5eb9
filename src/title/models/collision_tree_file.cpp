// Links the parts of a stored tree, which lie in the file's data, and checks that they can be a tree.
#include "title/models/collision_tree_file.h"

#include <cstdio>

#include "title/core/heap.h"
#include "title/engine/data_file_buffer.h"

namespace title {

namespace {

// Turns a collision tree stored in a file into linked nodes, and frees the trees that were built
// in memory instead. A read takes the header, the vertices and the root, then all child pairs, and
// only then the triangle lists, so both linking walks must visit the nodes in the stored order.
// They do so by recursing into the first node of a pair and looping on the second, at children +
// 1.
constexpr u32 deepest_node = 200;  // collision tests call themselves for each level

// The root has depth 0 and both nodes of a pair lie one level below their parent, so a leaf at
// depth 200 still passes while an inner node there fails the whole tree.
bool link_children(Ptr<DataFileBuffer> reader, Ptr<CollisionNode> node, u32 depth) {
    for (; node->leaf == 0; ++depth) {
        node->children = data_file_buffer_take_more(reader).records<CollisionNode>(2);
        if (!node->children || depth == deepest_node || !link_children(reader, node->children, depth + 1)) {
            return false;
        }
        node = node->children + 1;
    }
    return true;
}

// Needs the child pointers that link_children has set, and stops at the first leaf that is
// refused.
bool link_leaves(Ptr<DataFileBuffer> reader, Ptr<CollisionNode> node, u32 vertex_count) {
    for (; node->leaf == 0; node = node->children + 1) {
        if (!link_leaves(reader, node->children, vertex_count)) {
            return false;
        }
    }
    const DataItem list = data_file_buffer_take_more(reader);
    node->triangles = list.data.as<CollisionTriangle>();
    return collision_tree_is_sound_leaf(*node, list.size, vertex_count);
}

bool link_tree(Ptr<DataFileBuffer> reader, CollisionTree& tree) {
    // Set before anything can fail, so that collision_tree_release leaves even a half-linked tree
    // alone.
    tree.is_stored = true;
    tree.vertices = data_file_buffer_take_more(reader).records<Vec3>(tree.vertex_count);
    if (!tree.vertices && tree.vertex_count) {
        return false;
    }
    // The stored root only tells whether nodes follow; any value but 0 is replaced by the address
    // of the node taken next.
    if (!tree.root) {
        return true;
    }
    tree.root = data_file_buffer_take_more(reader).records<CollisionNode>();
    return tree.root && link_children(reader, tree.root, 0) && link_leaves(reader, tree.root, tree.vertex_count);
}

}  // namespace

GUEST_FUNCTION(sub_00174B00, collision_tree_read)
Ptr<CollisionTree> collision_tree_read(Ptr<DataFileBuffer> reader) {
    const CollisionMemoryScope memory;
    const Ptr<CollisionTree> tree = data_file_buffer_take(reader).records<CollisionTree>();
    if (tree && !link_tree(reader, *tree)) {
        std::fprintf(stderr, "[MODEL] a collision tree is damaged\n");
        return nullptr;
    }
    return tree;
}

GUEST_FUNCTION(sub_00174A80, collision_tree_link_children)
void collision_tree_link_children(Ptr<DataFileBuffer> reader, Ptr<CollisionNode> node) {
    link_children(reader, node, 0);
}

GUEST_FUNCTION(sub_00174AC0, collision_tree_link_leaves)
void collision_tree_link_leaves(Ptr<DataFileBuffer> reader, Ptr<CollisionNode> node) {
    // There is no tree header here to give the vertex count, so the upper limit takes its place.
    link_leaves(reader, node, CollisionTree::vertex_limit);
}

GUEST_FUNCTION(sub_00174F50, collision_tree_release)
void collision_tree_release(Ptr<CollisionTree> tree) {
    if (!tree || tree->is_stored) {
        return;
    }
    const CollisionMemoryScope memory;
    // Finding the triangle lists needs the child pairs, so the lists go first. The root belongs to
    // no pair and is freed by itself.
    if (tree->root) {
        collision_tree_free_leaves(tree->root);
        collision_tree_free_children(tree->root);
        heap_free(tree->root);
    }
    heap_free(tree);
}

GUEST_FUNCTION(sub_00174ED0, collision_tree_free_leaves)
void collision_tree_free_leaves(Ptr<CollisionNode> node) {
    for (; node->leaf == 0; node = node->children + 1) {
        collision_tree_free_leaves(node->children);
    }
    heap_free(node->triangles);
}

GUEST_FUNCTION(sub_00174F10, collision_tree_free_children)
void collision_tree_free_children(Ptr<CollisionNode> node) {
    if (node->leaf == 0) {
        collision_tree_free_children(node->children);
        collision_tree_free_children(node->children + 1);
        heap_free(node->children);
    }
}

}  // namespace title
