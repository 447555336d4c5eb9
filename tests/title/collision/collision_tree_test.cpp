// The tree of boxes over a model's triangles: built, and unpacked as model files have it.
#include "title/collision/collision_tree_build.h"

#include "support/heap_test.h"
#include "title/collision/collision_tree_file.h"

using namespace title;

namespace {

// Builds small trees from places on the x axis and unpacks leaves given as bytes, then checks node
// shapes, triangle contents and memory use. The build helper adds two unusable triangles to each
// list, so the triangle counts expected by the tests also prove that those are dropped. It frees
// its source lists before returning, which means that a tree must own copies of what it needs.
class CollisionTreeTest : public HeapTest {
  protected:
    /// Builds a tree over triangles that stand at these places on the x axis.
    Ptr<CollisionTree> build(const std::vector<f32>& places) {
        std::vector<CollisionSourceVertex> vertices;
        std::vector<CollisionTriangle> triangles;
        for (const f32 x : places) {
            const auto first = static_cast<u16>(vertices.size());
            vertices.insert(vertices.end(), {{{x, 0, 0}, 0}, {{x, 1, 0}, 0}, {{x, 0, 1}, 0}});
            triangles.push_back({{first, static_cast<u16>(first + 1), static_cast<u16>(first + 2)}, 5});
        }
        triangles.push_back({{0, 0, 1}, 0});      // without an area
        triangles.push_back({{0, 1, 60000}, 0});  // without a corner
        const Ptr<CollisionTriangle> list = heap_new<CollisionTriangle>(static_cast<u32>(triangles.size()));
        const Ptr<CollisionSourceVertex> points = heap_new<CollisionSourceVertex>(static_cast<u32>(vertices.size()));
        std::ranges::copy(triangles, list.get());
        std::ranges::copy(vertices, points.get());
        const Ptr<CollisionTree> tree =
            collision_tree_build(static_cast<u32>(triangles.size()), list, static_cast<u32>(vertices.size()), points);
        heap_free(list);
        heap_free(points);
        return tree;
    }
};

TEST_F(CollisionTreeTest, SplitsWhereTheBoxesAreSmallest) {
    const u32 blocks_before = heap()->block_count;
    // The wide gap between 5 and 100 makes 6 and 3 the split with the smallest boxes. An inner
    // node has a leaf count of 0.
    const Ptr<CollisionTree> tree = build({0, 1, 2, 3, 4, 5, 100, 101, 102});
    const Ptr<CollisionNode> root = tree->root;
    EXPECT_EQ(root->leaf, 0u);
    EXPECT_EQ(root->centre.x, 51);
    // The box spans 0 to 102, so half of it is 51, and the remaining 0.01 is a margin around the
    // triangles.
    EXPECT_FLOAT_EQ(root->half_extents.x, 51.01f);
    EXPECT_EQ(root->children[0].leaf, 6u);
    EXPECT_EQ(root->children[1].leaf, 3u);
    // The triangle at 100 is the seventh, with vertices 18, 19 and 20, so indices keep their
    // source numbering.
    EXPECT_EQ(root->children[1].triangles[0].vertices[2], 20);
    EXPECT_EQ(root->children[1].triangles[0].surface, 5);
    EXPECT_GT(*collision_memory, 0u);
    collision_tree_release(tree);
    // Releasing must bring both the tree's own memory counter and the heap's block count back to
    // where they were.
    EXPECT_EQ(*collision_memory, 0u);
    EXPECT_EQ(heap()->block_count, blocks_before);
}

TEST_F(CollisionTreeTest, KeepsTogetherWhatCannotBeSplit) {
    // Twenty triangles in one place have equal boxes, so no division makes anything smaller and
    // all stay in one leaf. A build from nothing gives a null tree.
    EXPECT_EQ(build(std::vector<f32>(20, 3))->root->leaf, 20u);
    EXPECT_FALSE(collision_tree_build(0, nullptr, 0, nullptr));
}

TEST_F(CollisionTreeTest, UnpacksLeaves) {
    const struct {
        std::vector<u8> bytes;
        u32 leaf;
        std::vector<u16> vertices;  // empty: the leaf is damaged
    } cases[] = {
        {{0x83, 1, 0, 0, 2, 0x10, 0x21, 0x02}, 0x00058002, {257, 256, 260, 257, 256, 260}},
        {{0x03, 0, 9, 1, 4, 0, 7, 0x01, 0x20}, 0x00058001, {9, 260, 7}},
        {{0x83, 1, 0, 0, 2, 0x13, 0x20}, 0x00058001, {}},  // a corner that is not in the palette
        {{0x83, 1, 0, 0, 2, 0x10}, 0x00058001, {}},        // too short
        {{0x81, 1, 5, 0, 0}, 0x00058001, {}},              // a vertex that the tree does not have
        {{0x81, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0}, 0x00058009, {}},  // more than fit into a buffer
    };
    for (const auto& [bytes, leaf, vertices] : cases) {
        const GuestLocal<u8[32]> list;
        std::ranges::copy(bytes, *list);
        const GuestLocal<CollisionNode> node;
        node->leaf = leaf;
        node->packed_triangles = list.ptr().as<u8>();
        const u32 size = static_cast<u32>(bytes.size());
        // The size bounds the read, because the list behind it is larger than any case. The
        // highest vertex accepted here is 260, one below the 261 that is passed.
        EXPECT_EQ(collision_tree_mend_leaf(*node, size, 261), !vertices.empty()) << "leaf " << &bytes - &cases->bytes;
        const GuestLocal<CollisionTriangle[packed_triangle_limit]> buffer;
        // Triangles are asked for even from a leaf that was found damaged, so that call must cope
        // with what mending leaves behind. The loop then has nothing to compare.
        const auto triangles = collision_tree_get_triangles(node, buffer.ptr().as<CollisionTriangle>());
        for (u32 i = 0; i < vertices.size(); ++i) {
            // Expected vertices are listed flat, three to a triangle, so entry 4 is corner 1 of
            // triangle 1.
            EXPECT_EQ(triangles[i / 3].vertices[i % 3], vertices[i]);
            EXPECT_EQ(triangles[i / 3].surface, 5);
        }
    }
}

}  // namespace
