// Objects made of many small sprites, and the list of live effects.
#include "title/effects/element_array_node.h"

#include "support/drawing_test.h"
#include "title/effects/effect_browser.h"
#include "title/effects/effect_list.h"
#include "title/effects/screen/screen_distortion.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Starts the node types before the element array registers its own among them, and makes room in
// the draw list for the few batches that the tests queue.
class ElementArrayTest : public DrawingTest {
  protected:
    void SetUp() override {
        DrawingTest::SetUp();
        node_type_start_module();
        draw_list_allocate(4);
        element_array_node_register_type();
    }
};

TEST_F(ElementArrayTest, CopiesElementsAndDrawsThemInOrder) {
    Mat4 place = identity;
    place.translation().x = 7;
    // Counted before a node exists. Each pass must come back to this number, so whatever the node
    // allocates has to go with it.
    const s32 blocks = heap()->block_count;
    const GuestLocal<Sprite[2]> sprites;
    (*sprites)[1].turn = 9;
    // A stride of 0 means the default of 44 bytes, and 60 leaves gaps between the sprites. The
    // batch takes the x of 7 from the node's place, unless the sprites are already in the world,
    // where it stays 0.
    for (const auto& [stride, flags, x] :
         {std::tuple(0u, 0u, 7.0f), std::tuple(60u, u32{SpriteFlag::in_world}, 0.0f), std::tuple(20u, 0u, 7.0f)}) {
        const GuestLocal<ElementArrayDefinition> definition({2, sprites.ptr().as<Sprite>(), stride, flags});
        const Ptr<ElementArrayNode> node = element_array_node_create(GuestText("dust"), definition);
        EXPECT_EQ(node->stride, stride ? stride : 44);
        // A stride of 20 is shorter than the default of 44, so the elements do not hold whole
        // sprites and the second one's turn cannot be looked for.
        if (stride != 20) {
            EXPECT_EQ((node->elements.as<u8>() + node->stride).as<Sprite>()->turn, 9u);
        }
        const NodeType& type = node_types[*element_array_node_type];
        type.draw.as<NodeDraw>()(node, place, false);
        // The type's draw function only queues the sprites; the batch appears when the list is
        // flushed.
        EXPECT_EQ(*distorting_batch_count, 0u);
        draw_list_flush();
        EXPECT_EQ(std::exchange(*distorting_batch_count, 0), 1u);
        EXPECT_EQ(distorting_batches[0].matrix.translation().x, x);
        // The node already has its elements, so this allocates them a second time. The block count
        // after the destruction shows that the first ones were not left behind.
        element_array_node_allocate(node);
        scene_frame_destroy(node);
        EXPECT_EQ(heap()->block_count, blocks);
    }
}

TEST_F(ElementArrayTest, BrowserPagesThroughLiveEffects) {
    const Ptr<InputDevice> pad = heap_new<InputDevice>();
    pad->controls = heap_new<InputControl>(PadControl::count);
    *active_pad = pad;
    *menu_down_control = PadControl::down;
    *menu_left_control = PadControl::left;
    for (u32 i = 0; i < 14; ++i) {
        // The effects are written straight into the list, so their count has to be set by hand.
        live_effects[i] =
            scene_frame_create(GuestText("effect"), *plain_node_type, sizeof(EffectObject)).as<EffectObject>();
    }
    *effect_count = 14;
    effect_browser_reset();
    EXPECT_TRUE(effect_browser_toggle());
    // Holds a control down for some frames and then lets it go. The browser is updated in each of
    // them, so a long press repeats.
    const auto press = [&](PadControl control, int frames) {
        pad->controls[control].press = 1;
        for (int i = 0; i < frames; ++i) {
            effect_browser_update();
        }
        pad->controls[control].press = 0;
    };
    press(PadControl::down, 4);
    EXPECT_EQ(*effect_browser_row, 0u) << "the press that opened the list does not count";
    // At five frames for a step, this is time for 20 steps, more than the list needs. The
    // selection stops at the last effect: row 11 with 2 scrolled away is index 13.
    press(PadControl::down, 5 * 20);
    EXPECT_EQ(*effect_browser_row, 11u);
    EXPECT_EQ(*effect_browser_scroll, 2u);
    press(PadControl::left, 5);
    EXPECT_TRUE(live_effects[13]->is(SceneFrame::hidden));
    *effect_count = 3;
    effect_browser_update();
    // The selected index of 13 no longer exists when only three effects are left, so the selection
    // moves back to the last one, index 2.
    EXPECT_EQ(*effect_browser_scroll + *effect_browser_row, 2u);
    EXPECT_FALSE(effect_browser_toggle());
}

}  // namespace
