// Cutscenes from their first picture to what follows them, and what happens around their actors.
#include <chrono>
#include <thread>

#include "support/drawing_test.h"
#include "support/picture_time.h"
#include "support/posing_test.h"
#include "title/actors/actor_record.h"
#include "title/cutscenes/camera_sequence.h"
#include "title/cutscenes/cutscene_actor.h"
#include "title/cutscenes/cutscene_episode_driver.h"
#include "title/cutscenes/cutscene_episode_end.h"
#include "title/cutscenes/cutscene_episode_phase.h"
#include "title/cutscenes/cutscene_episode_start.h"
#include "title/cutscenes/cutscene_level_changes.h"
#include "title/cutscenes/cutscene_light_table.h"
#include "title/cutscenes/cutscene_scenery.h"
#include "title/cutscenes/cutscene_selection.h"
#include "title/cutscenes/cutscene_timeline.h"
#include "title/cutscenes/talking_frames.h"
#include "title/effects/effect_list.h"
#include "title/effects/screen/screen_fade.h"
#include "title/input/active_pad.h"
#include "title/input/controller_mapping.h"
#include "title/input/pad_port.h"
#include "title/level_files/level_object_loader.h"
#include "title/levels/level_change.h"
#include "title/lights/light_table.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/transform_track.h"
#include "title/models/animation/value_table.h"
#include "title/models/model_instance.h"
#include "title/models/model_renderer.h"
#include "title/models/model_system.h"
#include "title/objects/named_object_switching.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/sound_emitter.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"
#include "title/system/title_timer.h"

#include "title/system/text_compare.h"

using namespace title;

namespace {

// Gives the tests a small world without level files: a view, a hero and a root object, with the
// modules started that frames, models and sounds need. Tests add their own objects and rooms with
// the helpers below and then call the cutscene functions directly. The helpers write into the
// game's own global tables, so whatever looks things up by name finds what a test has made.
class CutsceneTest : public DrawingTestOn<PosingTest> {
  protected:
    // The base class comes first, as the modules and frames made here need what it sets up. Node
    // types and models are started before the first frame is made.
    void SetUp() override {
        DrawingTestOn::SetUp();
        node_type_start_module();
        model_system_start(0);
        sound_emitter_register();
        *view_camera = make_frame("view", sizeof(CameraNode)).as<CameraNode>();
        *hero_actor = make("somebody").as<ActorRecord>();
        *root_object = make("world");

        stand_in(game_state_set, [](GameState state) { *game_state = state; });
    }

    // The size is that of the whole record when the frame is the beginning of a larger one, such
    // as a CameraNode or a ModelInstance. The caller then casts the result. With the default size
    // such a cast would reach past the allocation.
    static Ptr<SceneFrame> make_frame(const char* name, u32 size = sizeof(SceneFrame)) {
        return scene_frame_create(GuestText(name), *plain_node_type, size);
    }

    // Each object is allocated as an ActorRecord, although it is returned as a NamedObject, so
    // that any of them can serve as the hero or carry a pose.
    static Ptr<NamedObject> make(const char* name) {
        const Ptr<NamedObject> object = heap_new<ActorRecord>();
        // Names may have 31 characters at most, as the copy into these 32 bytes is not measured.
        object->name = heap_new<char>(32);
        std::strcpy(object->name.get(), name);
        object->frame = make_frame(name);
        // The object is put at the end of the table and counted in one step. Its frame hangs under
        // no parent until a test attaches it.
        named_objects[(*named_object_count)++] = object;
        return object;
    }

    // Adds a room at the end of the level's table. Its frame bears the room's name, and it has no
    // instances and is not ready unless the test says so.
    static Ptr<RoomRecord> add_room(const char* name) {
        const Ptr<RoomRecord> room = heap_new<RoomRecord>();
        room->frame = make_frame(name);
        return level_rooms[(*room_count)++] = room;
    }

    /// Runs the timeline of a cutscene at a tick.
    static void run_timeline(s32 cutscene, u32 tick) {
        *current_cutscene = cutscene;
        *cutscene_clock = static_cast<f32>(tick);
        // There is one update for each call, and the step that the timeline has reached is kept
        // between calls. Ticks therefore have to rise from call to call, unless the test sets the
        // step back itself.
        cutscene_timeline_update();
    }

