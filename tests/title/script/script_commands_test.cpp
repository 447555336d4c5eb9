// The commands of level scripts, each run from a script line.
#include "title/actors/actor_record.h"
#include "title/actors/character_class_record.h"
#include "title/actors/prop_object.h"
#include "title/camera/camera_goals.h"
#include "title/camera/camera_manager.h"
#include "title/camera/camera_shake.h"
#include "title/camera/follow_camera.h"
#include "title/camera/scripted_camera_table.h"
#include "title/characters/patrols/patrol.h"
#include "title/creatures/card_handover.h"
#include "title/creatures/creature_sounds.h"
#include "title/cutscenes/cutscene_episode_start.h"
#include "title/cutscenes/cutscene_selection.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/files/file_stream.h"
#include "title/files/resource_loader.h"
#include "title/hero/hurt/knock_down.h"
#include "title/hero/touching/usable_places.h"
#include "title/hud/inventory_counters.h"
#include "title/hud/run_counter.h"
#include "title/level_files/level_object_loader.h"
#include "title/levels/level_change.h"
#include "title/minigames/flight_defaults.h"
#include "title/minigames/flight_session.h"
#include "title/minigames/hoop_course.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/skeleton_file.h"
#include "title/models/model_instance.h"
#include "title/models/multi_part_model.h"
#include "title/objects/borrowed_objects.h"
#include "title/objects/character_shadow.h"
#include "title/objects/ground_shades.h"
#include "title/objects/named_objects.h"
#include "title/rooms/door_link.h"
#include "title/rooms/level_slots.h"
#include "title/rooms/room_table.h"
#include "title/scene/mesh_panel.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/typed_object.h"
#include "title/script/commands/script_behaviour.h"
#include "title/script/commands/script_command_bindings.h"
#include "title/script/commands/script_effects.h"
#include "title/script/commands/script_level_flow.h"
#include "title/script/commands/script_models.h"
#include "title/script/commands/script_places.h"
#include "title/script/commands/script_speech.h"
#include "title/script/event_pass.h"
#include "title/script/script_command.h"
#include "title/script/script_context.h"
#include "title/script/script_machine.h"
#include "title/sound/music_track.h"
#include "title/sound/sound_emitter.h"
#include "title/sound/speech.h"
#include "title/special_levels/circling_objects.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/linked_list.h"
#include "title/system/player_progress.h"

#include "support/drawing_test.h"
#include "support/script_level_test.h"

using namespace title;

namespace {

// Tests write script lines as lists of words, run them as a script of the hall and look at what
// the commands changed. Commands that wait leave their script running, so running_count tells
// whether a line is done.
class ScriptCommandsTest : public DrawingTestOn<ScriptLevelTest> {
  protected:
    /// Starts a script of these lines and runs it for one frame.
    void run(const std::vector<Line>& lines) {
        // Drops the script of an earlier call, so that the name "Test" stands for the new lines
        // and not for several scripts.
        hall->definition->script_count = 0;
        add_script("Test", lines);
        ASSERT_TRUE(script_context_start_by_name(hall, GuestText("Test")));
        script_context_update_all();
    }

    /// Whether a command is finished at once.
    bool finishes(const Line& line) {
        // A script that still waits from an earlier line would be counted too, so it is ended
        // first.
        end_script_level();
        run({line});
        return running_count() == 0;
    }

    /// The number that a command writes to a property of the hall.
    f32 result_of(const Line& line) {
        // A marker that the commands tested here do not give as an answer. If a command writes
        // nothing, the test sees -99 and not a plausible 0.
        number(hall, "n") = -99;
        run({line});
        return number(hall, "n");
    }

    /// A frame for the object, below the one of the hall.
    static Ptr<SceneFrame> add_frame(Ptr<NamedObject> object, Ptr<SceneFrame> parent = nullptr) {
        object->frame = scene_frame_create(object->name, 1, sizeof(SceneFrame));
        // Without a parent the frame stays on its own, at the top of a tree.
        if (parent) {
            scene_frame_attach(parent, object->frame, 0);
        }
        return object->frame;
    }

