// What a level releases while it goes on, in the sample's harbour. Who still names some of it is a holder that nobody
// knows yet: write its address with `held`, or give its file a Holder.
#include "title/system/released.h"
#include "title/system/current_play.h"

#include <atomic>
#include <filesystem>
#include <fstream>
#include <regex>
#include <set>
#include <thread>

#include "hle/system_calls.h"
#include "kernel/volumes.h"
#include "support/drawing_test.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/glance_table.h"
#include "title/camera/camera_bounds.h"
#include "title/camera/camera_goals.h"
#include "title/camera/shot_camera.h"
#include "title/effects/screen/distorted_parts.h"
#include "title/game/game_main.h"
#include "title/hero/controller.h"
#include "title/hero/touching/grip_push.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/object_type_file.h"
#include "title/levels/level_content.h"
#include "title/levels/level_state.h"
#include "title/lights/scene_lights.h"
#include "title/objects/billboards.h"
#include "title/objects/level_box_list.h"
#include "title/objects/movers/object_motion.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_trees.h"
#include "title/objects/named_objects.h"
#include "title/objects/room_visits.h"
#include "title/objects/timed_object_list.h"
#include "title/rooms/entity_volumes.h"
#include "title/rooms/level_slots.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/commands/script_level_flow.h"
#include "title/system/free_blocks.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"
#include "title/system/title_lock.h"
#include "title/system/title_thread.h"
#include "title/system/title_timer.h"

using namespace title;

namespace {

// Runs the whole title on a copy of the sample's files and checks that nothing still points to
// what was released. One test loads a small second level into the harbour, lets many parts of the
// game point to its objects, unloads it and searches memory for words that lead into free blocks.
// Another releases a single object and a bare frame and checks known holders one by one. A level
// is entered first, then played by ticks or frames, and left before TearDown ends the title.
class ReleasedTest : public TitleTest {
  protected:
    void SetUp() override {
        TitleTest::SetUp();
        // A copy of its own, because a test adds a level file to it, and TearDown deletes the
        // whole folder.
        std::filesystem::copy(std::filesystem::path(SAMPLE_TITLE).parent_path(), folder,
                              std::filesystem::copy_options::recursive);
        // Folders and renderer have to be in place before the title is set up, which happens with
        // them from the start.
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

        // A pad that plays what is recorded: nothing. Without one, a level pauses.
        const Ptr<InputDevice> pad = pad_controllers[0] = heap_new<InputDevice>();
        pad->flags = InputDevice::is_connected | InputDevice::plays_recording;
        pad->control_count = PadControl::count;
        pad->controls = heap_new<InputControl>(PadControl::count);
        // One entry: four bytes of held controls, left as they are, and the float that pass_tick
        // writes behind them.
        pad->recording_capacity = 8;
        pad->recording = heap_new<u8>(pad->recording_capacity);
        *active_port = 0;
    }
    // Drawing ends before the title does, and the folder goes only when the title can no longer
    // have files open in it.
    void TearDown() override {
        end_drawing();
        EXPECT_TRUE(end_title());
        std::filesystem::remove_all(folder);
        TitleTest::TearDown();
    }

    static void enter_harbour() {
        *current_level = Level::day_1;
        level_state_enter(GuestText("harbour.lev"), empty_text);
        play();
    }
    static void play() {
        for (int i = 0; i < 40; ++i) {
            pass_tick();
        }
    }

    static void pass_tick() {
        const Ptr<InputDevice> pad = pad_controllers[0];
        pad->recording_offset = 0;
        *(pad->recording + 4).as<f32>() = 1;
        // Just past the start of the next tick. The added 1 makes up for a division that rounds
        // down, so that the frame has a tick to run.
        title_timer_set(*title_clock, *tick_count * *stopwatch_rate / *ticks_per_second + 1);
        level_state_frame();
    }