    static bool is_there(Ptr<NamedObject> object) { return !(object->flags & NamedObject::switched_off); }
};

TEST_F(CutsceneTest, ThingsAppearAndVanishInTime) {
    // Cutscene 2: the object is away until tick 388, and from 508 to 724.
    const Ptr<NamedObject> object = make(changing_object_name.get());
    // An object made here is switched on, so it is switched off by hand first. Otherwise the
    // timeline would have nothing to do at tick 388.
    named_object_switch_off(object);
    // The ticks lie in pairs on both sides of each change: 387 and 388, 507 and 508, 724 and 725.
    // A change that comes one tick early or late fails.
    const std::pair<u32, bool> times[] = {{387, false}, {388, true},  {507, true},
                                          {508, false}, {724, false}, {725, true}};
    for (const auto& [tick, is_present] : times) {
        run_timeline(2, tick);
        EXPECT_EQ(is_there(object), is_present) << tick;
    }

    // Cutscene 13: shards vanish once.
    const Ptr<NamedObject> shard = make(shards[7].get());
    run_timeline(13, 165);
    EXPECT_TRUE(is_there(shard));
    run_timeline(13, 166);
    EXPECT_FALSE(is_there(shard));
    // The shard is switched on again by hand after it has vanished at 166. If the timeline
    // compared only the clock, it would vanish again at 167; it stays because that step has been
    // taken.
    named_object_switch_on(shard);
    run_timeline(13, 167);
    EXPECT_TRUE(is_there(shard));
}

TEST_F(CutsceneTest, TheViewChangesRooms) {
    const Ptr<RoomRecord> home = add_room("home"), first = add_room(first_meeting_room_name.get()),
                          second = add_room(second_meeting_room_name.get());
    const Ptr<SceneFrame> view = *view_camera;
    // The view starts as a visitor in a room that has no part in the cutscene, so that the return
    // at the end can be told from both rooms of the meeting.
    scene_frame_attach(home->frame, view, SceneLink::is_visitor);
    const Ptr<NamedObject> companion = make(second_companion_name.get());
    run_timeline(8, 90);
    EXPECT_EQ(view->parent_link()->frame, home->frame);
    run_timeline(8, 91);
    EXPECT_EQ(view->parent_link()->frame, first->frame);
    EXPECT_EQ(companion->frame->parent_link()->frame, first->frame);
    run_timeline(8, 600);
    EXPECT_EQ(view->parent_link()->frame, second->frame);
    // The second change moves the view alone: at 600 it is in the second room while the companion
    // stays in the first.
    EXPECT_EQ(companion->frame->parent_link()->frame, first->frame);

    *timeline_step = 0;
    // The clock stands at 600 with no step taken, as if the ticks between had been lost. One
    // update must take the step of tick 91 and the later one, which makes two, and end in the
    // second room.
    run_timeline(8, 600);
    EXPECT_EQ(*timeline_step, 2) << "a jump of the clock takes all steps";
    // A room that does not exist leaves the view where it is.
    cutscene_scenery_move_view_to_room(GuestText("nowhere"));
    EXPECT_EQ(view->parent_link()->frame, second->frame);
    // The view has changed rooms several times by now, yet it returns to where it was before the
    // first change. A move between two rooms of the cutscene must not replace the place to return
    // to.
    cutscene_scenery_return_view();
    EXPECT_EQ(view->parent_link()->frame, home->frame);
}

TEST_F(CutsceneTest, WhatChangesInTheLevelIsTakenBack) {
    // Runs only the opening actions for a cutscene number. No episode is started and no files are
    // needed.
    const auto change = [](s32 cutscene) {
        *current_cutscene = cutscene;
        cutscene_opening_actions_run();
    };
    const Ptr<NamedObject> carrier = make(carrier_name.get()), prop = make(closing_prop_a_name.get());
    const Ptr<SceneFrame> load = make_frame(carrier_load_name.get());
    scene_frame_attach(carrier->frame, load, 0);
    // The prop starts switched off and the load visible, which is the opposite of what cutscene 12
    // makes of them. So both the change and its undoing can be seen.
    named_object_switch_off(prop);
    change(12);
    EXPECT_TRUE(load->is(SceneFrame::hidden));
    EXPECT_TRUE(is_there(prop));
    cutscene_closing_actions_run();
    EXPECT_FALSE(load->is(SceneFrame::hidden));
    EXPECT_FALSE(is_there(prop));

    *cutscene_level = 11;
    // The numbers run from -1 to 44. Opening and closing actions must cope with each of them when
    // their objects cannot be found, and must leave the current number as it was.
    for (s32 cutscene = -1; cutscene < 45; ++cutscene) {  // nothing of what they change is there
        change(cutscene);
        EXPECT_EQ(*current_cutscene, cutscene);
        cutscene_closing_actions_run();
    }
    // The actions of all these numbers together may not leave a trace in the player's counters.
    for (const s32 counter : player_progress->counters) {
        EXPECT_EQ(counter, 0);
    }
}

TEST_F(CutsceneTest, PartsOfSleepingRoomsComeBackAsItLeavesThem) {
    const GuestText room_name("store"), part_name("shutter");
    const Ptr<RoomRecord> room = add_room("store");
    // The part exists only as an instance record of its room, without a frame of its own. Hiding
    // it must therefore set the flag in the record, which is where the test looks.
    room->instances = heap_new<RoomInstance>();
    room->instance_count = 1;
    room->instances->name = part_name;
    const auto is_hidden = [&] { return bool{room->instances->frame_flags & SceneFrame::hidden}; };
    // Hiding comes before showing, so each call has to change the flag and none passes by finding
    // it right already. The loop ends with the part shown, as the next one needs it.
    for (const bool is_shown : {false, true}) {
        cutscene_scenery_show_part(room_name, part_name, is_shown);
        EXPECT_EQ(is_hidden(), !is_shown);
    }
    // The same must work through a search that starts at the root of the level, which has to reach
    // the records of rooms too.
    for (const bool is_shown : {false, true}) {
        cutscene_scenery_show_frame(level_root_frame(), part_name, is_shown);
        EXPECT_EQ(is_hidden(), !is_shown);
    }
    // The part was left shown. A search under the hero's frame that went on into the rooms would
    // hide it here.
    cutscene_scenery_show_frame((*hero_actor)->frame, part_name, false);
    EXPECT_FALSE(is_hidden()) << "only he has no such part";
}

TEST_F(CutsceneTest, NamesOfActorsTakeACommonForm) {
    const auto classify = [](const std::string& name) {
        // Each call gets a buffer of its own, so the function may change its text in place. The
        // result may point into that buffer and is copied into a string before the buffer goes.
        const GuestLocal<char[64]> buffer;
        std::strcpy(*buffer, name.c_str());
        return std::string(cutscene_actor_classify_name(buffer.ptr().as<char>()).get());
    };
    const std::string face = face_word_3.get(), hand = hand_word.get(), kept = kept_part_word.get();
    EXPECT_EQ(classify("a|b|x" + face), face_name.get());
    EXPECT_EQ(classify(face + "|leg"), "leg") << "only the last part counts";
    // Where a part's name holds both words, the hand wins over the face.
    EXPECT_EQ(classify("x" + hand + face), hand_name.get());
    // The kept word wins even over the hand, and then the name comes back unchanged.
    EXPECT_EQ(classify(kept + hand), kept + hand);

    const auto trim = [](const std::string& name) {
        const GuestLocal<char[64]> buffer;
        std::strcpy(*buffer, name.c_str());
        return std::string(cutscene_actor_trim_name(buffer.ptr().as<char>()).get());
    };
    // A tail of four letters with their digits is cut off, while one of three stays. That is how
    // the sequence's "troll_H1S2C3E4" finds the object "troll" in the tests below.
    EXPECT_EQ(trim("troll_H1S2C3E4"), "troll");
    EXPECT_EQ(trim("troll_H1S2C3"), "troll_H1S2C3");
    *current_cutscene = 7;
    // In cutscene 7 a walker takes the first nine characters of the base name and keeps its
    // number, here the 3 after the underscore.
    EXPECT_EQ(trim(first_walker_word.get() + std::string("_3")),
              std::string(walker_base_name.get()).substr(0, 9) + "3");

    const GuestLocal<char[64]> field;
    // The field is the text between the first bar and the second. Without a second bar it is
    // empty, even if text follows the first. The buffer still holds "x" when "a|b" comes, so the
    // function has to write the empty text and not just leave the buffer alone.
    const std::pair<const char*, const char*> lists[] = {
        {"a|bc|d", "bc"}, {"|x|", "x"}, {"a|b", ""}, {"|b", ""}, {"", ""}};
    for (const auto& [list, expected] : lists) {
        cutscene_actor_extract_field(GuestText(list), field.ptr().as<char>());
        EXPECT_STREQ(*field, expected) << list;
    }
}

TEST_F(CutsceneTest, MouthsMoveAsFastOnEveryScreen) {
    value_table_register();
    const auto mouth = make_frame("mouth", sizeof(ModelInstance)).as<ModelInstance>();
    mouth->draw_handler = value_player_create();
    typed_instance_create(mouth->draw_handler, sizeof(FilePlayRecord));
    // The mouth goes into the second place, so the update has to walk the list up to its count and
    // cannot stop at the first entry.
    talking_frames[1] = mouth;
    *talking_frame_count = 2;
    // A minute passes at each rate, which takes 1800 updates at 30 pictures a second and 14400 at
    // 240. The number of moves must stay between 130 and 210 for all of them; a mouth that moved
    // by pictures would move eight times as often at the highest rate.
    for (const int pictures_a_second : {30, 60, 240}) {
        f64 last = 0;
        int moves = 0;
        for (int i = 0; i < 60 * pictures_a_second; ++i) {
            pass_picture(1.0 / pictures_a_second);
            talking_frames_update();
            const f64 position = anim_play_current_get_frame(mouth->draw_handler);
            // The exchange stores the new position and gives back the one before, so a move is
            // counted only for pictures in which the position differs.
            moves += position != std::exchange(last, position);
        }
        EXPECT_NEAR(moves, 170, 40) << pictures_a_second;
    }
}

TEST_F(CutsceneTest, APressSkipsAtEveryFrameRate) {
    constexpr int ticks_in_second = 60, pressed_tick = 7;
    const auto pad = *active_pad = heap_new<InputDevice>();
    // The pad takes its input from a recording of one entry, a word of button bits followed by a
    // float. The test rewrites this entry for every tick instead of making a long recording.
    pad->flags = InputDevice::plays_recording;
    pad->control_count = PadControl::count;
    pad->controls = heap_new<InputControl>(PadControl::count);
    pad->recording = heap_new<u32>(2).as<u8>();
    pad->recording_capacity = 2 * sizeof(u32);
    *confirm_control = *second_confirm_control = PadControl::a;
    *current_cutscene = 1;
    // Only a cutscene that has been seen before can be skipped, so it is marked as seen.
    player_progress->seen_cutscenes[1] = 1;
    for (const int pictures_in_second : {20, 30, 45, 60, 144}) {
        std::vector<f64> skips;
        // Both counters start anew for each rate. The ticks before the seventh have the button up,
        // which also ends the press that the previous rate left held.
        for (int picture = 1, tick = 0; picture <= pictures_in_second; ++picture) {
            const f64 now = static_cast<f64>(picture) / pictures_in_second;
            // Runs the ticks that are due up to this picture. At 20 pictures a second the first
            // picture takes ticks 0 to 3 at once; at 144 the second picture takes none at all. The
            // press must get through in both cases.
            for (; tick <= now * ticks_in_second; ++tick) {
                *frame_clock_seconds = static_cast<f32>(tick) / ticks_in_second;
                // The recording is rewound each time, as it has only the one entry to read.
                pad->recording_offset = 0;
                *pad->recording.as<u32>() = tick < pressed_tick ? 0 : 1u << PadControl::a;
                *(pad->recording + 4).as<f32>() = 1;
                controller_update(pad);
            }
            *frame_clock_seconds = static_cast<f32>(now);
            *effect_frame_time = 1.0f / static_cast<f32>(pictures_in_second);
            // It is asked once for each picture and not for each tick, with the clock set to the
            // time of the picture.
            if (cutscene_episode_skip_requested()) {
                skips.push_back(now * ticks_in_second);
            }
        }
        ASSERT_FALSE(skips.empty()) << pictures_in_second;
        // At 20 pictures a second the pictures fall on ticks 3, 6 and 9. The press of tick 7 is
        // first seen at 9, which is within the limit of 11.
        EXPECT_GE(skips.front(), pressed_tick) << pictures_in_second;
        EXPECT_LE(skips.back(), pressed_tick + 4) << pictures_in_second << ": who holds the button skips one cutscene";
    }
}

TEST_F(CutsceneTest, LampsBurnInTheirCutscenes) {
    for (const char* name : {"lamp2", "lamp3", "lamp4", "lamp5"}) {
        make(name);
    }
    // The first entry of the game's table is overwritten with the one under test, anew for each
    // call.
    const Ptr<CutsceneLightEntry> entry = Ptr<CutsceneLightEntry>{cutscene_lights.address};
    // The list names cutscenes 5 and 6, and 255 ends it. Whether it says where the lamps burn or
    // where they do not depends on the flag 0x10.
    const GuestLocal<std::array<u8, 3>> cutscenes(std::array<u8, 3>{5, 6, 255});
    const GuestText name("lamp");
    const auto lamps = [&](s32 cutscene, u32 flags) {
        constexpr u32 numbered = 0x20, fits_everybody = 0x400, first_2_of_4 = 0x3020000;
        *entry = {name, nullptr, cutscenes.ptr().as<u8>(), nullptr, flags | numbered | fits_everybody | first_2_of_4};
        *current_cutscene = cutscene;
        cutscene_light_table_switch(true);
        std::vector<std::string> lit;
        // The lamps are known by the names of their owners, which are copied out before the table
        // is shut down.
        for (const LightTableEntry& taken : light_table.first(*light_table_count)) {
            lit.emplace_back(taken.owner.as<NamedObject>()->name.get());
        }
        // The lights are given back and the count cleared, so that the next call finds only its
        // own lamps.
        light_table_shutdown();
        *light_table_count = 0;
        return lit;
    };
    using Names = std::vector<std::string>;
    // The numbers begin at 2 and there are four of them, so all of lamp2 to lamp5 burn. With
    // 0x1000 every second one is left, and with 0xF000 just the first and the last.
    EXPECT_EQ(lamps(4, 0x0000), (Names{"lamp2", "lamp3", "lamp4", "lamp5"}));
    EXPECT_EQ(lamps(4, 0x1000), (Names{"lamp2", "lamp4"}));
    EXPECT_EQ(lamps(4, 0xF000), (Names{"lamp2", "lamp5"}));
    EXPECT_EQ(lamps(5, 0x0000), Names{}) << "left out";
    EXPECT_EQ(lamps(4, 0x0010), Names{}) << "not listed";
    // Cutscene 6 is in the list, and with 0x10 the list says where the lamps burn. The choice of
    // first and last still applies.
    EXPECT_EQ(lamps(6, 0xF010), (Names{"lamp2", "lamp5"}));
    EXPECT_EQ(lamps(4, 0x0004), Names{});
}

/// Plays the cutscene of level 37 or one started in play, with all that its files need.
class WholeCutsceneTest : public CutsceneTest {
  protected:
    static constexpr s32 cutscene = 6;
    static constexpr int length = 40;  // frames

