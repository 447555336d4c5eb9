// The tree of boxes over a model's triangles that collision tests walk.
//
// A tree is built from the triangles while its model loads, or read from the model's compiled file, where its leaves
// may be packed.
#pragma once

#include <span>

#include "guest/guest.h"
#include "title/records.h"

namespace title {

struct CollisionTriangle {
    u16 vertices[3];
    u16 surface;  // what it is like to walk on
};
static_assert(sizeof(CollisionTriangle) == 8);

struct CollisionNode {
    static constexpr u32 packed_flag = 0x8000;
    static constexpr u32 count_limit = 0x7FFF;

    Vec3 centre;  // of a box around all triangles below
    /// 0: a node with two children; else the number of triangles, and for packed ones flag and surface. The flag alone
    /// is a leaf without any.
    u32 leaf;
    Vec3 half_extents;
    union {
        Ptr<CollisionNode> children = nullptr;  // two of them
        Ptr<CollisionTriangle> triangles;
        Ptr<u8> packed_triangles;
    };

    u32 triangle_count() const { return leaf & count_limit; }
    bool is_packed() const { return leaf & packed_flag; }
};
static_assert(sizeof(CollisionNode) == 32);

struct CollisionTree {
    static constexpr u32 vertex_limit = 0x10000;

    Ptr<CollisionNode> root;  // null: nothing can be touched
    b8 is_stored;             // all of it lies in the data of a compiled model file
    u8 unknown_5[3];
    u32 vertex_count;
    Ptr<Vec3> vertices;
};
static_assert(sizeof(CollisionTree) == 16);

/// Vertex of a finished collision tree.
struct CollisionVertex {
    Vec3 position;  // in the model's space
};
static_assert(sizeof(CollisionVertex) == 12);

/// What a packed leaf may hold, and so the size of the buffer that it is unpacked to.
inline constexpr u32 packed_triangle_limit = 8;

/// Returns a leaf's triangles, which are unpacked into the buffer when they must be.
std::span<const CollisionTriangle> collision_tree_triangles(const CollisionNode& leaf,
                                                            CollisionTriangle (&buffer)[packed_triangle_limit]);
Ptr<CollisionTriangle> collision_tree_get_triangles(Ptr<CollisionNode> leaf, Ptr<CollisionTriangle> buffer);

/// Leaves out triangles that lie outside the leaf's data or name vertices that there are not. False when they cannot be
/// told apart, in a packed leaf.
bool collision_tree_mend_leaf(CollisionNode& leaf, u32 data_size, u32 vertex_count);

/// Counts what the heap holds more or less after its scope to the memory of all collision trees.
class CollisionMemoryScope {
  public:
    CollisionMemoryScope();
    ~CollisionMemoryScope();
    CollisionMemoryScope(const CollisionMemoryScope&) = delete;
    CollisionMemoryScope& operator=(const CollisionMemoryScope&) = delete;

  private:
    u32 bytes_before_;
};

inline constexpr Ptr<u32> collision_memory{0x36EA1C};  // bytes of the heap, for all trees

}  // namespace title
