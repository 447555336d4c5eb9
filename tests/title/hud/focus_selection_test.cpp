// Which object the hero aims at, and how he goes on to the next.
#include "title/hud/focus_selection.h"
#include "title/actors/actor_record.h"
#include "title/hud/focus_target.h"
#include "title/level_files/object_type_file.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/linked_list.h"

#include "support/heap_test.h"
#include "support/stand_in.h"

using namespace title;

namespace {

class FocusSelectionTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        node_type_start_module();
        *hero_actor = heap_new<ActorRecord>();
        (*hero_actor)->frame = create_frame({0, 0, 0});
        room = room_create((*hero_actor)->frame);
        *game_clock = 1;
        *focus_height_factor = 1;
    }

    static Ptr<SceneFrame> create_frame(const Vec3& place) {
        const Ptr<SceneFrame> frame = scene_frame_create(GuestText("frame"), *plain_node_type, sizeof(SceneFrame));
        scene_frame_move(frame, place);
        return frame;
    }

    // Puts an object into the hero's room, in the list of idle objects. The default class can be
    // aimed at; the first test passes 1 for one that is passed over.
    Ptr<NamedObject> add(const Vec3& place, u8 class_number = 80) {
        const auto object = heap_new<NamedObject>();
        object->name = Ptr<char>{focus_marker_picture_name};
        object->definition = heap_new<ObjectTypeDef>();
        object->definition->file_name = object->name;
        object->class_number = static_cast<ObjectClass>(class_number);
        object->frame = create_frame(place);
        list_node_insert(room->idle_objects, object->node, object);
        return object;
    }

    static Ptr<NamedObject> next() {
        focus_selection_next();
        return *focus_object;
    }

    Ptr<RoomRecord> room;
};

TEST_F(FocusSelectionTest, GoesFromTheNearestObjectToTheNext) {
    // With nothing in the room there is no target, and the call must cope with the empty list.
    EXPECT_FALSE(next());
    const auto far = add({0, 0, 30}), near = add({0, 0, 10}), middle = add({0, 0, 20});
    // These three must never come up: one behind the hero, one of a class that is not aimed at,
    // though it is the nearest, and one too far away.
    add({0, 0, -10});
    add({0, 0, 5}, 1);
    add({0, 0, 5000});
    *game_clock = 10;
    // The order is by distance, 10, 20, 30, and after the last it begins again with the nearest.
    EXPECT_EQ(next(), near);
    EXPECT_EQ(next(), middle);
    EXPECT_EQ(next(), far);
    EXPECT_EQ(next(), near);

    // The flag is set while the object may already be in the list of choices, so it has to be
    // heeded at the choice as well. Either of the other two will do.
    middle->flags = NamedObject::no_focus_target;
    const Ptr<NamedObject> other = next();
    EXPECT_TRUE(other == near || other == far);
    EXPECT_EQ(*focus_rebuild_time, 10);
    // Whichever of the two was the target, dropping both leaves none.
    focus_target_drop(near);
    focus_target_drop(far);
    EXPECT_FALSE(*focus_object);
}

TEST_F(FocusSelectionTest, AHighObjectMustBeFarOff) {
    const auto high = add({0, 100, 300});
    // The centre is 300 up at a distance of 300, while the frame is only 100 up. Refused with the
    // height test, the same object is accepted once the test is off.
    high->volume.centre.y = 300;  // what he aims at; its looks may end below
    EXPECT_FALSE(next());
    focus_target_set_height_test(0);
    *game_clock = 10;
    EXPECT_EQ(next(), high);
}

}  // namespace
