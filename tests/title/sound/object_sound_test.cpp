// Sounds that a level attaches to its objects: which file is heard, when, and from where.
#include "title/sound/object_sound.h"

#include "support/title_sound_test.h"
#include "title/effects/effect_list.h"
#include "title/files/file_path.h"
#include "title/files/resource_cache.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/random_numbers.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/footsteps.h"
#include "title/system/current_play.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"
#include "title/text/game_text.h"

using namespace title;

namespace {

// Builds one object whose type asks for a file pattern with two variants, a low and a high tone,
// and listens to the mixed output while the object, its room, the camera and the game state
// change. SetUp makes the scene in order: emitters, camera, a frame, the room around that frame,
// and then the type with its properties. A sound is created from the object, attached or
// activated, updated once a frame and destroyed. Footsteps are checked here as well, with surfaces
// and voices of their own.
class ObjectSoundTest : public TitleSoundTest {
  protected:
    void SetUp() override {
        TitleSoundTest::SetUp();
        std::filesystem::create_directories(folder + "/sounds");
        write("sounds/bird_01.wav", make_tone(low));
        write("sounds/bird_02.wav", make_tone(high));
        // Variants are picked at random, so tests that do not care which one plays add up the
        // loudness of both tones.
        random_seed();
        start_sound_emitters();
        *object_heap = heap();
        *effect_sounds = sound_group_create();
        *game_state = GameState::playing;
        *effect_frame_time = 1 / 60.0f;
        *view_camera = create_frame("camera").as<CameraNode>();
        tree = create_frame("tree");
        room = room_create(tree);
        source = heap_new<NamedObject>();
        source->attach_frame = tree;
        source->definition = heap_new<ObjectTypeDef>();
        source->definition->properties = heap_new<TypeProperty>(8);
        // The order of these calls fixes the places in the array: the variant count is at 3 and
        // the file pattern at 4, where OddDefinitionsDoNoHarm changes them.
        add_property(volume_property) = 1;
        add_property(minimum_distance_property) = 1;
        add_property(maximum_distance_property) = 11;
        add_property(variant_count_property) = 2;
        // The value of a property is 32 bits that hold either a number or an address, so the text
        // is stored through the same reference under another type.
        reinterpret_cast<Ptr<char>&>(add_property(sound_file_property)) = keep("bird_%02d.wav");
    }

    static Ptr<SceneFrame> create_frame(const char* name) {
        // Each frame gets the size of a camera, since the one named "camera" is used as a
        // CameraNode.
        return scene_frame_create(GuestText(name), *plain_node_type, sizeof(CameraNode));
    }

    static Ptr<char> keep(std::string_view text) {
        // The extra byte is for the ending zero, which string_view::copy does not write.
        const Ptr<char> copy = heap_new<char>(static_cast<u32>(text.size() + 1));
        text.copy(copy.get(), text.size());
        return copy;
    }

    /// The value of a new property that all objects of the type share.
    f32& add_property(Ptr<char> name) {
        // Appends at the current count, so a type can have no more than the 8 properties allocated
        // in SetUp.
        TypeProperty& property = source->definition->properties[source->definition->property_count++];
        property.name = name;
        return reinterpret_cast<f32&>(property.value);
    }

    // Updates first, so that a change of place, pause or fade made just before is part of what is
    // heard.
    static f64 hear_frame(f64 hertz) {
        object_sound_update_all();
        return hear(hertz);
    }

