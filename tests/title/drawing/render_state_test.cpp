// What reaches Direct3D of the states, textures and texture transforms that title code sets.
#include "title/drawing/render_state.h"

#include "hle/d3d8_calls.h"
#include "nv2a/texture_formats.h"
#include "support/heap_test.h"
#include "title/drawing/render_device.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/texcoord_layer.h"
#include "title/drawing/texture_record.h"
#include "title/system/title_lock.h"

using namespace title;

namespace {

// The tests set states, textures and layers through the title's render functions and then read the
// words that arrive in the tables of the Direct3D side. The tables outlast a single call, so a
// test can clear a word behind the cache's back and see whether it is written again. The set-up
// prepares the render lock before the render state, and the teardown unbinds the four stages while
// the heap with their records still exists.
Ptr<TextureRecord> bound;

// A call for a stage other than 1 leaves null, so comparing this variable with the record checks
// the stage number as well.
void note_binding(u32 stage, Ptr<TextureRecord> record) {
    bound = stage == 1 ? record : nullptr;
}
GUEST_FUNCTION(sub_001EC9C0, note_binding);

class RenderStateTest : public HeapTest {
  protected:
    void SetUp() override {
        HeapTest::SetUp();
        title_lock_initialise(render_lock);
        render_state_initialise();
    }
    void TearDown() override {
        for (u8 stage = 0; stage < 4; ++stage) {
            render_set_stage_texture(nullptr, stage);
        }
        HeapTest::TearDown();
    }

    static u32& stage_state(u32 stage, hle::StageState state) {
        return hle::d3d_stage_states[stage * hle::stage_state_count + state];
    }

