// Mesh panels: what their nodes take from a definition, and when they are drawn.
#include "title/scene/mesh_panel.h"

#include "support/drawing_test.h"
#include "title/drawing/texture_record.h"
#include "title/effects/effect_geometry.h"
#include "title/files/resource_loader.h"
#include "title/scene/scene_draw_list.h"

using namespace title;

namespace {

Ptr<void> load_picture(Ptr<char>) {
    return heap_new<TextureRecord>();
}
GUEST_FUNCTION(sub_001EBB30, load_picture);

void release_picture(Ptr<char>, Ptr<void> picture) {
    heap_free(picture);
}
GUEST_FUNCTION(sub_001EBB40, release_picture);

class MeshPanelTest : public DrawingTest {
  protected:
    void SetUp() override {
        DrawingTest::SetUp();
        start_resource_cache();
        // The file name's ending picks the loader, so the panel's "sign.tga" is served by
        // load_picture without reading a picture from disk.
        resource_type_register(GuestText("tga"), load_picture, release_picture);
        node_type_start_module();
        mesh_panel_register_type();
        render_set_view(nullptr, identity);

        definition = heap_new<ParticleNodeDesc>();
        std::strcpy(definition->name, "sign.tga");
        definition->material.colours = 1;  // the texture alone
        definition->sprite_count = 2;
        // The two sprites differ in the fields the stride test reads: half_width 1 marks the first
        // and turn 31 the second.
        const Ptr<Sprite> first = heap_new<Sprite>(2);
        first[0].half_width = 1;
        first[0].position.z = 5;
        first[1].turn = 31;
        definition->sprites = first;
    }

    Ptr<ParticleNodeDesc> definition;
};

TEST_F(MeshPanelTest, TakesSpritesOfAnyStride) {
    for (const u32 stride : {0, 80, 40}) {
        definition->stride = stride;
        const Ptr<MeshPanelNode> node = mesh_panel_create(GuestText("sign"), definition);
        // A stride of 0 means that the records are plain Sprites, and the node then stores the
        // real size instead of 0.
        const u32 size = stride ? stride : sizeof(Sprite);
        EXPECT_EQ(node->stride, size);
        const Ptr<u8> sprites = node->sprites.as<u8>();
        EXPECT_EQ(sprites.as<Sprite>()->half_width, 1);
        // The second record is read by byte offset because the stride, not sizeof(Sprite), says
        // where it starts. With a stride of 40 the read falls short of the second sprite's turn
        // and finds 0 instead of 31.
        const u32 turn = *(sprites + size + offsetof(Sprite, turn)).as<u32>();
        EXPECT_EQ(turn, stride == 40 ? 0u : 31u);
    }
    // 0x80000000 records of 80 bytes are 40 * 2^32 bytes, which is 0 in 32 bits. The node is still
    // created, but without sprites.
    definition->sprite_count = 0x8000'0000;
    definition->stride = 80;
    EXPECT_FALSE(mesh_panel_create(GuestText("sign"), definition)->sprites);
}

TEST_F(MeshPanelTest, SeeThroughPanelsAreDrawnLater) {
    const Ptr<MeshPanelNode> node = mesh_panel_create(GuestText("sign"), definition);
    Mat4 matrix = identity;
    matrix.translation() = {1, 2, 3};
    const struct {
        u32 destination_blend;
        bool deferred;
        u32 queued, drawn;
    } steps[] = {{0, false, 0, 1}, {0, true, 0, 1}, {5, false, 1, 1}, {5, true, 1, 2}};
    // The draws add up over the steps. An opaque panel (blend 0) is drawn in the direct call and
    // skipped in the deferred one. A see-through panel (blend 5) is only queued by the direct
    // call, and the deferred call draws it without queueing it again.
    for (const auto& step : steps) {
        node->material.destination_blend = step.destination_blend;
        mesh_panel_draw(node, matrix, step.deferred);
        EXPECT_EQ(*draw_record_count, step.queued);
        EXPECT_EQ(renderer->draws.size(), step.drawn);
    }
    EXPECT_TRUE(renderer->draws[0].state.textures->at(0).surface.header);
    EXPECT_EQ(node->textures[0]->fetch_count, 0);
    EXPECT_EQ(world_transform->translation().z, 3);
    // Sprites flagged in_world ignore the matrix that is passed in, so the depth of 3 seen above
    // becomes 0.
    node->draw_flags = SpriteFlag::in_world;
    mesh_panel_draw(node, matrix, true);
    EXPECT_EQ(world_transform->translation().z, 0);

    // This takes a reference of the test's own, so that the record outlives the node and its count
    // can still be read. After the release that one reference is left.
    const Ptr<ResourceRecord> file = resource_acquire(GuestText("sign.tga"));
    mesh_panel_free_vertices(node);
    mesh_panel_draw(node, matrix, true);
    // Two draws from the steps and one with in_world make three; the call after the vertices were
    // freed adds none.
    EXPECT_EQ(renderer->draws.size(), 3u);
    mesh_panel_release(node);
    EXPECT_EQ(file->reference_count, 1);
}

}  // namespace
