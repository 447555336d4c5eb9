// The hub: its floors, its sky, and how its rooms are prepared.
#include "title/special_levels/hub_frame.h"
#include "title/special_levels/hub_rooms.h"

#include "app/settings.h"
#include "support/heap_test.h"
#include "support/stand_in.h"
#include "title/cutscenes/cutscene_timeline.h"
#include "title/files/resource_cache.h"
#include "title/models/animation/pose_object.h"
#include "title/models/model_instance.h"
#include "title/objects/named_objects.h"
#include "title/rooms/door_link.h"
#include "title/rooms/level_slots.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/portal_node.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/current_play.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

using namespace title;

namespace {

// Prepares the hub's rooms and runs its per-frame updates on rooms and models without any real
// geometry, as this loader yields nothing. The tests write the shared state themselves, such as
// the current room, the camera and the level slots, then call a hub function and read back
// visibility, places and counts. The floors follow the hero's height, the sky follows the camera
// while a sub-level is loaded, and distant objects give way to a picture. Models and portals need
// their node types, so the fixture registers those before a test makes a room.
Ptr<void> load_nothing(Ptr<char>) {
    return nullptr;
}
GUEST_FUNCTION(sub_001ECD00, load_nothing);

class HubTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        start_resource_cache();
        resource_type_register(GuestText("mod"), load_nothing, nullptr);
        node_type_start_module();
        portal_node_register();
        *model_node_type = node_type_register({.is_used = 1});
    }

    static Ptr<SceneFrame> create_frame(const char* name) {
        // Each frame gets the size of a CameraNode, so that a plain frame can serve as the camera
        // after a cast.
        return scene_frame_create(GuestText(name), *plain_node_type, sizeof(CameraNode));
    }
    static Ptr<RoomRecord> add_room(Ptr<char> name) {
        return room_create(model_instance_create(name, GuestText("a.mod"), ModelLoading::now));
    }
};

TEST_F(HubTest, FloorsAroundTheHeroAreShown) {
    const auto hero = heap_new<NamedObject>();
    hero->frame = create_frame("hero");
    *hero_actor = hero.as<ActorRecord>();
    for (int i = 0; i < 8; ++i) {
        hub_floor_rooms[i] = add_room(GuestText("floor" + std::to_string(i)));
    }
    hub_floor_rooms[7] = nullptr;  // a level can lack one
    *hub_floors_room = *current_room = hub_floor_rooms[0];
    *hub_floor_band = -1;
    // The text lists the visible floors by their draw order: "102" is the hero's floor 1, then the
    // one below, then the one above. Floor 0 has none below, and floor 7 is missing, so 3100 shows
    // "65" and 3101 just "6". The pairs 700.9 and 701, 3100 and 3101 lie on both sides of a limit.
    const struct {
        f32 height;
        s32 floor;
        std::string shown;
    } cases[] = {{-500, 0, "01"}, {700.9f, 0, "01"}, {701, 1, "102"}, {3100, 6, "65"}, {3101, 7, "6"}, {9999, 7, "6"}};
    for (const auto& [height, floor, shown] : cases) {
        scene_frame_move(hero->frame, {0, height, 0});
        hub_frame_update_floor_band();
        EXPECT_EQ(*hub_floor_band, floor) << height;
        // Each visible floor writes its digit at the place of its order. Places that a missing
        // floor leaves blank are erased before the comparison.
        std::string order(3, ' ');
        for (int i = 0; i < 7; ++i) {
            if (hub_floor_rooms[i]->is_visible) {
                order[hub_floor_rooms[i]->order] = static_cast<char>('0' + i);
            }
        }
        std::erase(order, ' ');
        EXPECT_EQ(order, shown) << height;
    }
    *current_room = hub_floor_rooms[1];
    // The hero is now in another room than hub_floors_room, which must reset the band to -1.
    hub_frame_update_floor_band();
    EXPECT_EQ(*hub_floor_band, -1);
}

