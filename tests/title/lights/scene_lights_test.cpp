// Lights that shine by the light spell: those that scripts name, those on objects, and the main light.
#include "title/lights/scene_lights.h"

#include "support/drawing_test.h"
#include "title/actors/actor_record.h"
#include "title/level_files/level_object_loader.h"
#include "title/lights/scene_light_texture.h"
#include "title/models/model_instance.h"
#include "title/objects/named_objects.h"
#include "title/rooms/level_slots.h"
#include "title/rooms/room_table.h"
#include "title/scene/light_node.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Exercises the lights of the light spell through their globals: lights bound to room parts by
// name, lights on objects, the main light on the spell's holder, and the picture of rays. SetUp
// builds one room with a single part called "Lamp" in the first level slot. Named lights fade over
// many updates, so their tests let them settle before they read a strength.
class SceneLightsTest : public DrawingTest {
  protected:
    // The node types come first, because creating a frame reads the registered type from its
    // global.
    void SetUp() override {
        DrawingTest::SetUp();
        node_type_start_module();
        light_node_register();
        *model_node_type = node_type_register({});
        *current_level_slot = level_slots;
        scene_light_init();

        room = heap_new<RoomRecord>();
        room->instance_count = 1;
        room->instances = heap_new<RoomInstance>();
        room->instances->frame = scene_frame_create(GuestText("Lamp"), *model_node_type, sizeof(ModelInstance));
        room->instances->name = room->instances->frame->name;
    }

    /// The strength of the first named light once nothing changes any more.
    static f32 strength() {
        for (int tick = 0; tick < 1000; ++tick) {
            scene_light_update();
        }
        return named_lights[0].light->params.strength;
    }

    Ptr<RoomRecord> room;
};

TEST_F(SceneLightsTest, NamedLightsNeedTheSpellAndTheirSwitch) {
    const GuestText lamp("lamp");
    scene_light_add_named(lamp, 0, false);
    // Names are compared without regard to case, so this is a duplicate, and the name of 32
    // characters is refused; one light remains.
    scene_light_add_named(GuestText("LAMP"), 0, false);
    scene_light_add_named(GuestText(std::string(32, 'x')), 0, false);
    EXPECT_EQ(*named_light_count, 1u);
    scene_light_room_activated(room, 0);
    EXPECT_EQ(room->instances->frame->links[SceneLink::to_light]->frame, named_lights[0].light);
    // Every bit but the highest is set in the part's mask of excluded lights.
    EXPECT_EQ(room->instances->frame.as<ModelInstance>()->excluded_lights, 0x7FFFFFFFu);

    scene_light_switch_named(lamp, true);
    // The switch alone does not light the lamp; the strength rises to 1 only when the spell burns
    // as well.
    EXPECT_EQ(strength(), 0);
    EXPECT_FALSE(scene_light_is_named_on(lamp));
    scene_light_set_spell_burns(1);
    EXPECT_EQ(strength(), 1);
    EXPECT_TRUE(scene_light_is_named_on(lamp));
    EXPECT_TRUE(scene_light_is_named_on(GuestText("")));
    scene_light_set_proximity_high();
    EXPECT_EQ(strength(), 0) << "it shines while nobody is near";

    // Deactivating a room unlinks the light from the part but keeps its entry, which goes only
    // when its own level is released.
    scene_light_room_deactivated(room, 0);
    EXPECT_FALSE(room->instances->frame->links[SceneLink::to_light]);
    scene_light_release_level(level_slots + 1);
    EXPECT_EQ(*named_light_count, 1u);
    scene_light_release_level(level_slots);
    EXPECT_EQ(*named_light_count, 0u);
}

TEST_F(SceneLightsTest, ARoomThatIsOnGetsItsNamedLightAtOnce) {
    *room_count = 2;
    // The first room is inactive and has no parts, so the search for the name must go on to the
    // second.
    level_rooms[0] = heap_new<RoomRecord>();
    level_rooms[1] = room;
    room->is_active = true;
    scene_light_add_named(GuestText("lamp"), 0, false);
    // Adding the name has already linked the light, since the room was active; activating the room
    // again must not link it a second time.
    scene_light_room_activated(room, 0);
    const Ptr<SceneLink> link = room->instances->frame->links[SceneLink::to_light];
    ASSERT_TRUE(link);
    EXPECT_EQ(link->frame, named_lights[0].light);
    EXPECT_FALSE(link->next) << "it shines there twice";
}

