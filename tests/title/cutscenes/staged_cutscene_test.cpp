// What happens around the actors of a staged cutscene.
#include "title/cutscenes/staged_cutscene.h"

#include "support/hero_test.h"
#include "support/picture_time.h"
#include "title/cutscenes/camera_sequence.h"
#include "title/cutscenes/cutscene_selection.h"
#include "title/cutscenes/staging_state.h"
#include "title/level_files/level_object_loader.h"
#include "title/objects/duel_scenery.h"
#include "title/objects/named_objects.h"

using namespace title;

namespace {

// These tests run staged cutscenes at chosen ticks and check the marks, scenery and frames they
// leave. A test first calls choose, which makes cutscene 1 current, stores the branch and opens
// the staging state. It then calls run_at, which sets the cutscene clock and makes a single
// update. All of this state lives in globals, so one update sees what an earlier one marked until
// the staging state is closed and opened again.
class StagedCutsceneTest : public HeroTest {
  protected:
    /// Lets the only cutscene take a branch of the game's code.
    static void choose(u32 branch) {
        *current_cutscene = 1;
        *Ptr<u8>{0xE4490} = 0;
        *Ptr<u32>{0xE445C} = branch;
        staging_state_open();
    }

    static void run_at(f32 tick) {
        *cutscene_clock = tick;
        staged_cutscene_update();
    }
};

TEST_F(StagedCutsceneTest, EventsComeOnceAfterTheirTick) {
    choose(0xE2809);
    // A clock standing exactly on the tick does not set off the event; it has to be past it.
    run_at(static_cast<f32>(first_wipe_end_tick));
    EXPECT_EQ(*duel_scenery, 0);
    run_at(static_cast<f32>(first_wipe_end_tick + 1));
    EXPECT_EQ(*duel_scenery, 1);
    *duel_scenery = 0;
    // The scenery was put back to 0 by hand, so an event that came a second time would show as 1.
    run_at(static_cast<f32>(first_wipe_end_tick + 2));
    EXPECT_EQ(*duel_scenery, 0);
    staging_state_close();
    // One opening is closed twice: the unsigned count has to stop at 0 and not wrap around.
    staging_state_close();
    EXPECT_EQ(*staged_cutscene_user_count, 0u);
    staging_state_open();
    run_at(static_cast<f32>(first_wipe_end_tick + 2));
    EXPECT_EQ(*duel_scenery, 1) << "the next one begins anew";
}

TEST_F(StagedCutsceneTest, EachEventHasAMarkOfItsOwnAndDoesWithoutWhatALevelLacks) {
    constexpr struct {
        u32 branch;
        int events;
    } cutscenes[] = {{0xE2809, 2}, {0xE2893, 0}, {0xE293A, 2}, {0xE2B45, 1}, {0xE2EB9, 2}, {0xE2F4C, 3}, {0xE3169, 6},
                     {0xE33C3, 6}, {0xE37D0, 6}, {0xE3AE8, 2}, {0xE3C91, 2}, {0xE3E3C, 1}, {0xE4447, 0}};
    for (const auto& [branch, events] : cutscenes) {
        choose(branch);
        // The clock is so late that one update finds all the expected events due.
        run_at(10000);
        // The marks are the bytes from lamps_are_lit up to the user count, so this relies on the
        // order of these globals in memory. Two events that shared a mark would make the count too
        // small.
        const std::span marks(Ptr<u8>{lamps_are_lit.address}.get(), Ptr<u8>{staged_cutscene_user_count.address}.get());
        EXPECT_EQ(std::ranges::count(marks, 1), events) << std::hex << branch;
        staging_state_close();
    }
}

TEST_F(StagedCutsceneTest, EachGroupShowsOneOfItsFrames) {
    const auto scene = heap_new<NamedObject>();
    scene->frame = make_frame("scene");
    *root_object = scene;
    Ptr<SceneFrame> frames[3];
    const Ptr<char> names[] = {flicker_group_2_frame_1_name, flicker_group_2_frame_2_name,
                               flicker_group_2_frame_3_name};
    for (u32 i = 0; i < 3; ++i) {
        frames[i] = make_frame(names[i].get());
        scene_frame_attach(scene->frame, frames[i], 0);
    }
    choose(StagedPlace::groups);
    const auto count_changes = [&](int pictures_in_second) {
        u32 changes = 0;
        // This passes 2 * n - 1 pictures, nearly two seconds: 119 at 60 per second, 479 at 240. As
        // last starts at -1, the first picture counts as a change.
        for (int i = 1, last = -1; i < 2 * pictures_in_second; ++i) {
            pass_picture(1.0 / pictures_in_second);
            run_at(1);
            const auto is_shown = [](Ptr<SceneFrame> frame) { return !frame->is(SceneFrame::hidden); };
            // The index of the first frame that is not hidden, or 3 if all are.
            const int shown = static_cast<int>(std::ranges::find_if(frames, is_shown) - frames);
            changes += shown != std::exchange(last, shown);
        }
        return changes;
    };
    EXPECT_NEAR(count_changes(60), 40, 15);
    // Were a frame chosen anew for each picture, four times as many pictures would bring about
    // four times as many changes.
    EXPECT_NEAR(count_changes(240), 40, 15) << "nobody sees what changes faster";
    EXPECT_EQ(std::ranges::count_if(frames, [](Ptr<SceneFrame> frame) { return frame->is(SceneFrame::hidden); }), 2);
}

TEST_F(StagedCutsceneTest, WhatTheGameLetsFlickerWaitsForTheNextFrameOfTheConsole) {
    constexpr Ptr<b8> groups_are_found{0x347078};
    *frame_clock_seconds = 1;
    choose(StagedPlace::groups);
    pass_picture(1.0 / 240);
    run_at(1);
    // A 240th of a second after the clock's full second is too early, so the update does not look
    // for the groups yet.
    EXPECT_FALSE(*groups_are_found);
    EXPECT_EQ(*current_cutscene, 1);
    // Both pictures together make 1/240 + 1/120 = 1/80 of a second, which is enough.
    pass_picture(1.0 / 120);
    run_at(1);
    EXPECT_TRUE(*groups_are_found);
}

}  // namespace
