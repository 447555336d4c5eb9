// Behaviour states: how objects enter and leave them, and who acts in a frame.
#include "title/actors/behaviour_state.h"

#include "support/heap_test.h"
#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/actors/prop_object.h"
#include "title/characters/patrols/patrol_music.h"
#include "title/hero/controller.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/object_type_file.h"
#include "title/objects/borrowed_objects.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_trees.h"
#include "title/rooms/level_slots.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// The routines registered for states 5 and 6 append to this log, and the tests compare the whole
// string, so the order and the number of calls both count. A word is the event, the state found in
// the object and a space: entering state 5 adds "enter5 ".
std::string events;
// The state is read at the moment of the call. That is how "exit5 enter6 " proves that the exit
// routine still finds the old state in the object and the enter routine already finds the new one.
void note(const char* event, Ptr<ActorRecord> object) {
    events += event + std::to_string(object->behaviour_state) + " ";
}
// Empties the log as it hands it out, so an expectation sees just the events since the previous
// take.
std::string take_events() {
    return std::exchange(events, "");
}

void enter(Ptr<ActorRecord> object) {
    note("enter", object);
}
GUEST_FUNCTION(sub_001EC980, enter);

void update(Ptr<ActorRecord> object) {
    note("update", object);
}
GUEST_FUNCTION(sub_001EC990, update);

void leave(Ptr<ActorRecord> object) {
    note("exit", object);
}
GUEST_FUNCTION(sub_001EC9A0, leave);

// Sets up three kinds of state: 5 has all three routines, 6 has no exit routine and 7 has none.
// The single room lists itself as its neighbour, so objects on its updated_objects list are
// reached by behaviour_state_update_all.
class BehaviourStateTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        events.clear();
        const struct {
            int state;
            BehaviourState routines;
        } table[] = {
            {5, {enter, update, leave}},
            {6, {enter, update, nullptr}},
            {7, {nullptr, nullptr, nullptr}},
        };
        for (const auto& [state, routines] : table) {
            behaviour_states.as<BehaviourState>()[state] = routines;
        }
        room = room_create(create_frame());
        room->is_ready = true;
        *current_room = room;
        // Depth 0 keeps the room's objects near enough to act. One test raises it to 3 to put them
        // out of reach.
        room->neighbour_count = 1;
        room->neighbours[0] = {room, 0};
    }

    static Ptr<SceneFrame> create_frame() { return scene_frame_create(nullptr, 0, sizeof(SceneFrame)); }

    /// Makes an object in the room.
    Ptr<ActorRecord> make(int state) {
        // The state is written straight into the record, so no enter routine runs and the log
        // stays empty. The node is in no list yet.
        const Ptr<ActorRecord> object = heap_new<ActorRecord>();
        object->behaviour_state = Behaviour(state);
        object->frame = create_frame();
        // The object's room follows from where its frame hangs, so an object must be attached
        // below a room's frame before it can be filed there.
        scene_frame_attach(room->frame, object->frame, 0);
        return object;
    }

    /// The same, and adds it to a room's list.
    Ptr<ActorRecord> make(int state, ListHead& list) {
        const Ptr<ActorRecord> object = make(state);
        list_node_insert(list, object->node, object);
        return object;
    }

    /// Whether the object was filed in its room since the last question.
    static bool was_filed(Ptr<ActorRecord> object) {
        // A linked node has a previous node. Unlinking it after the look clears that again, so the
        // next answer tells of a new filing and not of the old one.
        const bool is_in_list = object->node.previous != nullptr;
        list_node_unlink(object->node);
        return is_in_list;
    }

    Ptr<RoomRecord> room;
};

// Setting the state an object already has still leaves and enters it. From 6 to 7 the log stays
// empty, as 6 has no exit routine and 7 no enter routine, yet the object is filed. The numbers -1
// and 68 are refused: nothing runs, nothing is filed and the state stays 7.
TEST_F(BehaviourStateTest, ChangesRunExitAndEnter) {
    const Ptr<ActorRecord> object = make(0);
    const struct {
        int state;
        const char* events;
        bool is_filed;
    } changes[] = {
        {5, "enter5 ", true}, {5, "exit5 enter5 ", true}, {6, "exit5 enter6 ", true}, {7, "", true}, {-1, "", false},
        {68, "", false},
    };
    for (const auto& [state, expected, is_filed] : changes) {
        behaviour_state_set(object, Behaviour(state));
        EXPECT_EQ(take_events(), expected) << state;
        EXPECT_EQ(was_filed(object), is_filed) << state;
    }
    EXPECT_EQ(object->behaviour_state, 7);
}

// For a borrowed object the change goes to parked_state in its entry. The routines still log 5 and
// then 6, so the object carries those states while they run, but it is back at none afterwards.
TEST_F(BehaviourStateTest, BorrowedObjectsKeepTheirStateForLater) {
    const Ptr<ActorRecord> object = heap_new<ActorRecord>();
    BorrowedObjectEntry& entry = borrowed_objects[1];
    entry.object = object;
    entry.parked_state = Behaviour(5);
    behaviour_state_set(object, Behaviour(6));
    EXPECT_EQ(take_events(), "exit5 enter6 ");
    EXPECT_EQ(object->behaviour_state, Behaviour::none);
    EXPECT_EQ(entry.parked_state, 6);
    EXPECT_TRUE(entry.state_has_changed);
}

