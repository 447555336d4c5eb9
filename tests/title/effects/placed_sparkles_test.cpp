// The flickering points of a level: who can add them, and what is drawn.
#include "title/effects/placed_sparkles.h"

#include "support/drawing_test.h"
#include "support/picture_time.h"
#include "title/scene/camera_node.h"
#include "title/scene/node_type.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

using PlacedPointsTest = DrawingTest;

// Opens the list by hand, adds two points, closes it and follows them through drawing, five
// seconds of updates and release. Numbers start at 1, because 0 says that a point was refused, as
// happens before the list opens and after it closes. Blocks are counted once the camera and the
// sprite batch exist, so the last check concerns the sparkles alone.
TEST_F(PlacedPointsTest, AreThoseAddedBeforeTheLevelBegan) {
    start_resource_cache();
    sprite_batch_acquire();
    node_type_start_module();
    camera_node_register_type();
    *view_camera = camera_node_create(GuestText("view"));
    const s32 blocks = heap()->block_count;
    EXPECT_EQ(placed_sparkle_add({}, {}, {}), 0u);
    *placed_sparkle_list_is_open = 1;
    EXPECT_EQ(placed_sparkle_add({1, 2, 300}, {4, 5}, {1, 0, 0.5f, 1}), 1u);
    EXPECT_EQ(placed_sparkle_add({0, 0, 400}, {4, 5}, {}), 2u);
    placed_sparkle_close_list();
    EXPECT_EQ(placed_sparkle_add({}, {}, {}), 0u);
    const PlacedSparkle& point = (*placed_sparkles)[0];
    // Alpha comes first, then red, green and blue; 0.5 times 255 is cut to 127, or 0x7F.
    EXPECT_EQ(point.colour, 0xFFFF007Fu);
    EXPECT_EQ(point.texture_end.y, 1);

    placed_sparkle_draw_all();
    // Four corners for each of the two points.
    EXPECT_EQ(renderer->sprites.size(), 8u);
    for (int i = 0; i < 300; ++i) {
        pass_picture(1 / 60.0);
        placed_sparkle_update_all();
        ASSERT_LT((*placed_sparkles)[1].turn, 32u);
    }
    placed_sparkle_release();
    EXPECT_EQ(heap()->block_count, blocks);
}

}  // namespace
