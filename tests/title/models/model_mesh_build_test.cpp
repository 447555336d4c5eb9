// Meshes made of a part's geometry: which bones a vertex follows, and what cannot be drawn.
#include "title/models/model_mesh_build.h"

#include "support/heap_test.h"
#include "title/drawing/render_device.h"
#include "title/models/model_definition.h"
#include "title/models/model_mesh.h"
#include "title/system/title_lock.h"

using namespace title;

namespace {

constexpr u32 vertex_count = 3, bone_count = 6;
// Row 0 has six positive weights, so the two smallest are dropped: 0.3 + 0.4 + 0.5 + 0.8 = 2, and
// dividing by 2 gives the expected 0.15, 0.2, 0.25 and 0.4. Row 2 has nothing above zero, so its
// vertex must follow no bone at all.
constexpr f32 weights[vertex_count][bone_count] = {
    {0.1f, 0.2f, 0.3f, 0.4f, 0.5f, 0.8f},
    {0.1f, 0.1f, 0.2f, 0.1f, 0, 0.1f},
    {0, -1, 0, 0, 0, 0},
};

class ModelMeshBuildTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        title_lock_initialise(render_lock);
        stages = stage_list_create(StageList::bone_weights);
        part = heap_new<PartDef>();
        mesh = part->mesh = heap_new<PartMesh>();
        mesh->stages = stages;
        mesh->vertex_count = vertex_count;
        mesh->positions = heap_new<Vec3>(vertex_count);
        mesh->bone_count = bone_count;
        // One row per vertex: the weight of a bone is at vertex * bone_count + bone.
        mesh->weights = heap_new<f32>(vertex_count * bone_count);
        std::copy_n(weights[0], vertex_count * bone_count, mesh->weights.get());
        mesh->index_count = 3;
        mesh->indices = heap_new<u16>(3);
    }

    Ptr<StageList> stages;
    Ptr<PartDef> part;
    Ptr<PartMesh> mesh;
};

TEST_F(ModelMeshBuildTest, VerticesFollowTheirFourStrongestBones) {
    // The part's own blocks are in this count, so equality after the release means that everything
    // the build took was given back.
    const u32 blocks_before = heap()->block_count;
    const Ptr<ModelMesh> built = model_mesh_build(part);
    ASSERT_TRUE(built);
    const struct {
        u8 count;
        u8 bones[4];
        f32 weights[4];
    } expected[] = {
        {4, {2, 3, 4, 5}, {0.15f, 0.2f, 0.25f, 0.4f}},
        {4, {1, 2, 3, 5}, {0.2f, 0.4f, 0.2f, 0.2f}},  // of equal ones the first goes
        {0, {}, {}},
    };
    for (u32 vertex = 0; vertex < vertex_count; ++vertex) {
        EXPECT_EQ(built->bone_counts[vertex], expected[vertex].count);
        for (u32 i = 0; i < 4; ++i) {
            EXPECT_EQ(built->bones[vertex][i], expected[vertex].bones[i]);
            EXPECT_FLOAT_EQ(built->weights[vertex][i], expected[vertex].weights[i]);
        }
    }
    model_mesh_release(built);
    EXPECT_EQ(heap()->block_count, blocks_before);
}

TEST_F(ModelMeshBuildTest, CornersThatAreNotThereAreLeftOut) {
    constexpr u32 strip = 4;
    // Vertex 3 does not exist, as the mesh has three. In a list the whole triangle goes, because
    // losing one corner would shift those after it. In a strip each missing corner repeats its
    // neighbour, so the length and the winding of later triangles stay: 3, 0, 1, 3, 2 becomes 0,
    // 0, 1, 1, 2. With no valid corner to repeat, nothing is left.
    const struct {
        u32 kind;
        std::vector<u16> corners, kept;
    } cases[] = {
        {PartMesh::triangles, {0, 1, 2, 0, 3, 2, 2, 1, 0}, {0, 1, 2, 2, 1, 0}},
        {PartMesh::triangles, {3, 3, 3}, {}},
        {strip, {3, 0, 1, 3, 2}, {0, 0, 1, 1, 2}},
        {strip, {3, 3, 3}, {}},
    };
    for (const auto& [kind, corners, kept] : cases) {
        mesh->primitive_kind = kind;
        mesh->index_count = static_cast<u32>(corners.size());
        mesh->indices = heap_new<u16>(mesh->index_count);
        std::ranges::copy(corners, mesh->indices.get());
        model_mesh_mend_corners(*mesh);
        EXPECT_TRUE(std::ranges::equal(mesh->all_indices(), kept)) << &kept - &cases->kept;
    }
}

TEST_F(ModelMeshBuildTest, RefusesWhatCannotBeDrawn) {
    // Each damage must be enough by itself to make the build refuse. The null weights matter
    // because SetUp asks for a format with bone weights.
    void (*const damages[])(PartMesh & geometry) = {
        [](PartMesh& geometry) { geometry.index_count = 0; },
        [](PartMesh& geometry) { geometry.positions = nullptr; },
        [](PartMesh& geometry) { geometry.weights = nullptr; },
        [](PartMesh& geometry) { geometry.bone_count = 65; },
        [](PartMesh& geometry) { geometry.vertex_count = 0x10000; },
    };
    // Copies the pointers, not the arrays behind them, so assigning it back undoes a nulled
    // pointer as well as a changed count.
    const PartMesh sound = *mesh;
    const u32 blocks_before = heap()->block_count;
    for (const auto& damage : damages) {
        damage(*mesh);
        EXPECT_FALSE(model_mesh_build(part)) << "after damage " << &damage - damages;
        *mesh = sound;
    }
    // A refused build must not keep blocks it took before it noticed the damage.
    EXPECT_EQ(heap()->block_count, blocks_before);
}

}  // namespace
