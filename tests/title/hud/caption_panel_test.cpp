// The panel that a script opens: it stays until it is confirmed, and gives its picture back.
#include "title/hud/caption_panel.h"

#include "support/drawing_test.h"
#include "support/stand_in.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

using namespace title;

namespace {

// Ignores the name and hands out a new record, so a "tga" picture loads without a file;
// release_picture frees it again.
Ptr<void> load_picture(Ptr<char>) {
    return heap_new<TextureRecord>();
}
GUEST_FUNCTION(sub_001EEA00, load_picture);

void release_picture(Ptr<char>, Ptr<void> picture) {
    heap_free(picture);
}
GUEST_FUNCTION(sub_001EEA10, release_picture);

class CaptionPanelTest : public DrawingTest {
  protected:
    void SetUp() override {
        DrawingTest::SetUp();
        start_resource_cache();
        resource_type_register(GuestText("tga"), load_picture, release_picture);
        *active_pad = heap_new<InputDevice>();
        (*active_pad)->controls = heap_new<InputControl>(PadControl::count);
        *confirm_control = PadControl::a;
        // Setting the game state becomes a plain write, so a test can read from game_state whether
        // a page was opened.
        stand_in(game_state_set, [](GameState state) { *game_state = state; });
        *game_state = GameState::playing;
        caption_panel_create();
        // Kept apart from the panel's own pointer, so that the record can still be looked at after
        // the panel has given it back.
        picture = *caption_page_picture;
    }

    Ptr<ResourceRecord> picture;
};

TEST_F(CaptionPanelTest, StaysUntilItIsConfirmed) {
    caption_panel_open(7);
    EXPECT_EQ(*game_state, GameState::playing) << "there is no such page";
    caption_panel_open(6);
    ASSERT_EQ(*game_state, GameState::caption_pages);
    resource_queue_wait();
    EXPECT_TRUE(picture->data);

    (*active_pad)->controls[PadControl::a].press = 1;
    // The press is already there. 100 updates while the record counts as loading must neither take
    // it nor use up the frames in which a press is ignored.
    picture->state = ResourceRecord::loading;
    for (int frame = 0; frame < 100; ++frame) {
        caption_panel_update();
    }
    picture->state = ResourceRecord::loaded;
    EXPECT_EQ(*caption_page_state, CaptionPageState::showing) << "nobody has seen it yet";
    for (int frame = 0; frame < 5; ++frame) {
        caption_panel_update();
    }
    EXPECT_EQ(*caption_page_state, CaptionPageState::showing) << "a press in the first frames is no answer";
    caption_panel_draw();
    EXPECT_FALSE(renderer->vertices.empty());
    // Five updates have ignored the press. After the sixth the page is still not finished, after
    // the seventh it is, and taking the result clears it, so the second take is false.
    caption_panel_update();
    EXPECT_FALSE(caption_panel_take_finished());
    caption_panel_update();
    EXPECT_TRUE(caption_panel_take_finished());
    EXPECT_FALSE(caption_panel_take_finished());
    EXPECT_EQ(picture->idle_count, 1);
}

TEST_F(CaptionPanelTest, GivesItsPictureBackWhenTheLevelEnds) {
    // A second user holds the same record. Two releases in a row may give back only the panel's
    // own use; one more would take this one away.
    const Ptr<ResourceRecord> other_user = resource_acquire_idle(picture->name);
    caption_panel_open(0);
    caption_panel_update();
    caption_panel_release();
    caption_panel_release();
    EXPECT_EQ(other_user->reference_count, 1);
    EXPECT_EQ(other_user->idle_count, 1);
}

}  // namespace
