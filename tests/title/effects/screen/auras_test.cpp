// Objects whose models are drawn once more as an effect.
#include "support/heap_test.h"
#include "title/effects/screen/object_auras.h"
#include "title/effects/screen/passing_auras.h"
#include "title/objects/named_objects.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"

using namespace title;

namespace {

// Checks the two tables of auras on objects built from bare model frames. Each test notes the
// heap's block count before the aura code runs and compares it at the end, so what that code
// allocates has to be given back. SetUp registers the model node type first, because add_model
// creates its frames with it.
class ZoneTablesTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        node_type_start_module();
        *model_node_type = node_type_register({.is_used = 1});
    }

    static Ptr<SceneFrame> add_model(Ptr<SceneFrame> parent, u32 link_flags = 0) {
        const auto model = scene_frame_create(GuestText("model"), *model_node_type, sizeof(SceneFrame));
        if (parent) {
            scene_frame_attach(parent, model, link_flags);
        }
        return model;
    }

    /// An object of two models, which carries a third one.
    static Ptr<NamedObject> make_object() {
        const auto object = heap_new<NamedObject>();
        object->frame = add_model(nullptr);
        add_model(object->frame);
        // The visitor gets a child of its own, so four models hang together here. The tests expect
        // an element_count of 2: the root and its plain child, but neither the visitor nor what is
        // below it.
        add_model(add_model(object->frame, SceneLink::is_visitor));
        return object;
    }
};

TEST_F(ZoneTablesTest, AnEffectMovesToAnotherObjectAndBack) {
    const Ptr<NamedObject> owner = make_object(), other = make_object();
    const Ptr<SceneFrame> effect = add_model(owner->frame, SceneLink::is_visitor);
    passing_auras[2].owner = owner;
    passing_auras[2].frame = effect;
    // Taken after the effect exists, so that only what attaching allocates is compared.
    const u32 blocks = heap()->block_count;
    passing_aura_attach(owner, nullptr);
    EXPECT_EQ(effect->parent_link()->frame, owner->frame);
    // The second round attaches to the object that already has the effect, which must change
    // neither the parent nor the elements.
    for (int i = 0; i < 2; ++i) {
        passing_aura_attach(owner, other);
        EXPECT_EQ(effect->parent_link()->frame, other->frame);
        EXPECT_EQ(passing_auras[2].element_count, 2u) << "without what it carries";
        EXPECT_EQ(passing_auras[2].elements[0].frame, other->frame);
    }
    // A null target means back to the owner, and the elements made for the other object are freed.
    passing_aura_attach(owner, nullptr);
    EXPECT_EQ(effect->parent_link()->frame, owner->frame);
    EXPECT_EQ(heap()->block_count, blocks);
}

TEST_F(ZoneTablesTest, ScriptsEnterUpToSixteenObjects) {
    // One object more than the table holds: objects[16] finds no slot, and slot 15 keeps
    // objects[15].
    Ptr<NamedObject> objects[17];
    std::ranges::generate(objects, make_object);
    const u32 blocks = heap()->block_count;
    object_aura_init();
    std::ranges::for_each(objects, [](Ptr<NamedObject> object) { object_aura_add(object); });
    EXPECT_EQ(object_auras[15].object, objects[15]);
    EXPECT_EQ(object_auras[15].element_count, 2u);
    object_aura_remove(objects[3]);
    // Removing an object that never got a slot must do no harm. The add after it takes slot 3, the
    // gap that objects[3] left.
    object_aura_remove(objects[16]);
    object_aura_add(objects[16]);
    EXPECT_EQ(object_auras[3].object, objects[16]);
    object_aura_remove_all();
    object_aura_shutdown();
    EXPECT_EQ(heap()->block_count, blocks);
}

}  // namespace
