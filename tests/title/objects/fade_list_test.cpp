// Objects that fade out of sight and back in.
#include "title/objects/fade_list.h"

#include "support/heap_test.h"
#include "title/effects/effect_list.h"
#include "title/files/resource_cache.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"

using namespace title;

namespace {

// Fades one hand-made model out and in and watches its opacity, its hidden flag and the number of
// heap blocks. A fade gives the model material overrides while it runs and takes them away when it
// ends, so the block count shows whether anything was left behind. The frame time is fixed at 0.5,
// so each update moves the opacity by half the given speed.
class FadeListTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        start_resource_cache();
        node_type_start_module();
        *model_node_type = node_type_register({});
        *effect_frame_time = 0.5f;
        fade_list_init();
        instance = scene_frame_create(GuestText("model"), *model_node_type, sizeof(ModelInstance)).as<ModelInstance>();
        const Ptr<ModelResource> model = heap_new<ModelResource>();
        model->part_count = 1;
        model->parts = heap_new<ModelPart>();
        model->parts->material_count = 1;
        model->parts->materials = heap_new<ModelMaterial>();
        instance->file = heap_new<ResourceRecord>();
        instance->file->state = ResourceRecord::loaded;
        instance->file->data = model;
    }

    // -1 means that the model has no overrides, which keeps this apart from an opacity of 0.
    f32 opacity() const { return instance->overrides ? instance->overrides->block.constant_alpha : -1; }

    f32 update() const {
        fade_list_update();
        return opacity();
    }

    Ptr<ModelInstance> instance;
};

TEST_F(FadeListTest, FadesOutAndHides) {
    const s32 blocks = heap()->block_count;
    // A speed of 0.5 over a frame of 0.5 takes off 0.25 with each update.
    fade_list_fade_out_tree(instance, 0.5f);
    EXPECT_EQ(opacity(), 1);
    for (const f32 opacity : {0.75f, 0.5f, 0.25f, 0.0f}) {
        EXPECT_EQ(update(), opacity);
        EXPECT_FALSE(instance->is(SceneFrame::hidden));
    }
    // Reaching 0 does not hide the model yet. The update after that hides it and frees the
    // overrides.
    EXPECT_EQ(update(), -1);
    EXPECT_TRUE(instance->is(SceneFrame::hidden));
    EXPECT_EQ(heap()->block_count, blocks);

    // Coming back, it changes its mind, and its first fade has no last step.
    fade_list_fade_in(instance, 0.5f);
    EXPECT_FALSE(instance->is(SceneFrame::hidden));
    EXPECT_EQ(update(), 0.25f);
    fade_list_fade_out(instance, 4);
    // The new fade replaces the one still running. If both stayed in the list, the end of the
    // first would hide the model again.
    fade_list_fade_in(instance, 4);
    update();
    EXPECT_FALSE(instance->is(SceneFrame::hidden));
    EXPECT_EQ(heap()->block_count, blocks);
}

TEST_F(FadeListTest, ForgetsWhatIsDestroyed) {
    const s32 blocks = heap()->block_count;
    fade_list_fade_out(instance, 1);
    scene_frame_destroy(instance);
    // The overrides went together with the model, so the count is lower by just the model's own
    // block. The update that follows must not touch the destroyed frame.
    EXPECT_EQ(heap()->block_count, blocks - 1);
    fade_list_update();
    EXPECT_FALSE(object_fades[99].is_used);
}

TEST_F(FadeListTest, WithoutRoomThingsChangeAtOnce) {
    for (int i = 0; i < 100; ++i) {
        // A speed of 0 never gets anywhere, so these fades keep all hundred places taken.
        fade_list_fade_out(scene_frame_create(GuestText("frame"), *plain_node_type, sizeof(SceneFrame)), 0);
    }
    // No update is run from here on: with the list full, the calls themselves hide and show the
    // model.
    fade_list_fade_out(instance, 1);
    EXPECT_TRUE(instance->is(SceneFrame::hidden));
    fade_list_fade_in(instance, 1);
    EXPECT_FALSE(instance->is(SceneFrame::hidden));
    fade_list_shutdown();
    EXPECT_FALSE(object_fades[0].is_used);
}

}  // namespace
