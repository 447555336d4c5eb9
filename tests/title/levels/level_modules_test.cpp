// What single levels do with their rooms: doors between them, a part that sinks, one that stays around the view.
#include "support/disc_test.h"
#include "support/drawing_test.h"
#include "title/actors/actor_record.h"
#include "title/files/file_stream.h"
#include "title/files/resource_cache.h"
#include "title/models/model_instance.h"
#include "title/models/model_system.h"
#include "title/rooms/door_link.h"
#include "title/rooms/door_link_control.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/special_levels/circling_objects.h"
#include "title/special_levels/following_backdrop.h"
#include "title/special_levels/sinking_part.h"
#include "title/special_levels/tracked_parts.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

using namespace title;

namespace {

// Runs the special modules of single levels against rooms built by hand. add_room enters a room
// with named parts in the level's room table; a test then calls the modules' set-up, activation
// and update functions itself, in the order it wants to check. The modules keep their state in
// globals such as sinking_end, following_backdrop and circling_phase, which the tests read and in
// places set directly. The heap, resource cache and node types have to be started before any room
// or frame is made.
class LevelModulesTest : public DrawingTestOn<DiscTest> {
  protected:
    void SetUp() override {
        DrawingTestOn::SetUp();
        start_resource_cache();
        node_type_start_module();
        model_system_start(0);
    }

    // A larger size leaves room to read the frame as a bigger node, such as a ModelInstance or
    // CameraNode, though its node type stays the plain one.
    static Ptr<SceneFrame> make_frame(Ptr<char> name, u32 size = sizeof(SceneFrame)) {
        return scene_frame_create(name, *plain_node_type, size);
    }

    // Holds 31 characters and the terminator. A part's name may have 27, since add_room also
    // stores it with ".mdl" added.
    static Ptr<char> copy(Ptr<char> text) {
        const Ptr<char> own = heap_new<char>(32);
        std::strcpy(own.get(), text.get());
        return own;
    }

