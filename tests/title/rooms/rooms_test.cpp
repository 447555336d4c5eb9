// Rooms: how a level is divided into them, and how they come and go around the hero while their files load and unload.
#include "title/rooms/room_activation.h"
#include "title/rooms/room_table.h"

#include <atomic>
#include <chrono>
#include <thread>

#include "support/heap_test.h"
#include "title/actors/actor_record.h"
#include "title/effects/element_array_node.h"
#include "title/files/file_path.h"
#include "title/files/resource_loader.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/object_type_file.h"
#include "title/lights/room_light_data.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/objects/named_object_trees.h"
#include "title/objects/room_visits.h"
#include "title/rooms/entity_volumes.h"
#include "title/rooms/level_slots.h"
#include "title/scene/portal_node.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/scene_link.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/script/script_machine.h"
#include "title/sound/object_sound.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"
#include "title/system/name_string_pool.h"
#include "title/system/text_compare.h"

using namespace title;

namespace {

// While this is true, a model file that is being loaded does not finish, so a test can hold a room
// half loaded for as long as it likes. It is atomic because the test and the loader's thread both
// use it.
std::atomic<bool> loader_is_held;

// Waits for the flag and then gives an empty model. The flag has to be lowered before a test waits
// for the loader, or neither would ever go on.
Ptr<void> load_slow_model(Ptr<char>) {
    while (loader_is_held) {
        std::this_thread::yield();
    }
    return heap_new<ModelResource>();
}
GUEST_FUNCTION(sub_001ECB00, load_slow_model);

// Frees the block that load_slow_model made, so that the tests can compare the heap's block count
// before and after.
void release_slow_model(Ptr<char>, Ptr<void> model) {
    heap_free(model);
}
GUEST_FUNCTION(sub_001ECB10, release_slow_model);

// The shared block is not from heap_new, and SetUp registers no release function for it.
Ptr<void> load_no_lights(Ptr<char>) {
    return Ptr<void>{no_light_data.address};
}
GUEST_FUNCTION(sub_001ECF80, load_no_lights);

// A log of the rooms switched on and off, in order, such as "+hall +library ". Tests clear it to
// look at the next part alone.
std::string callbacks;

// The sign is the value given to room_callback_add, here '+', and it goes before the room's name.
void note_activated(Ptr<RoomRecord> room, u32 sign) {
    callbacks += static_cast<char>(sign);
    callbacks += room->frame->name.get();
    callbacks += " ";
}
GUEST_FUNCTION(sub_001ECB20, note_activated);

// The value that comes with the call is ignored, as both callbacks were registered with the same
// '+'.
void note_deactivated(Ptr<RoomRecord> room, u32) {
    note_activated(room, '-');
}
GUEST_FUNCTION(sub_001ECB30, note_deactivated);

// Copies the text to the heap, for records that go on pointing at it after a GuestText would be
// gone. The tests do not free these copies, which matters wherever blocks are counted.
Ptr<char> keep(const std::string& text) {
    const Ptr<char> copy = heap_new<char>(static_cast<u32>(text.size() + 1));
    std::memcpy(copy.get(), text.data(), text.size());
    return copy;
}

// Builds levels out of bare frames and lets the real room table, resource cache and loader work on
// them. A test adds rooms and portals, builds the table, moves the hero with walk_to and runs
// frames; then it reads the callback log or active_rooms. The loader can be held at any point
// through loader_is_held.
class RoomsTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        // The flag outlives a test, so each one starts by lowering it.
        loader_is_held = false;
        start_resource_cache();
        resource_type_register(GuestText("mod"), load_slow_model, release_slow_model);
        resource_type_register(GuestText("lgt"), load_no_lights, nullptr);
        node_type_start_module();
        portal_node_register();
        *model_node_type = node_type_register({.is_used = 1, .destroy = model_instance_destroy});
        room_table_create();
        callbacks.clear();
        // Rooms report to the log from here on; the log was emptied just before.
        room_callback_add(note_activated, note_deactivated, '+');
        level = scene_frame_create(GuestText("level"), *plain_node_type, sizeof(SceneFrame));
        hero = heap_new<ActorRecord>();
        // The hero is in no room yet, and stays outside until a test calls walk_to.
        hero->frame = scene_frame_create(GuestText("hero"), *plain_node_type, sizeof(SceneFrame));
        *hero_actor = hero;
    }
    void TearDown() override {
        // If a test stops early with the flag still up, the loader would wait for ever and the
        // base fixture could not shut it down.
        loader_is_held = false;
        HeapTest::TearDown();
    }

    // A room is a model directly under the level with placement_root set. All rooms share the file
    // wall.mod, which makes its counts a sum over the rooms.
    Ptr<SceneFrame> add_room(const char* name) {
        const Ptr<SceneFrame> room = model_instance_create(GuestText(name), GuestText("wall.mod"), ModelLoading::now);
        room->set(SceneFrame::placement_root, true);
        scene_frame_attach(level, room, 0);
        return room;
    }
    // Without a file name of their own, models share model.mod. The place is relative to the
    // parent, which is how a lamp can stand on a table.
    static Ptr<SceneFrame> add_model(Ptr<SceneFrame> parent, const char* name, const Vec3& place = {},
                                     const std::string& file = "model") {
        const GuestText file_name(file + ".mod");
        const Ptr<SceneFrame> model = model_instance_create(GuestText(name), file_name, ModelLoading::now);
        scene_frame_attach(parent, model, 0);
        scene_frame_move(model, place);
        return model;
    }
    // Makes a portal for each direction. The portals hang on neighbour links and not in the tree
    // of children, so destroy_tree has to look for them separately.
    static void open_door(Ptr<SceneFrame> a, Ptr<SceneFrame> b) {
        for (const auto& [from, to] : {std::pair(a, b), std::pair(b, a)}) {
            const Ptr<PortalNode> portal = portal_node_create(0, nullptr, GuestText("door"));
            scene_frame_link_add(from, portal, SceneLink::to_neighbour);
            scene_frame_link_add(portal, to, SceneLink::to_neighbour);
        }
    }

    /// hall - library - stairs - cellar, with the same table in each, and a lamp of its own on it.
    void build_house() {
        // The folder applies until this function ends, so the models made here belong to "house/".
        // When they are loaded again later, that folder is no longer set and must come from the
        // record.
        const FileFolder folder(GuestText("house/"));
        Ptr<SceneFrame> before;
        // The rooms are added from the far end, as the table lists them in reverse: hall, library,
        // stairs, cellar.
        for (const char* name : {"cellar", "stairs", "library", "hall"}) {
            const Ptr<SceneFrame> room = add_room(name);
            // Every table uses model.mod, while each lamp has a file named after its room. So
            // leaving a room drops a file of its own as well as a share in a common one.
            add_model(add_model(room, "table", {1, 0, 0}), "lamp", {1, 2, 0}, name);
            if (before) {
                open_door(before, room);
            }
            before = room;
        }
        room_table_build(level);
    }

    static Ptr<RoomRecord> room(const char* name) { return room_find_by_name(GuestText(name)); }

    void walk_to(const char* name) {
        // At first the hero has no parent. Later the old link must go before the new one is made,
        // or he would be in two rooms.
        if (const Ptr<ParentLink> link = hero->frame->parent_link()) {
            scene_frame_unlink(hero->frame, link->frame);
        }
        // The room must be in the table, since the record that is found is used without a check.
        scene_frame_attach(room(name)->frame, hero->frame, SceneLink::is_visitor);
    }
    static void run_frames(int count) {
        for (int i = 0; i < count; ++i) {
            ++*frame_stamp;
            room_table_update();
        }
    }
    /// Runs frames until the loader has nothing to do and nothing waits for its end.
    static void settle() {
        using namespace std::chrono_literals;
        // Runs at least 10 frames, and at most 5000 while files are still queued. The sleep of a
        // millisecond gives the loader's thread its turn. The loader must not be held here, or the
        // loop would run to its limit.
        for (int i = 0; i < 5000 && (*resource_queue_count || i < 10); ++i) {
            run_frames(1);
            std::this_thread::sleep_for(*resource_queue_count ? 1ms : 0ms);
        }
        // Rooms finish their work in updates that come after their files, so an empty queue alone
        // is not the end.
        run_frames(10);
    }

    /// The rooms that are on; a star marks those that are ready.
    static std::string active_rooms() {
        std::string names;
        for (const Ptr<RoomRecord> room : level_rooms.first(*room_count)) {
            if (room->is_active) {
                // In the order of the table: "library* cellar " means that both are on and the
                // cellar still waits for something.
                names += std::string(room->frame->name.get()) + (room_is_ready(room) ? "* " : " ");
            }
        }
        return names;
    }

    static void destroy_tree(Ptr<SceneFrame> frame) {
        // The first link is read anew each time, because destroying the child takes its link out
        // of the list.
        while (const Ptr<SceneLink> link = frame->links[SceneLink::to_child]) {
            destroy_tree(link->frame);
        }
        // Only the portal is destroyed, without going on through it, or the walk would run into
        // the next room.
        while (const Ptr<SceneLink> link = frame->links[SceneLink::to_neighbour]) {
            scene_frame_destroy(link->frame);
        }
        scene_frame_destroy(frame);
    }

    Ptr<SceneFrame> level;
    Ptr<ActorRecord> hero;
};

