// The states that materials stand for.
#include "title/drawing/material_block.h"

#include "support/drawing_test.h"
#include "title/drawing/render_state.h"
#include "title/drawing/texture_creation.h"
#include "title/drawing/texture_record.h"

using namespace title;

namespace {

// Applies material blocks and reads back the render states, stage states, textures and fixed
// material that Direct3D is left with. SetUp initialises the render states after the base fixture
// has made the device. Later blocks in a test are applied on top of earlier ones, which shows what
// a block resets and what it leaves alone.
class MaterialBlockTest : public DrawingTest {
  protected:
    void SetUp() override {
        DrawingTest::SetUp();
        render_state_initialise();
    }

    static u32 state(hle::RenderState state) { return hle::d3d_render_states[state]; }
    // The states of all stages lie in one flat table, stage after stage.
    static u32 stage(u32 stage, hle::StageState state) {
        return hle::d3d_stage_states[stage * hle::stage_state_count + state];
    }
    static Ptr<hle::TextureHeader> bound(u32 stage) { return d3d::g_device.bound.textures[stage]; }
};

TEST_F(MaterialBlockTest, PlainMaterialBlendsAndTestsNothing) {
    // A shiny block comes first, so that the plain one after it has something to reset: its power
    // has to fall from 4 to 0.
    material_block_apply({.shine = {1, 2, 3}, .shine_power = 4});
    EXPECT_EQ(state(hle::render_depth_test), 1u);
    // With comparison 6 and no depth writing the depth test is switched off altogether.
    material_block_apply({.depth_comparison = 6});
    const std::pair<hle::RenderState, u32> wanted[] = {
        {hle::render_depth_test, 0},         {hle::render_depth_write, 0}, {hle::render_blend, 0},
        {hle::render_alpha_test, 0},         {hle::render_culling, 0x901}, {hle::render_blend_source, 0},
        {hle::render_depth_function, 0x207},
    };
    for (const auto& [number, value] : wanted) {
        EXPECT_EQ(state(number), value) << number;
    }
    EXPECT_EQ(stage(0, hle::stage_colour_argument1), 0u) << "the vertices' colour";
    EXPECT_EQ(d3d::g_device.fixed.material.diffuse[3], 1);
    EXPECT_EQ(d3d::g_device.fixed.material.power, 0);
}

TEST_F(MaterialBlockTest, TexturesAreCombined) {
    const Ptr<TextureRecord> first = texture_record_create_blank(8, 8, 32),
                             second = texture_record_create_blank(8, 8, 32);
    // Colours 7 uses both textures, while alphas 1 takes the alpha of the first one only.
    MaterialBlock block{.colours = 7, .alphas = 1, .textures = {first, second}, .clamping = {1, 2}};
    material_block_apply(block);
    EXPECT_EQ(bound(0)->data, first->colours.data);
    EXPECT_EQ(bound(1)->data, second->colours.data);
    // The clamping of a texture goes to its own stage: the second entry, 2, clamps v in stage 1.
    EXPECT_EQ(stage(1, hle::stage_address_v), 3u);
    constexpr u32 disable = 1, select = 2, modulate = 4, current = 1, texture = 2;
    // Stage 1 multiplies the result of stage 0 by its own texture, and the disabled stage 2 ends
    // the chain.
    EXPECT_EQ(stage(1, hle::stage_colour_operation), modulate);
    EXPECT_EQ(stage(1, hle::stage_colour_argument1), current);
    EXPECT_EQ(stage(1, hle::stage_colour_argument2), texture);
    EXPECT_EQ(stage(2, hle::stage_colour_operation), disable);
    EXPECT_EQ(stage(0, hle::stage_alpha_operation), select);
    // Alpha ends one stage earlier than colour, as only stage 0 selects it.
    EXPECT_EQ(stage(1, hle::stage_alpha_operation), disable);

    // The number is unknown, so the block is not applied at all: even its missing first texture
    // does not unbind the one in stage 0.
    block.colours = 25;
    block.textures[0] = nullptr;
    material_block_apply(block);
    EXPECT_TRUE(bound(0)) << "no such number: all stays as it was";
    // This number is known, but its first texture is null, so both stages lose their textures.
    block.colours = 2;
    material_block_apply(block);
    EXPECT_FALSE(bound(0) || bound(1)) << "the texture is not loaded";
    texture_record_release(first);
    texture_record_release(second);
}

TEST_F(MaterialBlockTest, NumbersStandForFactorsAndTests) {
    // Fields that a case does not name keep their defaults. Different numbers may stand for one
    // factor, as 9 and 12 do for the destination. A constant alpha of 0.5 gives 0.5 * 255 = 127.5,
    // cut to 0x7F in the top byte. Comparison 6 keeps the depth test on when depth is written,
    // unlike in the plain material above.
    const struct {
        MaterialBlock block;
        hle::RenderState state;
        u32 value;
    } cases[] = {
        {{.source_blend = 4}, hle::render_blend_source, 0x302},
        {{.source_blend = 8}, hle::render_blend_source, 0x304},
        {{.destination_blend = 9}, hle::render_blend_target, 0x305},
        {{.destination_blend = 12}, hle::render_blend_target, 0x305},
        {{.destination_blend = 5}, hle::render_blend, 1},
        {{.source_blend = 10, .constant_alpha = 0.5f}, hle::render_blend_colour, 0x7FFFFFFF},
        {{.depth_comparison = 0}, hle::render_depth_function, 0x203},
        {{.has_alpha_test = 1}, hle::render_alpha_reference, 128},
        {{.writes_depth = 1, .depth_comparison = 6}, hle::render_depth_test, 1},
        {{.culling = MaterialBlock::cull_reversed}, hle::render_culling, 0x900},
        {{.culling = MaterialBlock::cull_nothing}, hle::render_culling, 0},
        {{.culling = 3}, hle::render_culling, 0},
    };
    for (const auto& [block, number, value] : cases) {
        material_block_apply(block);
        EXPECT_EQ(state(number), value) << number;
    }
    *scene_is_mirrored = 1;
    // Mirroring turns the winding of triangles around, so the default culling changes from 0x901
    // to 0x900.
    material_block_apply({});
    EXPECT_EQ(state(hle::render_culling), 0x900u);
}

}  // namespace