    /// Where words lead into free memory: in the title's own data, and in the records of the heap.
    static std::set<u32> words_to_free_memory() {
        // The title's data is searched in two parts, leaving out the 248 bytes between
        // random_begin and random_end. Numbers in there could look like addresses.
        constexpr u32 data_begin = 0x31C000, random_begin = 0x359FE8, random_end = 0x35A0E0, data_end = 0x376000;
        constexpr u32 largest_record = 24 << 10;  // others are pictures and sounds
        const TitleHeap& heap = **default_heap;
        constexpr Ptr<Ptr<TitleLock>> heap_lock{0x36D87C};
        const TitleLockScope guard(*heap_lock);  // files are still being loaded
        std::set<u32> places;
        const auto look = [&](u32 begin, u32 end) {
            // The whole word has to lie before the end, so a rest of fewer than four bytes is not
            // read.
            for (u32 place = begin; place + 4 <= end; place += 4) {
                // Unsigned on purpose: an address below the arena wraps round to a huge offset and
                // fails the test against the heap's size, so one comparison covers both ends.
                const u32 offset = *Ptr<u32>{place} - heap.arena.address;
                const bool is_number = offset % 4;  // such as a speed that fades out
                const Ptr<HeapBlockDesc> free =
                    offset < heap.size && !is_number ? FreeBlocks::of(*default_heap).at_or_before(offset) : nullptr;
                // The block found starts at or before the offset but may also end before it, hence
                // the second half. With a free block at 0x100 of size 0x40, 0x104 to 0x13C count.
                // 0x100 itself does not: contents begin four bytes into a block, so nobody's
                // pointer to a record leads there.
                if (free && offset > free->offset && offset - free->offset < free->size) {
                    places.insert(place);
                }
            }
        };
        look(data_begin, random_begin);
        look(random_end, data_end);
        for (Ptr<HeapBlockDesc> block = heap.used.first; block; block = block->next) {
            // Skips the four bytes at the start of a block, which are not part of the record.
            const u32 begin = heap.arena.address + block->offset + 4;
            if (block->size <= largest_record && begin != draw_records->address) {  // these are new in each picture
                // The slack at the end is left out: it belongs to the block but not to the record,
                // so what stands there is nobody's pointer.
                look(begin, begin + block->size - block->slack);
            }
        }
        return places;
    }

    // The process number keeps test programs that run at the same time out of each other's
    // folders.
    const std::string folder = testing::TempDir() + "released-" + std::to_string(getpid());
};

// A level as small as it can be while still offering something to each kind of holder: a path, a
// volume and three objects. The numbers in brackets after values, paths, points, count and objects
// match the entries that follow, and have to be changed with them.
constexpr const char* attic = R"(thing
{
values(3)
property(class, own, number, 1)
property(shown, own, number, 1)
property(freeze, own, number, 0)
paths(1)
path
{
pathname(round)
points(2)
point(0, 0, 0)
point(100, 0, 0)
}
count(1)
shape
{
shapename(corner)
type(3)
at(0, 0, 0)
size(100, 100, 100)
rotation(0, 0, 0)
}
objects(3)
object
{
childname(box)
childfile(lantern)
hangson(quay)
values(1)
property(place, 0, 0, 0)
}
object
{
childname(way back)
childfile(marker)
hangson(quay)
values(1)
property(class, 42)
}
object
{
childname(drip)
childfile(sound)
hangson(quay)
}
})";

TEST_F(ReleasedTest, NobodyNamesASubLevelThatHasGone) {
    std::filesystem::create_directory(folder + "/types");
    // The level is written with carriage returns before its line feeds. The stream is a temporary,
    // so the file is closed and complete at the end of this statement.
    std::ofstream(folder + "/types/attic.lev") << std::regex_replace(attic, std::regex("\n"), "\r\n");
    enter_harbour();
    const GuestText name("attic");
    constexpr Ptr<u32> thread_count{0x35ABC0};
    const u32 count = std::exchange(*thread_count, 20);  // none is left that could draw the loading icon
    level_content_load(name, GuestText("attic.lev"));
    *thread_count = count;
    EXPECT_EQ(*game_state, GameState::playing);
    // The harbour has one slot and the attic the other. Unloading must take away just the second.
    ASSERT_EQ(*level_slot_count, 2u);
    const Ptr<NamedObject> root = named_object_find(name), box = named_object_find(GuestText("attic.box"));
    // The guard belongs to the harbour and outlives the attic, so whatever he points to there has
    // to be cleared in his records.
    const Ptr<ActorRecord> guard = named_object_find(GuestText("guard")).as<ActorRecord>();
    const Ptr<TypePath> round = named_object_find_path(root, GuestText("round"));
    const Ptr<VolumeDef> corner = named_object_find_volume(root, GuestText("corner"));
    // Everything below reads through these, so there is no point in going on without one of them.
    ASSERT_TRUE(box && round && corner && guard);

    // What scripts and the game let name them
    billboard_add(box);
    camera_bounds_start(corner, 0, 100);
    distorted_part_add(box, GuestText("part"));
    entity_volume_create(corner, *current_room);
    glance_table_set_target(guard, box, -1);
    level_box_list_add(corner);
    object_motion_bind((*current_room)->instances, box);
    object_motion_set_move(nullptr, box->frame, {0, 100, 0}, 1);
    object_visit_room(box, (*current_room)->frame->name);
    shot_camera_queue_shot(round, root, box, 5, 0);
    timed_object_add_motion(box);
    *camera_goal_object = *light_spell_holder = *focus_object = box;
    // Some holders have no call that sets them here, so the pointer is written into the record
    // directly.
    guard->controller.as<ActionRecord>()->path = Ptr<CurvePath>::of(round->path);
    (*hero_actor)->message.source = box.as<ActorRecord>();
    // Lets the holders work with what they were given, and perhaps pass it on, before it goes.
    play();
    // Places that lead into free memory while the attic is still there. They are not the
    // unloading's doing and are excused below.
    const auto by_chance = words_to_free_memory();  // sounds that play bring new ones all the time
    *game_state = GameState::level_change;          // by another script
    // The way a script would do it. The level change that another script has asked for must
    // survive, which the next line checks before it sets the state back to playing.
    ASSERT_TRUE(script_level_content_unload(name));
    EXPECT_EQ(std::exchange(*game_state, GameState::playing), GameState::level_change);
    // Searched right after the unloading, with no tick between, since a frame might overwrite a
    // stale pointer or take the memory again and so hide it.
    for (const u32 place : words_to_free_memory()) {
        if (!by_chance.contains(place)) {
            // Goes on after a find, so that one run lists all the places together with the
            // addresses they hold.
            ADD_FAILURE() << std::hex << "0x" << place << " names 0x" << *Ptr<u32>{place};
        }
    }
    // Nor does anybody read through null what he could name before.
    const std::span null_page(guest::host(0), guest::page_size);
    // Zeros at address 0 would let a read through null pass unnoticed. Now it gives 0x7F7F7F7F,
    // which is a wild address or, as a float, about 3.4e38.
    std::ranges::fill(null_page, u8{0x7F});
    play();
    // Cleared again before the level is left, so that leaving it and the tests after this one find
    // the page as usual.
    std::ranges::fill(null_page, u8{0});
    level_state_exit();
}