// Gives each neighbour with its depth, in the order of the record: "a0 c1 " is the room itself and
// then c, one portal away.
std::string neighbours(Ptr<RoomRecord> room) {
    std::string names;
    for (const RoomNeighbour& other : std::span(room->neighbours, room->neighbour_count)) {
        names += other.room->frame->name.get() + std::to_string(other.depth) + " ";
    }
    return names;
}

TEST_F(RoomsTest, RoomsAreFoundThroughPortals) {
    const auto a = add_room("a"), b = add_room("b"), c = add_room("c"), d = add_room("d");
    // This room takes its name from the program's own string, because the name changes how far it
    // sees.
    const auto closed = add_room(short_sighted_room_name.get());
    add_model(a, "lamp");
    for (const auto& [from, to] :
         {std::pair(a, b), std::pair(b, c), std::pair(c, d), std::pair(a, c), std::pair(d, closed)}) {
        open_door(from, to);
    }
    room_table_build(level);
    EXPECT_EQ(*room_count, 5u);
    // Through c, d is two portals away and still counts; the closed room behind it is three away
    // and does not. Upper case finds the same room.
    EXPECT_EQ(neighbours(room("A")), "a0 c1 b1 d2 ") << "c can be reached directly and through b";
    // An ordinary room would also see c at depth 2 from here, but this one stops at depth 1.
    EXPECT_EQ(neighbours(room("closed room")), "closed room0 d1 ");

    EXPECT_EQ(room_find_by_frame(hero->frame), nullptr);
    walk_to("c");
    EXPECT_EQ(room_find_by_frame(hero->frame), room("c"));
    EXPECT_EQ(room("nowhere"), nullptr);
    // Instance 0 is the room's own model, so the first thing in it is instance 1.
    EXPECT_EQ(room_table_find_instance(GuestText("LAMP")), room("a")->instances + 1);

    // Only the pair itself changes: d stays at depth 2 although it was reached through c. A room
    // linked by hand gets depth 255, and names that are not in the level change nothing.
    room_unlink(GuestText("a"), GuestText("c"));
    room_unlink(GuestText("a"), GuestText("nowhere"));
    room_link(GuestText("a"), GuestText("closed room"));
    room_link(GuestText("a"), GuestText("nowhere"));
    EXPECT_EQ(neighbours(room("a")), "a0 b1 d2 closed room255 ");
    // The same neighbour is taken again and again, as duplicates are not looked for. The list held
    // four, and it stops at 50.
    for (int i = 0; i < 100; ++i) {
        room_add_neighbour(room("a"), room("b"));
    }
    EXPECT_EQ(room("a")->neighbour_count, 50u);
    EXPECT_FALSE(room("a")->resource);
}

