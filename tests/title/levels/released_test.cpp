// What a level releases while it goes on, in the sample's harbour.
#include "title/system/released.h"

#include <filesystem>

#include "kernel/volumes.h"
#include "support/drawing_test.h"
#include "title/actors/actor_record.h"
#include "title/game/game_main.h"
#include "title/hero/controller.h"
#include "title/hero/touching/grip_push.h"
#include "title/hud/focus_target.h"
#include "title/level_files/level_object_loader.h"
#include "title/levels/level_state.h"
#include "title/objects/named_object_trees.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

using namespace title;

namespace {

class ReleasedTest : public TitleTest {
  protected:
    void SetUp() override {
        TitleTest::SetUp();
        std::filesystem::copy(std::filesystem::path(SAMPLE_TITLE).parent_path(), folder,
                              std::filesystem::copy_options::recursive);
        kernel::set_volume_folders(folder, folder + "/saves");
        d3d::g_device.backend = std::make_unique<RecordingRenderer>();
        const GuestLocal<EngineConfig> config({.width = 640,
                                               .height = 480,
                                               .colour_depth = 32,
                                               .heap_size = 24 << 20,
                                               .heap_descriptors = 30000,
                                               .heap_alignment = 32,
                                               .draw_list_capacity = 225,
                                               .batch_capacity = 30000});
        game_main_set_up(config);
    }
    void TearDown() override {
        d3d::g_device.backend.reset();
        EXPECT_TRUE(end_title());
        std::filesystem::remove_all(folder);
        TitleTest::TearDown();
    }

    const std::string folder = testing::TempDir() + "released-" + std::to_string(getpid());
};

TEST_F(ReleasedTest, WhatWasReleasedIsForgotten) {
    *current_level = Levels::day_1;
    level_state_enter(GuestText("harbour.lev"), empty_text);
    level_state_frame();
    const Ptr<ActorRecord> hero = *hero_actor;
    const Ptr<NamedObject> lantern = named_object_find(GuestText("lantern"));
    ASSERT_TRUE(hero && lantern);
    *focus_object = lantern;
    hero->message.source = lantern.as<ActorRecord>();
    hero->controller.as<HeroController>()->scratch<GripMoveState>().object = lantern;
    (*current_room)->respawn_point = lantern;
    named_object_release(lantern);
    EXPECT_FALSE(*focus_object) << "a global";
    EXPECT_FALSE(hero->message.source) << "an object";
    EXPECT_FALSE(hero->controller.as<HeroController>()->scratch<GripMoveState>().object) << "an actor's own record";
    EXPECT_FALSE((*current_room)->respawn_point) << "a room";
    EXPECT_EQ(*hero_actor, hero);
    for (int i = 0; i < 20; ++i) {
        level_state_frame();
    }
    level_state_exit();
}

}  // namespace
