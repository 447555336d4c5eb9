// Doors: which models become doors, how they open, shut and lock, and how the hero goes through.
#include "support/hero_test.h"
#include "title/camera/camera_manager.h"
#include "title/files/file_stream.h"
#include "title/files/resource_cache.h"
#include "title/hero/hurt/knock_down.h"
#include "title/hero/walking/door_passage.h"
#include "title/lights/room_light_data.h"
#include "title/maths/matrix.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/objects/borrowed_objects.h"
#include "title/rooms/door_link.h"
#include "title/rooms/door_link_control.h"
#include "title/rooms/room_activation.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/node_type.h"
#include "title/scene/portal_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/current_play.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

using namespace title;

namespace {

// Answers every "mod" request with a new, empty ModelResource whatever the path, so the tests need
// no files. The size of a model comes from measure_panel instead.
Ptr<void> load_panel(Ptr<char>) {
    return heap_new<ModelResource>();
}
GUEST_FUNCTION(sub_001ECDA0, load_panel);

// All rooms get the same no_light_data by its address; nothing is allocated here.
Ptr<void> load_dark(Ptr<char>) {
    return Ptr<void>{no_light_data.address};
}
GUEST_FUNCTION(sub_001ECDB0, load_dark);

/// Every model is a panel that lies on its side: x is its height, y its width.
bool measure_panel(Ptr<SceneFrame>, Vec3& low, Vec3& high) {
    // The origin lies on one upright edge, so turning the panel about its x axis swings it on its
    // hinges.
    low = {0, 0, -5};
    high = {200, 100, 5};
    return true;
}
GUEST_FUNCTION(sub_001ECDC0, measure_panel);

/// A hall in the south and a yard in the north, with a door in the wall between them, where z is 0.
class DoorsTest : public HeroTest {
  protected:
    void SetUp() override {
        HeroTest::SetUp();
        start_resource_cache();
        resource_type_register(GuestText("mod"), load_panel, nullptr);
        resource_type_register(GuestText("lgt"), load_dark, nullptr);
        node_type_start_module();
        portal_node_register();
        *model_node_type =
            node_type_register({.is_used = 1, .destroy = model_instance_destroy, .bounds = measure_panel});
        // The hero starts in the room of the base fixture and has to leave it, because begin
        // attaches him to the hall.
        scene_frame_unlink(hero->frame, room->frame);
        room_table_create();
        level = scene_frame_create(GuestText("level"), *plain_node_type, sizeof(SceneFrame));
        hall = add_model("hall");
        yard = add_model(yard_name);
        // Links lead one way, so the opening needs two portals, each linked from one room and on
        // to the other.
        for (const auto& [from, to] : {std::pair(hall, yard), std::pair(yard, hall)}) {
            from->set(SceneFrame::placement_root, true);
            const std::string name = std::string(from->name.get()) + "-" + to->name.get();
            const Ptr<PortalNode> portal = portal_node_create(0, nullptr, GuestText(name));
            scene_frame_attach(from, portal, 0);
            scene_frame_link_add(from, portal, SceneLink::to_neighbour);
            scene_frame_link_add(portal, to, SceneLink::to_neighbour);
        }
        // The name is made from yard_name, so a derived fixture that renames the yard still gets a
        // door that matches both rooms.
        const Ptr<SceneFrame> model = add_model(("Door hall-" + std::string(yard_name)).c_str());
        // The rows turn the panel's x upwards and its y to the east, and put its origin at x -50.
        // Its far edge (0, 100, 0) lands at (50, 0, 0), so the doorway reaches from x -50 to 50
        // and is 200 high.
        scene_frame_place(model, {{{0, 1, 0, 0}, {1, 0, 0, 0}, {0, 0, -1, 0}, {-50, 0, 0, 1}}});
    }