    void SetUp() override {
        CutsceneTest::SetUp();
        // Tracks have to be registered before a sequence that names .trk files can be loaded.
        transform_track_register();
        for (const char* name : {"ride", "finale", "parting"}) {
            // The lines try what a sequence may meet: a name whose tail has to be trimmed, a view,
            // an object that does not exist, and a part of the troll whose track has no file.
            // Three frames are staged in the end, as the unknown object is passed over.
            write_sequence(name,
                           "Prop(|troll_H1S2C3E4, walk.trk)\r\nView(eye, fly.trk)\r\nProp(nobody, walk.trk)\r\n"
                           "Prop(|troll|" +
                               std::string(face_word_1.get()) + ", none.trk)\r\n");
        }

        pad = heap_new<InputDevice>();
        // The controls are written directly by run_frame here, without a recording or an update of
        // the pad.
        pad->controls = heap_new<InputControl>(PadControl::count);
        *active_pad = pad;
        *confirm_control = PadControl::a;
    }

    /// The folder of an episode, with two tracks.
    void write_sequence(const std::string& name, const std::string& parts) {
        const std::string place = "cutscenes/" + name + "/";
        std::filesystem::create_directories(folder + "/" + place);
        // The 40 in this text has to agree with the constant length, from which the tracks are
        // made.
        write(place + name + ".seq", "Scene\r\n{\r\nKeys(40)\r\n" + parts + "Keys\r\n{\r\nKey(0, 3, 4)\r\n}\r\n}\r\n");
        write(place + "walk.trk", track_to(100));
        write(place + "fly.trk", track_to(-50));
    }

