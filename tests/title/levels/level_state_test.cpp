// The life of a level, from its loading screen to its end.
#include "title/levels/level_state.h"
#include "app/settings.h"
#include "title/camera/camera_manager.h"
#include "title/camera/camera_shake.h"
#include "title/camera/camera_stick.h"
#include "title/creatures/opponents/spell_opponent.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/effects/screen/screen_fade.h"
#include "title/effects/screen/screen_wipe.h"
#include "title/files/file_stream.h"
#include "title/hero/hurt/health.h"
#include "title/hero/hurt/knock_down.h"
#include "title/hud/caption_line.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/levels/loading_icon.h"
#include "title/levels/loading_screen.h"
#include "title/levels/module_list.h"
#include "title/menus/pause_menu.h"
#include "title/models/animation/value_table.h"
#include "title/models/model_system.h"
#include "title/rooms/level_slots.h"
#include "title/scene/camera_node.h"
#include "title/scene/mesh_panel.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/commands/script_level_flow.h"
#include "title/sound/speech.h"
#include "title/spells/spell_cast.h"
#include "title/system/current_play.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/player_progress.h"
#include "title/system/title_timer.h"

#include "support/drawing_test.h"
#include "support/stand_in.h"
#include "title/system/text_compare.h"

using namespace title;

namespace {

// Drives a level through its three entry points, level_state_enter, level_state_frame and
// level_state_exit, on a small heap with just the modules that SetUp starts. The title clock is
// frozen, so time moves where a test sets it: run_ticks puts it just past the start of the next
// tick and then asks for one frame. Tests that need ticks plug a pad in before they enter the
// level, and run_ticks writes through that pad, so it must not be called without one. What a level
// should clear is spoilt by hand first, and what it takes is measured by the heap's block count.
class LevelStateTest : public DrawingTestOn<HeapTest> {
  protected:
    // The order matters: the resource cache and the node types come first, and the camera's type
    // is registered before the view camera is created from it.
    void SetUp() override {
        DrawingTestOn::SetUp();
        start_resource_cache();
        node_type_start_module();
        camera_node_register_type();
        model_system_start(0);
        model_system_start_posing(50);
        value_table_register();
        particle_emitter_register();
        mesh_panel_register_type();
        *view_camera = camera_node_create(GuestText("view"));
        *title_clock = title_timer_create(static_cast<f32>(*stopwatch_rate));
        (*title_clock)->is_frozen = true;  // however long a test takes
        *current_level = Level::day_1;
    }

    /// A pad that plays what is recorded: in each tick all controls of a mask are held. Without one, a level pauses.
    void plug_pad_in() {
        pad = pad_controllers[0] = heap_new<InputDevice>();
        pad->flags = InputDevice::is_connected | InputDevice::plays_recording;
        pad->control_count = PadControl::count;
        pad->controls = heap_new<InputControl>(PadControl::count);
        // Room for a single entry: four bytes for the mask of held controls and four for a float,
        // as run_ticks writes them.
        pad->recording_capacity = 8;
        pad->recording = heap_new<u8>(pad->recording_capacity);
    }

    void run_ticks(u32 count, bool start_is_held = false) {
        for (u32 i = 0; i < count; ++i) {
            // Back to the start, so that the one entry is read again in this tick instead of the
            // recording running out.
            pad->recording_offset = 0;
            *pad->recording.as<u32>() = u32{start_is_held} << *pause_control;
            *(pad->recording + 4).as<f32>() = 1;
            // The division may round down to just before the tick, and the added 1 makes up for
            // it. At a rate of 1000 and 60 ticks a second, tick 7 is due at 116.67: 7 * 1000 / 60
            // gives 116, and 117 is past it.
            title_timer_set(*title_clock, *tick_count * *stopwatch_rate / *ticks_per_second + 1);
            level_state_frame();
        }
    }