    Ptr<SceneFrame> add_model(const char* name) {
        const auto model = model_instance_create(GuestText(name), GuestText("panel.mod"), ModelLoading::now);
        scene_frame_attach(level, model, 0);
        return model;
    }

    /// Begins the level with the hero in the hall, 80 before the door.
    void begin() {
        // The table must be built before the update can find the hero's room, and the hero must
        // already hang under the hall by then. The forced update comes last, so current_room is
        // set when begin returns.
        room_table_build(level);
        scene_frame_attach(hall, hero->frame, SceneLink::is_visitor);
        scene_frame_move(hero->frame, {20, 0, -80});
        room_table_force_update();
    }

    // It is looked up from the hall on each call, wherever the hero is, so room_a is the hall and
    // room_b the other room throughout a test.
    PortalLink& door() { return *room_find_by_name(GuestText("hall"))->doors; }
    Ptr<SceneFrame> panel() { return door_link_frame(door()); }
    bool is_seen_through() { return !door().portals[0]->is(SceneFrame::hidden); }

    void run(f32 seconds) {
        // Runs whole frames: run(*frame_duration) is exactly one, and any time above 0 gives at
        // least one. The stamp goes up first, so that both updates belong to the new frame.
        for (f32 time = 0; time < seconds; time += *frame_duration) {
            ++*frame_stamp;
            room_table_update();
            door_link_update_all(hero);
        }
    }

    /// Turns the hero to the door, and lets him go through; how many seconds that took, 0 when he was not offered it.
    f32 pass() {
        Mat4 place = scene_frame_world(hero->frame);
        // The wall is at z 0, so from z -80 he faces +1 and from z 80 he faces -1.
        place_face(place, {0, 0, place.translation().z < 0 ? 1.0f : -1.0f});
        scene_frame_place(hero->frame, place);
        // The offer is worked out in the update, so one frame has to pass after the turn before it
        // can be read.
        run(*frame_duration);
        if (!door_offer->is_offered) {
            return 0;
        }
        // The state of the passage lives in the controller's scratch memory; the start and all
        // later steps must get the same block.
        DoorPassage& passage = controller->scratch<DoorPassage>();
        hero_door_passage_start(hero, passage, *door_offer);
        EXPECT_GT(hero->models.last_played->parts->part->rate, 30) << "faster than usual: nobody likes to wait";
        f32 time = 0;
        // Each turn moves the world by a frame before the passage takes a step. The limit of 20
        // seconds ends a passage that hangs, and the returned time then gives it away.
        do {
            run(*frame_duration);
            time += *frame_duration;
        } while (!hero_door_passage_step(hero, passage) && time < 20);
        return time;
    }