TEST_F(HubTest, TheSkyLeavesItsRoomAndFollowsTheCamera) {
    const Ptr<RoomRecord> room = add_room(sky_room_name);
    // The room is its own neighbour, so a search through neighbours meets it as well.
    room->neighbours[0] = {room, 0};
    room->neighbour_count = 1;
    room->instance_count = 4;
    room->instances = heap_new<RoomInstance>(4);
    const Ptr<char> names[] = {empty_text, second_sky_model_name, empty_text, empty_text};
    for (u32 i = 0; i < 4; ++i) {
        // Instance 1 is the sky to be taken out. Instance 3 hangs on instance 2, which shows
        // whether parents are renumbered.
        room->instances[i] = {.name = names[i], .model_name = heap_new<char>(8), .parent = i == 3 ? 2u : 0u};
        std::strcpy(room->instances[i].model_name.get(), "sky.mod");
    }
    // The pivot lies 3 above the model's origin and the placement is unturned, so this height
    // alone shifts the sky against the camera.
    room->instances[1].pivot = {0, 3, 0};
    room->instances[1].placement[0] = {1, 0, 0};
    room->instances[1].placement[1] = {0, 1, 0};
    room->instances[1].placement[2] = {0, 0, 1};
    room->door_count = 1;
    room->doors = heap_new<PortalLink>();
    room->doors->room_a = room;
    room->doors->instance_a = 3;
    room->doors->instance_b = 3;
    // Taking out instance 1 moves the later ones down by one: parent 2 becomes 1, and the door's
    // instance 3 becomes 2. The door's other side does not belong to this room and keeps its 3.
    hub_rooms_promote_sky_model();

    const Ptr<ModelInstance> sky = *hub_sky_model;
    ASSERT_TRUE(sky);
    EXPECT_EQ(room->instance_count, 3u);
    EXPECT_EQ(room->instances[2].parent, 1u);
    EXPECT_EQ(room->doors->instance_a, 2);
    EXPECT_EQ(room->doors->instance_b, 3) << "that one is in another room";
    // An idle count of 1 keeps the model from being shown; the updates below switch it between 0
    // and 1.
    EXPECT_EQ(sky->file->idle_count, 1);

    const auto camera = create_frame("camera");
    *view_camera = camera.as<CameraNode>();
    scene_frame_attach(room->frame, camera, 0);
    scene_frame_move(camera, {10, 20, 30});
    hub_frame_update_sky_model();
    EXPECT_FALSE(*hub_sky_model_is_shown) << "there is no sub-level";
    *level_slot_count = 2;
    // A loaded level with the sub-level's name is what makes the sky appear, and dropping the slot
    // count to 1 takes it away again.
    std::strcpy(level_slots[1].name, sub_level_root_name.get());
    hub_frame_update_sky_model();
    EXPECT_EQ(sky->file->idle_count, 0);
    EXPECT_EQ(sky->parent_link()->frame, room->frame);
    // The camera's height of 20 less the pivot's 3.
    EXPECT_EQ(scene_frame_world(sky).translation().y, 17);
    *level_slot_count = 1;
    hub_frame_update_sky_model();
    EXPECT_EQ(sky->file->idle_count, 1);
    hub_frame_release();
    // The second release must find the sky already gone and do nothing.
    hub_frame_release();
    EXPECT_FALSE(*hub_sky_model);
}

/// Fast pictures show what lies between two ticks, and slow ones come after several.
TEST_F(HubTest, TheSkyMovesWithTheViewAtEveryFrameRate) {
    constexpr int ticks_in_second = 60;
    const Ptr<RoomRecord> room = add_room(sky_room_name);
    const auto camera = create_frame("camera");
    *view_camera = camera.as<CameraNode>();
    *hub_sky_model = model_instance_create(second_sky_model_name, GuestText("a.mod"), ModelLoading::now);
    scene_frame_attach(room->frame, camera, 0);
    scene_frame_attach(room->frame, *hub_sky_model, 0);
    *level_slot_count = 2;
    std::strcpy(level_slots[1].name, sub_level_root_name.get());
    for (const int pictures_in_second : {30, 45, 60, 240}) {
        u32 tick = 0;
        for (int picture = 0; picture < pictures_in_second; ++picture) {
            // The time of the picture in ticks. At 30 pictures a second each step is two ticks, at
            // 240 it is a quarter of one, so the second picture lies at 0.25.
            const f64 ticks = static_cast<f64>(picture) / pictures_in_second * ticks_in_second;
            // Runs the ticks that have come due, which can be none, one or two. The camera moves
            // here, while the sky is updated once per picture.
            for (; tick <= ticks; ++tick) {
                ++*frame_stamp;
                scene_frame_move(camera, {static_cast<f32>(10 * tick), 0, 0});
            }
            *frame_fraction = static_cast<f32>(ticks - std::floor(ticks));
            hub_frame_update_sky_model();
            Mat4 view, sky;
            scene_frame_interpolated_matrix(camera, view);
            scene_frame_interpolated_matrix(*hub_sky_model, sky);
            // Both are compared after interpolation, since that is what is drawn. A sky that kept
            // to whole ticks would trail the view by up to 10 units.
            ASSERT_NEAR(sky.translation().x, view.translation().x, 0.01) << pictures_in_second;
        }
    }
}

