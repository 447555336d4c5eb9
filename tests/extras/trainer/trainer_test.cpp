// The debugging tool's side of the trainer: it reads and writes the block, while the hero has his frames.
#include "extras/trainer/trainer_block.h"

#include <cstring>
#include <memory>

#include "extras/level_start.h"
#include "extras/multiworld_calls.h"
#include "extras/trainer/autoplay.h"
#include "extras/trainer/cheats.h"
#include "extras/trainer/creature_watch.h"
#include "extras/trainer/trainer_pad.h"
#include "extras/trainer/trainer_report.h"
#include "extras/trainer/travel.h"
#include "hle/d3d8/graphics_records.h"
#include "support/hero_test.h"
#include "support/input_test.h"
#include "support/level_names.h"
#include "support/temporary_folder.h"
#include "title/game/top_level_state.h"
#include "title/hero/hurt/knock_down.h"
#include "title/hero/update.h"
#include "title/level_files/level_object_loader.h"
#include "title/levels/level_change.h"
#include "title/levels/level_record.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/menus/frontend_state.h"
#include "title/objects/named_object_properties.h"
#include "title/progress/progress_block.h"
#include "title/progress/spell_button_content.h"
#include "title/script/commands/script_level_flow.h"
#include "title/script/event_bindings.h"
#include "title/script/script_context.h"
#include "title/script/script_machine.h"
#include "title/system/current_play.h"
#include "title/system/released.h"

using namespace title;
using namespace std::chrono_literals;

namespace {

// The tests play the tool: they write into the block, let `frame` run the hero's update, which
// carries out what is asked, and read the results from the block or from the game's memory. Most
// commands are numbers that count as given when they change. Cheats, travel and the pointer to the
// block are global and outlive a frame, so they are cleared after each test.
class TrainerTest : public HeroTest, protected InputDesk {
  protected:
    void SetUp() override {
        HeroTest::SetUp();
        name_levels();
        // The block has to be in use before the first level is entered, because that first frame
        // already fills it.
        extras::trainer_use(*block);
        enter(Level::day_0);
    }
    void TearDown() override {
        extras::cheats_forget();
        extras::travel_cancel();
        // The block belongs to this object and goes away with it, so the global pointer must not
        // keep its address.
        extras::trainer_block = nullptr;
        HeroTest::TearDown();
    }

    void frame(std::chrono::milliseconds later = 16ms) {
        // The clock moves before the update, so the update already sees the later time.
        now += later;
        hero_update(hero);
    }

    /// The level is loaded, and the hero has his first frame there.
    void enter(u32 level) {
        *current_level = static_cast<Level>(level);
        *tick_count = --first_tick;
        *pending_level = 0;
        *game_state = GameState::playing;
        // Three seconds lie between two levels, as if one had been loading.
        frame(3s);
    }

    void play_for_a_second() {
        // One frame for each tick of a second. At 60 ticks that is 60 x 16 = 960 ms on the clock.
        for (u32 i = 0; i < *ticks_per_second; ++i) {
            frame();
        }
    }

    std::unique_ptr<extras::TrainerBlock> block = std::make_unique<extras::TrainerBlock>();