    Ptr<InputDevice> pad;
};

TEST_F(LevelStateTest, LoadsWithoutItsPicturesWhenNoThreadCanDrawThem) {
    constexpr Ptr<u32> thread_count{0x35ABC0};
    // With the count at 20 no further thread can be started, so both loading pictures have to do
    // without theirs. The old count is put back before they are stopped.
    const u32 count = std::exchange(*thread_count, 20);
    loading_icon_start();
    loading_screen_start();
    *thread_count = count;
    // Stopping has to cope with a start that got no thread.
    loading_icon_stop();
    loading_screen_stop();
    EXPECT_EQ(*game_state, GameState::playing);
}

TEST_F(LevelStateTest, ModulesGiveBackAllThatTheyTake) {
    u32 blocks = 0;
    for (int i = 0; i < 4; ++i) {
        module_list_run_emitter_setup();
        module_list_run_init();
        // One set-up is outstanding however often the loop has run, and after the last shutdown
        // the count is back at zero.
        EXPECT_EQ(*module_set_up_count, 1u);
        module_list_run_load();
        module_list_run_update_play();
        module_list_run_update_effects();
        module_list_run_reset();
        module_list_run_emitter_shutdown();
        module_list_run_shutdown();
        // The count is taken after the second round, not the first, so that what is allocated once
        // and kept does not look like a leak. Rounds three and four must then add nothing.
        if (i == 1) {
            blocks = (*default_heap)->block_count;
        }
    }
    EXPECT_EQ(*module_set_up_count, 0u);
    EXPECT_EQ((*default_heap)->block_count, blocks);
}

TEST_F(LevelStateTest, ALevelGivesBackAllThatItTakes) {
    u32 blocks = 0;
    for (int i = 0; i < 5; ++i) {
        // As the level before may be left
        *knock_down_state = KnockDownState::darkening;
        *cutscene_is_starting = true;
        caption_line_show(GuestText("a last word"));
        *shake_end = 1e6f;
        *casting_is_blocked = 1;
        // Entering has to clear the leftovers set above by itself, since nothing else runs between
        // them and the checks.
        level_state_enter(GuestText("quay.lev"), empty_text);
        EXPECT_EQ(*knock_down_state, KnockDownState::none);
        EXPECT_FALSE(*cutscene_is_starting);
        EXPECT_STREQ(caption_text.get(), "");
        EXPECT_EQ(*shake_end, 0);
        EXPECT_FALSE(*casting_is_blocked);
        EXPECT_EQ(*game_state, GameState::playing);
        EXPECT_EQ(*level_slot_count, 1u);
        for (int frame = 0; frame < 3; ++frame) {
            level_state_frame();
        }
        *opponent_round = 3;
        // Leaving resets the opponents' round, set to 3 just before, and gives the level's slot
        // back.
        level_state_exit();
        EXPECT_EQ(*opponent_round, 0u);
        EXPECT_EQ(*level_slot_count, 0u);
        // As with the modules, the first level may leave lasting blocks behind. The baseline is
        // taken after the second, and three more levels must not raise it.
        if (i == 1) {
            blocks = (*default_heap)->block_count;
        }
    }
    EXPECT_EQ((*default_heap)->block_count, blocks);
    // A probe: the new block is the last in the used list, and its tag shows which level the heap
    // would count it to.
    heap_new<u32>();
    EXPECT_EQ((*default_heap)->used.last->tag, 0) << "no level is left that a new block belongs to";
}

TEST_F(LevelStateTest, StartPausesALevelAndItsClock) {
    plug_pad_in();
    level_state_enter(GuestText("quay.lev"), empty_text);
    run_ticks(1);
    EXPECT_EQ(*game_state, GameState::playing);
    // While the screen is dark or darkening, the start button has to be ignored.
    screen_fade_start_to_black(1);
    run_ticks(1, true);
    EXPECT_EQ(*game_state, GameState::playing) << "nobody would see the menu";
    screen_fade_start_to_picture(0);
    // A tick with the button up, so that holding it later counts as a new press.
    run_ticks(1);
    *game_state = GameState::quest_notice;
    // The press is written straight into the control and the update called without a frame, so
    // that reading the pad cannot replace it. The notice that is already open must win over the
    // pause menu.
    pad->controls[*pause_control].press = 1;
    level_state_update();
    EXPECT_EQ(*game_state, GameState::quest_notice) << "a script has opened it in the same tick";
    *game_state = GameState::playing;
    run_ticks(1, true);
    EXPECT_EQ(*game_state, GameState::paused);
    const f32 time = *game_clock;
    // The button stays down for one more tick, which must not close the menu again, and then a
    // whole second passes with it up.
    run_ticks(1, true);
    run_ticks(*ticks_per_second);
    EXPECT_EQ(*game_clock, time) << "the level stands still";
    run_ticks(1, true);
    *pause_close_delay = 0;
    // Ticks that the menu gets to close after the second press before the level has to be playing
    // again.
    constexpr u32 closing = 4;
    run_ticks(closing);
    EXPECT_EQ(*game_state, GameState::playing);
    run_ticks(1);
    EXPECT_GT(*game_clock, time);
    // Four closing ticks, one played tick and half a tick of slack make 5.5 ticks. If the clock
    // caught up on the pause, it would jump by more than a second.
    EXPECT_LE(*game_clock, time + (closing + 1.5) / *ticks_per_second) << "it goes on where it stood";
    level_state_exit();
}

TEST_F(LevelStateTest, TicksDoNotKnowWhenPicturesAreDrawn) {
    plug_pad_in();
    level_state_enter(GuestText("quay.lev"), empty_text);
    std::vector<f32> fractions;
    // Takes the place of the real update and notes which fraction of a tick it gets to see.
    stand_in(level_state_update, [&] { fractions.push_back(*frame_fraction); });
    for (int i = 0; i < 2; ++i) {
        // Half a tick past the next one: the frame has one whole tick to run, and half a tick is
        // left over for drawing.
        title_timer_set(*title_clock, static_cast<u32>((*tick_count + 0.5) * *stopwatch_rate / *ticks_per_second));
        level_state_frame();
        EXPECT_NEAR(*frame_fraction, 0.5, 0.1);
    }
    // Two zeros: the update ran exactly once in each frame, and both times the fraction was 0,
    // although it is about 0.5 once the frame is over.
    EXPECT_EQ(fractions, std::vector<f32>(2));
    level_state_exit();
}

TEST_F(LevelStateTest, HealthRunsToItsTarget) {
    plug_pad_in();
    level_state_enter(GuestText("quay.lev"), empty_text);
    hero_health_reset();
    const f32 full = player_progress->health;
    // This moves the target at once, while the health shown follows in the ticks after it.
    hero_health_change(-0.5f);
    run_ticks(1);
    EXPECT_LT(player_progress->health, full);
    EXPECT_GT(player_progress->health, *hero_health_target);
    run_ticks(*ticks_per_second);
    // Compared without tolerance: health has to stop on the target, not just come near it or swing
    // past.
    EXPECT_EQ(player_progress->health, *hero_health_target);
    level_state_exit();
}

TEST_F(LevelStateTest, TimeGoesOnInACutsceneButNobodyPlays) {
    plug_pad_in();
    level_state_enter(GuestText("quay.lev"), empty_text);
    hero_health_reset();
    // The loss is left pending on purpose: it must wait through the cutscene and go on when play
    // does.
    hero_health_change(-0.5f);
    const f32 health = player_progress->health, time = *game_clock;
    *game_state = GameState::cutscene;
    run_ticks(3, true);
    EXPECT_GT(*game_clock, time);
    EXPECT_EQ(*game_state, GameState::cutscene) << "it cannot be paused";
    EXPECT_EQ(player_progress->health, health);
    *cutscene_is_running = true;
    // Outside a running cutscene a frame sets the camera's scale from the projection. These values
    // differ from that, so an overwrite would show.
    camera_node_set_scale(*view_camera, 3, 4);
    run_ticks(1, true);
    EXPECT_EQ((*view_camera)->x_scale, 3) << "its camera's zoom stays";
    *cutscene_is_running = false;
    *game_state = GameState::playing;
    run_ticks(1);
    EXPECT_LT(player_progress->health, health);
    level_state_exit();
}

TEST_F(LevelStateTest, TheViewTremblesForAWhile) {
    plug_pad_in();
    level_state_enter(GuestText("quay.lev"), empty_text);
    // One tick first, so that the view is where the level puts it before it is remembered as
    // still.
    run_ticks(1);
    const Mat4 still = scene_frame_world(*view_camera);
    // Measures how far the tip of the camera's third axis has moved, so a shift of the camera
    // without a turn does not count.
    const auto turned_by = [&] { return distance(scene_frame_world(*view_camera).axis(2), still.axis(2)); };
    constexpr f32 seconds = 0.5f, strength = 10;
    camera_shake_start_unhooked(seconds, strength);
    run_ticks(2);
    EXPECT_GT(turned_by(), 0.001f);
    run_ticks(*ticks_per_second);
    // Exactly zero a second later, though the shaking lasts half a second: it must leave no small
    // remainder in the camera's placement.
    EXPECT_EQ(turned_by(), 0);
    level_state_exit();
}

TEST_F(LevelStateTest, BeginsWithTheViewAtRest) {
    *swing_input = 1;  // the stick was pushed when the last level ended
    level_state_enter(GuestText("quay.lev"), empty_text);
    EXPECT_EQ(*swing_input, 0);
    level_state_exit();
}

TEST_F(LevelStateTest, SpeechGoesOnWithTheFrames) {
    level_state_enter(GuestText("quay.lev"), empty_text);
    *speech_state = SpeechState::loading;
    // The clock is not set in this test, so the speech has to move on by frames: from loading to
    // speaking in the first, and to its end in the second.
    level_state_frame();
    EXPECT_EQ(*speech_state, SpeechState::speaking);
    level_state_frame();
    EXPECT_FALSE(speech_is_active()) << "a line without a voice is over at once";
    level_state_exit();
}

TEST_F(LevelStateTest, TheFieldOfViewChangesAtOnce) {
    level_state_enter(GuestText("quay.lev"), empty_text);
    *projection_scale_x = *projection_scale_y = 1;
    level_state_frame();
    EXPECT_FLOAT_EQ((*view_camera)->x_scale, 1);
    app::settings().fov = 130;
    level_state_frame();
    // The setting is a percentage of 45 degrees to each side: 130 gives 45 * 1.3 = 58.5, and 1 /
    // tan(58.5) is 0.6128. At 100 it is 1 / tan(45) = 1, as checked above.
    EXPECT_NEAR((*view_camera)->x_scale, 0.6128, 0.001) << "58.5 degrees to each side";
    // The settings outlive this test, so the usual value is put back for those that follow.
    app::settings().fov = 100;
    level_state_exit();
}

TEST_F(LevelStateTest, FlatPicturesOverTheSceneDoNotGlow) {
    level_state_enter(GuestText("quay.lev"), empty_text);
    // Draws one frame and counts what is drawn after the scene has ended. The end of the scene
    // notes how many draws came before it, so the difference is what lies flat on top.
    const auto count_flat_draws = [&] {
        renderer->draws.clear();
        renderer->scene_ends.clear();
        level_state_frame();
        EXPECT_EQ(renderer->scene_ends.size(), 1u);
        EXPECT_EQ(renderer->scene_ends.at(0).part, (gpu::Rect{0, 12, 640, 468})) << "the rest stays black";
        return renderer->draws.size() - renderer->scene_ends.at(0).draws;
    };
    // Other flat pictures may be there already, so the wipe is measured against a frame without
    // it.
    const std::size_t usual = count_flat_draws();
    screen_wipe_create();
    screen_wipe_start(0.5f, 0.5f, 0, 0);
    *screen_wipe_progress = 0.5f;
    EXPECT_GT(count_flat_draws(), usual);
    screen_wipe_release();
    level_state_exit();
}

TEST_F(LevelStateTest, LevelsBelongToTheirGroups) {
    const struct {
        u32 level;
        // The night group first, then the day group. Level 66 belongs to neither, so one flag is
        // not simply the opposite of the other.
        bool a, b;
    } cases[] = {{7, true, false},  {8, false, true},   {30, true, false},
                 {31, false, true}, {66, false, false}, {71, true, false}};
    for (const auto& [level, a, b] : cases) {
        *current_level = static_cast<Level>(level);
        // The groups are worked out here from the current level, which therefore has to be set
        // before.
        module_list_run_init();
        EXPECT_EQ(*is_level_by_night, a) << level;
        EXPECT_EQ(*is_level_by_day, b) << level;
        module_list_run_shutdown();
    }
}

}  // namespace