TEST_F(RoomsTest, VolumesAreKnownByName) {
    // Asking before there are any rooms is allowed and finds nothing.
    EXPECT_FALSE(entity_volume_find(GuestText("fence")));
    open_door(add_room("a"), add_room("b"));
    room_table_build(level);
    // Counted before the two names are copied, so they are all that may be left at the end.
    const u32 blocks = heap()->block_count;
    const GuestLocal<VolumeDef> fence({.name = keep("Fence"), .centre = {1, 2, 3}, .axes = {{0, 0, 1}, {0, 1, 0}}});
    const GuestLocal<VolumeDef> other({.name = keep("fence")});
    const auto in_b = entity_volume_create(other, room("b"));
    // Two volumes from one definition may share a room and a name; the third has the same name but
    // for the case.
    const auto first = entity_volume_create(fence, room("a")), second = entity_volume_create(fence, room("a"));
    EXPECT_EQ(entity_volume_create(fence, nullptr), nullptr);
    // The volume's x axis points along z and its centre is at z 3, so 5 along x ends at 3 + 5 = 8.
    EXPECT_EQ(transform({5, 0, 0}, first->placement).z, 8);

    EXPECT_EQ(entity_volume_find(GuestText("FENCE")), second) << "the newest one of the first room";
    // This reaches all volumes of that name in all rooms, while a search returns only one.
    entity_volume_set_enabled(GuestText("fence"), false);
    EXPECT_FALSE(first->is_enabled || second->is_enabled || in_b->is_enabled);
    entity_volume_release_all(room("a"));
    // With the first room's volumes gone, the search goes on to the next room.
    EXPECT_EQ(entity_volume_find(GuestText("fence")), in_b);
    entity_volume_release_all(room("b"));
    EXPECT_EQ(heap()->block_count, blocks + 2) << "the names";
}

