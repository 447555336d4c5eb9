// The displays during play: counters, health, spell buttons, captions and the offered action.
#include <limits>

#include "support/drawing_test.h"
#include "support/stand_in.h"
#include "title/actors/actor_record.h"
#include "title/drawing/texture_record.h"
#include "title/effects/effect_list.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/hero/controller.h"
#include "title/hero/controller_setup.h"
#include "title/hero/hurt/health.h"
#include "title/hud/action_hud.h"
#include "title/hud/bean_counter.h"
#include "title/hud/caption_line.h"
#include "title/hud/context_action.h"
#include "title/hud/health_hud.h"
#include "title/hud/inventory_counters.h"
#include "title/hud/inventory_hud.h"
#include "title/hud/run_counter.h"
#include "title/minigames/flight_score_panel.h"
#include "title/progress/item_award.h"
#include "title/progress/progress_block.h"
#include "title/progress/spell_button_content.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/sound/speech.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/hero_state.h"
#include "title/system/player_progress.h"
#include "title/text/game_text.h"

using namespace title;

namespace {

Ptr<void> load_picture(Ptr<char>) {
    return heap_new<TextureRecord>();
}
GUEST_FUNCTION(sub_001EDF00, load_picture);

void release_picture(Ptr<char>, Ptr<void> picture) {
    heap_free(picture);
}
GUEST_FUNCTION(sub_001EDF10, release_picture);

// Null tells the loader that the file could not be read. The voice test uses this through the
// ending "bad".
Ptr<void> fail_to_load(Ptr<char>) {
    return nullptr;
}
GUEST_FUNCTION(sub_001EDF20, fail_to_load);

class PlayDisplayTest : public DrawingTest {
  protected:
    void SetUp() override {
        DrawingTest::SetUp();
        start_resource_cache();
        *effect_frame_time = 1 / 60.0f;
        resource_type_register(GuestText("tga"), load_picture, release_picture);
        resource_type_register(GuestText("bad"), fail_to_load, release_picture);
    }