    /// Where the coordinates (3, 2, 1) of a stage come to lie.
    static Vec3 texture_place(u32 stage) {
        // Three different coordinates show swapped or negated axes. The matrix's translation is
        // checked separately through translation().
        Mat4 matrix;
        hle::d3d_get_transform(hle::transform_texture0 + stage, matrix);
        return rotate({3, 2, 1}, matrix);
    }
};

TEST_F(RenderStateTest, PassesOnWhatDiffers) {
    for (const u8 state : {hle::render_depth_function, hle::render_ambient, hle::render_culling}) {
        u32& word = hle::d3d_render_states[state];
        render_state_set(0x207, state);
        EXPECT_EQ(word, 0x207u) << int{state};
        // Clearing the table directly leaves the cache believing in 0x207. The cached setter then
        // finds no difference and writes nothing, so the 0 stays.
        word = 0;
        render_state_cache_set(0x207, state);
        EXPECT_EQ(word, 0u) << int{state} << " was set already";
    }
    render_set_depth_bias(250);
    EXPECT_EQ(hle::d3d_render_states[hle::render_depth_bias], 2u);
    *hle::d3d_changed_states = 0;
    // The word collects bits and is not cleared between the two calls: the first sets bit 2 (4),
    // the second adds bit 10 (0x400), which gives 0x404.
    render_set_stage_state(hle::stage_address_w, 2, 3);
    EXPECT_EQ(*hle::d3d_changed_states, 4u);
    render_set_stage_state(hle::stage_transform_flags, 2, 3);
    EXPECT_EQ(*hle::d3d_changed_states, 0x404u);
}

TEST_F(RenderStateTest, BindsTextureRecords) {
    const Ptr<TextureRecord> record = heap_new<TextureRecord>();
    record->format = nv2a::format_yuy2;
    // The minify filter stays unset on purpose, to see which value the stage gets in its place.
    record->magnify_filter = record->level_filter = 1;
    record->on_bind = note_binding;
    // Set beforehand, so that the check below proves that binding a record switches the scale off.
    stage_texel_scales[1].is_active = true;
    render_bind_stage_record(1, record, 2);
    EXPECT_EQ(bound, record);
    EXPECT_FALSE(stage_texel_scales[1].is_active);
    // The cache holds the address of the header inside the record, not that of the record itself.
    EXPECT_EQ(cached_stage_textures[1], Ptr<hle::TextureHeader>::of(record->colours).address);
    EXPECT_EQ(hle::d3d_render_states[160], 1u);
    EXPECT_EQ(stage_state(1, hle::stage_address_u), 1u);
    EXPECT_EQ(stage_state(1, hle::stage_address_v), 3u);
    EXPECT_EQ(stage_state(1, hle::stage_magnify_filter), 1u);
    EXPECT_EQ(stage_state(1, hle::stage_minify_filter), 2u) << "the record does not say";
    EXPECT_EQ(stage_state(1, hle::stage_level_filter), 1u);
    render_bind_stage_record(1, nullptr, 0);
    EXPECT_EQ(hle::d3d_render_states[160], 0u);
}

TEST_F(RenderStateTest, TextureTransformsFollowTheirLayers) {
    // The index is the layer's mode. Of the modes used here, 3 and 5 have a 1 and 0 and 2 have a
    // 0.
    constexpr u8 rules[] = {0, 0, 0, 1, 0, 1, 1};  // as the image has them: 1 for what depends on the camera
    std::ranges::copy(rules, guest::host(0x167780));
    *camera_matrix = {{{0, 1, 0, 0}, {-1, 0, 0, 0}, {0, 0, 1, 0}, {10, 20, 30, 1}}};
    // Stage 3 gets no layer below, so its transform has to come from this scale: (3, 2) becomes
    // (192, 64).
    stage_texel_scales[3] = {true, 64, 32};
    const GuestLocal<Ptr<TexCoordLayer>[4]> layers;
    const Mat4 twice{{{2, 0, 0, 0}, {0, 2, 0, 0}, {0, 0, 2, 0}, {0, 0, 0, 1}}};
    const auto make_layer = [&](u32 mode) {
        const Ptr<TexCoordLayer> layer = texcoord_layer_create(mode);
        texcoord_layer_set_matrix(layer, twice);
        return layer;
    };
    (*layers)[0] = make_layer(0);
    (*layers)[1] = make_layer(3);
    (*layers)[2] = texcoord_layer_create(2);
    texcoord_layers_apply(3, layers.ptr().as<Ptr<TexCoordLayer>>());

    const auto expect = [](u32 stage, u32 coordinates, u32 flags) {
        EXPECT_EQ(stage_state(stage, hle::stage_coordinates), coordinates) << stage;
        EXPECT_EQ(stage_state(stage, hle::stage_transform_flags), flags) << stage;
    };
    expect(0, 0, 0x103);
    expect(1, 0x20001, 0x103);
    expect(2, 0x20002, 0);
    expect(3, 3, 2);
    EXPECT_EQ(texture_place(0).x, 6);
    // With row vectors the camera matrix takes (3, 2, 1) to (-2, 3, 1), and the layer's matrix
    // doubles that to (-4, 6, 2).
    EXPECT_EQ(texture_place(1).x, -4) << "the camera is turned";
    EXPECT_EQ(texture_place(1).y, 6);
    EXPECT_EQ(texture_place(3).x, 3 * 64);
    EXPECT_EQ(texture_place(3).y, 2 * 32);

    Mat4 matrix;
    hle::d3d_get_transform(hle::transform_texture0 + 1, matrix);
    // The camera's place 10 goes through the doubling matrix too and gives 20. This shows the
    // order: camera first, layer second.
    EXPECT_EQ(matrix.translation().x, 20) << "places are those in the world";
    (*layers)[1] = make_layer(5);
    texcoord_layers_apply(2, layers.ptr().as<Ptr<TexCoordLayer>>());
    hle::d3d_get_transform(hle::transform_texture0 + 1, matrix);
    EXPECT_EQ(matrix.translation().x, 0) << "directions have no place";

    texcoord_layers_undo();
    // Stage 3 is included although it had no layer, as its texel scale had changed its flags too.
    for (u32 stage = 0; stage < 4; ++stage) {
        expect(stage, stage, 0);
    }
    EXPECT_FALSE(*transforms_in_force);
}

}  // namespace
