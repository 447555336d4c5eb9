// The lights of effects.
#include "title/effects/effect_light.h"

#include "support/effect_test.h"
#include "title/actors/actor_record.h"
#include "title/effects/spells/light_spell_glow.h"
#include "title/rooms/room_table.h"
#include "title/system/game_state.h"

using namespace title;

namespace {

// Gives the level a single room with a plain frame, so that attaching a light to the rooms leaves
// a link on that frame which the tests can look at.
class EffectLightTest : public EffectTest {
  protected:
    void SetUp() override {
        EffectTest::SetUp();
        effect_light_register();
        light_node_register();
        room = heap_new<RoomRecord>();
        room->frame = make_frame("room");
        level_rooms[0] = room;
        *room_count = 1;
    }

    static Ptr<SceneFrame> make_frame(const char* name) {
        return scene_frame_create(GuestText(name), *plain_node_type, sizeof(SceneFrame));
    }

    static void place(Ptr<SceneFrame> frame, const Vec3& position) {
        Mat4 matrix = identity;
        matrix.translation() = position;
        scene_frame_place(frame, matrix);
    }

    // Runs the light's own update and reads the place of its node, so a test sees where the light
    // shines and not where its effect is.
    static Vec3 place_after_update(Ptr<EffectLight> light) {
        light->update(light);
        return scene_frame_world(light->node).translation();
    }

    Ptr<RoomRecord> room;
};

TEST_F(EffectLightTest, ShinesWhereItsEffectIsWhileItIsAttached) {
    const auto effect = effect_object_create(GuestText("spark"), *plain_node_type, sizeof(EffectObject));
    const Ptr<EffectLight> light = effect_light_create_for(effect);
    place(effect, {5, 0, 0});
    // The effect is at x = 5, but a light that is not attached does not follow it.
    EXPECT_EQ(place_after_update(light).x, 0);

    effect_light_attach_to_rooms(light);
    // The second call must not add a second link; the check that the link has no next one shows
    // this.
    effect_light_attach_to_rooms(light);
    EXPECT_EQ(place_after_update(light).x, 5);
    const Ptr<SceneLink> link = room->frame->links[3];
    ASSERT_TRUE(link);
    EXPECT_EQ(link->frame, light->node);
    EXPECT_FALSE(link->next);

    effect_light_detach_from_rooms(light);
    EXPECT_FALSE(room->frame->links[3]);
    effect_light_destroy_of(effect, light);
    // The effect is still counted after its light is gone.
    EXPECT_EQ(*effect_count, 1);
}

TEST_F(EffectLightTest, TheLightSpellStaysNearTheHero) {
    *hero_actor = heap_new<ActorRecord>();
    (*hero_actor)->frame = make_frame("hero");
    const auto effect = effect_object_create(Ptr<char>{0x203D94}, *light_spell_glow_node_type, sizeof(EffectObject));
    const Ptr<EffectLight> light = effect_light_create_for(effect);
    effect_light_attach_to_rooms(light);
    // The limit is read from the game's memory. A distance of 100 along z is cut down to it, while
    // the height of 7 passes unchanged, and so does a z of 1.
    const f64 farthest = *Ptr<const f32>{0x1FB4D4};
    place(effect, {0, 7, 100});
    EXPECT_NEAR(place_after_update(light).z, farthest, 0.001);
    EXPECT_EQ(place_after_update(light).y, 7);
    place(effect, {0, 7, 1});
    EXPECT_EQ(place_after_update(light).z, 1);
}

}  // namespace