    /// A room with these parts.
    static Ptr<RoomRecord> add_room(const char* name, std::initializer_list<const char*> parts) {
        const auto room = room_create(scene_frame_create(GuestText(name), 0, sizeof(SceneFrame)));
        // The array has room for the parts given here, and instance_count goes up as they are
        // named, so it ends as the number of parts.
        room->instances = heap_new<RoomInstance>(static_cast<u32>(parts.size()));
        for (const char* part : parts) {
            room->instances[room->instance_count++].name = keep(part);
        }
        return room;
    }
};

// The first word is the command and its operands follow in order, which is the form that run and
// add_script take.
Line line(const char* command, std::initializer_list<std::string> operands = {}) {
    Line all{command};
    all.insert(all.end(), operands);
    return all;
}

// The quotes make a word a text operand. Without them it would be taken for a number or the name
// of an object.
std::string text(const char* characters) {
    return '"' + std::string(characters) + '"';
}

TEST_F(ScriptCommandsTest, EachRunsWithoutHarmWhenNothingIsLoaded) {
    testing::internal::CaptureStderr();  // the log tells what is passed over
    // Zero, a large negative number, and one above 2147483647, which does not fit into a signed
    // 32-bit integer.
    const std::vector<std::string> numbers{"0", "-1000000000", "3000000000"};
    // Goes through the commands with the types of their operands and builds a fitting line for
    // each. Three numbers and two objects, one of which does not exist, make six runs per command.
    // Nothing is compared: it is enough to get through.
    script_command_list([&](Ptr<char> name, const std::vector<ScriptValueType>& types) {
        for (const std::string& number : numbers) {
            for (const char* const object : {"nowhere", "Door"}) {
                Line words = line(name.get());
                for (const ScriptValueType type : types) {
                    words.push_back(type == ScriptValueType::number   ? number
                                    : type == ScriptValueType::text   ? text("nothing")
                                    : type == ScriptValueType::object ? object
                                                                      : "none");
                }
                run({words});
                // Some commands wait for something that does not happen here, so their scripts are
                // ended before the next line runs.
                end_script_level();
            }
        }
    });
    testing::internal::GetCapturedStderr();
}

// The reference comes first in the line as the name of a property, and the command's result is
// written there: "Multiply n 6 7" sets n to 42.
void multiply(f32& result, f32 a, f32 b) {
    result = a * b;
}

TEST_F(ScriptCommandsTest, TheGameCanGetCommandsOfOurOwn) {
    script_command_add_own<multiply>("Multiply");
    EXPECT_EQ(result_of({"Multiply", "n", "6", "7"}), 42);
}

TEST_F(ScriptCommandsTest, TheHeroKeepsHisController) {
    const auto hero = heap_new<ActorRecord>();
    const auto own = heap_new<NamedObject>(), other = heap_new<NamedObject>();
    *hero_actor = hero;
    hero->controller = own;
    // Called as a function and not from a line, because this hero is not among the named objects
    // that a line could refer to.
    script_behaviour_state_64(*heap_new<ScriptContext>(), hero, {other}, 1);
    EXPECT_EQ(hero->controller.address, own.address);
}

TEST_F(ScriptCommandsTest, WhatAnActorDoesEndsWithItsOwnRecord) {
    const auto own = heap_new<CharacterClassRecord>();
    // The door starts in behaviour 38 with a record of its own. The command makes the hall its
    // controller, as the empty name stands for the script's owner. Ending the old behaviour has to
    // free the old record, and would free the hall if the controller were replaced too early.
    door->controller = own;
    door->behaviour_state = Behaviour(38);
    run({line("State64", {"Door", "", "1"})});
    EXPECT_TRUE(heap_is_block(hall)) << "the end of the patrol has freed the other object";
    EXPECT_FALSE(heap_is_block(own));
    EXPECT_EQ(door->controller.address, hall.address);
}

TEST_F(ScriptCommandsTest, AsksForNoMoreThanTheGameNeeds) {
    // A character with neither grid nor path.
    run({line("State34", {"Door", "none", "none"})});
    // The state is entered even though both the grid and the path are "none".
    EXPECT_EQ(door->behaviour_state, 34);

    // A thing is no actor, but can have a state, a voice and a shadow, whoever is said to cast it.
    const auto thing = heap_new<NamedObject>();
    *thing = *door;
    // Puts a plain object into the door's place in the table, so that "Door" in the lines below
    // means a record without the fields of an actor.
    named_objects[door->table_index] = thing;
    add_frame(thing);
    run({line("State63", {"Door"})});
    EXPECT_EQ(thing->behaviour_state, 63);
    // The first operand names nobody, and the shadow is given all the same.
    run({line("ShadowAdd", {"nowhere", "Door", text("")})});
    EXPECT_EQ(character_shadows[0].object.address, thing.address);
    u32 speaker = 0;
    // Takes the place of the real function and notes which object is to speak, so no sound is
    // needed.
    stand_in(speech_speak, [&](Ptr<ActorRecord> object, Ptr<char>) { speaker = object.address; });
    run({line("PlaySpeech", {"Door", text("hello")})});
    EXPECT_EQ(speaker, thing.address);

    // The camera can look at it, and its sounds can fade.
    const auto way = hall->definition->paths = heap_new<TypePath>();
    way->name = keep("CAM_way");
    hall->definition->path_count = 1;
    *scripted_camera_row_count = 1;
    scripted_camera_rows[0].name = way->name;
    // The mode 2.9 loses its fraction and becomes 2.
    run({line("CameraRowSetTarget", {"CAM_way", "Door", "1", "2.9"}), line("SoundFadeStart", {"Door", "2"})});
    EXPECT_EQ(scripted_camera_rows[0].target.address, thing.address);
    EXPECT_EQ(scripted_camera_rows[0].mode, 2);
    EXPECT_EQ(sound_fades[0].object.address, thing.address);
}

TEST_F(ScriptCommandsTest, ChangesSettings) {
    // Each case has a line, a way to read what it changed, and the expected value. SetZoom packs
    // both zooms into one number, 2 * 10 + 3 = 23. A field of view of 90 degrees gives the scale 1
    // / tan(45) = 1, read as 100. The shake ends at clock 10 + 2 = 12. ObjectSetShown keeps the
    // low byte of 300, which is 44.
    const struct {
        Line line;
        std::function<f64()> setting;
        f64 expected;
    } cases[] = {
        {line("SetZoom", {"2", "3"}), [] { return *camera_zoom_x * 10 + *camera_zoom_y; }, 23},
        {line("FieldOfView", {"90"}), [] { return std::round(*projection_scale_x * 100); }, 100},
        {line("FieldOfView", {"0"}), [] { return std::round(*default_projection_x * 100); }, 100},
        {line("FieldOfView", {"90"}), [] { return *camera_field_of_view; }, 60},
        {line("CameraGoalSet", {"Door", "4", "5"}), [] { return *camera_goal_distance; }, 4},
        {line("FadeOutSpeech"), [] { return *speech_volume; }, 1},
        {line("CameraGoalSwitch", {"1"}), [] { return *camera_goal_is_active && *camera_goal_object; }, 1},
        {line("CameraGoalSwitch", {"0"}), [] { return *camera_goal_is_active || *camera_goal_object; }, 0},
        {line("CameraResetTrails"), [] { return *focus_trail_switch + *trail_switch; }, 2},
        {line("CameraShake", {"2", "1"}), [] { return *shake_end; }, 12},
        {line("HoopScale", {"1.5"}), [] { return *hoop_scale; }, 1.5},
        {line("FlightSetBonusHits", {"2.9"}), [] { return *bonus_hits; }, 2},
        {line("LedgeSetTest", {"0.5"}), [] { return *second_ledge_test; }, 1},
        {line("SavePointSet", {"2.9"}), [] { return player_progress->save_point; }, 2},
        {line("ObjectSetShown", {"Door", "300"}), [&] { return door->shown; }, 44},
        {line("ObjectSetFocusable", {"Door", "0"}), [&] { return door->flags; }, 0x10},
        {line("ObjectSetFocusable", {"Door", "2"}), [&] { return door->flags; }, 0},
        {line("DebugText", {text("a note")}), [] { return *debug_notice_end; }, 11},
        {line("CounterRunStart", {"3"}), [] { return *count_kind; }, 3},
        {line("CounterRunStart", {"5"}), [] { return *count_kind; }, 3},
    };
    *game_clock = 10;
    // The settings are not reset between the cases, so their order counts: CounterRunStart with 5
    // is refused, which shows in the 3 left by the case before it.
    for (const auto& [words, setting, expected] : cases) {
        run({words});
        EXPECT_EQ(setting(), expected) << words[0];
    }
    EXPECT_STREQ(debug_notice.get(), "a note");
}

TEST_F(ScriptCommandsTest, AnswersQuestions) {
    player_progress->bean_count = 10;
    player_progress->save_point = -4;
    player_progress->tracked_states[2] = 3;
    player_progress->level_value = 200;
    player_progress->challenge_count = 7;
    *hoop_score = 12;
    // GetEnough drops the fraction, so 10 beans are enough for 10.5 but not for 11. Identifiers
    // outside the list, 7 and -1, answer 0. The save point keeps its sign, while 200 must not turn
    // into -56, as it would if read as a signed byte. Pick with its limits reversed, 5 and 4,
    // gives the first.
    const struct {
        Line line;
        f32 answer;
    } cases[] = {
        {line("GetEnough", {"10.5", "n"}), 1}, {line("GetEnough", {"11", "n"}), 0},
        {line("SavePointGet", {"n"}), -4},     {line("TrackedIdGet", {"2", "n"}), 3},
        {line("TrackedIdGet", {"7", "n"}), 0}, {line("TrackedIdGet", {"-1", "n"}), 0},
        {line("LevelValueGet", {"n"}), 200},   {line("CounterRunGet", {"n"}), 7},
        {line("FlightGetScore", {"n"}), 12},   {line("Pick", {"n", "3", "3"}), 3},
        {line("Pick", {"n", "-2", "-2"}), -2}, {line("Pick", {"n", "5", "4"}), 5},
    };
    for (const auto& [words, answer] : cases) {
        EXPECT_EQ(result_of(words), answer) << words[0] << " " << words[1];
    }
}

TEST_F(ScriptCommandsTest, WaitsForWhatTheGameDoes) {
    const Ptr<RoomRecord> room = add_room("A", {}), other = add_room("B", {});
    room->doors = heap_new<PortalLink>();
    room->door_count = 1;
    // The door lists room B first, while the command names A first, so the order of the two rooms
    // must not matter.
    room->doors->room_a = other;
    room->doors->room_b = room;

    const struct {
        Line line;
        std::function<void()> begin;
        std::function<void()> end;  // of what the script waits for
    } cases[] = {
        {line("DoorWaitOpen", {text("A"), text("B")}), [&] { room->doors->state = PortalLink::locked; },
         [&] { room->doors->state = PortalLink::open; }},
        {line("SetPieceWait"), [] { *handover_state = CardHandoverState::ending; },
         [] { *handover_state = CardHandoverState::over; }},
        {line("SequenceRun"), [] { *circling_phase = CirclingPhase::running; },
         [] { *circling_phase = CirclingPhase::one_has_returned; }},
        {line("BorrowedObjectsRun", {"Door", "Door", "Door"}), [] { *borrowing_state = 1; },
         [] { *borrowing_state = 2; }},
        {line("CutsceneEnd"), [] { *cutscene_has_ended = false; }, [] { *cutscene_has_ended = true; }},
        {line("WaitForSpeech"), [] { *speech_state = SpeechState(1); }, [] { *speech_state = SpeechState(0); }},
        {line("ContentUnload", {text("x")}), [] { *resource_queue_count = 1; }, [] { *resource_queue_count = 0; }},
        {line("CaptionPageOpen", {"1"}), [] { *knock_down_state = KnockDownState::darkening; },
         [] { *knock_down_state = KnockDownState::none; }},
    };
    for (const auto& [words, begin, end] : cases) {
        // Comes before the run, because the command may look at the state in its very first frame.
        begin();
        run({words});
        // A second frame with nothing changed shows that the command really waits for the state
        // and not just for one frame.
        script_context_update_all();
        EXPECT_EQ(running_count(), 1) << words[0];
        end();
        script_context_update_all();
        EXPECT_EQ(running_count(), 0) << words[0];
    }
    // There is no such door, so the script must go on instead of waiting for good.
    EXPECT_TRUE(finishes(line("DoorWaitOpen", {text("A"), text("nowhere")})));
}

TEST_F(ScriptCommandsTest, BeginsCutscenesWhenNobodySpeaks) {
    *cutscene_count.as<u32>() = 9;
    for (u32 i = 0; i < *cutscene_count; ++i) {
        // Each cutscene is named after its index, so the text "7" in a line selects index 7.
        Ptr<Ptr<char>>{cutscene_names.address}[i] = keep(std::to_string(i).c_str());
    }
    // The seventh begins a second later.
    Ptr<u32>{cutscene_delay_cases.address}[0] = 0x4BC94;
    Ptr<u32>{cutscene_delay_cases.address}[1] = 0x4BCB3;
    Ptr<u8>{cutscene_delays.address}[1] = 1;
    *game_clock = 10;

    *knock_down_state = KnockDownState::darkening;
    *current_level = Level::day_1;
    player_progress->return_level = Level::day_2;
    // The level change stands behind the cutscene, so it must not happen while the first line
    // still waits for the hero to get up.
    run({line("StartCutScene", {text("8"), text("")}), line("LevelChangeToSaved", {})});
    EXPECT_EQ(running_count(), 1) << "the hero has to stand somewhere first";
    *knock_down_state = KnockDownState::none;
    script_context_update_all();
    EXPECT_EQ(running_count(), 0);
    EXPECT_EQ(*pending_level, Level::day_2);
    EXPECT_FALSE(*cutscene_is_starting);

    // The level change from above is still under way. The cutscene has to wait and leave that
    // state alone, and it goes on once the game is playing again.
    EXPECT_FALSE(finishes(line("StartCutScene", {text("8"), text("")})));
    EXPECT_EQ(*game_state, GameState::level_change) << "or the level would not be left";
    *game_state = GameState::playing;
    script_context_update_all();
    EXPECT_EQ(running_count(), 0);

    // This one has a delay, so its script is still running after the first frame, and the cutscene
    // is marked as starting.
    EXPECT_FALSE(finishes(line("StartCutScene", {text("7"), text("")})));
    EXPECT_TRUE(*cutscene_is_starting);
    *suspended_music = 3;
    // The first start is still pending. The 3 is a marker for the music noted by it, which a
    // second start must not overwrite.
    EXPECT_FALSE(finishes(line("StartCutScene", {text("7"), text("")})));
    EXPECT_EQ(*suspended_music, 3);
    *game_clock = 11.5f;
    *speech_state = SpeechState(1);  // a line that begins now
    *speech_is_fading = false;
    // The delay of one second from clock 10 is over at 11.5, but the line being spoken holds the
    // script back. The command makes the speech fade so that the wait comes to an end.
    script_context_update_all();
    EXPECT_EQ(running_count(), 1);
    EXPECT_TRUE(*speech_is_fading) << "or it would hold the cutscene up";
    *speech_state = SpeechState(0);
    script_context_update_all();
    EXPECT_EQ(running_count(), 0);

    // The opening script counts each cutscene once, however long somebody speaks.
    *speech_state = SpeechState(1);
    add_script(intro_script_name.get(), {line("StartCutScene", {text("7"), text("")})});
    // Started directly because run calls its script "Test", and the counter goes by the name of
    // the opening script.
    script_context_start_by_name(hall, intro_script_name);
    // The command is tried again in each of these frames. Counting on each try would give 3 and
    // not 1.
    for (int frame = 0; frame < 3; ++frame) {
        script_context_update_all();
    }
    EXPECT_EQ(running_count(), 1);
    EXPECT_EQ(*intro_cutscene_count, 1);
    *speech_state = SpeechState(0);
    script_context_update_all();
    EXPECT_EQ(running_count(), 0);

    *game_state = GameState::playing;
    // Without a delay, a speech or a level change in the way, the cutscene begins within the first
    // frame.
    EXPECT_TRUE(finishes(line("StartCutScene", {text("8"), text("")})));
    EXPECT_EQ(*game_state, GameState::cutscene) << "also in a level that began with one";

    *camera_mode = CameraMode::look_around;
    *next_camera_mode = CameraMode::timed_shot;
    // The line still finishes, but the timed shot that is already due as the next camera mode must
    // not be replaced.
    EXPECT_TRUE(finishes(line("StartCutScene", {text("8"), text("")})));
    EXPECT_EQ(*next_camera_mode, CameraMode::timed_shot) << "the hero is held until the end of the shot";
}

TEST_F(ScriptCommandsTest, RewardsHaveKeysWithinTheProgress) {
    std::string keys;
    stand_in(inventory_counter_grant_reward, [&](s32 key, s32) { keys += std::to_string(key) + " "; });
    // The valid keys are 0 to 24. The keys just outside, -1 and 25, must finish as well, but
    // without a reward being granted.
    for (const char* key : {"-1", "0", "24", "25"}) {
        EXPECT_TRUE(finishes(line("CounterReward", {key, "1"})));
    }
    EXPECT_EQ(keys, "0 24 ");
}

TEST_F(ScriptCommandsTest, BorrowedObjectsNeedNoOrdersToGoOn) {
    // The door is borrowed in the third place and has no controller to take orders. The command is
    // then done at once and lets the borrowed object go on.
    borrowed_objects[2].object = door;
    ASSERT_FALSE(door->controller);
    EXPECT_TRUE(finishes(line("CharacterPlaceOnPath", {"Door", "1"})));
    EXPECT_TRUE(borrowed_objects[2].may_continue);
}

TEST_F(ScriptCommandsTest, HangsObjectsElsewhere) {
    const Ptr<RoomRecord> cellar = add_room("Cellar", {});
    add_frame(hall);
    const Ptr<SceneFrame> frame = add_frame(door, hall->frame);
    *search_count = 1;

    // The empty name is the hall itself, and the frame is found by its full name, whatever the
    // case of the letters. An operand of 0 hides it.
    run({line("SubframeShow", {"", text("Hall.Door"), "0"})});
    EXPECT_TRUE(frame->is(SceneFrame::hidden));
    // Half is enough to show the frame, so the number is compared with zero and not cut to an
    // integer first, which would hide it again.
    run({line("SubframeShow", {"", text("hall.door"), "0.5"})});
    EXPECT_FALSE(frame->is(SceneFrame::hidden));

    run({line("ObjectMoveToRoom", {"Door", text("Cellar")})});
    EXPECT_EQ(frame->parent_link()->frame, cellar->frame);
    // Moving to the room where the object already is must not add a second link to the same
    // parent.
    run({line("ObjectMoveToRoom", {"Door", text("Cellar")})});
    EXPECT_EQ(frame->parent_link()->frame, cellar->frame);
    EXPECT_EQ(frame->parent_link()->next, nullptr);
}

TEST_F(ScriptCommandsTest, MovesTheDoorsBetweenTwoRooms) {
    const Ptr<RoomRecord> cellar = add_room("Cellar", {}), attic = add_room("Attic", {});
    for (const Ptr<RoomRecord> room : {cellar, attic}) {
        room->door_count = 1;
        room->doors = heap_new<PortalLink>();
        room->doors->room_a = cellar;
        room->doors->room_b = attic;
    }
    // Each room has its own record of the one door, and the two point to each other as twins. A
    // command has to change both, or the door would look different from the two sides.
    cellar->doors->twin = attic->doors;
    attic->doors->twin = cellar->doors;
    // The names come in the other order than in the door records and in another case, and still
    // have to find the door.
    const std::string first = text("attic"), second = text("CELLAR");
    const std::pair<Line, PortalLink::State> steps[] = {
        {{"LockDoor", first, second, "1"}, PortalLink::locked},
        {{"LockDoor", first, second, "0"}, PortalLink::closed},
        {{"DoorOpen", first, second, "1.5"}, PortalLink::opens},
        {{"DoorClose", first, second}, PortalLink::closes},
    };
    // The steps build on each other: the door is locked, unlocked to closed, then opened and
    // closed again.
    for (const auto& [command, state] : steps) {
        run({command});
        EXPECT_EQ(cellar->doors->state, state) << command[0];
        EXPECT_EQ(attic->doors->state, state) << command[0];
    }
    // The factor given to DoorOpen reaches the twin as well and is still there after the door has
    // been told to close.
    EXPECT_EQ(attic->doors->swing_scale, 1.5f);
}

TEST_F(ScriptCommandsTest, WaitsForTheRoomThatItActivates) {
    start_resource_cache();
    for (const Ptr<u32> type : {model_node_type, sound_emitter_node_type, ground_shade_node_type}) {
        *type = node_type_register({});
    }
    const Ptr<RoomRecord> cellar = add_room("Cellar", {});
    const std::string name = text("Cellar");
    // The script stops at its second line until the room is ready, so the answer in n is written
    // later, by the third line.
    run({line("Activate", {name}), line("RoomWaitReady", {name}), line("RoomGetActive", {name, "n"})});
    EXPECT_EQ(running_count(), 1);
    // Set by hand in place of the loading, which lets the waiting script go on to its last line.
    cellar->is_ready = true;
    script_context_update_all();
    EXPECT_EQ(running_count(), 0);
    EXPECT_EQ(number(hall, "n"), 1);
    EXPECT_EQ(result_of(line("RoomGetActive", {name, "n"})), 1);
    run({line("Deactivate", {name})});
    EXPECT_EQ(result_of(line("RoomGetActive", {name, "n"})), 0);
}

TEST_F(ScriptCommandsTest, HandsThingsOver) {
    // A model whose animation stands on a frame.
    const auto model = heap_new<MultiPartModel>();
    // The command goes by the name of the model, so it has to be the one that the game uses for
    // this.
    std::strcpy(model->name, hand_over_model_name.get());
    model->part_count = 1;
    model->parts = heap_new<MultiPartSlot>();
    model->parts->part = heap_new<AnimPlayRecord>();
    model->parts->entry = heap_new<MultiPartEntry>();
    model->parts->entry->kind = MultiPartEntry::nothing;
    list_node_insert(hall->models.models, model->node, model);
    hall->models.last_played = model;
    hall->models.pose = heap_new<PoseObject>();

    const Ptr<ActorRecord> prop = add_object("Hall.prop");
    // Both frames begin with a known world matrix, so that the positions below depend on nothing
    // left undefined.
    add_frame(hall)->worlds[0] = add_frame(prop)->worlds[0] = identity;
    prop->volume.centre = {1, 2, 3};
    prop->frame->set(SceneFrame::hidden, true);
    Mat4 place = identity;
    place.translation() = {100, 0, 0};
    scene_frame_place(hall->frame, place);

    // At frame 10 the hand-over is not yet due: the thing is hidden, has no parent and stays at
    // the origin. From frame 20 on it is shown and attached, and frame 30 gives the same position.
    const struct {
        f32 frame;
        bool is_taken;
        Vec3 position;
    } steps[] = {{10, false, {0, 0, 0}}, {20, true, {81, -48, 4}}, {30, true, {81, -48, 4}}};
    for (const auto& [frame, is_taken, position] : steps) {
        // No rate is set, so the animation stands at the frame given as its anchor.
        model->parts->part->anchor = frame;
        // Ends a script that may still wait from the step before, so each step starts the command
        // afresh.
        end_script_level();
        run({line("PropHandOver", {""})});
        EXPECT_EQ(prop->frame->is(SceneFrame::hidden), !is_taken) << frame;
        EXPECT_EQ(prop->frame->parent_link() != nullptr, is_taken) << frame;
        EXPECT_EQ(distance(scene_frame_world(prop->frame).translation(), position), 0) << frame;
    }
}

TEST_F(ScriptCommandsTest, HangsTheSameThingUpAgainAndAgain) {
    constexpr int times = 300;  // more than an object can note hooks
    const auto skeleton = heap_new<SkeletonData>();
    // A skeleton with a single node, already marked as loaded, so that "hand" can be found without
    // reading a file.
    skeleton->node_count = 1;
    skeleton->nodes = heap_new<SkeletonNode>();
    std::strcpy(skeleton->nodes->name, "hand");
    const auto file = heap_new<ResourceRecord>();
    file->state = ResourceRecord::loaded;
    file->data = skeleton;
    hall->models.pose = heap_new<PoseObject>();
    hall->models.pose->skeleton = file;
    add_frame(hall);
    add_frame(door);
    add_room("Cellar", {});

    for (int i = 0; i < times; ++i) {
        // Takes the thing off the hand first, so that the next line has to hang it up anew in each
        // round.
        run({line("ObjectMoveToRoom", {"Door", text("Cellar")})});
        run({line("ObjectAttachTo", {"Door", "", text("hand")})});
        ASSERT_TRUE(door->frame->parent_link()->hook) << i;
        // The count goes up by one each round until 255 and stays there: round 254 gives 255, and
        // so does round 299.
        ASSERT_EQ(door->hook_count, std::min(i + 1, 255));
        // The current hook has to be noted exactly once, also when the list is full. A new one
        // must then take the place of another instead of being left out.
        ASSERT_EQ(std::ranges::count(items(door->hooks, door->hook_count), door->frame->parent_link()->hook), 1) << i;
    }
}

TEST_F(ScriptCommandsTest, ShowsWhoHasFadedOutAlsoWhileHisRoomSleeps) {
    *model_node_type = node_type_register({});
    door->frame = scene_frame_create(door->name, *model_node_type, sizeof(ModelInstance));
    scene_frame_set_visible(door->frame, false);
    // A frozen object is not updated, so the command has to show the frame itself and cannot leave
    // that to a later update.
    door->flags = NamedObject::frozen;
    run({line("ObjectSwitchFaded", {"Door", "1"})});
    EXPECT_FALSE(door->frame->is(SceneFrame::hidden));
}

TEST_F(ScriptCommandsTest, FindsPlacesFromTheirOwnersView) {
    const Ptr<RoomRecord> room = add_room("Tower", {"Lamp", "Bell"});
    const Ptr<ActorRecord> root = add_object("");
    *root_object = root;
    // The frames form one chain, from the root to the hall, the door and the knob. The knob is
    // thus two levels below the hall.
    add_frame(root);
    add_frame(hall, root->frame);
    add_frame(door, hall->frame);
    const Ptr<ActorRecord> handle = add_object("Knob");
    const Ptr<SceneFrame> knob = add_frame(handle, door->frame);

    // Filled by hand, without starting a script, since the owner is what changes from case to
    // case.
    ScriptContext script{};
    // A place is either a part of a room or a frame. The hall finds the knob at any depth below
    // itself. Parts of rooms belong to the root's view: the root finds "LAMP" directly, the hall
    // needs "parent.Bell", and "Bell" alone finds nothing.
    const struct {
        Ptr<NamedObject> owner;
        const char* name;
        Ptr<RoomInstance> item;
        Ptr<SceneFrame> frame;
    } cases[] = {
        {hall, "Knob", nullptr, knob},
        {root, "LAMP", room->instances, nullptr},
        {hall, "parent.Bell", room->instances + 1, nullptr},
        {hall, "Nowhere.Bell", room->instances + 1, nullptr},  // a parent that does not exist counts as the root
        {hall, "Bell", nullptr, nullptr},
        {root, "Nothing", nullptr, nullptr},
    };
    for (const auto& [owner, name, item, frame] : cases) {
        script.owner = owner;
        const ScriptPlace place = script_place_find(script, GuestText(name));
        EXPECT_EQ(place.item, item) << name;
        EXPECT_EQ(place.frame, frame) << name;
    }
}

TEST_F(ScriptCommandsTest, GivesShadowsToTheWholeGroup) {
    const Ptr<ActorRecord> group = add_object("group"), member = add_object("member 3");
    // Naming a single member gives no shadow to anybody.
    run({line("ShadowAdd", {"Door", "parent.member 3", text("")})});
    EXPECT_EQ(character_shadows[0].object, nullptr);
    // Naming the group gives one to the group object and one to its member, in this order, and to
    // nobody else.
    run({line("ShadowAdd", {"Door", "parent.group", text("")})});
    EXPECT_EQ(character_shadows[0].object, group);
    EXPECT_EQ(character_shadows[1].object, member);
    EXPECT_EQ(character_shadows[2].object, nullptr);
}

TEST_F(ScriptCommandsTest, FillsTheListsOfTheHeroNoFurtherThanTheyReach) {
    const Ptr<RoomRecord> first = add_room("Stairs", {"Step", "Lamp"}), second = add_room("Attic", {"step"});
    // The name fits one part in each of the two rooms, in different case. Seven runs would add 14
    // entries, but the list ends at 10.
    for (int i = 0; i < 7; ++i) {
        run({line("HeroList1", {text("STEP")})});
    }
    EXPECT_EQ(*ride_course_count, 10);
    // Both rooms are searched in the order in which they were added, so their parts take turns in
    // the list.
    EXPECT_EQ(ride_courses[0], first->instances);
    EXPECT_EQ(ride_courses[1], second->instances);
}

f32 times_of_steps;  // their sum

// Serves as the evaluation of the emitter's type. Summing the frame time at each call shows how
// often it is called and with which length of step.
bool note_step(Ptr<TypedObject>, Ptr<SceneFrame>, const Mat4*) {
    times_of_steps += *frame_clock_seconds;
    return true;
}
GUEST_FUNCTION(sub_001ECC00, note_step);

TEST_F(ScriptCommandsTest, RunsParticleEmitters) {
    constexpr Ptr<const f32> step_seconds{0x1FD06C};
    *mesh_panel_type = 5;
    *particle_emitter_type = typed_object_register_type({.evaluate = note_step});
    const auto panel = scene_frame_create(door->name, *mesh_panel_type, sizeof(MeshPanelNode)).as<MeshPanelNode>();
    const auto emitter = heap_new<ParticleEmitter>();
    emitter->type = static_cast<u16>(*particle_emitter_type);
    // The command has to find the emitter through the panel that is the door's frame, as the door
    // does not point to it otherwise.
    panel->handler = emitter;
    door->frame = panel;

    run({line("EmitterStart", {"Door"})});
    EXPECT_EQ(emitter->is_emitting, 1);
    run({line("EmitterStop", {"Door"})});
    EXPECT_EQ(emitter->is_emitting, 0);

    *frame_clock_seconds = 8;
    times_of_steps = 0;
    run({line("EmitterPrerun", {"Door", "3.5"})});
    // The 3.5 is cut to 3. The sum then consists of three times the frame's 8 seconds and three
    // times the fixed step read from the game's memory.
    EXPECT_FLOAT_EQ(times_of_steps, 3 * 8 + 3 * *step_seconds);
    // The command changes the frame time for its steps and has to put the old one back, because
    // the rest of the frame reads it too.
    EXPECT_EQ(*frame_clock_seconds, 8);
    EXPECT_EQ(emitter->update_time, -1);

    // In three levels, one emitter cannot be started.
    *current_level = Level::bounce_lesson;
    // The door takes the name that the command looks for. The emitter was stopped above, so a 0
    // afterwards means that the start was refused.
    door->name = spared_emitter_name;
    run({line("EmitterStart", {std::string("parent.") + spared_emitter_name.get()})});
    EXPECT_EQ(emitter->is_emitting, 0);
    *current_level = Level::day_3;
    // The same line in another level starts the emitter, so the refusal depends on the level as
    // well as on the name.
    run({line("EmitterStart", {std::string("parent.") + spared_emitter_name.get()})});
    EXPECT_EQ(emitter->is_emitting, 1);
}

}  // namespace
