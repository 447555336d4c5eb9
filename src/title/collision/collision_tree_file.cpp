// Links the parts of a stored tree, which lie in the file's data, and checks that they can be a tree.
#include "title/collision/collision_tree_file.h"

#include <cstdio>

#include "title/files/data_file_buffer.h"
#include "title/system/heap.h"

namespace title {

namespace {

constexpr u32 deepest_node = 200;  // collision tests call themselves for each level

bool link_children(DataItemReader& items, Ptr<CollisionNode> node, u32 depth) {
    for (; node->leaf == 0; ++depth) {
        node->children = items.take().records<CollisionNode>(2);
        if (!node->children || depth == deepest_node || !link_children(items, node->children, depth + 1)) {
            return false;
        }
        node = node->children + 1;
    }
    return true;
}

bool link_leaves(DataItemReader& items, Ptr<CollisionNode> node, u32 vertex_count) {
    for (; node->leaf == 0; node = node->children + 1) {
        if (!link_leaves(items, node->children, vertex_count)) {
            return false;
        }
    }
    const DataItem list = items.take();
    node->triangles = list.data.as<CollisionTriangle>();
    return collision_tree_is_sound_leaf(*node, list.size, vertex_count);
}

bool link_tree(DataItemReader& items, CollisionTree& tree) {
    tree.is_stored = true;
    tree.vertices = items.take().records<Vec3>(tree.vertex_count);
    if (!tree.vertices && tree.vertex_count) {
        return false;
    }
    if (!tree.root) {
        return true;
    }
    tree.root = items.take().records<CollisionNode>();
    return tree.root && link_children(items, tree.root, 0) && link_leaves(items, tree.root, tree.vertex_count);
}

}  // namespace

Ptr<CollisionTree> collision_tree_take(DataItemReader& items) {
    const CollisionMemoryScope memory;
    const std::size_t earlier_blocks = items.blocks.size();
    const Ptr<CollisionTree> tree = items.take().records<CollisionTree>();
    if (!tree || !link_tree(items, *tree)) {
        std::fprintf(stderr, "[MODEL] a collision tree is damaged\n");
        items.free_blocks(earlier_blocks);
        return nullptr;
    }
    return tree;
}

GUEST_FUNCTION(sub_00174B00, collision_tree_read)
Ptr<CollisionTree> collision_tree_read(Ptr<DataFileBuffer> file) {
    DataItemReader items{file};
    return collision_tree_take(items);
}

GUEST_FUNCTION(sub_00174A80, collision_tree_link_children)
void collision_tree_link_children(Ptr<DataFileBuffer> file, Ptr<CollisionNode> node) {
    DataItemReader items{file};
    link_children(items, node, 0);
}

GUEST_FUNCTION(sub_00174AC0, collision_tree_link_leaves)
void collision_tree_link_leaves(Ptr<DataFileBuffer> file, Ptr<CollisionNode> node) {
    DataItemReader items{file};
    link_leaves(items, node, CollisionTree::vertex_limit);
}

GUEST_FUNCTION(sub_00174F50, collision_tree_release)
void collision_tree_release(Ptr<CollisionTree> tree) {
    if (!tree || tree->is_stored) {
        return;
    }
    const CollisionMemoryScope memory;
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