    /// A way from the origin along x that takes as long as the cutscene.
    static std::string track_to(int end) {
        // There is one key more than there are frames, since both 0 and 40 have one.
        std::string text = "Track\r\n{\r\nKeys(" + std::to_string(length + 1) + ")\r\n";
        for (int key = 0; key <= length; ++key) {
            // Whole numbers are enough here: key 3 of the way to 100 lies at 300 / 40, which gives
            // 7, and key 40 lies exactly at the end.
            const std::string number = std::to_string(key), x = std::to_string(end * key / length);
            text += "Place(" + number + ", 1,0,0,0, 0,1,0,0, 0,0,1,0, " + x + ",0,0,1)\r\nHide(" + number + ", 0)\r\n";
        }
        return text + "}\r\n";
    }

    /// Lets frames pass until the cutscene's files are loaded and it runs.
    void wait_for_start() {
        // Loading goes on beside the game, so frames pass until the phase changes, 5000 at most. A
        // failure here ends only this helper, and the test goes on after it.
        for (int i = 0; i < 5000 && *episode_phase == EpisodePhase::start; ++i) {
            // The count is put back before each frame, so the camera's timer stays at the
            // beginning however long the loading takes.
            played_frames = 0;
            run_frame(false);
            // The comparison serves as the number of milliseconds: 1 while it still loads, and 0
            // once it runs.
            std::this_thread::sleep_for(std::chrono::milliseconds(*episode_phase == EpisodePhase::start));
        }
        ASSERT_EQ(*episode_phase, EpisodePhase::running);
    }