TEST_F(HubTest, FindsItsFloorsByTheirNames) {
    // The table of names is filled through its address, with texts from the heap that fit 8 bytes
    // including the final zero.
    const Ptr<Ptr<char>> names{hub_floor_room_names.address};
    for (int i = 0; i < 8; ++i) {
        names[i] = heap_new<char>(8);
        std::snprintf(names[i].get(), 8, "floor%d", i);
    }
    const Ptr<RoomRecord> third = add_room(names[2]), last = add_room(names[7]);
    hub_rooms_set_up();
    // A floor whose room is not found stays null and must not shift the others: rooms 2 and 7 keep
    // their own numbers.
    EXPECT_FALSE(hub_floor_rooms[0]);
    EXPECT_EQ(hub_floor_rooms[2], third);
    EXPECT_EQ(hub_floor_rooms[7], last);
}

TEST_F(HubTest, IsSetUpAlsoWhenRoomsAreMissing) {
    // No rooms exist yet, and the setup must still run to its end.
    hub_rooms_set_up();
    EXPECT_TRUE(*hub_is_set_up);
    EXPECT_EQ(*hub_floor_band, -1);

    const Ptr<RoomRecord> a = add_room(first_cut_room_name), b = add_room(second_cut_room_name);
    // Links the rooms through a portal in both directions, a to b first. Each room is thus on the
    // giving side once and on the receiving side once, in opposite order, so the hidden link is
    // the second in a's list and the first in b's.
    for (const auto& [from, to] : {std::pair(a, b), std::pair(b, a)}) {
        const auto portal = portal_node_create(0, nullptr, nullptr);
        scene_frame_link_add(from->frame, portal, SceneLink::to_neighbour);
        scene_frame_link_add(portal, to->frame, SceneLink::to_neighbour);
    }
    hub_rooms_cut_frame_links();
    EXPECT_TRUE(a->frame->links[SceneLink::to_neighbour]->next->flags & SceneLink::hidden);
    EXPECT_TRUE(b->frame->links[SceneLink::to_neighbour]->flags & SceneLink::hidden);
}

TEST_F(HubTest, APictureStandsInForWhatIsFarAhead) {
    const Ptr<RoomRecord> room = *hub_entry_room = *current_room = add_room(GuestText("hall"));
    const Ptr<SceneFrame> camera = create_frame("camera");
    *view_camera = camera.as<CameraNode>();
    const auto make = [&](f32 ahead, f32 aside = 0) {
        const auto object = heap_new<NamedObject>();
        object->frame = create_frame("object");
        object->models.pose = heap_new<PoseObject>();
        object->half_extents.y = 3;
        scene_frame_move(object->frame, {aside, 0, ahead});
        // The object has to be in the current room's list of idle objects to be considered for
        // hiding.
        list_node_insert(room->idle_objects, object->node, object);
        return object;
    };
    const auto far_away = make(2000), behind = make(-2000), near_by = make(200);
    // As far ahead as the first one but 2200 to the side: out of view with the usual setting, in
    // view with 130.
    const auto only_in_wide_pictures = make(2000, 2200);
    *hub_stand_in = heap_new<NamedObject>();
    (*hub_stand_in)->frame = create_frame("picture");

    hub_frame_hide_facing_objects();
    EXPECT_EQ(*hub_hidden_object_count, 2u);
    // Drawing also shows the hidden objects again, so the next round starts afresh.
    hub_frame_draw_facing_objects();
    app::settings().fov = 130;
    hub_frame_hide_facing_objects();
    // The settings outlive this test, so the usual value is put back straight after the call.
    app::settings().fov = 100;
    EXPECT_EQ(*hub_hidden_object_count, 1u);
    EXPECT_TRUE(far_away->frame->is(SceneFrame::hidden));
    EXPECT_FALSE(behind->frame->is(SceneFrame::hidden) || near_by->frame->is(SceneFrame::hidden));
    EXPECT_FALSE(only_in_wide_pictures->frame->is(SceneFrame::hidden)) << "there is no picture in its place";
    hub_frame_draw_facing_objects();
    EXPECT_FALSE(far_away->frame->is(SceneFrame::hidden));
    const Mat4& picture = scene_frame_world((*hub_stand_in)->frame);
    // The picture was left where the distant object stands, and its size comes from the object's
    // half height of 3 times the fixed scale.
    EXPECT_EQ(picture.translation().z, 2000);
    EXPECT_EQ(picture.axis(0).x, 3 * hub_stand_in_scale);

    *current_room = nullptr;
    // Without a current room there is nothing to hide, and the count of the round before must not
    // remain.
    hub_frame_hide_facing_objects();
    EXPECT_EQ(*hub_hidden_object_count, 0u);
}

}  // namespace
