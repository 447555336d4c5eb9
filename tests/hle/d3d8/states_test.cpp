// What the title draws with its states, as it reaches the renderer.
#include "nv2a/texture_formats.h"
#include "support/direct3d_test.h"

using namespace hle;

// Sets states through the title's own calls, draws, and reads the gpu::State that reaches the
// renderer. What a test sets stays in force for its later draws, so the order of calls within a
// test matters. The expectations look into the blocks that the state refers to: tests and targets,
// the vertex and pixel programs, their constants and the textures. Where a later draw is compared
// with an earlier one, the earlier state or value is kept as a copy first.
class StatesTest : public Direct3DTest {
  protected:
    // Both sides are equal. A test that gets a texture here hands it back with
    // d3d_resource_release once its draws are done.
    static Ptr<TextureHeader> create_texture(u32 format, u32 side = 64) {
        return d3d_texture_create(side, side, 1, 1, 0, format, 3);
    }
};

TEST_F(StatesTest, FirstStatesAreThoseOfDirect3D) {
    // Nothing is set before this draw, so the expectations see the values from the start.
    const gpu::State& state = draw();
    EXPECT_TRUE(state.tests->depth_test && state.tests->depth_write);
    EXPECT_EQ(state.tests->depth_compare, nv2a::Compare::less_equal);
    EXPECT_EQ(state.tests->culling, nv2a::Culling::counter_clockwise);
    EXPECT_FALSE(state.tests->blend);
    EXPECT_EQ(state.targets->viewport, (graphics::Viewport{0, 0, width, height, 0, 1}));
    EXPECT_EQ(gpu::surface_layout(state.targets->colour).width, width);
    EXPECT_EQ(gpu::surface_layout(state.targets->depth).format, u32{nv2a::format_lin_d24s8});
    EXPECT_EQ(d3d_targets[0].address, state.targets->colour.header);
}

TEST_F(StatesTest, ChipWordsAndStatesWithFunctions) {
    // Numbers such as 0x40304 name a word of the chip, while the states with a render_ name go
    // through d3d_set_render_state.
    d3d_set_simple_render_state(0x40304, 1);           // blending
    d3d_set_simple_render_state(0x40344, 0x302);       // source alpha
    d3d_set_simple_render_state(0x40348, 0x303);       // 1 - source alpha
    // The one bit that is set, the lowest of the top byte, arrives as 8 in write_mask.
    d3d_set_simple_render_state(0x40358, 0x01000000);  // writes alpha only
    d3d_set_render_state(render_depth_test, 0);
    d3d_set_simple_render_state(0x4035C, 0);  // writes no depth
    d3d_set_render_state(render_culling, 0x900);
    d3d_set_render_state(render_depth_bias, 2);
    // The table keeps the value as the title gave it; the draw state carries its translation,
    // clockwise.
    EXPECT_EQ(d3d_render_states[render_culling], 0x900u);

    const nv2a::DrawState& tests = *draw().tests;
    EXPECT_TRUE(tests.blend);
    EXPECT_EQ(tests.blend_source, nv2a::BlendFactor::source_alpha);
    EXPECT_EQ(tests.blend_target, nv2a::BlendFactor::one_minus_source_alpha);
    EXPECT_EQ(tests.write_mask, 8);
    EXPECT_FALSE(tests.depth_test);
    EXPECT_EQ(tests.culling, nv2a::Culling::clockwise);
    // The bias of 2 arrives with its sign turned.
    EXPECT_EQ(tests.depth_offset, -2);

    d3d_set_render_state(render_culling, 0);
    EXPECT_EQ(draw().tests->culling, nv2a::Culling::none);
}

TEST_F(StatesTest, UnchangedStatesKeepTheirStamps) {
    const gpu::State first = draw();
    d3d_set_material({.diffuse = {1, 1, 1, 1}});
    d3d_set_transform(transform_world, identity);
    const gpu::State& second = draw();
    // This compares the bytes of the state itself and not the blocks it refers to, so it fails as
    // soon as a draw exchanges a block, even for one with equal contents.
    EXPECT_EQ(std::memcmp(&first, &second, sizeof(first)), 0);
}

