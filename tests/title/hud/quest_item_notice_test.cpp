// The notice of a found quest item, and the picture that tells of a changed task list.
#include "title/hud/quest_item_notice.h"

#include "support/drawing_test.h"
#include "title/actors/actor_record.h"
#include "title/drawing/texture_record.h"
#include "title/effects/effect_list.h"
#include "title/files/resource_loader.h"
#include "title/hud/task_panel_overlay.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/menus/pause_menu.h"
#include "title/progress/task_list.h"
#include "title/system/game_state.h"
#include "title/text/game_text.h"

using namespace title;

namespace {

// The pictures of this file end in "tex"; each gets a new record, whatever its name.
Ptr<void> load_picture(Ptr<char>) {
    return heap_new<TextureRecord>();
}
GUEST_FUNCTION(sub_001EDA20, load_picture);

void release_picture(Ptr<char>, Ptr<void> picture) {
    heap_free(picture);
}
GUEST_FUNCTION(sub_001EDA30, release_picture);

class QuestItemNoticeTest : public DrawingTest {
  protected:
    void SetUp() override {
        DrawingTest::SetUp();
        start_resource_cache();
        resource_type_register(GuestText("tex"), load_picture, release_picture);
        quest_item_texts_release();  // with notices that an earlier test has left open
    }
};

TEST_F(QuestItemNoticeTest, TextsDependOnThePlatform) {
    // Two platforms share the text that comes second in the game's code.
    for (const u32 table : {0x28C28u, 0x28C38u, 0x28C48u, 0x28C58u, 0x28C68u, 0x28C78u, 0x28C88u, 0x28C98u}) {
        // Eight tables lie one after the other, each with four text pointers, one for each
        // platform. The second and third are equal, which is why platforms 1 and 2 expect the same
        // text below.
        const u32 places[] = {0x28900, 0x28910, 0x28910, 0x28920};
        std::ranges::copy(places, Ptr<u32>{table}.get());
    }
    const std::pair<u32, Ptr<char>> platforms[] = {
        {0, quest_text_18_key_1}, {1, quest_text_18_key_2}, {2, quest_text_18_key_2}, {3, quest_text_18_key_3}};
    for (const auto& [platform, text] : platforms) {
        engine_config->platform = platform;
        // The texts are chosen at loading, so each platform needs its own load and release.
        quest_item_texts_load();
        EXPECT_EQ(quest_item_get_text(18), text) << platform;
        // Two items may share a text: 34 has that of 15.
        EXPECT_EQ(quest_item_get_text(34), quest_item_get_text(15));
        quest_item_texts_release();
    }
    EXPECT_FALSE(quest_item_get_text(39));
}

TEST_F(QuestItemNoticeTest, StaysUntilItIsConfirmed) {
    *active_pad = heap_new<InputDevice>();
    const Ptr<InputControl> controls = (*active_pad)->controls = heap_new<InputControl>(PadControl::count);
    *confirm_control = PadControl::a;
    *action_control = PadControl::b;
    // Both buttons count as pressed from the start, so the notice has to ignore them by itself.
    controls[PadControl::a].press = controls[PadControl::b].press = 1;
    *quest_notice_state = QuestNoticeState::requested;
    for (int frame = 0; frame < 6; ++frame) {
        quest_item_notice_update();
    }
    EXPECT_EQ(*quest_notice_state, QuestNoticeState::showing) << "a press in the first frames is no answer";
    // The seventh update takes the press and starts to close. It also clears the press of the
    // action button, so that this does not set off an action in the game as well; the eighth
    // update ends the notice.
    quest_item_notice_update();
    EXPECT_EQ(*quest_notice_state, QuestNoticeState::closing);
    EXPECT_EQ(controls[PadControl::b].press, 0);
    quest_item_notice_update();
    EXPECT_EQ(*quest_notice_state, QuestNoticeState::idle);
    EXPECT_EQ(*icon_pause_time, 2);
}

TEST_F(QuestItemNoticeTest, TellsOfEachItemOnce) {
    stand_in(game_state_set, [](GameState state) { *game_state = state; });
    // The state goes back to playing before each item, because an open notice changes it and would
    // make the next answer true by itself.
    const auto is_told = [](s32 item) {
        *game_state = GameState::playing;
        quest_item_mark_found(item);
        return quest_item_notice_is_open() && *shown_quest_item == item;
    };
    EXPECT_TRUE(is_told(5));
    // Item 5 has been told of already. For 4, 39 and -1 nothing opens even the first time.
    for (const s32 item : {5, 4, 39, -1}) {
        EXPECT_FALSE(is_told(item)) << item;
    }
    EXPECT_FALSE(quest_item_notice_finished());
    *quest_notice_state = QuestNoticeState::idle;
    // The end is reported once the notice is idle, and only to the first who asks.
    EXPECT_TRUE(quest_item_notice_finished());
    EXPECT_FALSE(quest_item_notice_finished());
}

TEST_F(QuestItemNoticeTest, TellsOfTwoAtOnceOneAfterTheOther) {
    stand_in(game_state_set, [](GameState state) { *game_state = state; });
    *game_state = GameState::playing;
    // The second item comes while the first is shown and must wait without replacing it.
    quest_item_mark_found(5);
    quest_item_mark_found(6);
    EXPECT_EQ(*shown_quest_item, 5);
    *quest_notice_state = QuestNoticeState::idle;
    // Not finished yet: this call itself opens the waiting item. Only when that one is idle too is
    // the answer true.
    EXPECT_FALSE(quest_item_notice_finished());
    EXPECT_EQ(*shown_quest_item, 6);
    *quest_notice_state = QuestNoticeState::idle;
    EXPECT_TRUE(quest_item_notice_finished());
}

TEST_F(QuestItemNoticeTest, OpensLateWhenItCameWhileTheHeroWasBroughtBack) {
    bool opens = false;
    // While opens is false the change of state is refused, as the game may do at such a moment,
    // and the notice must not be lost by it.
    stand_in(game_state_set, [&](GameState state) { *game_state = opens ? state : *game_state; });
    *game_state = GameState::playing;
    quest_item_mark_found(5);
    EXPECT_FALSE(quest_item_notice_is_open());
    opens = true;
    quest_item_notice_open_late();
    EXPECT_TRUE(quest_item_notice_is_open());
    *game_state = GameState::playing;
    // The late opening has used up the waiting item, so a second call opens nothing.
    quest_item_notice_open_late();
    EXPECT_FALSE(quest_item_notice_is_open());
}

TEST_F(QuestItemNoticeTest, TheTaskPictureFadesAndGoes) {
    // Gives the opacity from the top byte of the first vertex's colour; 0 also stands for nothing
    // drawn.
    const auto draw = [&] {
        renderer->vertices.clear();
        task_panel_overlay_draw();
        return renderer->vertices.empty() ? 0 : renderer->vertices[0].colour >> 24;
    };
    *effect_frame_time = 1 / 60.0f;
    *task_panel_picture = resource_acquire(GuestText("task.tex"));
    *task_panel_time = 1.04f;
    (*task_panel_picture)->state = ResourceRecord::loading;
    // 100 pictures of 1/60 s are about 1.67 s, more than the 1.04 s that the picture has. It would
    // be gone by now if its time ran during the loading.
    for (int frame = 0; frame < 100; ++frame) {
        EXPECT_EQ(draw(), 0);
    }
    (*task_panel_picture)->state = ResourceRecord::loaded;
    EXPECT_EQ(draw(), 255) << "its time begins when it can be seen";
    // The values fit a fade over the last second: two pictures bring 1.04 down to 1.007, which is
    // still full.
    EXPECT_NEAR(draw(), 255, 1);
    *task_panel_time = 0.52f;
    // 0.52 less 1/60 is 0.503, and 255 times that is about 128. One more step would give 124,
    // outside the tolerance, so the check after it does notice if time runs on during a notice.
    EXPECT_NEAR(draw(), 127, 1);
    *game_state = GameState::quest_notice;
    EXPECT_NEAR(draw(), 127, 1) << "time stands still";
    *game_state = GameState::playing;
    *task_panel_time = 0.02f;
    // 0.02 s does not last for two pictures of 1/60 s. The second draws nothing, and the record is
    // given up and no longer loaded.
    draw();
    EXPECT_EQ(draw(), 0);
    EXPECT_NE((*task_panel_picture)->state, ResourceRecord::loaded);
}

}  // namespace
