// The character with whom the hero exchanges cards: it greets him, offers to talk, and answers.
#include "title/characters/bystanders/card_screen_character.h"

#include "support/creature_test.h"
#include "title/characters/bystanders/card_screen_lines.h"
#include "title/hero/hurt/knock_down.h"
#include "title/hud/caption_line.h"
#include "title/hud/context_action.h"
#include "title/input/active_pad.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/progress/progress_block.h"
#include "title/sound/speech.h"

using namespace title;

namespace {

class CardScreenCharacterTest : public CreatureTest {
  protected:
    void SetUp() override {
        CreatureTest::SetUp();
        card_screen_line_load_keys();
        card_screen_character_create(creature);
        give_models();
        *speech_fourth_handle = 1;  // so that lines without a voice last
        // Turning both the x and the z axis makes a half turn and not a mirror image: he stands at
        // z = 100 and looks towards -z.
        Mat4 place = identity;      // it looks at the creature
        place.axis(0).x = place.axis(2).z = -1;
        place.translation() = {0, 0, 100};
        scene_frame_place(hero->frame, place);
    }

    // Swaps the three idle models for ones that own_models can end on demand. The created ones are
    // released first, since their pointers are overwritten.
    void give_models() {
        const auto block = creature->controller.as<CardScreenBlock>();
        for (Ptr<MultiPartModel>* model :
             {&block->fidget_models[0], &block->fidget_models[1], &block->standing_model}) {
            multi_part_model_release(*model);
            *model = own_models->make();
        }
    }

    /// What is said in the next frame, after which it is silent again.
    std::string update(bool press = false) {
        *caption_text = '\0';
        pad_control(action_control).press = press;
        card_screen_character_update(creature);
        pad_control(action_control).press = 0;
        EXPECT_EQ(speech_is_active(), *caption_text != '\0');
        *speech_state = SpeechState::silent;
        const std::string said = caption_text.get();
        // The first word is enough to tell the lines apart. Without a blank find() gives npos and
        // substr() keeps the whole; silence gives an empty string.
        return said.substr(0, said.find(' '));
    }
};

TEST_F(CardScreenCharacterTest, GreetsTheHeroAndOffersToTalk) {
    EXPECT_STREQ(card_screen_line_pick_remark().get(), card_remarks[0].get());
    // 131 units are too far and 129 near enough, so the reach ends in between; a press out of
    // reach gets no answer.
    scene_frame_move(hero->frame, {0, 0, 131});
    EXPECT_EQ(update(true), "");
    EXPECT_EQ(context_action_get(), ContextAction::none);
    scene_frame_move(hero->frame, {0, 0, 129});
    EXPECT_EQ(update(), "greeting");
    EXPECT_EQ(context_action_get(), ContextAction::talk);
    EXPECT_EQ(update(), "");
    scene_frame_place(hero->frame, identity);  // he turns round
    EXPECT_EQ(update(), "");
    EXPECT_EQ(context_action_get(), ContextAction::none);
}

TEST_F(CardScreenCharacterTest, LeavesItToAnotherToAnswer) {
    // The offer is up before the update and the hero is out of reach, so the press belongs to
    // whoever made the offer.
    context_action_offer(ContextAction::talk);
    scene_frame_move(hero->frame, {0, 0, 1000});  // where the other one stands
    EXPECT_EQ(update(true), "");
}

TEST_F(CardScreenCharacterTest, ExchangesCardsWithAHeroWhoHasSome) {
    update();
    EXPECT_EQ(update(true), "refusal");
    player_progress->card_counts[7] = 2;
    EXPECT_EQ(update(true), "exchange");
    EXPECT_EQ(*album_mode, 0) << "he speaks";
    // update() has silenced the voice, and the album waits for just that: the mode goes from 0 to
    // 1 one frame after the line.
    update();
    EXPECT_EQ(*album_mode, 1) << "the album is open for a trade";
}

TEST_F(CardScreenCharacterTest, IsDoneWithAHeroWhoGoesAwayWhileHeSpeaks) {
    // Five frames in which the lines are followed but the character itself is not updated, as when
    // the hero has gone.
    const auto sleep = [] {
        for (int frame = 0; frame < 5; ++frame) {
            card_screen_line_follow();
        }
    };
    // Called directly, because the helper would silence the voice at once and the caption could
    // not be seen to last.
    card_screen_character_update(creature);
    sleep();
    EXPECT_NE(*caption_text, 0) << "he greets the hero";
    *speech_state = SpeechState::silent;
    sleep();
    EXPECT_EQ(*caption_text, 0);

    player_progress->card_counts[7] = 2;
    EXPECT_EQ(update(true), "exchange");
    // The voice is silent by now, so following the line also drops the pending exchange, and the
    // update after it opens nothing.
    sleep();
    update();
    EXPECT_EQ(*album_mode, 0) << "the album does not open when the hero comes back";

    EXPECT_EQ(update(true), "exchange");
    *knock_down_state = KnockDownState::darkening;
    update();
    EXPECT_EQ(*album_mode, 0) << "nor while he is brought back from a fall";
}

TEST_F(CardScreenCharacterTest, StandsAndFidgets) {
    const auto block = creature->controller.as<CardScreenBlock>();
    for (int round = 0; round < 3; ++round) {
        int frames = 0;
        // The second and third rounds begin in wait_start, so an update must come before the state
        // is tested. frames counts the updates that left it waiting, and 1000 stops a wait without
        // end.
        do {
            update();
        } while (block->idle_state == CardScreenBlock::waiting && ++frames < 1000);
        EXPECT_GE(frames * *frame_duration, 1.9);
        EXPECT_EQ(block->idle_state, CardScreenBlock::fidgeting);
        update();
        EXPECT_EQ(block->idle_state, CardScreenBlock::fidgeting);
        own_models->end();
        update();
        EXPECT_EQ(block->idle_state, CardScreenBlock::wait_start);
    }
    card_screen_character_release(creature);
    EXPECT_FALSE(creature->controller);
    card_screen_character_update(creature);
}

}  // namespace