TEST_F(ReleasedTest, WhatWasReleasedIsForgotten) {
    *current_level = Level::day_1;
    level_state_enter(GuestText("harbour.lev"), empty_text);
    level_state_frame();
    const Ptr<ActorRecord> hero = *hero_actor;
    const Ptr<NamedObject> lantern = named_object_find(GuestText("lantern"));
    ASSERT_TRUE(hero && lantern);
    *focus_object = lantern;
    hero->message.source = lantern.as<ActorRecord>();
    // The scratch space is part of the controller's record and is read here as the state of one
    // move, so a pointer in it is easy to miss.
    hero->controller.as<HeroController>()->scratch<GripMoveState>().object = lantern;
    (*current_room)->respawn_point = lantern;
    named_object_release(lantern);
    EXPECT_FALSE(*focus_object) << "a global";
    EXPECT_FALSE(hero->message.source) << "an object";
    EXPECT_FALSE(hero->controller.as<HeroController>()->scratch<GripMoveState>().object) << "an actor's own record";
    EXPECT_FALSE((*current_room)->respawn_point) << "a room";
    // The hero held the lantern in several places but was not released, so he must stay.
    // Forgetting may reach the pointers, not their owners.
    EXPECT_EQ(*hero_actor, hero);

    // A frame without an object around it goes through scene_frame_destroy instead of
    // named_object_release, and that way has to clear its holders too.
    const Ptr<SceneFrame> frame = scene_frame_create(GuestText("frame"), 0, sizeof(SceneFrame));
    *hero_support = frame;
    scene_frame_destroy(frame);
    EXPECT_FALSE(*hero_support) << "a frame alone";
    // With the pointers now null, the level has to run on without what they named.
    for (int i = 0; i < 20; ++i) {
        level_state_frame();
    }
    level_state_exit();
}

// Set by the test and read by the other thread, hence atomic. The address taken needs no such
// care, as it is read after the thread has ended.
std::atomic<bool> memory_is_free;
Ptr<void> taken;

void take_memory(u32) {
    // Waits until the block has been freed. Asking earlier would give the thread some other
    // memory, and the test would show nothing.
    while (!memory_is_free) {
        std::this_thread::yield();
    }
    taken = heap_new<NamedObject>();
}
GUEST_FUNCTION(sub_001EC850, take_memory);

TEST_F(HeapTest, IsAlsoForgottenWhenAnotherThreadHasItsMemory) {
    memory_is_free = false;
    const auto thread = title_thread_create(take_memory, 0, 64 << 10);
    // Same type as the thread will ask for, so the freed block fits its request exactly.
    const auto object = heap_new<NamedObject>(), other = heap_new<NamedObject>();
    *focus_object = object;
    {
        // Spans the freeing and the other thread's new allocation, so the holders are still being
        // dealt with while the address already has a new owner.
        const Release release;
        heap_free(object);
        memory_is_free = true;
        // Waits without a time limit, inside the scope, so that the memory is surely taken again
        // before the release is over.
        hle::sdk_object_wait(thread->handle, ~0u);
    }
    // Makes sure that the case really came about: the new object lies where the old one was.
    EXPECT_EQ(taken, object);
    // The address is in use again, so asking whether it leads to free memory would not find this
    // pointer. It has to be cleared because of what was released.
    EXPECT_FALSE(*focus_object);
    heap_free(other);
    title_thread_remove(thread);
}

}  // namespace