    // Clears the vertices first, so the answer is about this one call. They stay afterwards, and
    // callers count them or read their places.
    template <class Draw>
    bool draws(Draw draw) {
        renderer->vertices.clear();
        draw();
        return !renderer->vertices.empty();
    }
};

TEST_F(PlayDisplayTest, BagFillsWithBeans) {
    // Pictures 0 to 5 belong to the bag for 50, 6 to 11 to the one for 150. The first is the empty
    // bag; the rows then fit one step for each fifth of the capacity. 29 of 50 gives 1 + 29 / 10 =
    // 3, and 30 gives 4; 29 of 150 gives 6 + 1 + 29 / 30 = 7, and 30 gives 8. The last picture is
    // the limit: 120 beans in a bag for 50 stay at 5.
    const struct {
        s16 beans;
        u32 small, big;
    } bags[] = {{0, 0, 6}, {1, 1, 7}, {29, 3, 7}, {30, 4, 8}, {49, 5, 8}, {120, 5, 11}, {150, 5, 11}};
    for (const auto [beans, small, big] : bags) {
        player_progress->bean_count = beans;
        player_progress->bean_capacity = 50;
        EXPECT_EQ(bean_counter_picture_index(), small) << beans;
        player_progress->bean_capacity = 150;
        EXPECT_EQ(bean_counter_picture_index(), big) << beans;
    }
}

TEST_F(PlayDisplayTest, BeanCounterShowsForAWhile) {
    bean_counter_load();
    EXPECT_FALSE(draws(bean_counter_draw));
    bean_counter_refresh_with_new_kind();
    // Loading goes through a queue; without the wait the picture might not be there yet when the
    // counter is drawn.
    resource_queue_wait();
    EXPECT_TRUE(draws(bean_counter_draw));
    *caption_text = 'a';
    // A caption on the screen hides the counter, although its time has not run out.
    EXPECT_FALSE(draws(bean_counter_draw));
    *caption_text = '\0';

    // The record is kept here to see that the counter gives it back: its idle count goes from 0 to
    // 1 when the display ends.
    const Ptr<ResourceRecord> bag = *shown_bean_bag_picture;
    EXPECT_EQ(bag->idle_count, 0);
    int frames = 0;
    // Each draw is also a step of time. At 1/60 s the counter lasts about 98 pictures, some 1.6 s;
    // the limit of 1000 ends the loop if it should never go away.
    while (draws(bean_counter_draw) && frames < 1000) {
        ++frames;
    }
    EXPECT_NEAR(frames, 98, 2);
    EXPECT_EQ(bag->idle_count, 1);

    *effect_frame_time = 1 / 240.0f;
    bean_counter_refresh_with_new_kind();
    resource_queue_wait();
    for (frames = 0; draws(bean_counter_draw) && frames < 1000;) {
        ++frames;
    }
    EXPECT_NEAR(frames, 4 * 98, 8) << "it shows for as long at any frame rate";

    bean_counter_refresh();
    // Asking for the name does not choose a new kind: two calls in a row give the same pointer.
    const Ptr<char> name = bean_counter_kind_name();
    EXPECT_TRUE(std::string(name.get()).starts_with("bean "));
    EXPECT_EQ(bean_counter_kind_name(), name);
    bean_counter_release();
    EXPECT_FALSE(bean_bag_pictures[0] || *shown_bean_bag_picture);
}

TEST_F(PlayDisplayTest, RunCounterKeepsTheBestCountOfEachKind) {
    run_counter_load();
    EXPECT_FALSE(draws(run_counter_draw));
    run_counter_show();
    EXPECT_TRUE(draws(run_counter_draw));
    // The count is written straight into the progress, as if the hero had collected it. Ending the
    // run returns it and sets it back to 0.
    const auto run = [](u32 kind, s16 count) {
        run_counter_start(kind);
        player_progress->challenge_count = count;
        return run_counter_end();
    };
    EXPECT_EQ(run(2, 7), 7);
    EXPECT_EQ(run(2, 5), 5);
    EXPECT_EQ(run(0, 9), 9);
    // Kind 2 has its best count in place 3. The later 5 does not lower the 7, and the 9 of kind 0
    // does not touch it.
    EXPECT_EQ(player_progress->best_counts[3], 7);
    EXPECT_EQ(player_progress->challenge_count, 0);
    run_counter_release();
    EXPECT_FALSE(*run_counter_texture);
}

TEST_F(PlayDisplayTest, FlightScoreShowsWhileTheHeroFlies) {
    // Each place in the two tables gets a name that can be loaded. All digits share one picture,
    // so the test looks at how many corners are drawn and not at which digit it is.
    const Ptr<Ptr<char>> digits{score_digit_names.address}, gauge{score_gauge_names.address};
    for (u32 i = 0; i < 10; ++i) {
        digits[i] = score_icon_name;
    }
    for (u32 i = 0; i < 11; ++i) {
        gauge[i] = score_gate_name;
    }
    const auto hero = heap_new<ActorRecord>();
    hero->controller = heap_new<HeroController>();
    *hero_actor = hero;
    flight_score_panel_load();
    // A low best score, so that the 1234 below has something to beat.
    player_progress->best_flight_score = 5;
    flight_score_panel_show(ScoreLayout::score_and_gauge, 0);
    resource_queue_wait();
    // The panel is open and its pictures are loaded, but the hero is not flying yet.
    EXPECT_FALSE(draws(flight_score_panel_draw));
    hero_controller_get()->state = HeroState::flying;
    EXPECT_TRUE(draws(flight_score_panel_draw));
    const std::size_t vertices = renderer->vertices.size();
    // 1234 has more digits than fit. The same number of vertices as for the first score shows that
    // only the drawn number is limited; the best score still becomes 1234. The gauge is cut from 7
    // to 1.
    flight_score_panel_set_score(1234);
    flight_score_panel_set_gauge(7);
    EXPECT_EQ(*score_gauge, 1);
    EXPECT_TRUE(draws(flight_score_panel_draw)) << "with the largest number that there is room for";
    EXPECT_EQ(renderer->vertices.size(), vertices);
    // A lower score is taken as the present one but leaves the best alone.
    EXPECT_EQ(flight_score_panel_set_score(3), 3);
    EXPECT_EQ(player_progress->best_flight_score, 1234);

    const Ptr<ResourceRecord> gate = *score_gate;
    EXPECT_EQ(gate->idle_count, 0);
    // Opening the panel again with another layout starts the score at 0, not at the 3 from before,
    // and draws more pictures than the layout with the gauge.
    flight_score_panel_show(ScoreLayout::two_numbers, 0);
    resource_queue_wait();
    EXPECT_EQ(flight_score_panel_get_score(), 0);
    EXPECT_TRUE(draws(flight_score_panel_draw));
    EXPECT_GT(renderer->vertices.size(), vertices);
    flight_score_panel_release();
    // After the release the pointers are null, and drawing must do nothing even though the hero is
    // still flying.
    EXPECT_FALSE(*score_gate || score_digits[9] || draws(flight_score_panel_draw));
}

TEST_F(PlayDisplayTest, HealthRunsToItsTarget) {
    hero_health_reset();
    // Health moves a little with each update; 100 updates are enough for each of the changes below
    // to arrive.
    const auto settle = [] {
        for (int i = 0; i < 100; ++i) {
            hero_health_update();
        }
        return hero_health_get();
    };
    // The change is in parts of a hundred points: -0.5 moves the target from 100 to 50. The health
    // itself waits for the updates and goes 2.5 with the first, to 97.5.
    hero_health_change(-0.5f);
    EXPECT_EQ(hero_health_get(), 100);
    hero_health_update();
    EXPECT_NEAR(hero_health_get(), 97.5, 0.001);
    EXPECT_EQ(settle(), 50);
    // Both ends hold: +3 from 50 stops at the maximum of 100, and -7 stops at 0.
    hero_health_change(3);
    EXPECT_EQ(settle(), 100);
    hero_health_change(-7);
    EXPECT_EQ(settle(), 0);
    // Each raise adds 100 until the maximum is 300; the third changes nothing. The health does not
    // fill up to it: from 0 it settles at 200.
    for (const f32 maximum : {200, 300, 300}) {
        hero_health_raise_maximum();
        EXPECT_EQ(player_progress->maximum_health, maximum);
    }
    EXPECT_EQ(settle(), 200);
}

TEST_F(PlayDisplayTest, ASpellLiesOnOneButton) {
    const auto buttons = [] {
        return std::vector<u8>(player_progress->spell_buttons, player_progress->spell_buttons + 3);
    };
    // Putting spell 2 on button 1 takes it off button 0, which is left with 0, an empty button.
    spell_button_set(0, 2);
    spell_button_set(1, 2);
    EXPECT_EQ(buttons(), (std::vector<u8>{0, 2, 0}));
    EXPECT_EQ(spell_button_find_flight(), -1);
    // Spell 32 is the one that the search for flight finds, here on button 2. There are three
    // buttons, so the call for button 7 must write nothing.
    spell_button_set(2, 32);
    spell_button_set(7, 5);
    EXPECT_EQ(spell_button_find_flight(), 2);
    spell_button_clear(2);
    for (u32 button = 0; button < 3; ++button) {
        // 45 is the exception to the rule: it may lie on all three buttons at once.
        spell_button_set(button, 45);
    }
    EXPECT_EQ(buttons(), (std::vector<u8>{45, 45, 45}));
}

TEST_F(PlayDisplayTest, ActionStaysWhileTheHeroIsInADoor) {
    const auto controller = heap_new<HeroController>();
    *context_action_fade = 1;
    // A new action starts its fade from 0. The same action offered again, as happens in each
    // frame, leaves the fade where it is.
    context_action_offer(ContextAction::talk);
    EXPECT_EQ(*context_action_fade, 0);
    *context_action_fade = 1;
    context_action_offer(ContextAction::talk);
    EXPECT_EQ(*context_action_fade, 1);
    *hero_actor = *held_hero = heap_new<ActorRecord>();
    (*hero_actor)->controller = controller;
    // In a door the offer of nothing is ignored and the talk action stays. Back on foot the same
    // call clears it.
    controller->state = HeroState::door;
    context_action_offer(ContextAction::none);
    EXPECT_EQ(context_action_get(), ContextAction::talk);
    controller->state = HeroState::on_foot;
    context_action_offer(ContextAction::none);
    EXPECT_EQ(context_action_get(), ContextAction::none);
}

TEST_F(PlayDisplayTest, AnActionFadesInAlsoWhereTheHeroCouldDoAnother) {
    // Two offers come in each frame, and the second differs from the first. If each of them
    // started the fade again, it would never get beyond one step; 60 pictures of 1/60 s must bring
    // it to 1.
    for (int picture = 0; picture < 60; ++picture) {
        context_action_offer(ContextAction::door);
        context_action_offer(ContextAction::carry);
        action_hud_draw();
    }
    EXPECT_EQ(*context_action_fade, 1);
}

TEST_F(PlayDisplayTest, NamesWhatTheButtonDoes) {
    // Notes the action at the moment of drawing. The display may show another one than was offered
    // and put the offered one back afterwards, which could not be seen once the call has returned.
    struct Display : RecordingRenderer {
        ContextAction named{};
        void draw(const gpu::State&, const gpu::DrawCall&) override { named = *context_action; }
    };
    action_hud_load();
    resource_queue_wait();
    // This takes the place of the fixture's renderer, so draws() is of no use from here on; name()
    // asks the new one instead.
    d3d::g_device.backend = std::make_unique<Display>();
    const auto name = [] {
        ContextAction& named = static_cast<Display&>(*d3d::g_device.backend).named;
        // Cleared first, so that none also stands for a call that draws nothing.
        named = ContextAction::none;
        action_hud_draw();
        return named;
    };
    const Ptr<ActorRecord> hero = *hero_actor = heap_new<ActorRecord>();
    const Ptr<HeroController> controller = heap_new<HeroController>();
    hero->controller = controller;
    // A possible push replaces a search but not a door. While he aims the button dodges, whatever
    // is offered; while he dodges or is caught it has no name.
    const struct {
        ContextAction offered;
        bool could_push;
        HeroState state;
        ContextAction shown;
    } cases[] = {
        {ContextAction::search, false, HeroState::on_foot, ContextAction::search},
        {ContextAction::search, true, HeroState::on_foot, ContextAction::push},
        {ContextAction::door, true, HeroState::on_foot, ContextAction::door},
        {ContextAction::door, false, HeroState::aiming, ContextAction::dodge},
        {ContextAction::door, false, HeroState::dodging, ContextAction::none},
        {ContextAction::throw_carried, false, HeroState::caught, ContextAction::none},
    };
    for (const auto& [offered, could_push, state, shown] : cases) {
        *context_action = offered;
        controller->push_offer.is_found = could_push;
        controller->state = state;
        EXPECT_EQ(name(), shown) << offered;
        EXPECT_EQ(*context_action, offered) << "scripts ask for it";
    }
    *context_action = ContextAction::door;
    controller->state = HeroState::on_foot;
    EXPECT_EQ(name(), ContextAction::door);
    *camera_mode = CameraMode::look_around;
    EXPECT_EQ(name(), ContextAction::none) << "the button does nothing while he looks around";
}

TEST_F(PlayDisplayTest, CountersStayBetween0And999) {
    inventory_counter_reset();
    // Negative amounts do nothing in either direction, so 5 stays 5. Taking 9 from 5 stops at 0,
    // and the largest number stops at 999. In the last step the added 1 is lost at the limit
    // before 1 is taken: 998.
    const struct {
        s32 added, taken, value;
    } steps[] = {{5, 0, 5}, {-3, -3, 5}, {0, 9, 0}, {0x7FFFFFFF, 0, 999}, {1, 1, 998}};
    for (const auto [added, taken, value] : steps) {
        inventory_counter_add(added, 3);
        inventory_counter_subtract(taken, 3);
        EXPECT_EQ(inventory_counter_get(3), value);
    }
    // 3 is a counter and 4 is not: the amount is ignored and the answer is -1.
    inventory_counter_add(1, 4);
    EXPECT_EQ(inventory_counter_get(4), -1);
}

TEST_F(PlayDisplayTest, ARewardIsGivenOnce) {
    inventory_counter_reset();
    // Reward 41 is refused and leaves the key at 0. 12 is stored and pays into counter 0. Once
    // place 3 has its key, another reward for it pays nothing more.
    inventory_counter_grant_reward(3, 41);
    EXPECT_EQ(player_progress->reward_keys[3], 0);
    inventory_counter_grant_reward(3, 12);
    EXPECT_EQ(player_progress->reward_keys[3], 12);
    const s32 given = inventory_counter_get(0);
    EXPECT_GT(given, 0);
    inventory_counter_grant_reward(3, 40);
    EXPECT_EQ(inventory_counter_get(0), given);
}

TEST_F(PlayDisplayTest, TheOpenPageHasTheNumbersOfTheCounters) {
    constexpr Ptr<char> inventory_room_name{0x1FC6CC};
    // Each digit is one picture of six vertices.
    const auto digits_drawn = [&] {
        draws(inventory_hud_draw_strip);
        return renderer->vertices.size() / 6;
    };
    *current_level = Level::day_0;
    inventory_hud_load();
    const auto room = heap_new<RoomRecord>();
    room->frame = heap_new<SceneFrame>();
    room->frame->name = inventory_room_name;
    // The shown number is set together with the real one, so that it does not have to count up to
    // 41 first.
    shown_counters[2] = player_progress->counters[2] = 41;
    EXPECT_EQ(digits_drawn(), 0u);
    inventory_hud_open(room, 0);
    resource_queue_wait();
    // 41 takes two digits and the counters at 0 take one each: 2 + 3 = 5. After that only what has
    // changed is drawn, so the step from 0 to 1 costs a single digit.
    EXPECT_EQ(digits_drawn(), 5u);
    EXPECT_EQ(digits_drawn(), 0u) << "nothing has changed";
    player_progress->counters[0] = 1;
    EXPECT_EQ(digits_drawn(), 1u);
    EXPECT_TRUE(draws(inventory_hud_draw_page));
    inventory_hud_release();
    EXPECT_FALSE(draws(inventory_hud_draw_page));
}

TEST_F(PlayDisplayTest, CaptionIsCutWhereItsSpaceEnds) {
    // 1023 characters and the closing zero fill 1024 bytes; the rest of the 2000 is dropped.
    caption_line_show(GuestText(std::string(2000, 'a')));
    EXPECT_EQ(std::strlen(caption_text.get()), 1023u);
    EXPECT_FALSE(*speech_sound);
    *caption_scroll = 12;
    const f32 speed = *caption_speed;
    // The speed counts only for the language that is being played. When it does count, the present
    // scroll of 12 becomes the new start, so the line goes on from where it is and does not jump.
    caption_line_set_speed_for_language(speed * 2, 3);
    EXPECT_EQ(*caption_speed, speed);
    *game_language = 3;
    caption_line_set_speed_for_language(speed * 2, 3);
    EXPECT_EQ(*caption_speed, speed * 2);
    EXPECT_EQ(*caption_scroll_start, 12);
    caption_line_clear();
    EXPECT_FALSE(*caption_text);
}

TEST_F(PlayDisplayTest, ALineWhoseVoiceCannotBeReadEnds) {
    *speech_sound = resource_acquire(GuestText("voice.bad"), true);
    *speech_state = SpeechState::loading;
    // A pause during loading has a state of its own, so that the end of the pause leads back to
    // the loading and not to a voice that is not there yet.
    speech_pause(true);
    EXPECT_EQ(*speech_state, SpeechState::paused_while_loading);
    speech_pause(false);
    resource_queue_wait();
    // The first update finds the failed load and lets go of the sound, but the line still counts
    // as active. Only the second ends it, so whoever waits for the line is not stuck.
    speech_update();
    EXPECT_FALSE(*speech_sound);
    EXPECT_TRUE(speech_is_active());
    speech_update();
    EXPECT_FALSE(speech_is_active());
}

/// The places of the pictures that a display draws.
using Corners = std::vector<std::pair<f32, f32>>;

TEST_F(PlayDisplayTest, HealthHasABarForEachHundred) {
    // Takes the first vertex of every six, the corner at which each picture begins.
    const auto corners = [this] {
        Corners result;
        if (draws(health_hud_draw)) {
            for (std::size_t i = 0; i < renderer->vertices.size(); i += 6) {
                result.emplace_back(renderer->vertices[i].position.x, renderer->vertices[i].position.y);
            }
        }
        return result;
    };
    health_hud_load();
    hero_health_reset();
    EXPECT_TRUE(corners().empty());
    health_hud_set_shown(true);
    // A bar is a frame at y 30 and a filling that begins at 38 when it is full.
    EXPECT_EQ(corners(), (Corners{{30, 30}, {30, 38}}));
    player_progress->maximum_health = 300;
    player_progress->health = 150;
    // Bars are 32 apart. Of 150 points the first bar holds 100 and the second 50, so its filling
    // begins lower, at 94; the third has only its frame.
    EXPECT_EQ(corners(), (Corners{{30, 30}, {30, 38}, {62, 30}, {62, 94}, {94, 30}}));
    // An endless maximum would ask for bars without end, so their number needs a limit that does
    // not come from the progress.
    player_progress->maximum_health = std::numeric_limits<f32>::infinity();  // from a damaged saved game
    EXPECT_LT(corners().size(), 30u) << "as many bars as the screen holds";
    *game_state = GameState::paused;
    EXPECT_TRUE(corners().empty());
    health_hud_release();
}

TEST_F(PlayDisplayTest, SpellsAndTheOfferedActionHaveButtons) {
    action_hud_load();
    const auto count = [this] {
        draws(action_hud_draw);
        return renderer->vertices.size() / 6;
    };
    EXPECT_EQ(count(), 0u);
    // Of the three buttons only the first draws anything. Spell 255 must be recognised as unknown
    // before it is used to look up a picture.
    spell_button_set(0, 2);
    spell_button_set(1, 3);    // has no picture
    spell_button_set(2, 255);  // from a damaged saved game
    EXPECT_EQ(count(), 2u) << "a frame and a spell";
    context_action_offer(ContextAction::talk);
    EXPECT_EQ(count(), 3u);
    *current_level = Level::board_puzzle;
    // On this level only one of the three pictures is left, and with a timed shot coming up that
    // one goes too.
    EXPECT_EQ(count(), 1u);
    *next_camera_mode = CameraMode::timed_shot;
    EXPECT_EQ(count(), 0u);
    action_hud_release();
    EXPECT_FALSE(action_textures[2]);
}

TEST_F(PlayDisplayTest, ScriptsWriteOnlyWithinTheSavedProgress) {
    // The first byte after the progress is remembered, to see that no write reaches it.
    const auto* const end = reinterpret_cast<const u8*>((player_progress + 1).get());
    const u8 behind = *end;
    progress_block_set_word(0, 7);
    EXPECT_EQ(player_progress->reward_keys[0], 7);
    // Word 24 is the last one: with all its bits set, the last byte of the block reads 0xFF. Valid
    // numbers are therefore 0 to 24, and 25, -1 and the largest number must be dropped.
    progress_block_set_word(24, -1);
    EXPECT_EQ(end[-1], 0xFF);
    for (const s32 outside : {25, -1, 0x7FFFFFFF}) {
        progress_block_set_word(outside, -1);
    }
    EXPECT_EQ(*end, behind);
}

}  // namespace