TEST_F(StatesTest, TextureStagesBecomeCombiners) {
    const Ptr<TextureHeader> texture = create_texture(nv2a::format_a8r8g8b8);
    const Ptr<TextureHeader> linear = create_texture(nv2a::format_lin_a8r8g8b8, 32);
    d3d_set_texture(0, texture);
    d3d_set_texture(1, linear);
    set_stage(1, stage_colour_operation, 7);
    set_stage(1, stage_colour_argument1, 1);
    set_stage(1, stage_colour_argument2, 2);
    set_stage(1, stage_address_u, 3);
    set_stage(1, stage_magnify_filter, 2);
    set_stage(1, stage_minify_filter, 3);
    set_stage(1, stage_anisotropy, 4);
    set_stage(1, stage_level_filter, 2);

    const gpu::State& state = draw();
    // Stage 0 works without being set up here, and the operation given to stage 1 adds the second
    // combiner.
    EXPECT_EQ(nv2a::combiner_control(state.pixel->program.control).stages, 2u);
    EXPECT_EQ(state.pixel->textures[1], nv2a::TextureKind::flat);
    EXPECT_EQ(state.pixel_constants->texture_scale[0].x, 1);
    // A linear texture is addressed in texels, so a coordinate of 16 has to become 16 / 32 = 0.5.
    // The other texture takes 0 to 1 and keeps the factor 1.
    EXPECT_EQ(state.pixel_constants->texture_scale[1].y, 1 / 32.0f);
    const graphics::Sampler& sampler = (*state.textures)[1].sampler;
    EXPECT_EQ(sampler.u, graphics::Wrap::clamp);
    EXPECT_EQ(sampler.v, graphics::Wrap::repeat);
    EXPECT_EQ(sampler.minify, graphics::Filter::linear);
    EXPECT_EQ(sampler.anisotropy, 4);
    EXPECT_EQ(sampler.last_level, 15);
    EXPECT_EQ((*state.textures)[0].sampler.last_level, 0) << "without a filter between levels there is one";
    d3d_resource_release(texture);
    d3d_resource_release(linear);
}

TEST_F(StatesTest, TextureMatricesMoveCoordinatesOfAnyLength) {
    // The two codes differ in 0x10000 alone, which gives the coordinate its third number.
    constexpr u32 position_and_two_numbers = 0x102, position_and_three_numbers = 0x10102;
    Mat4 scroll = identity;
    scroll.rows[2] = {0.25f, 0.5f, 1, 0};  // as the title moves textures: behind u and v it expects a 1
    d3d_set_transform(transform_texture0, scroll);
    // The 3 comes back as the count of transformed numbers, and 0x100 asks for the projection.
    set_stage(0, stage_transform_flags, 0x103);
    const Ptr<TextureHeader> texture = create_texture(nv2a::format_a8r8g8b8);
    d3d_set_texture(0, texture);

    d3d_set_vertex_shader(position_and_two_numbers);
    const gpu::State flat = draw();
    EXPECT_EQ(flat.vertex->texcoords[0].transformed, 3);
    EXPECT_TRUE(flat.vertex->texcoords[0].projected);
    // The vertices bring only u and v, so the matrix's row 2 has to act as the constant part and
    // is expected in row 3: u = 0.5 becomes 0.5 + 0.25 = 0.75.
    const Vec4& behind = flat.vertex_constants->texture[0].rows[3];
    EXPECT_EQ(behind.x, 0.25f);
    EXPECT_EQ(behind.z, 1);
    d3d_set_vertex_shader(position_and_three_numbers);
    // The third number now comes with the vertices and meets row 2 by itself, so row 3 stays that
    // of the identity.
    EXPECT_EQ(draw().vertex_constants->texture[0].rows[3].x, 0);

    set_stage(0, stage_coordinates, 0x30001);
    EXPECT_EQ(draw().vertex->texcoords[0].source, nv2a::TexcoordSource::reflection);
    d3d_resource_release(texture);
}

