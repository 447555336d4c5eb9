// Whole trees of models: how large they are, and that they can fade.
#include "title/models/frame_tree_walk.h"

#include "support/heap_test.h"
#include "title/files/resource_cache.h"
#include "title/maths/bounding_box.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/scene/scene_frame_placement.h"

using namespace title;

namespace {

class FrameTreeTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        start_resource_cache();
        node_type_start_module();
        *model_node_type = node_type_register({});
        // While root is still null, make attaches the model to nothing; the models made later all
        // become children of this one.
        root = make({0, 0, 0});
    }

    Ptr<ModelInstance> make(const Vec3& place) {
        const auto model =
            scene_frame_create(GuestText("model"), *model_node_type, sizeof(ModelInstance)).as<ModelInstance>();
        // Gives each model a box from -1 to 1, -2 to 2 and -3 to 3 around its place, so a result
        // shows which models were counted.
        model->half_extents = {1, 2, 3, 0};
        Mat4 matrix = identity;
        matrix.translation() = place;
        scene_frame_place(model, matrix);
        if (root) {
            scene_frame_attach(root, model, 0);
        }
        return model;
    }

    Ptr<ModelInstance> root;
};

TEST_F(FrameTreeTest, MeasuresWhatIsShown) {
    const Ptr<ModelInstance> far = make({10, 0, 0}), hidden = make({0, 50, 0}), left_out = make({0, 0, 50});
    // A hidden model leaves out its own box but not those below it: far still gives 10 + 1 = 11 as
    // the upper x, while the 50 of its new parent appears nowhere.
    scene_frame_attach(hidden, far, 0);
    hidden->set(SceneFrame::hidden, true);
    // This flag sits on the link to the parent, not on the model, and keeps the model out of the
    // measuring.
    left_out->parent_link()->partner->flags |= 0x8;
    BoundingBox box;
    frame_tree_walk_get_bounds(root, box.low, box.high, nullptr);
    EXPECT_EQ(distance(box.low, {-1, -2, -3}), 0);
    EXPECT_EQ(distance(box.high, {11, 2, 3}), 0);
    box = {};
    frame_tree_walk_get_bounds(root, box.low, box.high, far);
    // Measured from far, root stands at x = -10, and its box reaches one further.
    EXPECT_EQ(box.low.x, -11);
}

TEST_F(FrameTreeTest, MaterialsOfItsOwnCanFade) {
    const Ptr<ModelResource> model = heap_new<ModelResource>();
    model->part_count = 2;
    model->parts = heap_new<ModelPart>(2);
    model->parts[1].material_count = 1;
    model->parts[1].materials = heap_new<ModelMaterial>();
    model->parts[1].materials->block.colours = 5;
    // The list starts with a pointer in it, so that the first call has to clear it and not merely
    // leave it alone.
    const GuestLocal<Ptr<ModelMaterial>> list;
    *list = model->parts[1].materials;
    frame_tree_walk_copy_materials(root, list);
    EXPECT_FALSE(*list) << "it is not loaded";

    root->file = heap_new<ResourceRecord>();
    root->file->state = ResourceRecord::loaded;
    root->file->data = model;
    frame_tree_walk_copy_materials(root, list);
    frame_tree_walk_set_opacity(root, list, 0.25f);
    ASSERT_EQ(root->override_count, 2u);
    EXPECT_EQ(root->overrides, *list);
    // The first part has no materials, yet the copy of the second part's material stands at 1.
    EXPECT_EQ((*list)[1].block.colours, 5u);
    EXPECT_EQ((*list)[1].block.constant_alpha, 0.25f);
    EXPECT_EQ(root->file->fetch_count, 0);
}

}  // namespace
