// What scripts set in motion, and what follows something else.
#include "title/objects/movers/object_motion.h"

#include "support/heap_test.h"
#include "title/objects/named_objects.h"
#include "title/rooms/level_slots.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/object_sound.h"
#include "title/system/frame_clock.h"

using namespace title;

namespace {

// Gives the motions a heap and a level slot to live in, and makes the two sorts of thing that can
// move: bare scene frames, and room items that may or may not have a frame. An item without one
// stands for a part of a room that is not loaded, so its place is read from its placement instead.
class ObjectMotionTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        *object_heap = heap();
        *current_level_slot = level_slots;
        // Empties the tables of bindings and pairs too, so no test sees entries of another.
        object_motion_reset();
    }

    static Ptr<SceneFrame> create_frame(const Vec3& place) {
        const Ptr<SceneFrame> frame = scene_frame_create(nullptr, 0, sizeof(SceneFrame));
        scene_frame_move(frame, place);
        return frame;
    }

    /// A part of a sleeping room.
    static Ptr<RoomInstance> create_item(const Vec3& place) {
        // The placement is three axes followed by the place, which is why the tests read
        // placement[3]. The frame is left unset.
        const auto item = heap_new<RoomInstance>();
        std::ranges::copy(std::array<Vec3, 4>{{{1, 0, 0}, {0, 1, 0}, {0, 0, 1}, place}}, item->placement);
        return item;
    }

    static void run_frames(int count) {
        for (int i = 0; i < count; ++i) {
            // The stamp goes up before the update, so that each pass counts as a new frame.
            ++*frame_stamp;
            object_motion_update();
        }
    }
};

TEST_F(ObjectMotionTest, EachThingHasOneMotion) {
    const u32 blocks_before = heap()->block_count;
    const Ptr<RoomInstance> door = create_item({});
    const Ptr<SceneFrame> lift = create_frame({0, 1, 0});
    object_motion_set_turn(nullptr, lift, {0, 1, 0}, 1);
    object_motion_set_move(door, nullptr, {5, 0, 0}, 1);
    // This joins the turn already set for the lift rather than adding a record. The goal is an
    // offset from where the lift stands: it starts at height 1 and ends at 1 + 3 = 4.
    object_motion_set_move(nullptr, lift, {0, 3, 0}, 1000);
    const auto first = level_slots[0].motions.first.as<ObjectMotion>();
    EXPECT_EQ(first->frame, lift);
    EXPECT_EQ(first->turn_goal.y, 1) << "both kinds are in one record";
    EXPECT_EQ(first->start.translation().y, 1);
    EXPECT_EQ(first->node.next.as<ObjectMotion>()->item, door);
    EXPECT_FALSE(first->node.next->next);

    run_frames(2);
    EXPECT_EQ(scene_frame_world(lift).translation().y, 4);
    object_motion_remove(lift.as<RoomInstance>(), nullptr);  // as the game does when the hero lifts it
    object_motion_remove(nullptr, lift);
    // An offset of zero has arrived as soon as it is updated. The lift must stay at height 4,
    // which shows that the goal is not a place in the world.
    object_motion_set_move(nullptr, lift, {}, 1);
    run_frames(1);
    EXPECT_EQ(level_slots[0].motions.first.as<ObjectMotion>()->item, door) << "a frame that has arrived needs none";
    run_frames(2);
    EXPECT_EQ(scene_frame_world(lift).translation().y, 4);

    // The door was only sent as far as x = 5, so the 7 read back from its placement can only come
    // from this frame.
    door->frame = create_frame({7, 0, 0});
    object_motion_remove(door, nullptr);
    EXPECT_EQ(door->placement[3].x, 7) << "it is there when its room is loaded again";
    // Leaves a record in the list on purpose: releasing the list has to give that block back, or
    // the count below is one too high.
    object_motion_set_move(door, nullptr, {}, 1);
    object_motion_list_release(level_slots);
    EXPECT_EQ(heap()->block_count, blocks_before + 3) << "two frames and the door";
}