    Ptr<SceneFrame> tree;
    Ptr<RoomRecord> room;
    Ptr<NamedObject> source;
};

TEST_F(ObjectSoundTest, PlaysItsVariantsWhereTheObjectIs) {
    const auto bird = object_sound_create(source, false);
    // A distance of 1 is the minimum distance of the type, so the sound is at its loudest.
    scene_frame_move(tree, {0, 0, 1});
    bool was_low = false, was_high = false;
    // Attaching again picks a variant anew. The loop ends once both have been heard, and 50 tries
    // leave ample room for chance.
    for (int i = 0; i < 50 && !(was_low && was_high); ++i) {
        object_sound_attach_continuous(bird);
        was_low |= hear_frame(low) > audible;
        was_high |= hear_frame(high) > audible;
    }
    EXPECT_TRUE(was_low && was_high);
    EXPECT_TRUE(object_sound_is_playing(bird));
    const f64 near = hear_frame(low) + hear_frame(high);
    scene_frame_move(tree, {0, 0, 10});
    // One frame goes by unmeasured, so that the sound from the old place is not part of the
    // comparison.
    hear_frame(low);
    EXPECT_LT(hear_frame(low) + hear_frame(high), near / 2);
    scene_frame_move(tree, {0, 0, 1});
    hear_frame(low);

    object_sound_pause(bird, true);
    EXPECT_FALSE(object_sound_is_playing(bird));
    EXPECT_LT(hear_frame(low) + hear_frame(high), silent);
    object_sound_pause(bird, false);
    EXPECT_GT(hear_frame(low) + hear_frame(high), audible);
    const auto file = bird->variants[0];
    EXPECT_GE(file->reference_count, 1);
    object_sound_destroy(bird);
    // Destroying a sound that still plays has to take it off the list of playing ones, which later
    // updates walk through.
    EXPECT_FALSE(playing_object_sounds->first);
    EXPECT_LT(hear(low) + hear(high), silent);
}

TEST_F(ObjectSoundTest, FadesWithTheRoomOfTheCamera) {
    const auto hall = heap_new<RoomRecord>(), cellar = heap_new<RoomRecord>();
    // A room lists itself at 0. The room of the object is 1 away from the hall and 2 from the
    // cellar; the sound carries over the first distance but not over the second.
    hall->neighbour_count = cellar->neighbour_count = 2;
    hall->neighbours[0] = {hall, 0};
    hall->neighbours[1] = {room, 1};
    cellar->neighbours[0] = {cellar, 0};
    cellar->neighbours[1] = {room, 2};
    const auto bird = object_sound_create(source, false);
    *game_state = GameState::loading;
    object_sound_attach_continuous(bird);
    EXPECT_LT(hear(low) + hear(high), silent) << "it fades in from its begin on";
    *game_state = GameState::playing;
    object_sound_attach_continuous(bird);
    *camera_room = cellar;
    // At 60 frames a second a whole fade takes 100 frames, so 101 are enough to reach exactly 0.
    for (int i = 0; i < 101; ++i) {
        object_sound_update_all();
    }
    EXPECT_EQ(bird->fade, 0);
    EXPECT_LT(hear_frame(low) + hear_frame(high), silent);
    *camera_room = hall;
    *effect_frame_time = 1 / 240.0f;
    // A frame is now a quarter as long, so 200 of them equal 50 of the former ones and bring the
    // fade to 0.5. A whole fade takes 400; the next 204 pass that, and the value has to stop at 1.
    for (int i = 0; i < 200; ++i) {
        object_sound_update_all();
    }
    EXPECT_NEAR(bird->fade, 0.5, 1e-3) << "as fast at any frame rate";
    for (int i = 0; i < 204; ++i) {
        object_sound_update_all();
    }
    EXPECT_EQ(bird->fade, 1);
    EXPECT_GT(hear_frame(low) + hear_frame(high), audible);
}

TEST_F(ObjectSoundTest, WaitsForItsFilesWhenItsRoomIsSwitchedOn) {
    // Created with true, the sound keeps its files unloaded until it is activated.
    const auto bird = object_sound_create(source, true);
    object_sound_attach_continuous(bird);  // still without an emitter
    EXPECT_EQ(bird->variants[0]->state, ResourceRecord::unloaded);
    // The second round shows that files unloaded by a deactivation can be loaded again.
    for (int i = 0; i < 2; ++i) {
        object_sound_activate(bird);
        // No update runs in this loop, so the files have to finish loading without the help of
        // frames.
        for (int tries = 0; tries < 5000 && object_sound_is_loading(bird); ++tries) {
            usleep(100);  // a script may wait for it, too
        }
        // Being on the list of sounds is not enough: the fade has to reach 1 before the loudness
        // can be judged.
        for (int tries = 0; tries < 5000 && !(object_sound_is_playing(bird) && bird->fade == 1); ++tries) {
            usleep(100);
            object_sound_update_all();
        }
        EXPECT_GT(hear_frame(low) + hear_frame(high), audible);
        object_sound_deactivate(bird);
        EXPECT_LT(hear_frame(low) + hear_frame(high), silent);
        EXPECT_EQ(bird->variants[0]->state, ResourceRecord::unloaded);
    }
    object_sound_activate(bird);
    const auto expect_sound = [&](bool is_expected, const char* reason) {
        // A sound that should come gets up to 5000 tries. Silence can't be waited for, so 100
        // updates without a sound count as proof.
        for (int tries = 0; tries < (is_expected ? 5000 : 100) && !object_sound_is_playing(bird); ++tries) {
            usleep(100);
            object_sound_update_all();
        }
        EXPECT_EQ(object_sound_is_playing(bird), is_expected) << reason;
    };
    // The flags and the game state are tried one after another on the same activated sound, so at
    // the end it must start without being activated again.
    bird->flags = NamedObject::switched_off;
    expect_sound(false, "it is off");
    bird->flags = NamedObject::owner_is_off;
    expect_sound(false, "who has it is off");
    bird->flags = {};
    *game_state = GameState::paused;
    expect_sound(false, "the game is paused");
    *game_state = GameState::playing;
    expect_sound(true, "nothing keeps it silent");
    object_sound_destroy(bird);
}

TEST_F(ObjectSoundTest, OddDefinitionsDoNoHarm) {
    TypeProperty* const properties = source->definition->properties.get();
    f32& count = reinterpret_cast<f32&>(properties[3].value);
    auto& format = reinterpret_cast<Ptr<char>&>(properties[4].value);
    // The count is limited to 0 through 8, so -1 gives no variants and 1000 gives 8.
    for (const f32 number : {0.0f, -1.0f, 1000.0f}) {
        // Passed to printf as they stand, some of these patterns would read or write through
        // arguments that are not there, and one asks for an enormous width.
        for (const char* text : {"bird_%d.wav", "%s%n%s.wav", "%", "%9999999999d.wav", ""}) {
            // Both values are changed before the sound is created, because creation reads them
            // from the type.
            count = number;
            format = keep(text);
            const auto bird = object_sound_create(source, false);
            EXPECT_EQ(bird->variant_count, std::clamp(number, 0.0f, 8.0f));
            object_sound_attach_continuous(bird);
            object_sound_update_all();
            object_sound_destroy(bird);
        }
    }
}

TEST_F(ObjectSoundTest, SpeechLiesInAFolderOfItsLanguage) {
    const auto folder_of = [](const char* name) {
        // Selecting the folder sets the prefix for files that are opened next, which is read back
        // here as text.
        object_sound_select_folder(GuestText(name));
        const GuestLocal<char[128]> prefix;
        file_path_get_prefix(prefix.ptr().as<char>(), sizeof(*prefix));
        return std::string(*prefix);
    };
    const FileFolder before(empty_text);
    EXPECT_EQ(folder_of("bird_%d.wav"), "sounds\\");
    game_text_set_language(0);
    // A name that begins with "talk", in capitals or not, is speech and goes to the folder of the
    // language set just before; other names stay in the common folder.
    EXPECT_EQ(folder_of("Talk_%d.wav"), "engeng\\");
    game_text_set_language(16);
    EXPECT_EQ(folder_of("talk_%d.wav"), "finfin\\");
}

TEST_F(ObjectSoundTest, StepsSoundLikeTheGround) {
    write("sounds/stone 1.wav", make_tone(low, rate));
    write("sounds/stone 2.wav", make_tone(high, rate));
    // Number 3 is left out on purpose: loading counts up from 1 and stops at the first missing
    // file, so this one stays unused.
    write("sounds/stone 4.wav", make_tone(highest, rate));
    constexpr u32 stone = 3;
    // The table of surface names is written through its address, and before loading, which builds
    // the file names from it.
    Ptr<Ptr<char>>{step_surface_names.address}[stone] = keep("stone");
    footstep_load_sounds();
    EXPECT_EQ(footstep_surfaces[stone].variant_count, 2u) << "up to the first gap";

    const auto walker = heap_new<NamedObject>();
    walker->frame = tree;
    *current_room = room;
    footstep_play(walker);
    EXPECT_FALSE(footstep_voices[1]) << "in the air";
    *ground_surface = stone;
    for (int i = 0; i < 12; ++i) {
        // With two variants, 1 - before is the other one: 0 gives 1 and 1 gives 0, so no step
        // repeats the last.
        const u32 before = *last_footstep_variant;
        footstep_play(walker);
        EXPECT_EQ(*last_footstep_variant, 1 - before);
    }
    EXPECT_GT(hear(low), audible);
    EXPECT_GT(hear(high), audible);
    // A voice that still sounds must survive this call. After listening for the length of the
    // tone, the same call lets it go.
    footstep_release_finished();
    EXPECT_TRUE(footstep_voices[0]);
    listen(rate);
    EXPECT_LT(hear(low), silent);
    footstep_release_finished();
    EXPECT_FALSE(footstep_voices[0]);

    // The address is kept because the surface may lose it on release. With no voice left to use
    // the file, the count is 0 and its memory can be given back.
    const Ptr<ResourceRecord> file = footstep_surfaces[stone].sounds[0];
    EXPECT_EQ(file->fetch_count, 0);
    footstep_release_sounds();
    EXPECT_FALSE(heap_is_block(file));
}

}  // namespace
