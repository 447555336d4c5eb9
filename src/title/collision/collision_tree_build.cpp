// Splits boxes of triangles in two, each time where the two new boxes are smallest, until few triangles are left in
// each.
#include "title/collision/collision_tree_build.h"

#include <algorithm>
#include <vector>

#include "title/maths/bounding_box.h"
#include "title/system/heap.h"

namespace title {

namespace {

constexpr u32 leaf_size = 8;  // nodes with more triangles are split

constexpr Number least_area{0x20AFF8, 1e-6};  // of a triangle; the square of twice its area
constexpr Number margin{0x1FABC8, 0.01};      // around the triangles of a node
constexpr Number highest_cost{0x203D4C, 1e10};

f32 component(const Vec3& v, u32 axis) {
    return (&v.x)[axis];
}

bool has_area(const CollisionTree& tree, const CollisionTriangle& triangle) {
    if (std::ranges::max(triangle.vertices) >= tree.vertex_count) {
        return false;
    }
    const Vec3& a = tree.vertices[triangle.vertices[0]];
    const Vec3 b = tree.vertices[triangle.vertices[1]] - a, c = tree.vertices[triangle.vertices[2]] - a;
    const Vec3 normal = cross(b, c);
    return least_area < normal.x * normal.x + normal.y * normal.y + normal.z * normal.z;
}

void add_triangle(BoundingBox& box, const CollisionTree& tree, const CollisionTriangle& triangle) {
    for (const u16 vertex : triangle.vertices) {
        box.add(tree.vertices[vertex]);
    }
}

/// A plane between the triangles of a node, by the middles of which they lie on one side or the other.
struct Cut {
    u32 axis;
    f32 position;

    bool is_beyond(const Vec3& middle) const { return component(middle, axis) > position; }
};

/// The search for the best cut through a node.
class CutSearch {
  public:
    CutSearch(const CollisionTree& tree, const CollisionNode& node) : tree_(tree), node_(node) {
        middles_.reserve(node.leaf);
        for (u32 i = 0; i < node.leaf; ++i) {
            middles_.push_back(middle(tree, node.triangles[i]));
        }
    }

    static Vec3 middle(const CollisionTree& tree, const CollisionTriangle& triangle) {
        const auto& [a, b, c] = triangle.vertices;
        return ((tree.vertices[a] + tree.vertices[b]) + tree.vertices[c]) * 0.33333334f;
    }

    /// Tries one cut through the middle of each axis, then two, and so on until some cut parts the triangles. Returns
    /// false when they cannot be parted.
    bool run(Cut& best) {
        constexpr u32 most_cuts = 40;  // triangles that no such cut parts lie in one place
        for (u32 count = 1; count <= most_cuts; ++count) {
            f32 best_cost = highest_cost;
            bool is_found = false;
            for (u32 i = 0; i < count * 3; ++i) {
                const Cut cut = make_cut(i % 3, i / 3, count);
                const f32 cost = parts(cut) ? cost_of(cut) : best_cost;
                if (cost < best_cost) {
                    best = cut;
                    best_cost = cost;
                    is_found = true;
                }
            }
            if (is_found) {
                return true;
            }
        }
        return false;
    }

  private:
    Cut make_cut(u32 axis, u32 index, u32 count) const {
        const f32 place = 2.0f / static_cast<f32>(count + 1) * static_cast<f32>(index + 1) - 1.0f;
        return {axis, place * component(node_.half_extents, axis) + component(node_.centre, axis)};
    }

    bool parts(const Cut& cut) const {
        const auto is_beyond = [&](const Vec3& middle) { return cut.is_beyond(middle); };
        const bool first = is_beyond(middles_.front());
        return std::any_of(middles_.begin(), middles_.end(), [&](const Vec3& m) { return is_beyond(m) != first; });
    }

    /// The volume of the boxes on both sides.
    f32 cost_of(const Cut& cut) const {
        BoundingBox sides[2];
        for (u32 i = 0; i < middles_.size(); ++i) {
            add_triangle(sides[cut.is_beyond(middles_[i])], tree_, node_.triangles[i]);
        }
        const auto volume = [](const BoundingBox& box) {
            const Vec3 size = box.high - box.low;
            return size.z * size.y * size.x;
        };
        return volume(sides[1]) + volume(sides[0]);
    }