TEST_F(RoomsTest, RoomsComeAndGoWithTheHero) {
    build_house();
    // The room itself, the table and the lamp. Building the table has taken the models away, and
    // they return when the room is switched on.
    EXPECT_EQ(room("hall")->instance_count, 3u);
    EXPECT_FALSE(room("hall")->instances[1].frame);
    walk_to("hall");
    room_table_force_update();
    // From the hall, the library is one portal away and the stairs two. The cellar is three away
    // and stays off.
    EXPECT_EQ(active_rooms(), "hall* library* stairs* ") << "while a level loads, all is there at once";
    EXPECT_EQ(callbacks, "+hall +library +stairs ");

    const auto& models = room("hall")->instances;
    const Ptr<SceneFrame> lamp = models[2].frame;
    EXPECT_STREQ(lamp->name.get(), "lamp");
    EXPECT_STREQ(lamp.as<ModelInstance>()->file->folder.get(), "house/") << "where it was first loaded from";
    EXPECT_EQ(lamp->parent_link()->frame, models[1].frame);
    // The lamp is 2 above a table that stands at height 0, so this holds only if it was hung under
    // the table again.
    EXPECT_EQ(scene_frame_world(lamp).translation().y, 2);
    EXPECT_EQ(lamp->previous_world().translation().y, 2) << "it does not fly there";

    *game_state = GameState::playing;
    callbacks.clear();
    walk_to("cellar");
    // Seen from the cellar, the hall is now the one that is three portals away.
    run_frames(1);
    EXPECT_EQ(callbacks, "-hall ");
    EXPECT_EQ(active_rooms(), "library* stairs* ") << "the cellar waits until the hall has left the memory";
    // The models of the room are gone, but its own frame remains and is only hidden.
    EXPECT_FALSE(models[1].frame);
    EXPECT_TRUE(room("hall")->frame->is(SceneFrame::hidden));
    settle();
    EXPECT_EQ(active_rooms(), "library* stairs* cellar* ");
    EXPECT_EQ(*current_room, room("cellar"));
    EXPECT_TRUE(room("cellar")->is_finalised);
}