TEST_F(ObjectMotionTest, PartsOfRoomsMoveFromWhereTheyStand) {
    const Ptr<RoomInstance> beam = create_item({7, 0, 0});
    beam->frame = create_frame({7, 0, 0});
    // The turn and the move run at once. The move must not be bent by the turn, so x stays 7, and
    // the turn must not stretch the axes, so their length stays 1.
    object_motion_set_turn(beam, nullptr, {0, 1, 0}, 60);
    object_motion_set_move(beam, nullptr, {0, 2, 0}, 120);
    run_frames(3);
    const Mat4& place = scene_frame_world(beam->frame);
    EXPECT_EQ(place.translation().x, 7);
    EXPECT_EQ(place.translation().y, 2);
    EXPECT_NEAR(length(place.axis(0)), 1, 0.0001);
}

TEST_F(ObjectMotionTest, ThingsFollowOthersAsTheyStoodToThem) {
    const auto ship = heap_new<NamedObject>();
    ship->frame = create_frame({10, 0, 0});
    const Ptr<RoomInstance> flag = create_item({10, 5, 0}), bird = create_item({11, 6, 0});
    // Binding keeps the flag's offset from the ship, here (0, 5, 0), and pairing below keeps the
    // bird's offset from the flag, (1, 1, 0).
    object_motion_bind(flag, ship);
    object_motion_bind(flag, ship);
    EXPECT_FALSE(instance_bindings[1].object) << "each has one place in the table, however often scripts ask";
    object_motion_pair(bird, flag);
    bird->frame = create_frame({11, 6, 0});
    Mat4 turned = identity;
    // A quarter turn about the upright axis: what lay along x now lies along -z. The flag comes to
    // (20, 5, 0), and the bird's offset (1, 1, 0) becomes (0, 1, -1), which puts it at (20, 6,
    // -1).
    turned.axis(0) = {0, 0, -1};
    turned.axis(2) = {1, 0, 0};
    turned.translation() = {20, 0, 0};
    scene_frame_place(ship->frame, turned);
    run_frames(2);
    EXPECT_EQ(flag->placement[3].x, 20);
    EXPECT_EQ(flag->placement[3].y, 5);
    EXPECT_EQ(scene_frame_world(bird->frame).translation().x, 20);
    EXPECT_EQ(scene_frame_world(bird->frame).translation().z, -1);

    // Asks for far more than the ten entries looked at below. Requests that come late must not
    // push out the first pair.
    for (int i = 0; i < 20; ++i) {
        object_motion_bind(create_item({}), ship);
        object_motion_pair(create_item({}), flag);
    }
    object_motion_pair(bird, flag);
    EXPECT_EQ(instance_pairs[0].item, bird);
    EXPECT_EQ(instance_pairs[9].target, flag);
    EXPECT_EQ(instance_bindings[9].object, ship);
    object_motion_reset();
    EXPECT_FALSE(instance_bindings[9].object);
}

TEST_F(ObjectMotionTest, PlacesTheFrameThatAnItemHas) {
    const Ptr<RoomInstance> door = create_item({});
    const Ptr<SceneFrame> other = create_frame({});
    // An item without a frame leaves the work to the frame passed beside it. With neither, the
    // item's own placement is written, and once the item has a frame, that one is moved and the
    // other is left alone.
    object_motion_place(door, other, 1, 2, 3, 0, 0, 0);
    EXPECT_EQ(scene_frame_world(other).translation().z, 3);
    object_motion_place(door, nullptr, 7, 8, 9, 0, 0, 0);
    EXPECT_EQ(door->placement[3].z, 9) << "there it is when its room wakes";
    door->frame = create_frame({});
    object_motion_place(door, other, 4, 5, 6, 0, 90, 0);
    EXPECT_EQ(scene_frame_world(other).translation().z, 3);
    EXPECT_EQ(scene_frame_world(door->frame).translation().z, 6);
    // The angles are in degrees, and 90 about the upright axis lays the x axis along z. Either
    // direction of turn is accepted.
    EXPECT_NEAR(std::abs(scene_frame_world(door->frame).axis(0).z), 1, 0.0001);
}

}  // namespace