TEST_F(StatesTest, LightsFollowTheCamera) {
    constexpr u32 position_and_normal = 0x12;
    d3d_set_vertex_shader(position_and_normal);
    GraphicsLight light{.type = nv2a::LightType::point, .diffuse = {1, 0.5f, 0, 1}, .position = {1, 2, 3}};
    light.attenuation0 = 1;
    // Light 2 is the one that is switched on, and the renderer finds it in front, as lights[0].
    d3d_set_light(2, light);
    d3d_enable_light(2, 1);
    set_render(render_ambient, 0xFF3300FF);
    Mat4 view = identity;
    view.rows[3] = {0, 0, 10, 1};
    d3d_set_transform(transform_view, view);

    const gpu::State lit = draw();
    EXPECT_TRUE(lit.vertex->lighting);
    EXPECT_EQ(lit.light_constants->lights[0].cones.z, 1);
    // The light stands at z = 3 and the view moves it by 10.
    EXPECT_EQ(lit.light_constants->lights[0].position.z, 13);
    EXPECT_FLOAT_EQ(lit.light_constants->ambient[0], 0.2f);
    EXPECT_EQ(d3d_transforms[transform_view].rows[3].z, 10);

    set_render(render_lighting, 0);
    EXPECT_FALSE(draw().vertex->lighting);
    // The camera moves while lighting is off, and the light still has to follow once it is on
    // again: 3 + 20 = 23.
    view.rows[3].z = 20;
    d3d_set_transform(transform_view, view);
    set_render(render_lighting, 1);
    EXPECT_EQ(draw().light_constants->lights[0].position.z, 23);
    d3d_enable_light(2, 0);
    EXPECT_EQ(draw().light_constants->lights[0].cones.z, 0);
}

TEST_F(StatesTest, Fog) {
    set_render(render_fog, 1);
    set_render(render_fog_mode, 3);
    // A render state is a u32, so a float travels as its bits.
    set_render(render_fog_start, std::bit_cast<u32>(5.0f));
    set_render(render_fog_end, std::bit_cast<u32>(50.0f));
    d3d_set_render_state(render_fog_colour, 0xFF0000FF);
    const gpu::State foggy = draw();
    EXPECT_EQ(foggy.pixel->fog, nv2a::FogMode::linear);
    EXPECT_EQ(foggy.vertex->fog, nv2a::FogDistance::depth);
    EXPECT_EQ(foggy.pixel_constants->fog.y, 50);
    EXPECT_EQ(foggy.pixel_constants->fog_colour[2], 1);

    constexpr u32 transformed = 0x44;
    // Fog is still switched on here; positions that are already on the screen turn it off for the
    // draw.
    d3d_set_vertex_shader(transformed);
    EXPECT_EQ(draw().pixel->fog, nv2a::FogMode::none) << "texts and panels have no distance";
}

TEST_F(StatesTest, PixelShadersAndTheirConstants) {
    nv2a::PixelShaderDefinition definition{};
    definition.control = 1;
    definition.colour_inputs[0] = 0x01200000;  // constant 0 x 1
    definition.colour_outputs[0] = 0xC0;
    definition.constant0[0] = 0xFF112233;
    // The last digit belongs to stage 0 and ties its constant to the title's constant 2. Until
    // that one is set, the value in the definition counts, as the 0x33 below shows.
    definition.constant0_sources = 0xFFFFFFF2;
    definition.constant1_sources = definition.final_constant_sources = 0xFFFFFFFF;
    u32 handle = 0;
    d3d_create_pixel_shader(definition, handle);
    // Handle 0 means the texture stages, so a shader has to get another one.
    ASSERT_NE(handle, 0u);

    const u32 fixed_inputs = draw().pixel->program.stages[0].colour_inputs;
    d3d_set_pixel_shader(handle);
    EXPECT_FLOAT_EQ(draw().pixel_constants->constant0[0][2], 0x33 / 255.0f);
    const GuestLocal<nv2a::Colour> orange({1, 0.5f, 0, 1});
    d3d_set_pixel_shader_constants(2, orange, 1);
    const gpu::State& state = draw();
    EXPECT_EQ(state.pixel->program.stages[0].colour_inputs, 0x01200000u);
    // The colour passes through bytes: 0.5 * 255 = 127.5 becomes 128.
    EXPECT_FLOAT_EQ(state.pixel_constants->constant0[0][1], 128 / 255.0f);
    d3d_set_pixel_shader(0);
    EXPECT_EQ(draw().pixel->program.stages[0].colour_inputs, fixed_inputs);
}