TEST_F(RoomsTest, RoomsCanBeLeftWhileTheyLoad) {
    build_house();
    walk_to("hall");
    room_table_force_update();
    *game_state = GameState::playing;
    settle();
    // The level is at rest here with the hero in the hall, and the same state is reached again at
    // the end, so the counts can be compared.
    const u32 blocks = heap()->block_count;
    std::string slow_rooms;
    for (int lap = 0; lap < 40; ++lap) {
        // The loader is held in two laps out of three.
        loader_is_held = lap % 3 != 0;
        walk_to(lap % 2 ? "hall" : "cellar");
        // In some laps this is 0, so the hero leaves again before any update has seen him. The
        // different remainders make him turn back at many stages of loading.
        run_frames(lap % 7);
        // Read while the loader may be held, to catch a room that is on but not ready.
        slow_rooms += active_rooms();
        loader_is_held = false;
        run_frames(lap % 5);
    }
    // "cellar " without a star must have turned up at least once, or the laps never tested a room
    // left half loaded.
    EXPECT_NE(slow_rooms.find("cellar "), std::string::npos) << "it was never left before it was ready";
    walk_to("hall");
    settle();
    EXPECT_EQ(active_rooms(), "hall* library* stairs* ");
    const Ptr<ResourceRecord> table = room("hall")->instances[1].frame.as<ModelInstance>()->file;
    // The hall, the library and the stairs each use the table's file once. No user is idle and no
    // load is under way, so none of the forty laps left a count behind.
    EXPECT_EQ(table->reference_count, 3);
    EXPECT_EQ(table->idle_count, 0);
    EXPECT_EQ(table->fetch_count, 0);
    EXPECT_EQ(room("hall")->frame.as<ModelInstance>()->file->idle_count, 1) << "the wall of the cellar";
    EXPECT_LE(heap()->block_count, blocks + 2) << "the files of the rooms that were visited first";
}

TEST_F(RoomsTest, LevelsCanEndWhileTheirRoomsLoad) {
    // The first lap may leave blocks that last, so its end sets the mark, and each later lap must
    // come back to exactly that number.
    u32 blocks = 0;
    for (int lap = 0; lap < 30; ++lap) {
        build_house();
        *game_state = GameState::loading;
        walk_to("hall");
        // The rooms near the hall are loaded at once in this state. The change to playing and the
        // held loader then leave the cellar's files in the middle of loading.
        room_table_force_update();
        *game_state = GameState::playing;
        loader_is_held = true;
        walk_to("cellar");
        // The two remainders let the level end at a different stage in each lap, sometimes with a
        // room just switched on and sometimes just given up.
        run_frames(lap % 8);
        walk_to("hall");
        run_frames(lap % 5);

        // The hero is used again in the next lap, so he has to be out of the tree before it is
        // destroyed.
        scene_frame_unlink(hero->frame, hero->frame->parent_link()->frame);
        destroy_tree(level);
        // Lowered only now, so a load that was held finishes after the frames that wanted it are
        // gone. The queue could not be waited for otherwise.
        loader_is_held = false;
        room_light_data_release_all();
        room_table_release();
        // Links and files are given back over several frames, and these rounds do that part of a
        // frame without any rooms.
        for (int i = 0; i < 4; ++i) {
            scene_link_release_deferred();
            resource_tick_unloads();
        }
        resource_queue_wait();
        if (lap == 0) {
            blocks = heap()->block_count;
        }
        EXPECT_EQ(heap()->block_count, blocks) << lap;
        // The next lap needs a level and a table again, as SetUp made them.
        level = scene_frame_create(nullptr, *plain_node_type, sizeof(SceneFrame));
        room_table_create();
    }
}

TEST_F(RoomsTest, TheOnlyRoomKeepsItsModels) {
    const auto table = add_model(add_room("hall"), "table");
    room_table_build(level);
    room_light_data_acquire_single();
    walk_to("hall");
    room_table_force_update();
    EXPECT_EQ(active_rooms(), "hall* ");
    room_table_deactivate_all();
    EXPECT_EQ(active_rooms(), "");
    // The star shows that the room is ready at once, with no frame run and nothing to load.
    room_activate(room("hall"));
    EXPECT_EQ(active_rooms(), "hall* ");
    // It is the very frame that was added at the start. In a level with several rooms the models
    // would have been taken away and made anew.
    EXPECT_EQ(room("hall")->instances[1].frame, table);
}