    /// Lets a frame pass as the level does, and presses the button if wanted.
    void run_frame(bool presses) {
        ++frame;
        *frame_clock_seconds += 0.1f;
        *fade_is_drawn = *fade_is_drawn || screen_fade_get_progress() == 0;
        // The press is written anew in every frame, so it lasts for one frame only.
        pad->controls[PadControl::a].press = presses;
        // The camera's timer is set by hand to 30 frames a second, so the speed of the machine
        // does not matter. The 1 that is added makes up for the division: frame 1 is at 33
        // milliseconds, which is 0.99 of a frame, while 34 is 1.02.
        if (const Ptr<EpisodeRecord> episode = *current_episode; episode && episode->camera) {
            title_timer_set(episode->camera->timer, static_cast<u32>(played_frames++ * 1000 / 30 + 1));
        }
        // The level change is tried only when the phase has nothing to do in this frame.
        if (!cutscene_episode_phase_step()) {
            cutscene_change_level_after();
        }
        // The state is read after the phase step, since that step can begin or end the cutscene. A
        // cutscene that begins here gets its first update in the same frame.
        if (*game_state == GameState::cutscene) {
            cutscene_episode_update();
        }
    }

    /// Returns after how many frames it was over.
    int play(int skip_at) {
        frame = played_frames = 0;
        screen_fade_start_to_picture(0);
        // The limit of 200 frames keeps a cutscene that never ends from hanging the test.
        while (frame < 200 && *episode_step_count != 0) {
            // The comparison is made before the frame is counted, so 0 presses in the first frame
            // and -1 never presses.
            run_frame(frame == skip_at);
        }
        return frame;
    }

