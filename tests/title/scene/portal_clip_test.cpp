// Openings between sectors: their nodes, and what the view leaves of them.
#include "title/scene/portal_clip.h"

#include "support/heap_test.h"
#include "title/scene/portal_node.h"

using namespace title;

namespace {

class PortalTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        node_type_start_module();
        portal_node_register();
    }

    // Makes two heap blocks, the outline and its points, and the caller owns both. An empty list
    // still gets a block for its points, so both are freed in the same way for each outline.
    static Ptr<PortalOutline> outline(const std::vector<Vec4>& points) {
        const Ptr<PortalOutline> made = heap_new<PortalOutline>();
        *made = {static_cast<u32>(points.size()), {0, 0, 1}, 0, heap_new<Vec4>(static_cast<u32>(points.size()))};
        std::ranges::copy(points, made->points.get());
        return made;
    }

    /// Twice the area of what is left of a square from (0, 0) to (4, 4).
    static f32 clip(const std::vector<Vec4>& planes) {
        const Ptr<Vec4> in_memory = heap_new<Vec4>(static_cast<u32>(planes.size()));
        std::ranges::copy(planes, in_memory.get());
        // Planes come in groups with one count for each group. Only the second count is filled in,
        // so the clipping has to get past an empty group to reach the planes.
        const GuestLocal<u32[2]> counts;
        (*counts)[1] = static_cast<u32>(planes.size());
        const u32 count = portal_clip_outline(outline({{0, 0, 1, 0}, {4, 0, 1, 0}, {4, 4, 1, 0}, {0, 4, 1, 0}}), 2,
                                              counts.ptr().as<u32>(), in_memory);
        EXPECT_EQ(count, *clip_point_count);
        f32 area = 0;
        for (u32 i = 0; i < count; ++i) {
            const Vec4 &a = clip_points[i], &b = clip_points[(i + 1) % count];
            // This is the sum of cross products of neighbouring points, with the last point joined
            // to the first. It keeps its sign, so a result in reversed order would come out
            // negative. With no points left the loop doesn't run, and there is no division by zero
            // in the index.
            area += a.x * b.y - b.x * a.y;
        }
        return area;
    }
};

TEST_F(PortalTest, PlanesCutWhatIsOutOfView) {
    constexpr f32 diagonal = 0.70710678f;
    // A plane keeps the points where x * a + y * b + z * c + w is at most 0; its w is added whole
    // although the points have a w of 0. For example {1, 0, 0, -1} keeps x up to 1, a strip of 1
    // by 4, whose doubled area is 8. Cutting one corner along x + y = 7 takes away a triangle of
    // doubled area 1, which leaves 31 and one more point.
    const struct {
        std::vector<Vec4> planes;
        f32 area;
        u32 points;
    } cases[] = {
        {{{1, 0, 0, -9}}, 32, 4},
        {{{1, 0, 0, -1}}, 8, 4},                                               // keeps what lies left of 1
        {{{-1, 0, 0, 1}, {0, 1, 0, -2}}, 12, 4},                               // right of 1 and below 2
        {{{diagonal, diagonal, 0, -7 * diagonal}}, 31, 5},                     // without one corner
        {{{-diagonal, -diagonal, 0, diagonal}}, 31, 5},                        // without the first corner
        {{{diagonal, diagonal, 0, -diagonal}}, 1, 3},                          // one corner only
        {{{1, 0, 0, 1}}, 0, 0},                                                // nothing
        {{{1, 0, 0, -3}, {-1, 0, 0, 1}, {0, 1, 0, -3}, {0, -1, 0, 1}}, 8, 4},  // the middle
    };
    for (const auto& [planes, area, points] : cases) {
        EXPECT_NEAR(clip(planes), area, 0.001f) << planes[0].x << ' ' << planes[0].y << ' ' << planes[0].w;
        // The count is the one that clip() has just left behind, so this check has to follow the
        // one above.
        EXPECT_EQ(*clip_point_count, points) << planes[0].x << ' ' << planes[0].y << ' ' << planes[0].w;
    }
}

// The 7 in portal_node_type is a marker that has to survive. An outline of 65 points is refused as
// a whole, while 64 fill the list exactly, after which inserting a gap must change nothing.
TEST_F(PortalTest, ClipListNeverOverflows) {
    *portal_node_type = 7;
    const GuestLocal<u32> no_planes;
    EXPECT_EQ(portal_clip_outline(outline(std::vector<Vec4>(65)), 1, no_planes, nullptr), 0u);
    EXPECT_EQ(portal_clip_outline(outline(std::vector<Vec4>(64)), 1, no_planes, nullptr), 64u);
    portal_clip_insert_gap(3);
    EXPECT_EQ(*clip_point_count, 64u);
    EXPECT_EQ(*portal_node_type, 7u);
}

TEST_F(PortalTest, NodesOwnTheirOutlines) {
    const s32 blocks = heap()->block_count;
    const Ptr<Ptr<PortalOutline>> sources = heap_new<Ptr<PortalOutline>>(2);
    sources[0] = outline({{1, 2, 3, 4}});
    sources[1] = outline({});
    const Ptr<PortalNode> node = portal_node_create(2, sources, GuestText("door"));
    ASSERT_TRUE(node);
    EXPECT_EQ(node->type, *portal_node_type);
    for (const Ptr<PortalOutline> source : items(sources, 2)) {
        // Wiping the point before freeing it makes sure that a node still sharing this memory
        // couldn't show the old 4 by luck. The empty outline has no first point to wipe.
        source->point_count ? source->points[0] = {} : Vec4{};
        heap_free(source->points);
        heap_free(source);
    }
    heap_free(sources);
    EXPECT_EQ(node->outlines[0].points[0].w, 4);
    EXPECT_EQ(node->outlines[0].normal.z, 1);
    // Destroying gives back what the node holds but not the node's own block, which is freed
    // separately. Only both together bring the block count back to where it started.
    portal_node_destroy(node);
    heap_free(node);
    EXPECT_EQ(heap()->block_count, blocks);
}

}  // namespace