// The hero is first in the list and still acts after the others. The frozen object is passed over,
// and the one in state 7 has no update routine, which leaves "update5 update6 ".
TEST_F(BehaviourStateTest, AllNearbyObjectsActAndTheHeroLast) {
    const Ptr<ActorRecord> hero = make(6, room->updated_objects);
    hero->controller = heap_new<HeroController>();
    *hero_actor = hero;
    const Ptr<ActorRecord> frozen = make(5, room->updated_objects);
    frozen->flags = NamedObject::frozen;
    make(5, room->updated_objects);
    make(7, room->updated_objects);
    behaviour_state_update_all();
    EXPECT_EQ(take_events(), "update5 update6 ");

    room->neighbours[0].depth = 3;
    behaviour_state_update_all();
    EXPECT_EQ(take_events(), "");
    // In the door state the hero acts even though his room is now too deep for everyone else.
    hero->controller.as<HeroController>()->state = HeroState::door;
    behaviour_state_update_all();
    EXPECT_EQ(take_events(), "update6 ");
}

// The object is still in the old room's list while its frame already hangs in the cellar. It acts
// once, and the same update then moves it to the cellar's list.
TEST_F(BehaviourStateTest, WhoHasLeftTheRoomIsFiledAnew) {
    const Ptr<RoomRecord> cellar = room_create(create_frame());
    const Ptr<ActorRecord> object = make(5, room->updated_objects);
    scene_frame_unlink(room->frame, object->frame);
    scene_frame_attach(cellar->frame, object->frame, 0);
    behaviour_state_update_all();
    EXPECT_EQ(take_events(), "update5 ");
    EXPECT_EQ(cellar->updated_objects.first->owner, object);
}

TEST_F(BehaviourStateTest, HoldsRunOut) {
    const Ptr<ActorRecord> actor = make(7, room->updated_objects), endless = make(7, room->updated_objects);
    actor->kind = endless->kind = NamedObject::actor;
    const auto hold = [](Ptr<ActorRecord> held, f32 seconds) { actor_hold_start(held->message, seconds, 1, 1); };
    // One and a half frames: after the first update half a frame is left and the actor is busy,
    // and the second update uses that up. A negative time, as in the next line, does not run out.
    hold(actor, static_cast<f32>(1.5 * *frame_duration));
    hold(endless, -1);
    behaviour_state_update_all();
    EXPECT_TRUE(actor_is_busy(actor));
    behaviour_state_update_all();
    EXPECT_FALSE(actor_is_busy(actor));
    EXPECT_EQ(actor->message.hold_mark[3], 7);
    EXPECT_TRUE(actor_is_busy(endless));
}

// The level covers the indices 0 to 2, as end_object is not included, so the socket at 2 loses its
// state. The prop is not in that range, but it follows the socket and is therefore sent to
// Behaviour::prop and filed.
TEST_F(BehaviourStateTest, LevelsEndTheStatesOfTheirObjects) {
    const GuestLocal<LevelSlot> level({.first_object = 0, .end_object = 3});
    const Ptr<ActorRecord> socket = make(5), prop = make(0);
    socket->class_number = ObjectClass::socket;
    named_objects[2] = socket;
    const Ptr<PropStateRecord> state = heap_new<PropStateRecord>();
    state->followed_object = socket;
    prop->controller = state;
    prop_objects[19] = prop;
    behaviour_state_release_level(level);
    EXPECT_EQ(take_events(), "exit5 ");
    EXPECT_TRUE(was_filed(prop));
    EXPECT_EQ(socket->behaviour_state, Behaviour::none);
    EXPECT_EQ(prop->behaviour_state, Behaviour::prop);
}

TEST_F(BehaviourStateTest, PropsRestInTheirSocket) {
    const Ptr<ActorRecord> socket = make(5), prop = make(0);
    const auto type = socket->definition = heap_new<ObjectTypeDef>();
    type->property_count = 1;
    type->properties = heap_new<TypeProperty>();
    type->properties->name = active_property;
    // This points at the value inside the object, so the later reads show what
    // followed_object_restart and followed_object_stop have written there.
    const auto is_filled = named_object_get_property(socket, active_property).as<f32>();
    const Ptr<PropStateRecord> state = heap_new<PropStateRecord>();
    state->followed_object = socket;
    prop->controller = state;
    prop_objects[19] = prop;
    // The prop's frame is left alone here. Its z of 3 after the restart can only have come from
    // the socket.
    scene_frame_move(socket->frame, {1, 2, 3});
    followed_object_restart(socket);
    EXPECT_EQ(*is_filled, 1);
    EXPECT_EQ(scene_frame_world(prop->frame).translation().z, 3);

    // Hidden on purpose, so that the last expectation shows that stopping the socket makes the
    // prop visible again.
    scene_frame_set_visible(prop->frame, false);
    followed_object_stop(socket);
    EXPECT_EQ(*is_filled, 0);
    EXPECT_FALSE(prop->frame->is(SceneFrame::hidden));
}

}  // namespace