TEST_F(RoomsTest, DoorsKeepWhatIsSeenThroughThem) {
    const auto hall = add_room("hall");
    open_door(hall, add_room("tower"));
    // The names are put together from the program's own strings, so that each model falls under
    // the rule that the test is about.
    const std::string door = special_door_prefix.get(), gate = skipped_instance_8_prefix.get();
    add_model(hall, kept_instance_9_name.get());
    add_model(hall, (door + " left").c_str());
    add_model(hall, (gate + " left").c_str());
    room_table_build(level);
    walk_to("hall");
    room_table_force_update();
    // One letter for each of the four instances, the room first: x where there is a frame.
    const auto present = [&] {
        std::string all;
        for (const RoomInstance& instance : items(room("hall")->instances, 4)) {
            all += instance.frame ? "x" : "-";
        }
        return all;
    };
    EXPECT_EQ(present(), "xxxx");
    // Only the model with the gate's prefix goes; the room, the kept model and the door stay to be
    // seen.
    room_unload_for_door(room("hall"));
    EXPECT_EQ(std::ranges::count(present(), 'x'), 3);
    EXPECT_FALSE(room_find_instance(room("hall"), GuestText(gate + " left"))->frame);
    room_force_deactivate(room("hall"));
    // Switched off by force, the room keeps nothing but its own frame.
    EXPECT_EQ(present(), "x---");
    // This brings back two models and leaves the gate out. It returns in the next two steps, which
    // load for the door first and then switch the room on.
    room_create_instances(room("hall"), true);
    EXPECT_EQ(std::ranges::count(present(), 'x'), 3);
    room_load_for_door(room("hall"));
    room_activate_for_door(room("hall"));
    EXPECT_EQ(present(), "xxxx");
    EXPECT_TRUE(room("hall")->is_active);
}

TEST_F(RoomsTest, ObjectsAreFiledInTheirRoom) {
    build_house();
    const Ptr<RoomRecord> hall = room("hall");
    // Puts an object into the global table as a level would. The traits are copied first, since
    // they would overwrite the name and the index, and the index must be the place where the
    // object is then stored.
    const auto add_object = [&](const std::string& name, NamedObject traits) {
        const Ptr<NamedObject> object = heap_new<ObjectSound>();  // some are sounds
        *object = traits;
        object->name = keep(name);
        object->table_index = static_cast<u16>(*named_object_count);
        named_objects[(*named_object_count)++] = object;
        return object;
    };
    *root_object = add_object("root", {});
    // Each case names the list of the room where such an object must end up. The class can
    // outweigh the behaviour: a sound with the behaviour of a prop goes to the sounds. Being
    // switched off outweighs the class, as the two collectibles show.
    const struct {
        NamedObject traits;
        ListHead RoomRecord::*list;
    } cases[] = {
        {{}, &RoomRecord::hidden_objects},
        {{.shown = 1}, &RoomRecord::idle_objects},
        {{.shown = 1, .behaviour_state = Behaviour::prop}, &RoomRecord::updated_objects},
        {{.class_number = ObjectClass::sound, .behaviour_state = Behaviour::prop}, &RoomRecord::sounds},
        {{.class_number = ObjectClass::collectible}, &RoomRecord::class_4_objects},
        {{.class_number = ObjectClass::collectible, .flags = NamedObject::switched_off},
         &RoomRecord::switched_off_objects},
    };
    std::vector<Ptr<NamedObject>> objects;
    for (const auto& [traits, list] : cases) {
        const auto object = add_object("object" + std::to_string(objects.size()), traits);
        object->flags |= NamedObject::freezes_with_room;
        // These objects have no frame of their own, so this alone tells which room they are in.
        object->attach_frame = hall->frame;
        EXPECT_EQ(room_file_object(object), hall);
        // The one filed last is at the head of its list.
        EXPECT_EQ(((*hall).*list).first->owner, object);
        EXPECT_TRUE(object->flags & NamedObject::frozen) << "its room sleeps";
        objects.push_back(object);
    }

    const auto voice = add_object("voice", {});
    EXPECT_EQ(room_file_object(voice), nullptr);
    // Without a room, the object goes on the root object's own list.
    EXPECT_EQ(root_object->as<ListHead>()->first->owner, voice) << "it is nowhere";

    const auto chest = add_object("chest", {.frame = add_model(hall->frame, "chest")});
    // The name joins the owner's name and the part's with the separator, and that is how the two
    // belong together. Only the chest is filed below.
    const auto lid = add_object(std::string("chest") + name_separator.get() + "lid", {.attach_frame = hall->frame});
    room_file_object(chest);
    EXPECT_TRUE(lid->node.previous) << "parts are filed with their owner";
    // The room is off, so the link that holds the chest's frame is hidden.
    EXPECT_TRUE(chest->frame->parent_link()->partner->flags & SceneLink::hidden);

    const auto bell = add_object("bell", {.class_number = ObjectClass::sound,
                                          .flags = NamedObject::freezes_with_room,
                                          .frame = add_model(hall->frame, "bell")});
    // Filing it takes its frame away, since the room sleeps and the object freezes with it.
    EXPECT_EQ(room_file_object(bell), hall);
    EXPECT_FALSE(bell->frame) << "a sound gives up its frame while it sleeps";

    // What the image makes of a class is its own affair.
    const auto stone = scene_frame_create(keep("stone"), *plain_node_type, sizeof(ElementArrayNode));
    stone.as<ElementArrayNode>()->count = stone.as<ElementArrayNode>()->stride = 1;
    scene_frame_attach_as_local(hall->frame, stone, 0);
    room_file_object(add_object(
        "stone",
        {.class_number = ObjectClass::freed_particles, .flags = NamedObject::freezes_with_room, .frame = stone}));

    walk_to("hall");
    // Switching the room on wakes what froze with it.
    room_table_force_update();
    EXPECT_FALSE(stone.as<ElementArrayNode>()->elements) << "it is no effect";
    EXPECT_FALSE(objects[0]->flags & NamedObject::frozen);
    EXPECT_TRUE(objects[0]->flags & NamedObject::placed);
    // Number 5 is the last case, the collectible that is switched off: the room's waking does not
    // reach it.
    EXPECT_TRUE(objects[5]->flags & NamedObject::frozen) << "it is switched off";
    EXPECT_FALSE(hall->objects_are_placed);
}