    // SetUp reads this, so a derived fixture has to change it in its constructor.
    const char* yard_name = "yard";
    Ptr<SceneFrame> level, hall, yard;
};

TEST_F(DoorsTest, ModelsNamedAfterTwoRoomsAreDoors) {
    // None of these three may count: one names an unknown room, one names a single room, and one
    // does not begin with the word for a door. Both rooms must still have one door each.
    add_model("door hall-nowhere");
    add_model("door hall");
    add_model("window hall-yard");
    room_table_build(level);
    const Ptr<RoomRecord> a = room_find_by_name(GuestText("hall")), b = room_find_by_name(GuestText("yard"));
    ASSERT_EQ(a->door_count, 1u);
    ASSERT_EQ(b->door_count, 1u);
    // A door has a record in each of its rooms, and the two point at each other.
    EXPECT_EQ(a->doors->twin, b->doors);
    EXPECT_EQ(b->doors->twin, a->doors);
    EXPECT_STREQ(b->doors->name, "Door hall-yard");
    EXPECT_EQ(b->doors->room_a, a) << "the order of the name";
    EXPECT_STREQ(b->instances[b->doors->instance_b].name.get(), "Door hall-yard");
    EXPECT_FALSE(a->instances[a->doors->instance_a].frame) << "until the room is switched on";
    EXPECT_FALSE(is_seen_through());

    // All twenty calls return the same room, but the count stops at 15.
    for (int i = 0; i < 20; ++i) {
        EXPECT_EQ(door_link_attach_to_side_a(GuestText("yard"), GuestText("hall"), GuestText("yard")), b);
    }
    EXPECT_EQ(a->doors->side_a_count, 0) << "only the first room's record gets it";
    EXPECT_EQ(b->doors->side_a_count, 15);
    EXPECT_EQ(b->doors->side_b_count, 0);
}

TEST_F(DoorsTest, ScriptsOpenAndShutDoors) {
    begin();
    const Ptr<RoomRecord> a = *current_room, b = door().room_b;
    door_link_open(b, a, 1.5f);
    run(0.5f);
    // Half a second in, the panel is still moving, but the portal must already be shown, since one
    // can look through the gap.
    EXPECT_EQ(door().state, PortalLink::opens);
    EXPECT_TRUE(is_seen_through());
    run(2);
    EXPECT_EQ(door().state, PortalLink::open);
    EXPECT_EQ(door().opening, 2);
    EXPECT_NEAR(door().swing, 1, 1e-5);
    EXPECT_EQ(door().twin->opening, 2) << "it is the same from both sides";
    // Its hinges stay, and its other edge has gone most of a quarter round, to the south.
    const Mat4& place = scene_frame_world(panel());
    EXPECT_NEAR(distance(transform({0, 0, 0}, place), {-50, 0, 0}), 0, 0.01);
    // The edge stays 100 from the hinges, as 7.07 and 99.75 are the sides of a right triangle with
    // that hypotenuse. The turn is about 86 degrees.
    EXPECT_NEAR(distance(transform({0, 100, 0}, place), {-50 + 7.07f, 0, -99.75f}), 0, 0.1);

    // The door is open at this moment, and disabling it must not keep it from swinging shut. The
    // rooms are given in the other order than for the opening: either order finds the door.
    door_link_set_disabled(a, b, true);
    door_link_start_closing(a, b);
    run(2.5f);
    EXPECT_EQ(door().state, PortalLink::locked) << "it locks once it has shut";
    EXPECT_EQ(door().opening, 0);
    EXPECT_FALSE(is_seen_through());
    EXPECT_EQ(pass(), 0);
}

TEST_F(DoorsTest, TheHeroGoesThroughAndBack) {
    begin();
    run(0.1f);
    EXPECT_TRUE(door_offer->is_offered);
    // The offer is gone at 180 and there at 125, so the reach ends somewhere between them.
    scene_frame_move(hero->frame, {20, 0, -180});
    run(0.1f);
    EXPECT_FALSE(door_offer->is_offered) << "too far off";
    scene_frame_move(hero->frame, {20, 0, -125});
    run(0.1f);
    EXPECT_TRUE(door_offer->is_offered) << "as near as he comes when the camera is between him and the door";
    scene_frame_move(hero->frame, {20, 0, -80});

    const f32 time = pass();
    EXPECT_GT(time, 0.5);
    EXPECT_LT(time, 5);
    EXPECT_EQ(scene_frame_parent(hero->frame), yard);
    EXPECT_EQ(*current_room, door().room_b);
    EXPECT_GT(place_of(hero->frame).z, 50);
    // He set out at x 20 and is led through the middle of the doorway, between -50 and 50.
    EXPECT_EQ(place_of(hero->frame).x, 0);
    // The door gets one more frame after the passage has ended; its state is read after that.
    run(*frame_duration);
    EXPECT_EQ(door().state, PortalLink::closed);
    EXPECT_FALSE(is_seen_through());
    const Vec3& shut = scene_frame_world(panel()).axis(1);
    // The last frame's placement equals the present one, so the panel has jumped shut with no
    // movement left to draw.
    EXPECT_EQ(distance(panel()->previous_world().axis(1), shut), 0) << "nobody sees it swing past the view";

    EXPECT_EQ(pass(), 0) << "he has gone on, out of its reach";
    scene_frame_move(hero->frame, {0, 0, 80});
    EXPECT_GT(pass(), 0);
    EXPECT_EQ(scene_frame_parent(hero->frame), hall);
    EXPECT_LT(place_of(hero->frame).z, -50);
}

TEST_F(DoorsTest, TheCameraLooksAtTheDoorFromTheHerosSide) {
    begin();
    scene_frame_move(hero->frame, {20, 0, -32});  // he has walked up against it
    // The offer has to be renewed for the place where he now stands.
    run(*frame_duration);
    DoorPassage& passage = controller->scratch<DoorPassage>();
    // The passage is started by hand here, so the hero's state and the camera's target are set by
    // hand as well.
    controller->state = HeroState::door;
    *camera_target = hero;
    hero_door_passage_start(hero, passage, *door_offer);
    EXPECT_FALSE(hero_door_passage_step(hero, passage));
    const Vec3 before = place_of(*view_camera);
    // The camera stands well back in the hall, and its z axis points mostly north, towards the
    // door.
    EXPECT_LT(before.z, -200);
    EXPECT_GT(scene_frame_world(*view_camera).axis(2).z, 0.7);
    // The passage must not end on the way to step 2, where the camera changes sides.
    while (*door_passage_step < 2) {
        run(*frame_duration);
        ASSERT_FALSE(hero_door_passage_step(hero, passage));
    }
    EXPECT_GT(place_of(*view_camera).z, 200) << "he is in the doorway";
    EXPECT_EQ(scene_frame_parent(*view_camera), yard);
}

TEST_F(DoorsTest, TheDoorStaysOpenForThoseWhoFollow) {
    begin();
    run(*frame_duration);
    DoorPassage& passage = controller->scratch<DoorPassage>();
    hero_door_passage_start(hero, passage, *door_offer);
    // A borrowed object together with a running staged walk holds the passage open. The loop waits
    // 20 seconds, while an undisturbed passage takes less than 5.
    borrowed_objects[0].object = make_actor("follower");
    *staged_walk_is_running = true;
    for (f32 time = 0; time < 20; time += *frame_duration) {
        run(*frame_duration);
        ASSERT_FALSE(hero_door_passage_step(hero, passage));
    }
    EXPECT_GT(place_of(hero->frame).z, 300);
    EXPECT_EQ(door().state, PortalLink::open);
    // Emptying the slot is enough to let the passage end, although the staged walk is still marked
    // as running.
    borrowed_objects[0] = {};
    run(*frame_duration);
    // The end takes two steps: the first still reports that the passage goes on, the second that
    // it is over.
    EXPECT_FALSE(hero_door_passage_step(hero, passage));
    EXPECT_TRUE(hero_door_passage_step(hero, passage));
    run(*frame_duration);
    EXPECT_EQ(door().state, PortalLink::closed);
}

struct LargeRoomTest : DoorsTest {
    // The level is the same as in DoorsTest; the name of the second room alone makes it a large
    // one. It is set before SetUp builds the level and names the door.
    LargeRoomTest() { yard_name = "stairs"; }
};

TEST_F(LargeRoomTest, GetsTheMemoryOfTheRoomThatHeLeaves) {
    begin();
    // The record is kept here because current_room points to the other room after the passage.
    const Ptr<RoomRecord> left = *current_room;
    EXPECT_GT(pass(), 0);
    EXPECT_EQ(scene_frame_parent(hero->frame), yard);
    EXPECT_TRUE((*current_room)->is_active);
    // The hall and the stairs are not both on after the passage: the room behind him has been
    // switched off, and going back has to switch it on again.
    EXPECT_FALSE(left->is_active);
    run(0.1f);
    scene_frame_move(hero->frame, {0, 0, 80});
    EXPECT_GT(pass(), 0);
    EXPECT_EQ(scene_frame_parent(hero->frame), hall);
    EXPECT_TRUE(left->is_active);
}

TEST_F(LargeRoomTest, GivesOthersTheirPlaceBackWhenTheHeroStaysOutside) {
    // The lamp has to hang under the hall before begin builds the table, to be counted among the
    // hall's models.
    scene_frame_change_parent(add_model("lamp"), hall);
    // A third room, joined to the hall by portals without a door, is on while the hero stands in
    // the hall. It is the one that has to give way.
    const Ptr<SceneFrame> attic = add_model("attic");
    attic->set(SceneFrame::placement_root, true);
    for (const auto& [from, to] : {std::pair(hall, attic), std::pair(attic, hall)}) {
        const Ptr<PortalNode> hatch = portal_node_create(0, nullptr, GuestText("hatch"));
        scene_frame_link_add(from, hatch, SceneLink::to_neighbour);
        scene_frame_link_add(hatch, to, SceneLink::to_neighbour);
    }
    begin();
    run(*frame_duration);
    const Ptr<RoomRecord> other = room_find_by_name(GuestText("attic"));
    ASSERT_TRUE(other && other->is_active);
    DoorPassage& passage = controller->scratch<DoorPassage>();
    hero_door_passage_start(hero, passage, *door_offer);
    // Starting the passage is enough to switch the attic off; no frame has run in between.
    EXPECT_FALSE(other->is_active);
    // A shut door ends the passage with the hero still in the hall, and the next room update
    // brings the attic back.
    door_link_start_closing(door().room_a, door().room_b);
    EXPECT_TRUE(hero_door_passage_step(hero, passage));
    run(*frame_duration);
    EXPECT_TRUE(other->is_active);

    hero_door_passage_start(hero, passage, *door_offer);
    EXPECT_FALSE(other->is_active);
    *knock_down_state = KnockDownState::moved;
    // No room update runs here, so the knock-down itself must bring back what the passage had
    // switched off.
    hero_knock_down_update();
    EXPECT_TRUE(other->is_active) << "knocked down at the door, he comes back to the same room";
    EXPECT_TRUE((*current_room)->instances[1].frame);
}

TEST_F(DoorsTest, AScriptCanTakeTheHeroAwayFromADoor) {
    begin();
    run(*frame_duration);
    DoorPassage& passage = controller->scratch<DoorPassage>();
    hero_door_passage_start(hero, passage, *door_offer);
    run(0.5f);
    EXPECT_FALSE(hero_door_passage_step(hero, passage));
    // This is far out of reach of the door, so the next step has to give up the passage instead of
    // leading him on.
    scene_frame_move(hero->frame, {0, 0, -2000});
    EXPECT_TRUE(hero_door_passage_step(hero, passage));
    // This gives the door time to swing shut by itself, and shows that the hero is left where the
    // script put him.
    run(2.5f);
    EXPECT_EQ(door().state, PortalLink::closed);
    EXPECT_EQ(place_of(hero->frame).z, -2000);
    EXPECT_EQ(*next_camera_mode, CameraMode::follow);
}

TEST_F(DoorsTest, AScriptCanShutTheDoorInTheHerosFace) {
    begin();
    run(*frame_duration);
    DoorPassage& passage = controller->scratch<DoorPassage>();
    hero_door_passage_start(hero, passage, *door_offer);
    run(0.5f);
    EXPECT_FALSE(hero_door_passage_step(hero, passage));
    door_link_start_closing(door().room_a, door().room_b);
    EXPECT_TRUE(hero_door_passage_step(hero, passage)) << "he waits for ever";
    EXPECT_EQ(*next_camera_mode, CameraMode::follow);
    // He has not been drawn through the wall: z is still on the hall's side.
    EXPECT_LT(place_of(hero->frame).z, 0);
}

}  // namespace