    /// A room of the level with parts of these names.
    static Ptr<RoomRecord> add_room(Ptr<char> name, std::initializer_list<Ptr<char>> parts = {}) {
        const Ptr<RoomRecord> room = heap_new<RoomRecord>();
        // Sized as a model because the backdrop test sets a file on the room's frame.
        room->frame = make_frame(name, sizeof(ModelInstance));
        room->instances = heap_new<RoomInstance>(static_cast<u32>(parts.size()));
        for (const Ptr<char> part : parts) {
            RoomInstance& instance = room->instances[room->instance_count++];
            instance.name = copy(part);
            instance.model_name = copy(GuestText(part.get() + std::string(".mdl")));
            // Ones on the diagonal and zeros elsewhere: the part is neither turned, scaled nor
            // moved.
            instance.placement[0].x = instance.placement[1].y = instance.placement[2].z = 1;
        }
        // The room takes the next free place in the table, and the count grows with it.
        return level_rooms[(*room_count)++] = room;
    }
};

TEST_F(LevelModulesTest, DoorsLockOnceTheyAreShut) {
    const Ptr<RoomRecord> a = add_room(GuestText("a")), b = add_room(GuestText("b")), c = add_room(GuestText("c"));
    // Gives a room its doors. room_a is the room on the far side and room_b the one that owns the
    // door.
    const auto add_doors = [](Ptr<RoomRecord> room, std::initializer_list<Ptr<RoomRecord>> others) {
        room->doors = heap_new<PortalLink>(static_cast<u32>(others.size()));
        for (const Ptr<RoomRecord> other : others) {
            PortalLink& door = room->doors[room->door_count++];
            door.room_a = other;
            door.room_b = room;
            door.portals[0] = make_frame(GuestText("portal"));
        }
    };
    add_doors(a, {b, b, c});
    add_doors(b, {a});
    // These references point into the door arrays and end with door_link_release_all.
    PortalLink &shut = a->doors[0], &open = a->doors[1], &other = a->doors[2], &twin = b->doors[0];
    // Only the first door is tied to its counterpart in room b, so a change there should show on
    // both sides.
    shut.twin = b->doors;
    open.state = PortalLink::open;

    // A closed door locks at once together with its twin. An open one stays open and is marked to
    // lock later, and the door to c is left alone.
    door_link_set_disabled(a, b, true);
    EXPECT_EQ(shut.state, PortalLink::locked);
    EXPECT_EQ(twin.state, PortalLink::locked);
    EXPECT_EQ(open.state, PortalLink::open);
    EXPECT_TRUE(open.locks_when_closed);
    EXPECT_EQ(other.state, PortalLink::closed);
    door_link_set_disabled(a, b, false);
    EXPECT_EQ(twin.state, PortalLink::closed);
    EXPECT_FALSE(open.locks_when_closed);

    door_link_start_closing(a, b);
    EXPECT_EQ(twin.state, PortalLink::closes);
    EXPECT_EQ(open.state, PortalLink::open) << "only the first one";
    // Unlike closing, this reaches the second door to b as well: its portal is hidden and marked
    // as kept. The door to c keeps its portal.
    door_link_keep_shut(a, b);
    EXPECT_TRUE(open.portals[0]->is(SceneFrame::hidden) && open.keeps_portals);
    EXPECT_FALSE(other.portals[0]->is(SceneFrame::hidden));
    door_link_keep_open(a, b);
    EXPECT_FALSE(open.portals[0]->is(SceneFrame::hidden));

    door_link_release_all();
    EXPECT_FALSE(a->doors || a->door_count);
}

TEST_F(LevelModulesTest, APartSinksAndStaysDown) {
    sinking_part_start();
    EXPECT_EQ(*sinking_end, 0) << "other levels have no such part";
    const Ptr<RoomRecord> room = add_room(sinking_level_room_f_name, {GuestText("floor"), sinking_part_name});
    sinking_part_set_up();
    sinking_part_start();
    EXPECT_GT(*sinking_end, 0) << "its room may be away";
    *sinking_end = 0;
    // The part's frame appears only now, as if the room had just been loaded; the earlier start
    // had to manage without it.
    const Ptr<SceneFrame> part = room->instances[1].frame = make_frame(sinking_part_name);
    // Activating some other room must not pick up the part.
    sinking_part_room_activated(add_room(GuestText("other")), 0);
    EXPECT_FALSE(*sinking_part);
    sinking_part_room_activated(room, 0);
    EXPECT_EQ(*sinking_part, part);

    sinking_part_start();
    const f32 end = *sinking_end;
    int frames = 0;
    // Each pass is one update and 0.1 on the clock. The limit keeps the test from hanging if the
    // part never reaches the ground.
    while (!*part_is_sunk) {
        ASSERT_LT(++frames, 10000);
        sinking_part_update();
        *game_clock += 0.1f;
        // The room is away from frame 10 to frame 50. The part sinks 0.5 with each update, so
        // after 50 updates it has to lie at -25, as if the room had stayed.
        if (frames == 10) {
            sinking_part_room_deactivated(room, 0);
        } else if (frames == 50) {
            sinking_part_room_activated(room, 0);
            EXPECT_EQ(scene_frame_world(part).translation().y, -25) << "it went on while its room was away";
        }
    }
    EXPECT_GE(*game_clock, end);
    const f32 depth = scene_frame_world(part).translation().y;
    // Multiples of 0.5 are exact in a float, so a plain comparison is enough.
    EXPECT_EQ(depth, -0.5f * static_cast<f32>(frames));

    sinking_part_room_deactivated(room, 0);
    EXPECT_FALSE(*sinking_part);
    // The room comes back with a fresh frame at its original height. Activation alone, without an
    // update, has to put it down to the final depth.
    room->instances[1].frame = make_frame(sinking_part_name);
    sinking_part_room_activated(room, 0);
    EXPECT_EQ(scene_frame_world(*sinking_part).translation().y, depth) << "when the room comes back";
}

TEST_F(LevelModulesTest, APartStaysAroundTheView) {
    const Ptr<RoomRecord> room = add_room(
        GuestText("hall"), {GuestText("floor"), following_backdrop_name, following_backdrop_name, GuestText("lamp")});
    // Parents and doors refer to parts by index. Once the two backdrops at 1 and 2 are taken out,
    // the lamp moves from 3 to 1 and both references must follow.
    room->instances[3].parent = 3;
    room->doors = heap_new<PortalLink>();
    room->door_count = 1;
    room->doors->room_a = room;
    room->doors->instance_a = 3;
    const Ptr<ResourceRecord> room_file = room->frame.as<ModelInstance>()->file = heap_new<ResourceRecord>();
    room_file->folder = copy(GuestText("halls/"));
    // Despite its name this call also takes the backdrop out of its room and gives it the room's
    // folder for its model.
    sinking_part_set_up();
    EXPECT_STREQ((*following_backdrop).as<ModelInstance>()->file->folder.get(), "halls/") << "its model lies there";
    EXPECT_EQ(room->instance_count, 2u);
    EXPECT_STREQ(room->instances[1].name.get(), "lamp");
    EXPECT_EQ(room->instances[1].parent, 1u);
    EXPECT_EQ(room->doors->instance_a, 1);

    const Ptr<RoomRecord> next = add_room(GuestText("next"));
    const Ptr<SceneFrame> view = make_frame(GuestText("view"), sizeof(CameraNode));
    *view_camera = view.as<CameraNode>();
    // The view hangs in the second room, so the backdrop has to change its parent as well as its
    // position.
    scene_frame_attach(next->frame, view, 0);
    Mat4 place = identity;
    place.translation() = {4, 5, 6};
    scene_frame_place(view, place);
    following_backdrop_update();
    ASSERT_TRUE(*following_backdrop);
    EXPECT_EQ((*following_backdrop)->parent_link()->frame, next->frame);
    EXPECT_EQ(scene_frame_world(*following_backdrop).translation().z, 6);
    following_backdrop_release();
    EXPECT_FALSE(*following_backdrop);
    // An update after the release must do nothing harmful while no backdrop exists.
    following_backdrop_update();
}

TEST_F(LevelModulesTest, MovingPartsAreFollowed) {
    // All places get an instance but only number 2 gets a frame, so the update has to pass over
    // those without one.
    for (int i = 0; i < tracked_parts.size(); ++i) {
        tracked_parts[i] = heap_new<RoomInstance>();
    }
    tracked_parts[2]->frame = make_frame(GuestText("wheel"));
    Mat4 place = identity;
    place.translation() = {1, 2, 3};
    scene_frame_place(tracked_parts[2]->frame, place);
    tracked_parts[2]->frame->centre = {0, 10, 0, 0};
    tracked_parts_update();
    // The centre is given relative to the frame: 2 + 10 = 12.
    EXPECT_EQ(tracked_parts[2]->world_centre.y, 12);
    EXPECT_EQ(tracked_parts[2]->frame->movement_marks, 1);
}

TEST_F(LevelModulesTest, ThreeObjectsCircleAndChangePlaces) {
    const Vec3 places[] = {{100, 50, 0}, {-100, 50, 90}, {-100, 50, -90}};
    const auto position = [](int i) { return scene_frame_world(circling_objects[i].object->frame).translation(); };
    for (int i = 0; i < circling_objects.size(); ++i) {
        circling_objects[i].object = heap_new<ActorRecord>();
        circling_objects[i].object->frame = make_frame(GuestText("stone"));
        circling_objects[i].place = identity;
        circling_objects[i].place.translation() = places[i];
    }
    // Before the start the objects stay within 3 of their places.
    circling_objects_update();
    EXPECT_LT(distance(position(0), places[0]), 3) << "it only bobs";

    circling_objects_start();
    EXPECT_EQ(*circling_phase, CirclingPhase::running);
    f64 highest = 0, longest = 0;
    Vec3 before = position(0);
    for (int frames = 0; *circling_phase == CirclingPhase::running; ++frames) {
        // Stops a circling that does not end by itself.
        ASSERT_LT(frames * *frame_duration, 20);
        circling_objects_update();
        highest = std::max(highest, f64{position(0).y});
        // The longest step between two frames would reveal a jump. The limit allows a speed of 500
        // and 3 more for the bobbing.
        longest = std::max(longest, distance(position(0), before));
        before = position(0);
    }
    EXPECT_GT(highest, 200);
    EXPECT_LT(longest, 500 * *frame_duration + 3) << "without a jump";
    circling_objects_update();
    for (int i = 0; i < 3; ++i) {
        // Everyone moves on by one place: 0 to 1, 1 to 2 and 2 back to 0.
        EXPECT_LT(distance(position(i), places[(i + 1) % 3]), 3) << i;
    }
}

}  // namespace