  private:
    // Goes down with each entry, 999, then 998, so that entering the same level again can be told
    // from staying in it.
    u32 first_tick = 1000;
};

TEST_F(TrainerTest, ShowsTheHeroAndCarriesOutCommandsOnce) {
    EXPECT_EQ(std::memcmp(block.get(), "VXTR\5\0\0\0", 8), 0);
    EXPECT_EQ(block->hero, hero.address);
    EXPECT_EQ(block->level, 6u);
    const u32 updates = block->hero_updates;

    block->teleport_position = {1, 2, 3};
    // The value itself means nothing, only that it differs from the last one. The next frame finds
    // 9 again and leaves the hero where he is, although the position has changed.
    block->teleport = 9;
    frame();
    EXPECT_EQ(place_of(hero->frame).z, 3);
    EXPECT_EQ(block->hero_position.z, 3);
    block->teleport_position = {4, 5, 6};
    frame();
    EXPECT_EQ(place_of(hero->frame).z, 3);
    EXPECT_EQ(block->hero_updates, updates + 2);

    player_progress->maximum_health = 300;
    player_progress->health = 20;
    frame();
    EXPECT_EQ(block->health, 20);
    block->god = 1;
    frame();
    EXPECT_EQ(block->health, 300);
}

TEST_F(TrainerTest, CheatsAreUndoneTogether) {
    *album_mode = 1;  // cards that are traded bring no health
    ProgressBlock& progress = *player_progress;
    progress.card_counts[4] = 2;
    progress.inventory[1] = 3;
    progress.bean_count = 30;
    progress.bean_capacity = 50;
    progress.health = 150;
    progress.maximum_health = 200;

    using Block = extras::TrainerBlock;
    // The rows build on each other: each one holds the state after its command, so their order
    // matters. Setting 400 beans stops at the bag's 150 and -5 at 0. The small bag then cuts 70
    // beans down to 50. Taking a health bar lowers the maximum from 200 to 100 and the health from
    // 150 with it, and there is no going below 100.
    const struct {
        extras::TrainerCommand Block::*command;
        s16 beans;  // that belong to the command
        s16 card_count, bean_count, bean_capacity;
        f32 health, maximum_health;
    } cases[] = {
        {&Block::give_cards, 0, 101, 30, 50, 150, 200},
        {&Block::give_big_bag, 0, 101, 30, 150, 150, 200},
        {&Block::fill_beans, 0, 101, 150, 150, 150, 200},
        {&Block::take_back_cards, 0, 1, 150, 150, 150, 200},
        {&Block::set_beans, 400, 1, 150, 150, 150, 200},
        {&Block::set_beans, -5, 1, 0, 150, 150, 200},
        {&Block::set_beans, 70, 1, 70, 150, 150, 200},
        {&Block::give_small_bag, 0, 1, 50, 50, 150, 200},
        {&Block::remove_health_bar, 0, 1, 50, 50, 100, 100},
        {&Block::remove_health_bar, 0, 1, 50, 50, 100, 100},
        {&Block::add_all_health_bars, 0, 1, 50, 50, 300, 300},
        {&Block::remove_cards, 0, 0, 50, 50, 300, 300},
        {&Block::undo, 0, 1, 30, 50, 150, 200},
        {&Block::undo, 0, 1, 30, 50, 150, 200},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(&each - cases);
        block->beans = each.beans;
        ++((*block).*each.command);
        frame();
        // This counts different cards, not copies: the two copies of card 4 make 1.
        EXPECT_EQ(block->card_count, each.card_count);
        EXPECT_EQ(block->bean_count, each.bean_count);
        EXPECT_EQ(block->bean_capacity, each.bean_capacity);
        EXPECT_EQ(block->health, each.health);
        EXPECT_EQ(block->maximum_health, each.maximum_health);
        // One undo goes back over all commands since the first, so nothing is left for a second
        // one, which changes nothing.
        EXPECT_EQ(block->can_undo, each.command != &Block::undo);
    }
    // The number of copies comes back as well, which the count of 1 in the block would not show.
    EXPECT_EQ(progress.card_counts[4], 2);
    EXPECT_EQ(progress.inventory[1], 3);

    block->give_small_bag = 7;
    frame();
    // Going to the frontend drops what undo would bring back. The 44 beans of the next game must
    // not turn into the 30 of the last.
    frontend_state_enter();  // and another game begins
    ++block->undo;
    progress.bean_count = 44;
    frame();
    EXPECT_EQ(progress.bean_count, 44);
}

TEST_F(TrainerTest, TravelsThroughTheHub) {
    constexpr u32 lesson = 16, its_day = 15, other_night = 17, other_level_5 = 5;
    enter(Level::night_1);
    block->warp_level = lesson;
    block->warp = 1;
    frame();
    // The lesson is not loaded directly. The day it belongs to comes first, and the first frame
    // there asks for the lesson.
    EXPECT_EQ(*pending_level, its_day);
    enter(its_day);
    EXPECT_EQ(*pending_level, lesson);
    enter(lesson);
    EXPECT_EQ(*pending_level, 0u);

    extras::travel_to(other_night, nullptr);
    enter(other_night);
    EXPECT_TRUE(extras::travel_is_revisit());
    EXPECT_TRUE(*game_was_resumed);
    EXPECT_EQ(*resumed_save_point, 9);
    // Five seconds in a single frame do not end the revisit, but a second's worth of frames does:
    // what counts is how long he has really played, not the clock.
    frame(5s);  // he looks at the pause menu
    EXPECT_TRUE(extras::travel_is_revisit());
    play_for_a_second();
    EXPECT_FALSE(extras::travel_is_revisit());
    EXPECT_FALSE(*game_was_resumed);
    EXPECT_EQ(*resumed_save_point, 0);

    extras::travel_to(other_night, nullptr);
    // He is in this very level already, so the way leads through another one to load it anew.
    EXPECT_EQ(*pending_level, other_level_5);
    frame();
    enter(other_night);
    EXPECT_TRUE(extras::travel_is_revisit()) << "he was there before";
    // None of these can be played, and the huge number must not be used as an index. The request
    // is dropped with no level pending.
    for (const u32 unplayable : {0u, 5u, 32u, 4'000'000'000u}) {
        extras::travel_to(unplayable, nullptr);
        EXPECT_EQ(*pending_level, 0u);
    }
}

TEST_F(TrainerTest, TravelEndsWhereTheStoryLeads) {
    extras::travel_to(Level::day_2, nullptr);
    enter(Level::day_2);
    EXPECT_TRUE(extras::travel_is_revisit());
    // This change comes from the story and not from travel, so the revisit ends on arrival and the
    // game no longer counts as resumed.
    level_change_request(Level::night_2);
    enter(Level::night_2);
    EXPECT_FALSE(extras::travel_is_revisit());
    EXPECT_FALSE(*game_was_resumed);

    *current_level = Level::day_3;  // where he travels on at once
    extras::travel_to(Level::day_2, nullptr);
    frame();
    // No level is entered here: the mark is already set while he is still in the level that he
    // leaves.
    EXPECT_TRUE(extras::travel_is_revisit());
}

TEST_F(TrainerTest, TravelWaitsUntilTheHeroStandsAndKnowsTheWayBack) {
    constexpr u32 lesson = 9, its_day = 8;
    *knock_down_state = KnockDownState::moved;
    player_progress->return_level = 0;
    extras::travel_to(its_day, nullptr);
    frame();
    // The request is kept and not dropped: as soon as he is no longer knocked down, the next frame
    // carries it out.
    EXPECT_EQ(*pending_level, 0u);
    *knock_down_state = KnockDownState::none;
    frame();
    EXPECT_EQ(*pending_level, its_day);
    enter(its_day);
    extras::travel_to(lesson, nullptr);
    EXPECT_EQ(*pending_level, lesson);
    // The lesson needs to know where it returns to. It was 0 at the start, so the 8 comes from the
    // journey.
    EXPECT_EQ(player_progress->return_level, its_day);
}

TEST_F(TrainerTest, TravelEndsWhatADuelOrALessonHasBegun) {
    constexpr u32 lesson = 9, other_lesson = 12;
    ProgressBlock& progress = *player_progress;
    spell_button_set(1, Spell::light);
    enter(lesson);
    // Stands for what the lesson does to the buttons. Travelling away must bring back the ones he
    // had before it, here light on the second.
    for (u32 button = 0; button < 3; ++button) {
        spell_button_set(button, Item::every_button);
    }
    progress.challenge_count = 5;
    frame();
    const auto travel = [&](u32 level) {
        extras::travel_to(level, "script");
        // Entering a level clears the pending one, and its first frame may ask for the next, so
        // this follows a journey over several levels to its end.
        while (*pending_level) {
            enter(*pending_level);
        }
        play_for_a_second();
    };
    travel(other_lesson);
    EXPECT_EQ(progress.spell_buttons[0], 0);
    EXPECT_EQ(progress.spell_buttons[1], Spell::light);
    EXPECT_EQ(progress.challenge_count, 0);
    travel(lesson);
    EXPECT_EQ(progress.challenge_count, 5) << "what he has collected there is gone";
}

TEST_F(TrainerTest, MatchBeginsWithItsScript) {
    const auto root = make_actor("root");
    *root_object = root;
    root->definition->script_count = 2;
    root->definition->scripts = heap_new<ScriptProgram>(2);
    root->definition->scripts[0].name = make_text("Other");
    root->definition->scripts[1].name = make_text("vxe53script");
    script_machine_create();

    // Asking for 24 leads to level 23, where a script has to be started for the match.
    extras::travel_to(24, nullptr);
    EXPECT_EQ(*pending_level, 23u);
    frame();
    enter(23);
    // Being there is not enough. While the day's cutscene is about to start the script waits, even
    // for a whole second of frames.
    EXPECT_FALSE(running_scripts->first);
    *cutscene_is_starting = true;  // with which the day begins
    play_for_a_second();
    EXPECT_FALSE(running_scripts->first);
    *cutscene_is_starting = false;
    play_for_a_second();
    ASSERT_TRUE(running_scripts->first);
    const auto script = running_scripts->first->owner.as<ScriptContext>();
    // The second program was found by its name, as the first one is called differently.
    EXPECT_EQ(script->program, root->definition->scripts + 1);
    play_for_a_second();
    // Another second starts no second copy.
    EXPECT_FALSE(running_scripts->first->next);
}

TEST_F(TrainerTest, ProgressIsKeptAndGivenBack) {
    const u32 count = block->snapshot_count;
    player_progress->bean_count = 12;
    enter(Level::day_1);
    // Entering a level takes a snapshot by itself. The command below takes one on demand, and
    // entering the same level again makes the third.
    EXPECT_EQ(block->snapshot_count, count + 1);
    EXPECT_EQ(block->snapshot_level, 8u);
    EXPECT_EQ(block->snapshot.progress.bean_count, 12);
    player_progress->bean_count = 13;
    ++block->take_snapshot;
    frame();
    EXPECT_EQ(block->snapshot.progress.bean_count, 13);
    enter(Level::day_1);
    EXPECT_EQ(block->snapshot_count, count + 3) << "the level begins anew";

    block->restored = block->snapshot;
    block->restored.progress.bean_count = 5;
    // There is no level 40 to go to, so the progress is given back without a change of level.
    block->restore_level = 40;
    ++block->restore;
    frame();
    EXPECT_EQ(player_progress->bean_count, 5);
    EXPECT_EQ(*pending_level, 0u);
}

TEST_F(TrainerTest, ProgressThatIsGivenBackKnowsTheLevelAsItWas) {
    constexpr u32 day = Level::day_1 - Level::day_0;
    const LevelRecord& record = saved_game->levels[day];
    enter(Level::day_1);
    // Copied now, because the next snapshot overwrites this one, and only this one is from before
    // he did anything in the level.
    block->restored = block->snapshot;
    ++block->take_snapshot;
    frame();
    EXPECT_TRUE(block->snapshot.levels[day].is_stored) << "what he has done there so far";
    block->restore_level = Level::day_1;
    ++block->restore;
    frame();
    EXPECT_NE(*pending_level, 0u);
    // The game stores the level it leaves. After a restore that must not happen, or what the
    // player undoes would be written into the progress just given back. Once the level is entered
    // again, storing works as before.
    level_record_store_current();
    EXPECT_FALSE(record.is_stored) << "the level that ends is what the player wants to undo";
    enter(Level::day_1);
    level_record_store_current();
    EXPECT_TRUE(record.is_stored);
}

TEST_F(TrainerTest, HeroFliesWhereTheCameraLooks) {
    const auto stick = [&](s16 x, s16 y) {
        block->pressed_analog[app::PadRightTrigger] = 255;
        block->left = {x, y};
        block->press_duration = 100;
        // The count goes up last, after the press has been described, since it is what starts the
        // press.
        ++block->press;
    };
    app::PadState pad{.buttons = 2, .right = {7, 8}};
    stick(0, 32767);
    extras::trainer_press(pad);
    EXPECT_EQ(pad.buttons, 2);
    EXPECT_EQ(pad.analog[app::PadRightTrigger], 255);
    // The press is laid over the real pad: the button and the right stick, which the block leaves
    // at zero, keep their own values.
    EXPECT_EQ(pad.left, (app::PadStick{0, 32767}));
    EXPECT_EQ(pad.right, (app::PadStick{7, 8}));
    // The press lasts 100 ms, so exactly then a pad stays as it was.
    now += 100ms;
    app::PadState later{};
    extras::trainer_press(later);
    EXPECT_EQ(later, app::PadState{});

    // He stands still while nobody touches the pad, and has no frames of his own.
    *game_clock = 1;
    block->noclip = 1;
    controller->state = HeroState::start_idling;
    frame();
    // The hero's state would move on if his own frame ran, so an unchanged state shows that flying
    // has replaced it. The press is over, so he does not move either.
    EXPECT_EQ(controller->state, HeroState::start_idling);
    EXPECT_TRUE(block->is_flying);
    EXPECT_EQ(place_of(hero->frame).z, 0);
}

TEST_F(TrainerTest, CreaturesDieAtTheFirstHit) {
    // Static, because the callback is a plain function pointer and its lambda can capture nothing.
    static u32 defeated;
    defeated = 0;
    extras::multiworld_creature_defeated = [](Ptr<ActorRecord> creature) {
        defeated += creature->name[0] == 'c';
        // The receiver asks for the health in the middle of the report, which must not make the
        // same creature count twice.
        named_object_get_property(creature, health_property);
    };
    std::vector<Ptr<ActorRecord>> creatures;
    // The third health is the integer 20 in a float's place, since creatures may hold either kind.
    // Both must be recognised as hit when they fall to 19.
    for (const f32 health : {20.0f, 20.0f, std::bit_cast<f32>(20), 20.0f}) {
        const Ptr<ActorRecord> creature = make_actor("crawler");
        creature->node.owner = creature;
        creature->definition->property_count = 1;
        creature->definition->properties = heap_new<TypeProperty>();
        *creature->definition->properties = {.name = health_property, .flags = TypeProperty::own_value};
        creature->property_values = heap_new<PropertyValue>();
        *named_object_get_property(creature, health_property).as<f32>() = health;
        // Asked again now that the value is written: the call in the line before came when it was
        // not there yet.
        named_object_get_property(creature, health_property);
        creatures.push_back(creature);
    }
    const auto health = [&](u32 i) -> u32& { return creatures[i]->property_values->words[0]; };
    *game_state = GameState::cutscene;
    *game_clock += 30;
    extras::LevelStart::look();
    *game_state = GameState::playing;
    // This creature falls to 0 right behind the cutscene at the level's start, so it does not
    // count as defeated.
    health(3) = 0;
    extras::report_defeated_creatures();
    EXPECT_EQ(defeated, 0u) << "the level's first scripts have laid it down behind their cutscene";
    *game_clock += 1;

    block->insta_kill = 1;
    frame();
    extras::report_defeated_creatures();
    // The command alone kills nobody; a creature has to lose health first.
    EXPECT_EQ(defeated, 0u);
    *creatures[0]->property_values.as<f32>() = 19;
    health(2) = 19;
    frame();
    // Reading the health between the hit and the report must not use up the news of the defeat.
    named_object_get_property(creatures[0], health_property);  // somebody asks before it is told
    extras::report_defeated_creatures();
    EXPECT_EQ(health(0), 0u);
    EXPECT_NE(health(1), 0u);
    EXPECT_EQ(health(2), 0u);
    // The float and the integer creature died; the one that was not hit lives, and the one the
    // scripts laid down is still not counted.
    EXPECT_EQ(defeated, 2u);

    const ActorRecord next = *creatures[1];
    {
        const Release release;  // its level ends
        heap_free(creatures[1]);
    }
    // The test only means something if the new record gets the old address, so it stops here
    // otherwise.
    ASSERT_EQ(heap_new<ActorRecord>(), creatures[1]);
    *creatures[1] = next;  // another one lies in its memory
    health(1) = 0;
    frame();
    extras::report_defeated_creatures();
    // The address was known, but its creature was freed. The newcomer must not inherit what was
    // noted about the old one, so the count stays at 2.
    EXPECT_EQ(defeated, 2u);
    // The callback is global, so the counting one is replaced before the next test.
    extras::multiworld_creature_defeated = [](Ptr<ActorRecord>) {};
}

TEST_F(TrainerTest, ReportTellsWhereTheHeroIs) {
    const TemporaryFolder folder;
    block->teleport_position = {1, 2, 3};
    ++block->teleport;
    frame();
    // The report is written from the state after the teleport, so the position must appear with
    // two decimals.
    extras::report_write(folder.path);
    const std::string state = folder.read("game_state.txt");
    EXPECT_NE(state.find(" name 'hero' "), state.npos) << state;
    EXPECT_NE(state.find(" position 1.00 2.00 3.00\n"), state.npos) << state;
    EXPECT_NE(folder.read("stacks.txt"), "");
}

TEST_F(TrainerTest, ScriptsPlayAtTheirTimes) {
    const TemporaryFolder folder;
    // The lines are not in order of time, mix both line endings, and include a place with only two
    // numbers, an unknown command and a line of more than 300 characters. None of this may stop
    // the good lines.
    folder.write("play",
                 "# comment\r\n2.5 tp 7 8 9\r\n0 god 1\r\n1 tp 1 2\nnonsense\n1 unknown\n3 level 8\n0.5 noclip " +
                     std::string(300, '0') + "9 god 0\n");
    extras::autoplay_load((folder.path / "play").c_str());
    // The script's time starts with this frame, not with the loading 16 ms before it. Otherwise
    // the next frame would stand at 2506 ms and the teleport of 2.5 seconds would come too early.
    frame();
    EXPECT_EQ(block->god, 1u);
    frame(2490ms);
    EXPECT_EQ(block->god, 1u);
    EXPECT_EQ(place_of(hero->frame).z, 0);
    frame(10ms);
    EXPECT_EQ(place_of(hero->frame).z, 9);
    EXPECT_EQ(*pending_level, 0u);
    frame(500ms);
    EXPECT_EQ(*pending_level, 8u);
    // A path without a file leaves no script behind for the next test.
    extras::autoplay_load("/nowhere");
}

TEST_F(TrainerTest, CheckpointsComeBeforeScripts) {
    const TemporaryFolder folder;
    const auto checkpoint = std::make_unique<SaveRecord>();
    checkpoint->progress.bean_count = 77;
    const auto load = [&](const char* magic, u32 level, u32 size) {
        const u32 words[] = {0, level, size};
        // The file is four letters, three words of which the second is the level and the third the
        // size, and then the record itself.
        std::string bytes(magic);
        bytes.append(reinterpret_cast<const char*>(words), sizeof(words));
        bytes.append(reinterpret_cast<const char*>(checkpoint.get()), size);
        folder.write("checkpoint", bytes);
        extras::boot_checkpoint_load((folder.path / "checkpoint").c_str());
        frame();
    };
    // Each of these has one fault: a wrong letter, a level that cannot be played, a record that is
    // one byte short. None may change the progress or the level.
    load("VXCX", 17, sizeof(SaveRecord));
    load("VXCK", 32, sizeof(SaveRecord));
    load("VXCK", 17, sizeof(SaveRecord) - 1);
    EXPECT_EQ(player_progress->bean_count, 0);
    EXPECT_EQ(*pending_level, 0u);

    folder.write("play", "0 god 1");
    extras::autoplay_load((folder.path / "play").c_str());
    load("VXCK", 18, sizeof(SaveRecord));
    EXPECT_EQ(player_progress->bean_count, 77);
    // Level 18 is reached through 17, as with any other journey.
    EXPECT_EQ(*pending_level, 17u);
    enter(17);
    // The script is due at 0 seconds but has to wait, because 17 is only a stop on the way. It
    // begins in 18.
    EXPECT_EQ(block->god, 0u);
    enter(18);
    EXPECT_EQ(block->god, 1u);
    extras::autoplay_load("/nowhere");
    extras::boot_checkpoint_load("/nowhere");
}

}  // namespace