TEST_F(RoomsTest, ObjectsVisitRoomsAsOftenAsAScriptWantsAndComeHome) {
    build_house();
    const auto home = room("hall")->frame, away = room("cellar")->frame;
    const auto guest = heap_new<NamedObject>();
    guest->frame = add_model(home, "guest");
    for (int visit = 0; visit < 50; ++visit) {
        const auto host = visit % 2 ? home : away;
        // The rooms are only named here; none of them has to be switched on.
        object_visit_room(guest, host->name);
        ASSERT_EQ(guest->frame->parent_link()->frame, host) << visit;
    }
    // The last of the fifty visits ended at home, so the guest is sent away once more to give the
    // return something to do.
    object_visit_room(guest, away->name);
    room_visits_end();
    EXPECT_EQ(guest->frame->parent_link()->frame, home);
}

TEST_F(RoomsTest, EntriesRaiseEventsAndSetWhereTheHeroRespawns) {
    build_house();
    walk_to("hall");
    room_table_force_update();
    *room_change_event = 7;
    // A reference, so that each check reads the count as it is then.
    const u32& posts = level_slots[0].pending_count;
    level_slots[0].pending_events = heap_new<PendingEvent>(2);
    const auto binding = heap_new<EventBinding>();
    *binding = {.is_active = true, .type = 7, .group = level_slots};
    binding->target = binding->owner = heap_new<NamedObject>();
    binding->script = heap_new<ScriptProgram>();
    // The two parameters hold the addresses of the names of the room left and the room entered.
    // The upper case here shows that case does not matter.
    binding->first_parameter.words[0] = keep("HALL").address;
    binding->second_parameter.words[0] = keep("library").address;
    const auto bindings = heap_new<Ptr<EventBinding>>();
    *bindings = binding;
    level_slots[0].binding_count = 1;
    level_slots[0].bindings = bindings;
    *level_slot_count = 1;
    const auto bed = heap_new<NamedObject>();
    room("library")->respawn_point = bed;

    // The hero has only stayed in the hall, so nothing is posted.
    run_frames(2);
    EXPECT_EQ(posts, 0);
    walk_to("library");
    run_frames(2);
    // Going from the hall to the library fits both parameters, and two frames post it once only.
    EXPECT_EQ(posts, 1);
    EXPECT_EQ(*level_respawn_point, bed);
    walk_to("hall");
    run_frames(1);
    // The way back is a change of rooms too, but in the wrong direction for this binding.
    EXPECT_EQ(posts, 1);
    EXPECT_EQ(*level_respawn_point, bed) << "the hall has none of its own";
}

}  // namespace