    Ptr<InputDevice> pad;
    int frame = 0, played_frames = 0;
};

TEST_F(WholeCutsceneTest, CanBeSkippedAtEveryMoment) {
    const Ptr<NamedObject> troll = make("troll");
    scene_frame_attach((*root_object)->frame, troll->frame, 0);
    scene_frame_attach((*root_object)->frame, *view_camera, 0);
    scene_frame_attach(troll->frame, make_frame(face_name.get()), 0);
    Mat4 place = identity;
    // The troll gets a place of his own that the track does not pass through in all axes, so the
    // test can tell that he is put back when the cutscene is over.
    place.translation() = {7, 8, 9};
    scene_frame_place(troll->frame, place);
    u8& seen = player_progress->seen_cutscenes[cutscene];

    u32 blocks = 0;
    // The round with -1 must come first. It plays to the end and so marks the cutscene as seen,
    // which lets the presses of the later rounds skip it.
    for (int skip_at = -1; skip_at < length; ++skip_at) {
        *game_state = GameState::playing;
        // The name is in capitals here and small elsewhere, and both find the same cutscene.
        cutscene_select_by_name(GuestText("RIDE"));
        ASSERT_EQ(*current_cutscene, cutscene);
        cutscene_episode_start(GuestText("ride"), empty_text);
        EXPECT_EQ(*game_state, GameState::cutscene);
        wait_for_start();
        EXPECT_TRUE(*cutscene_is_running);
        ASSERT_EQ(staged_frames(**current_episode).size(), 3u) << "a prop, a part of it and the view";
        // Frames are invalidated before a world matrix is read, so that it is worked out for this
        // moment and not taken from an earlier one.
        scene_frame_invalidate_hooked();
        EXPECT_EQ(scene_frame_world(troll->frame).translation().x, 0) << "the sequence moves him from here";
        run_frame(false);
        scene_frame_invalidate_hooked();
        // The troll goes to 100 in forty frames and is at 7.5 after three of them; the view goes
        // to -50 and is at -3.75. The tolerance of 1 leaves room for less than a frame.
        EXPECT_NEAR(scene_frame_world(troll->frame).translation().x, 7.5f, 1) << "three of forty frames later";
        EXPECT_NEAR(scene_frame_world(*view_camera).translation().x, -3.75f, 1);

        const int frames = play(skip_at);
        if (skip_at < 0) {
            EXPECT_NEAR(frames, length, 3);
            EXPECT_EQ(seen, 1);
        } else {
            // A press may take up to seven frames to end the cutscene, but never longer than its
            // own end. A press at 0 allows 7 frames, and one at 38 allows 43, not 45.
            EXPECT_LE(frames, std::min(skip_at + 7, length + 3)) << skip_at;
        }
        EXPECT_EQ(*game_state, GameState::playing);
        EXPECT_FALSE(*cutscene_is_running);
        EXPECT_EQ(scene_frame_world(troll->frame).translation().x, 7);
        EXPECT_FALSE(*camera_sequence_section);
        // The first round only gives the number to compare with, since it may allocate what stays
        // for good. After that each round must leave exactly as many blocks as the one before.
        if (blocks) {
            EXPECT_EQ(heap()->block_count, blocks);
        }
        blocks = heap()->block_count;
    }

    seen = 0;
    cutscene_episode_start(GuestText("ride"), empty_text);
    EXPECT_GT(play(3), length - 3) << "nobody skips what he has not seen";
    cutscene_episode_end();
    EXPECT_EQ(*episode_phase, EpisodePhase::start) << "the end of the level comes when nothing plays";
}

TEST_F(WholeCutsceneTest, TheViewReturnsToTheHero) {
    const Ptr<RoomRecord> stage = add_room("stage"), home = add_room("home"), elsewhere = add_room("elsewhere");
    // The hero's room is marked as ready before the cutscene starts, since the view is to return
    // there.
    home->is_ready = true;
    scene_frame_attach(home->frame, (*hero_actor)->frame, SceneLink::is_visitor);
    // The view starts away from both the stage and the hero. At the end it must be with the hero,
    // and not back where it started.
    scene_frame_attach(elsewhere->frame, *view_camera, SceneLink::is_visitor);
    cutscene_select_by_name(GuestText("ride"));
    cutscene_episode_start(GuestText("ride"), GuestText("stage"));
    EXPECT_EQ((*view_camera)->parent_link()->frame, stage->frame);
    cutscene_episode_start(GuestText("ride"), GuestText("stage"));  // a script that asks for it twice
    wait_for_start();
    play(-1);
    EXPECT_EQ((*view_camera)->parent_link()->frame, home->frame);
    EXPECT_EQ(*game_state, GameState::playing);
}

TEST_F(WholeCutsceneTest, WhoLeavesTheLevelLeavesItsCutscene) {
    const auto leave_level = [] {
        level_change_request(Level::night_5);
        // The change is put off until the picture is ready for it, so each turn moves the clock on
        // and draws the fade.
        while (!level_change_apply()) {
            *frame_clock_seconds += 0.1f;
            screen_fade_draw();
        }
        EXPECT_EQ(*game_state, GameState::level_change);
        EXPECT_FALSE(*cutscene_is_running) << "the next level has cutscenes of its own";
        EXPECT_EQ(*episode_step_count, 0);
        *current_level = *requested_level;
    };
    *current_level = *requested_level = Level::day_1;
    // The second round shows that a cutscene broken off in this way does not keep the next one
    // from starting.
    for (int i = 0; i < 2; ++i) {
        *game_state = GameState::playing;
        cutscene_select_by_name(GuestText("ride"));
        cutscene_episode_start(GuestText("ride"), empty_text);
        wait_for_start();
        leave_level();
        *current_level = *requested_level = Level::day_1;
    }

    // The ending has several episodes, which are all loaded at its begin.
    const Ptr<Ptr<char>> names{chained_cutscene_names.address};
    // Two cutscenes are chained, and the empty name ends the list.
    names[0] = cutscene_names[6], names[1] = cutscene_names[18], names[2] = empty_text;
    *current_level = *requested_level = Level{31 + 40};
    *cutscene_level = 40;
    *game_state = GameState::playing;
    // One frame is enough to load the whole chain. More than one step waits after it, so the level
    // is left while the second episode has not played yet.
    run_frame(false);
    ASSERT_GT(*episode_step_count, 1);
    leave_level();
    // The second episode was loaded but never shown, and its camera must be gone as well.
    EXPECT_FALSE(cutscene_episodes[1].camera);
    EXPECT_FALSE(*camera_sequence_section);
}

TEST_F(WholeCutsceneTest, ActorsMoveByTheirBonesAndFaces) {
    value_table_register();
    const Ptr<NamedObject> singer = make("singer");
    scene_frame_attach((*root_object)->frame, singer->frame, 0);
    const Ptr<ModelInstance> mouth = model_instance_create(Ptr<char>{0x2087E4}, empty_text, ModelLoading::none);
    scene_frame_attach(singer->frame, mouth, 0);
    // The skeleton has a single bone at the origin, so any displacement comes from the animation.
    write_skeleton("data/singer.skl", {{"hip", "", identity}});
    singer->models.pose = pose_object_create(GuestText("data/singer.skl"), ModelLoading::now);

    // This replaces the sequence from SetUp. The actor is moved by a bone animation and the face
    // by a table of values.
    write_sequence("ride", "Actor(singer, sing.anm)\r\nFace(|singer|lip, words.val)\r\n");
    Mat4 aside = identity;
    aside.translation().x = 9;
    // Both places in the animation are the same, so the hip is at 9 whatever moment is looked at.
    write_animation("cutscenes/ride/sing.anm", {{aside, aside}});
    write("cutscenes/ride/words.val", "Table\r\n{\r\nValues(1)\r\nRows(1)\r\nRow(7)\r\n}");
    cutscene_select_by_name(GuestText("ride"));
    cutscene_episode_start(GuestText("ride"), empty_text);
    wait_for_start();

    Mat4 hip;
    pose_object_get_node_matrix(singer->models.pose, 0, hip);
    EXPECT_NEAR(hip.translation().x, 9, 0.01f);
    // The player of the values writes into the weights that the work record points to. With one
    // row in the table, the result is 7 at any time.
    const GuestLocal<PoseWorkRecord> work;
    const GuestLocal<f32> weight;
    work->morph_weights = weight;
    ASSERT_TRUE(mouth->morph_weights);
    EXPECT_TRUE(value_player_update(mouth->morph_weights, work, nullptr));
    EXPECT_EQ(*weight, 7);

    EXPECT_NEAR(play(-1), length, 3);
    // When the cutscene is over, the model has lost its player of values and the hip is back at
    // the origin of the skeleton.
    EXPECT_FALSE(mouth->morph_weights);
    pose_object_get_node_matrix(singer->models.pose, 0, hip);
    EXPECT_EQ(hip.translation().x, 0);
}

TEST_F(WholeCutsceneTest, ACutsceneLevelLeadsToTheNext) {
    std::string sound;  // the first one that a cutscene asks for
    stand_in(cutscene_stream_open, [&] {
        // Only the first name is kept until the test empties the string, as later requests find it
        // filled.
        sound = sound.empty() ? cutscene_episodes[0].name + std::string("/") + cutscene_file_name.get() : sound;
    });
    // Sets up a level that is itself a cutscene, 31 above its number, so 6 is level 37. Nothing
    // selects or starts an episode here: the phase step in this one frame has to do it all,
    // loading included.
    const auto begin = [&](s32 number) {
        *current_level = *requested_level = Level{31 + number};
        *cutscene_level = number;
        *game_state = GameState::playing;
        run_frame(false);
    };
    begin(cutscene);
    EXPECT_EQ(*episode_phase, EpisodePhase::running);
    EXPECT_EQ(*current_cutscene, cutscene);
    EXPECT_EQ(std::exchange(sound, ""), "RIDE/ride");
    play(-1);
    // Puts the phase back to its start, without which the next begin would find the old cutscene
    // over.
    cutscene_episode_end();

    const std::pair<s32, Level> next_levels[] = {{6, Level::frontend}, {18, Level::night_2}, {36, Level::day_6}};
    for (const auto& [number, next_level] : next_levels) {
        SCOPED_TRACE(number);
        *pending_level = {};
        begin(number);
        EXPECT_NEAR(play(-1), length, 3);
        EXPECT_EQ(*episode_phase, EpisodePhase::over);
        // The next level is asked for in the frame after the end, and not while the cutscene still
        // plays.
        run_frame(false);
        EXPECT_EQ(*pending_level, next_level);
        EXPECT_EQ(*game_state, GameState::level_change);
        *pending_level = {};
        // The request was cleared by hand. A further frame after the end must not make it again.
        run_frame(false);
        EXPECT_EQ(*pending_level, Level{}) << "once";
        cutscene_episode_end();
    }

    begin(cutscene);
    play(-1);
    // By itself cutscene 6 leads to the frontend. A request that is there already must not be
    // replaced by it.
    level_change_request(Level::night_5);  // by a script that waits for the end
    run_frame(false);
    EXPECT_EQ(*pending_level, Level::night_5);
    cutscene_episode_end();

    begin(cutscene);
    *requested_level = Level::day_1;
    // The cutscene is still running here and another level has already been requested. The phase
    // must go back to its start all the same.
    cutscene_episode_end();
    EXPECT_EQ(*episode_phase, EpisodePhase::start) << "the next level can begin its own cutscene";
}

}  // namespace
