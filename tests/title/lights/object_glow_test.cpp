// Room parts that glow.
#include "title/lights/object_glow.h"

#include "support/heap_test.h"
#include "title/effects/effect_list.h"
#include "title/files/resource_cache.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/rooms/level_slots.h"
#include "title/rooms/room_table.h"
#include "title/scene/light_node.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"

using namespace title;

namespace {

// Drives glows frame by frame on one room part, a model instance whose resource record is already
// marked as loaded. Glows live in a global table filled by object_glow_add and are emptied by
// level or at shutdown, so the tests read indices, counts and the shared pulse from globals.
class ObjectGlowTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        node_type_start_module();
        light_node_register();
        *current_level_slot = level_slots;
        part = heap_new<RoomInstance>();
        part->frame = scene_frame_create(GuestText("crystal"), *model_node_type, sizeof(ModelInstance));
        const auto file = heap_new<ResourceRecord>();
        file->state = ResourceRecord::loaded;
        file->data = heap_new<ModelResource>();
        part->frame.as<ModelInstance>()->file = file;
    }

    // Only entry 0 is updated, after the shared step of the same frame; 600 frames stand for ten
    // seconds.
    static void update(int frames, u32 on) {
        *effect_frame_time = 1 / 60.0f;
        for (int i = 0; i < frames; ++i) {
            object_glow_update();
            object_glow_update_object(0, on);
        }
    }

    Ptr<RoomInstance> part;
};

TEST_F(ObjectGlowTest, GlowsPulseTogetherAndFade) {
    EXPECT_EQ(object_glow_add(part), 0u);
    const Ptr<SceneFrame> ring = scene_frame_create(GuestText("ring"), *plain_node_type, sizeof(SceneFrame));
    scene_frame_attach(part->frame, ring, 0);
    update(10, true);
    EXPECT_NE(scene_frame_world(ring).axis(2).x, 0) << "what hangs on the part turns";
    // With the first 10 frames this makes 600, enough for the strength to equal the pulse exactly.
    update(590, true);
    const Ptr<LightNode> light = object_glows[0].light;
    EXPECT_EQ(part->frame->links[SceneLink::to_light]->frame, light);
    EXPECT_EQ(light->params.strength, *glow_pulse);
    EXPECT_GT(*glow_pulse, 0);
    update(600, false);
    EXPECT_EQ(light->params.strength, 0);

    // Index 0 is taken, so these 49 fill the table of 50; the next add returns 0xFFFFFFFF.
    for (u32 i = 1; i < 50; ++i) {
        EXPECT_EQ(object_glow_add(part), i);
    }
    EXPECT_EQ(object_glow_add(part), 0xFFFFFFFFu);
    object_glows[7].level = level_slots + 1;
    // The one survivor moves from index 7 to index 0, so an index does not outlast a release.
    object_glow_release_level(level_slots);
    EXPECT_EQ(*glow_count, 1u);
    EXPECT_EQ(object_glows[0].level, level_slots + 1);
    object_glow_shutdown();
    EXPECT_FALSE(part->frame->links[SceneLink::to_light]);
}

TEST_F(ObjectGlowTest, PartsTurnWhereTheyStand) {
    Mat4 place = identity;
    place.translation() = {1, 2, 3};
    scene_frame_place(part->frame, place);
    object_glow_store_place(part->frame);
    *second_glow_phase = 0.25f;
    // A phase of 0.25 is a quarter turn: the z axis (0, 0, 1) comes to lie along x.
    object_glow_turn_y(part->frame);
    EXPECT_NEAR(scene_frame_world(part->frame).axis(2).x, 1, 1e-3);
    object_glow_turn_x(part->frame);
    EXPECT_NEAR(scene_frame_world(part->frame).axis(2).y, -1, 1e-3);
    EXPECT_EQ(distance(scene_frame_world(part->frame).translation(), {1, 2, 3}), 0);
}

}  // namespace