    const CollisionTree& tree_;
    const CollisionNode& node_;
    std::vector<Vec3> middles_;
};

/// Gives a node its box and, when it is too large, children.
void finish_node(Ptr<CollisionTree> tree, Ptr<CollisionNode> node) {
    collision_tree_fit_node_box(tree, node);
    if (node->leaf > leaf_size) {
        collision_tree_split_node(tree, node);
    } else {
        collision_tree_make_leaf(tree, node);
    }
}

}  // namespace

GUEST_FUNCTION(sub_001747C0, collision_tree_build);
Ptr<CollisionTree> collision_tree_build(u32 triangle_count, Ptr<CollisionTriangle> triangles, u32 vertex_count,
                                        Ptr<CollisionSourceVertex> vertices) {
    if (vertex_count == 0 || vertex_count > CollisionTree::vertex_limit) {
        return nullptr;
    }
    const CollisionMemoryScope memory;
    const u32 size = static_cast<u32>(sizeof(CollisionTree)) + vertex_count * static_cast<u32>(sizeof(Vec3));
    const Ptr<CollisionTree> tree = heap_allocate(size).as<CollisionTree>();
    const Ptr<CollisionTriangle> kept = heap_new_temporary<CollisionTriangle>(triangle_count);
    if (!tree || !kept) {
        heap_free(tree);
        heap_free(kept);
        return nullptr;
    }
    tree->vertex_count = vertex_count;
    tree->vertices = (tree + 1).as<Vec3>();
    for (u32 i = 0; i < vertex_count; ++i) {
        tree->vertices[i] = vertices[i].position;
    }
    const auto end = std::copy_if(triangles.get(), triangles.get() + triangle_count, kept.get(),
                                  [&](const CollisionTriangle& triangle) { return has_area(*tree, triangle); });
    const u32 kept_count = static_cast<u32>(end - kept.get());
    tree->root = kept_count ? heap_new<CollisionNode>() : nullptr;
    if (tree->root) {
        tree->root->leaf = kept_count;
        tree->root->triangles = kept;
        finish_node(tree, tree->root);
    }
    heap_free(kept);
    return tree;
}

GUEST_FUNCTION(sub_001736F0, collision_tree_fit_node_box);
void collision_tree_fit_node_box(Ptr<CollisionTree> tree, Ptr<CollisionNode> node) {
    BoundingBox box;
    for (u32 i = 0; i < node->leaf; ++i) {
        add_triangle(box, *tree, node->triangles[i]);
    }
    box.low -= Vec3{margin, margin, margin};
    box.high += Vec3{margin, margin, margin};
    node->half_extents = box.half_extents();
    node->centre = box.centre();
}

GUEST_FUNCTION(sub_001738C0, collision_tree_make_leaf);
void collision_tree_make_leaf(Ptr<CollisionTree>, Ptr<CollisionNode> node) {
    node->leaf = std::min(node->leaf, CollisionNode::count_limit);
    const Ptr<CollisionTriangle> own = heap_new<CollisionTriangle>(node->leaf);
    if (own) {
        std::copy_n(node->triangles.get(), node->leaf, own.get());
    } else {
        node->leaf = CollisionNode::packed_flag;  // and no triangles
    }
    node->triangles = own;
}

GUEST_FUNCTION(sub_00173970, collision_tree_split_node);
void collision_tree_split_node(Ptr<CollisionTree> tree, Ptr<CollisionNode> node) {
    Cut cut;
    const Ptr<CollisionNode> children = CutSearch(*tree, *node).run(cut) ? heap_new<CollisionNode>(2) : nullptr;
    if (!children) {
        collision_tree_make_leaf(tree, node);
        return;
    }
    // Both children borrow their part of the node's list.
    const Ptr<CollisionTriangle> triangles = node->triangles;
    const auto begin = triangles.get(), end = begin + node->leaf;
    const auto second = std::stable_partition(begin, end, [&](const CollisionTriangle& triangle) {
        return !cut.is_beyond(CutSearch::middle(*tree, triangle));
    });
    children[0].leaf = static_cast<u32>(second - begin);
    children[0].triangles = triangles;
    children[1].leaf = static_cast<u32>(end - second);
    children[1].triangles = triangles + (second - begin);
    node->leaf = 0;
    node->children = children;
    finish_node(tree, children + 1);
    finish_node(tree, children);
}

}  // namespace title
