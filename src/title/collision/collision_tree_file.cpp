// Links the parts of a stored tree, which lie in the file's data, and checks that they can be a tree.
#include "title/collision/collision_tree_file.h"

#include <cstdio>
#include <utility>
#include <vector>

#include "title/files/data_file_buffer.h"
#include "title/files/resource_loader.h"
#include "title/system/heap.h"

namespace title {

namespace {

// The top has depth 0. A node at depth 199 may still have children, and one at depth 200 must be a
// leaf.
constexpr u32 deepest_node = 200;  // collision tests call themselves for each level

/// Calls `visit` with a node and all below it, from left to right, and with the depth of each.
template <class Visit>
void for_each_node(Ptr<CollisionNode> top, const Visit& visit) {
    // A list of its own instead of recursion, so a damaged file with a very deep tree cannot
    // exhaust the call stack before its depth is found out.
    std::vector<std::pair<Ptr<CollisionNode>, u32>> open{{top, 0}};
    while (!open.empty()) {
        // Copies, because the entry is removed next and adding children may move the list.
        const auto [node, depth] = open.back();
        open.pop_back();
        // The visit comes before the look at the children, since `link_children` sets them during
        // it.
        visit(node, depth);
        if (node->leaf == 0 && node->children) {
            // The right child goes in first so that the left one, with all below it, comes out
            // first. The items in the file have this order.
            open.emplace_back(node->children + 1, depth + 1);
            open.emplace_back(node->children, depth + 1);
        }
    }
}

/// These take all items of a tree even when it is not sound, so that what lies behind it in the file can be read.
bool link_children(DataItemReader& items, Ptr<CollisionNode> top) {
    bool is_sound = true;
    for_each_node(top, [&](Ptr<CollisionNode> node, u32 depth) {
        if (node->leaf == 0) {
            // Both children are one item. The file's value in this field is replaced.
            node->children = items.take_needed<CollisionNode>(2);
            // A node that fails only marks the tree as unsound; the walk goes on with the others.
            is_sound &= node->children && depth < deepest_node;
        }
    });
    return is_sound;
}

// Needs the children linked already, because it reaches the leaves through them.
bool link_leaves(DataItemReader& items, Ptr<CollisionNode> top, u32 vertex_count) {
    bool is_sound = true;
    for_each_node(top, [&](Ptr<CollisionNode> node, u32) {
        if (node->leaf != 0) {
            const DataItem list = items.take();
            // Set before the leaf is mended, which reads the triangles through it. A packed leaf
            // shares the same field.
            node->triangles = list.data.as<CollisionTriangle>();
            is_sound &= collision_tree_mend_leaf(*node, list.size, vertex_count);
        }
    });
    return is_sound;
}

bool link_tree(DataItemReader& items, CollisionTree& tree) {
    // Makes `collision_tree_release` leave the tree alone, as its parts are not heap blocks of
    // their own.
    tree.is_stored = true;
    tree.vertices = items.take().records<Vec3>(tree.vertex_count);
    // Missing vertices are acceptable only when the tree claims none.
    const bool has_vertices = tree.vertices || tree.vertex_count == 0;
    // In the file, the root field only tells whether nodes follow. A tree without a root has no
    // more items.
    if (!tree.root) {
        return has_vertices;
    }
    tree.root = items.take_needed<CollisionNode>();
    if (!tree.root) {
        return false;
    }
    // Two separate calls, not joined by `&&`, so the leaves' items are taken even when the
    // children are unsound. All children come before the first leaf's triangles.
    const bool has_nodes = link_children(items, tree.root);
    const bool has_triangles = link_leaves(items, tree.root, tree.vertex_count);
    return has_vertices && has_nodes && has_triangles;
}

}  // namespace

Ptr<CollisionTree> collision_tree_take(DataItemReader& items) {
    const CollisionMemoryScope memory;
    // Noted before the first item is taken, so that the cleanup of a damaged tree can tell its
    // blocks from those of earlier items.
    const std::size_t earlier_blocks = items.blocks.size();
    const Ptr<CollisionTree> tree = items.take_needed<CollisionTree>();
    if (!tree || !link_tree(items, *tree)) {
        std::fprintf(stderr, "[MODEL] %s: the collision tree is damaged\n", resource_name_being_read().c_str());
        items.free_blocks(earlier_blocks);
        return nullptr;
    }
    return tree;
}

GUEST_FUNCTION(sub_00174B00, collision_tree_read);
Ptr<CollisionTree> collision_tree_read(Ptr<DataFileBuffer> file) {
    DataItemReader items{file};
    return collision_tree_take(items);
}

// Links everything below a node whose own record is already in place. A leaf takes no items, and
// whether the result is sound is not reported.
GUEST_FUNCTION(sub_00174A80, collision_tree_link_children);
void collision_tree_link_children(Ptr<DataFileBuffer> file, Ptr<CollisionNode> node) {
    DataItemReader items{file};
    link_children(items, node);
}

// The vertex count is not known here. The limit is 0x10000, which no 16-bit vertex number reaches,
// so triangles are dropped only where data is missing.
GUEST_FUNCTION(sub_00174AC0, collision_tree_link_leaves);
void collision_tree_link_leaves(Ptr<DataFileBuffer> file, Ptr<CollisionNode> node) {
    DataItemReader items{file};
    link_leaves(items, node, CollisionTree::vertex_limit);
}

// Leaves go first, because they are found through the children; then the children, the root and
// the tree. The vertices of a built tree share its block and need no call of their own.
GUEST_FUNCTION(sub_00174F50, collision_tree_release);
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

// Recurses to the left and loops to the right, until the rightmost leaf ends the loop. The nodes
// stay, so `collision_tree_free_children` can still walk them.
GUEST_FUNCTION(sub_00174ED0, collision_tree_free_leaves);
void collision_tree_free_leaves(Ptr<CollisionNode> node) {
    for (; node->leaf == 0; node = node->children + 1) {
        collision_tree_free_leaves(node->children);
    }
    heap_free(node->triangles);
}

// Frees what lies below both children before the children themselves. The two are one block, so
// one call frees them; the node passed in stays with the caller.
GUEST_FUNCTION(sub_00174F10, collision_tree_free_children);
void collision_tree_free_children(Ptr<CollisionNode> node) {
    if (node->leaf == 0) {
        collision_tree_free_children(node->children);
        collision_tree_free_children(node->children + 1);
        heap_free(node->children);
    }
}

}  // namespace title