TEST_F(SceneLightsTest, AnObjectHasOneLightAtMost) {
    // Seven objects for a table of six, each offered twice; the count stops at 6, and null is
    // ignored.
    const Ptr<NamedObject> objects = heap_new<NamedObject>(7);
    for (NamedObject& object : items(objects, 7)) {
        object.frame = scene_frame_create(GuestText("object"), *plain_node_type, sizeof(SceneFrame));
        scene_light_add_object(Ptr<NamedObject>::of(object));
        scene_light_add_object(Ptr<NamedObject>::of(object));
    }
    scene_light_add_object(nullptr);
    EXPECT_EQ(*object_light_count, 6u);
    const Mat4& place = scene_frame_world(object_lights[0].light);
    // The light's x and y axes must stay at right angles, or its frame would be skewed.
    EXPECT_NEAR(dot(place.axis(0), place.axis(1)), 0, 1e-6);
    scene_light_shutdown();
    // Shutdown also unlinks the lights from the objects they shone on.
    EXPECT_FALSE(objects->frame->links[SceneLink::to_light]);
}

TEST_F(SceneLightsTest, TheMainLightHangsOnItsHolder) {
    const Ptr<NamedObject> holder = heap_new<NamedObject>();
    holder->frame = scene_frame_create(GuestText("holder"), *plain_node_type, sizeof(SceneFrame));
    scene_light_load_level();
    // The light points straight down as soon as the level is loaded, before it has a holder.
    EXPECT_NEAR(scene_frame_world(*scene_main_light).axis(2).y, -1, 1e-5);
    *light_spell_holder = holder;
    *current_level = Level::day_1;
    scene_light_set_strength(0.5f);
    scene_light_set_spell_burns(1);
    EXPECT_EQ(scene_light_get_strength(), 0.5);
    // Lighting the spell sets the next strength to 1 and leaves the current one at the 0.5 set
    // before.
    EXPECT_EQ(*next_light_spell_strength, 1);
    // The main light hangs on the link for shadow lights, not on to_light like the others, and is
    // unlinked when the spell goes out.
    EXPECT_EQ(holder->frame->links[SceneLink::to_shadow_light]->frame, *scene_main_light);
    scene_light_set_spell_burns(0);
    EXPECT_FALSE(holder->frame->links[SceneLink::to_shadow_light]);
    // Nothing is checked from here on: a second reset in a row and a new lighting after it have
    // only to return.
    scene_light_reset();
    scene_light_reset();
    scene_light_set_spell_burns(1);
}

TEST_F(SceneLightsTest, RaysShowWhoIsNear) {
    const Ptr<ActorRecord> actors = heap_new<ActorRecord>(3);
    for (ActorRecord& actor : items(actors, 3)) {
        actor.frame = scene_frame_create(GuestText("actor"), *plain_node_type, sizeof(SceneFrame));
    }
    const Ptr<ActorRecord> hero = actors, holder = actors + 1, hidden = actors + 2;
    hidden->behaviour_state = Behaviour{36};
    *hero_actor = hero;
    *light_spell_holder = holder;
    // Only this actor enters the list of named objects; hero and holder are known through their
    // own globals.
    named_objects[(*named_object_count)++] = hidden;
    *light_spell_level = 1;
    // The vertex list is emptied first, so each count covers a single update.
    const auto count_vertices = [&] {
        renderer->vertices.clear();
        scene_light_texture_update();
        return renderer->vertices.size();
    };
    EXPECT_EQ(count_vertices(), 0u) << "the spell does not burn";
    *light_spell_burns = 1;
    // All three actors stand at the origin, and the 150 vertices belong to the hidden one: they
    // vanish when it alone moves 2000 away.
    EXPECT_EQ(count_vertices(), 150u);
    EXPECT_FALSE(*light_spell_picture_is_empty);
    Mat4 place = identity;
    place.translation().x = 2000;
    scene_frame_place(hidden->frame, place);
    EXPECT_EQ(count_vertices(), 0u);
    EXPECT_TRUE(*light_spell_picture_is_empty);
}

}  // namespace
