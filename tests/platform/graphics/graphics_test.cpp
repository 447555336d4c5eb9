// Draws with the graphics device and compares the pixels.
#include <algorithm>
#include <bit>
#include <cstdlib>
#include <thread>

#include "platform/graphics/canvas.h"

using namespace graphics;

namespace {

// Needs no vertex buffer: indices 0, 1 and 2 become (-1, 1), (3, 1) and (-1, -3), a triangle that
// reaches past the target on the right and below. The shift moves its left edge into view.
constexpr char plain_colour[] = R"(
cbuffer Settings : register(b0) { float4 colour; float depth, shift; };
struct Corner { float4 position : SV_Position; };
Corner corner(uint index : SV_VertexID) {
    Corner corner;
    corner.position = float4(float2(index << 1 & 2, index & 2) * float2(2, -2) + float2(-1 + shift, 1), depth, 1);
    return corner;
}
float4 pixel(Corner corner) : SV_Target { return colour; }
)";

// Has the layout of the shader's Settings: the colour takes 16 bytes, the depth is at 16 and the
// shift at 20. Reordering the fields here means reordering them there.
struct PlainColour {
    std::array<f32, 4> colour = {1, 1, 1, 1};
    f32 depth = 0.5f;
    f32 shift = 0;  // to the right, in clip space
};

/// Fills the target with one colour through whatever states are set.
void fill(Commands& commands, const PlainColour& settings) {
    // Both stages read the same block: the vertex shader takes depth and shift from it, the pixel
    // shader the colour. Each stage has its own slot 0, so it is set twice.
    set_constants(commands, Stage::vertex, 0, settings);
    set_constants(commands, Stage::pixel, 0, settings);
    EXPECT_TRUE(draw(commands, 3)) << last_error().text;
}

// Whoever draws with this sets texture 3 and sampler 1, the registers named here. They are not 0,
// so that a mix-up of slots shows. The texture reaches the sampling through a function's
// parameter, while the sampler is global.
const std::string textured = std::string(whole_target) + R"(
Texture2D picture : register(t3);
SamplerState points : register(s1);
float4 look(Texture2D source, float2 place) { return source.Sample(points, place); }
float4 pixel(Corner corner) : SV_Target { return look(picture, corner.place); }
)";

// Takes the nearest texel without mixing in neighbours, so that colours can be compared exactly.
constexpr Sampler point_sampler{.magnify = Filter::point, .minify = Filter::point, .u = Wrap::clamp, .v = Wrap::clamp};

TEST_F(Canvas, DrawsTrianglesFromBuffers) {
    struct Vertex {
        f32 position[3];
        u32 colour;
    };
    constexpr u32 red = 0xFFFF0000;
    // The empty first vertex and the index 9 are there to be skipped. From index 1 the draw reads
    // 0, 1, 2, and the base vertex 1 turns them into vertices 1, 2, 3.
    const Vertex vertices[] = {{}, {{-1, 1, 0.5}, red}, {{1, 1, 0.5}, red}, {{-1, -1, 0.5}, red}};
    const u16 indices[] = {9, 0, 1, 2};
    // Halves green and blue, which are 0 in red, so the triangle stays 0xFFFF0000. If the channels
    // of the vertex colour were swapped, red would land in blue and come out halved.
    const f32 scale[] = {1, 0.5f, 0.5f, 1};

    // Both elements come from stream 2: three floats at 0, then the colour at 12, 16 bytes in all.
    // The shader lists its inputs the other way round, so they have to be matched by meaning and
    // not by place.
    const VertexElement elements[] = {{Semantic::position, VertexFormat::float3, 2, 0},
                                      {Semantic::colour, VertexFormat::byte4_bgra, 2, 12}};
    auto triangles = pipeline(R"(
        cbuffer Scale : register(b1) { float4 scale; };
        struct Corner { float4 colour : COLOR; float4 position : SV_Position; };
        Corner corner(float4 colour : COLOR0, float3 position : POSITION) {
            Corner corner;
            corner.position = float4(position, 1);
            corner.colour = colour;
            return corner;
        }
        float4 pixel(Corner corner) : SV_Target { return corner.colour * scale; }
    )",
                              {.elements = elements});

    // The vertices start at byte 100. The same offset goes into the update and into set_vertices,
    // which shows that both respect it.
    auto buffer = buffer_create(device(), 100 + sizeof vertices);
    ASSERT_TRUE(buffer_update(*commands, *buffer, 100, std::as_bytes(std::span(vertices))));
    // Scratch memory is written directly. The slice names the buffer and offset at which the card
    // finds these bytes.
    Slice slice = scratch(*commands, sizeof indices);
    std::memcpy(slice.data, indices, sizeof indices);

    ASSERT_TRUE(set_targets(*commands, {target.get()}));
    clear(*commands, {.colour = {{0, 0, 1, 1}}});
    set_pipeline(*commands, *triangles);
    set_constants(*commands, Stage::pixel, 1, scale);
    set_vertices(*commands, 2, buffer.get(), 100, sizeof(Vertex));
    set_indices(*commands, slice.buffer, slice.offset);
    // Upper left, upper right, lower left is clockwise on the screen, which counts as the front by
    // default, so the triangle survives.
    set_raster(*commands, {.cull = Cull::back});
    EXPECT_TRUE(draw_indexed(*commands, 3, 1, 1)) << last_error().text;

    std::vector<u32> picture = pixels(*target);
    // Stops here if the read failed, before the picture is indexed.
    ASSERT_EQ(picture.size(), size * size);
    EXPECT_EQ(picture[0], red);                       // upper left: y points up
    EXPECT_EQ(picture[size * size - 1], 0xFF0000FF);  // lower right
}

TEST_F(Canvas, SamplesFormatsInTheirChannelOrder) {
    // Texels are bytes in memory order. For argb4444, 0x34 0x12 is the word 0x1234, and each digit
    // doubles to 0x11223344. For rgb565, 0x00 0xF8 is 0xF800, full red in the top five bits. In
    // rg8_signed, 0x81 is -1, which the target stores as 0. The bytes 0x00 0x3C are 1.0 as a half
    // float, and 0 0 0x80 0x3F are 1.0 as a float.
    const struct {
        Format format;
        std::vector<u8> texel;  // or a block
        Channels channels;
        u32 expected;  // 0xAARRGGBB
    } cases[] = {
        {Format::bgra8, {0x10, 0x20, 0x30, 0x40}, {}, 0x40302010},
        {Format::bgra8, {0x10, 0x20, 0x30, 0x40}, channels_opaque, 0xFF302010},
        {Format::rgba8, {0x10, 0x20, 0x30, 0x40}, {}, 0x40102030},
        {Format::r8, {0x50}, channels_luminance, 0xFF505050},
        {Format::r8, {0x50}, channels_alpha, 0x50FFFFFF},
        {Format::rg8, {0x50, 0x60}, channels_luminance_alpha, 0x60505050},
        {Format::rgb565, {0x00, 0xF8}, {}, 0xFFFF0000},
        {Format::argb1555, {0x1F, 0x80}, {}, 0xFF0000FF},
        {Format::argb4444, {0x34, 0x12}, {}, 0x11223344},
        {Format::argb4444, {0x34, 0x12}, channels_opaque, 0xFF223344},
        {Format::bc1, {0x00, 0xF8, 0x00, 0xF8, 0, 0, 0, 0}, {}, 0xFFFF0000},
        {Format::r16_float, {0x00, 0x3C}, {}, 0xFFFF0000},
        {Format::rg8_signed, {0x7F, 0x81}, {}, 0xFFFF0000},
        {Format::rgba16, {0, 0, 0xFF, 0xFF, 0, 0, 0xFF, 0xFF}, {}, 0xFF00FF00},
        {Format::rgb10a2, {0xFF, 0x03, 0, 0xC0}, {}, 0xFFFF0000},
        {Format::depth32_float, {0, 0, 0x80, 0x3F}, channels_luminance, 0xFFFFFFFF},
    };
    auto shown = pipeline(textured);
    for (const auto& test : cases) {
        SCOPED_TRACE(u32(test.format));
        // One texel is enough, since the whole target then shows it. A bc1 texture of this size
        // still takes a full block of 8 bytes: two end colours, both red here, and the choices
        // among them.
        TextureOptions options{.format = test.format, .width = 1, .height = 1, .channels = test.channels};
        auto texture = texture_create(device(), options);
        ASSERT_TRUE(texture) << last_error().text;
        ASSERT_TRUE(texture_update(*commands, *texture, {}, {}, test.texel.data())) << last_error().text;
        // Each round sets its target, pipeline, texture and sampler anew, so it needs nothing to
        // last beyond the read in pixel().
        set_targets(*commands, {target.get()});
        set_pipeline(*commands, *shown);
        set_texture(*commands, 3, texture.get());
        set_sampler(*commands, 1, point_sampler);
        EXPECT_TRUE(draw(*commands, 3)) << last_error().text;
        EXPECT_EQ(pixel(3, 3), test.expected);
    }
}

TEST_F(Canvas, ReachesEveryFaceLevelAndSlice) {
    // The constant `place` holds the coordinates in xyz and the mip level in w. Each pixel samples
    // the same spot, so looking at one is enough.
    const std::string shared = std::string(whole_target) + R"(
        cbuffer Settings : register(b0) { float4 place; };
        TextureCube cube : register(t0);
        Texture3D volume : register(t1);
        SamplerState points : register(s0);
    )";
    auto cubes = pipeline(shared +
                          "float4 pixel(Corner corner) : SV_Target"
                          "{ return cube.SampleLevel(points, place.xyz, place.w); }");
    auto volumes = pipeline(shared +
                            "float4 pixel(Corner corner) : SV_Target"
                            "{ return volume.SampleLevel(points, place.xyz, place.w); }");
    // Zero levels ask for the full chain: 4, 2 and 1 pixels make the three that are expected
    // below.
    auto cube = texture_create(device(), {.kind = TextureKind::cube, .width = 4, .height = 4, .levels = 0});
    auto volume = texture_create(device(), {.kind = TextureKind::volume, .width = 2, .height = 2, .depth = 4});
    ASSERT_TRUE(cube && volume);
    EXPECT_EQ(texture_options(*cube).levels, 3u);
    for (u32 face = 0; face < 6; face++) {
        for (u32 level = 0; level < 3; level++) {
            // The low byte tells face and level apart: face 3, level 1 is 0x31. Sixteen words fill
            // the 4 by 4 level, and the smaller ones use the first 4 or 1 of them.
            std::vector<u32> texels(16, 0xFF000000 + face * 16 + level);
            ASSERT_TRUE(texture_update(*commands, *cube, {level, face}, {}, texels.data()));
        }
    }
    // Rows 12 bytes apart, slices 32.
    std::vector<u32> slices(32);
    // Each word holds its own index, so the value that is sampled tells where it was read. The 32
    // words are 4 slices of 8. A row uses two of its three words and a slice has two more to
    // spare, which shows if a pitch is ignored.
    for (u32 i = 0; i < slices.size(); i++) {
        slices[i] = i;
    }
    ASSERT_TRUE(texture_update(*commands, *volume, {}, {}, slices.data(), 12, 32));

    auto sample = [&](const Pipeline& pipeline, std::array<f32, 4> place) {
        set_targets(*commands, {target.get()});
        set_pipeline(*commands, pipeline);
        // Both textures are set for either pipeline, although each shader samples just one, so one
        // function serves the two.
        set_texture(*commands, 0, cube.get());
        set_texture(*commands, 1, volume.get());
        set_sampler(*commands, 0, {.magnify = Filter::point, .minify = Filter::point});
        set_constants(*commands, Stage::pixel, 0, place);
        EXPECT_TRUE(draw(*commands, 3)) << last_error().text;
        return pixel(0, 0);
    };
    EXPECT_EQ(sample(*cubes, {1, 0, 0, 0}), 0xFF000000);
    // Faces go +x, -x, +y, -y, +z, -z. Down is face 3, and 3 * 16 + 1 = 0x31. Below, -z is face 5,
    // and 5 * 16 + 2 = 0x52.
    EXPECT_EQ(sample(*cubes, {0, -1, 0, 1}), 0xFF000031);
    EXPECT_EQ(sample(*cubes, {0, 0, -1, 2}), 0xFF000052);
    // 0.75 of 2 texels falls into column 1 and row 1, and 0.6 of 4 slices into slice 2. With 8
    // words to a slice and 3 to a row that is word 16 + 3 + 1 = 20.
    EXPECT_EQ(sample(*volumes, {0.75f, 0.75f, 0.6f, 0}), 2u * 8 + 3 + 1);
}

TEST_F(Canvas, BlendsWithFactorsEquationsAndMask) {
    // 0x40 on 0x80 in every channel, with 0.5 as the constant.
    const struct {
        // Colour and alpha have factors and equations of their own. Where a case leaves those of
        // alpha alone, the source's 0x40 is kept. Adding gives 0x40 + 0x80 = 0xC0,
        // reverse_subtract 0x80 - 0x40 = 0x40, and half of the source is 0x20. The mask 1 | 8
        // writes red and alpha and leaves 0x80 in the other two.
        Blend blend;
        u32 expected;
    } cases[] = {
        {{}, 0x40404040},
        {{.write_mask = 1 | 8}, 0x40408080},
        {{.on = true, .source = Factor::one, .target = Factor::one, .target_alpha = Factor::zero}, 0x40C0C0C0},
        {{.on = true, .source = Factor::constant_colour, .target = Factor::zero}, 0x40202020},
        {{.on = true, .source = Factor::zero, .target = Factor::one_minus_constant_alpha}, 0x40404040},
        {{.on = true, .source = Factor::target_colour, .target = Factor::zero, .source_alpha = Factor::zero},
         0x00202020},
        {{.on = true, .target = Factor::one, .equation = Equation::reverse_subtract}, 0x40404040},
        {{.on = true, .target = Factor::one, .equation = Equation::maximum, .equation_alpha = Equation::minimum},
         0x40808080},
    };
    auto source = PlainColour{{64 / 255.0f, 64 / 255.0f, 64 / 255.0f, 64 / 255.0f}};
    // A little more than 0.5, so that the cleared target holds exactly 0x80.
    constexpr f32 half = 128 / 255.0f;
    for (const auto& test : cases) {
        SCOPED_TRACE(&test - cases);
        // Blending belongs to the pipeline, so each case makes its own, while the constant is set
        // on the commands.
        auto blended = pipeline(plain_colour, {.blend = test.blend});
        set_targets(*commands, {target.get()});
        clear(*commands, {.colour = {{half, half, half, half}}});
        set_pipeline(*commands, *blended);
        set_blend_constant(*commands, {half, half, half, half});
        fill(*commands, source);
        u32 result = pixel(1, 1);
        // Goes through blue, green, red and alpha. Each may be off by 1, because products are
        // rounded: 64 * 128 / 255 is about 32.1.
        for (u32 shift = 0; shift < 32; shift += 8) {
            EXPECT_NEAR(s32(result >> shift & 255), s32(test.expected >> shift & 255), 1) << std::hex << result;
        }
    }
}

TEST_F(Canvas, TestsDepthAndStencil) {
    // White at depth 0.5 on black at the given depth and stencil 5. The second white draw shows what was written.
    const struct {
        // The depth that is cleared to, before white comes at 0.5. `first` tells whether the first
        // draw shows, `second` whether another one does after that. In the first case 0.5 is less
        // than 1 and is written, so the second draw compares 0.5 with 0.5 and fails. With
        // increase_clamp the stencil goes from 5 to 6, and the second draw no longer finds its 5.
        f32 depth;
        DepthStencil state;
        bool first, second;
    } cases[] = {
        {1, {.depth_test = true, .depth_write = true, .depth_compare = Compare::less}, true, false},
        {1, {.depth_test = true, .depth_write = false, .depth_compare = Compare::less}, true, true},
        {0.5f, {.depth_test = true, .depth_compare = Compare::less}, false, false},
        {0.5f, {.depth_test = true, .depth_compare = Compare::equal}, true, true},
        {0.2f, {.depth_test = true, .depth_compare = Compare::greater_equal}, true, true},
        {1, {.stencil_test = true, .front = {.compare = Compare::equal}, .stencil_reference = 5}, true, true},
        {1,
         {.stencil_test = true,
          .front = {.compare = Compare::equal, .pass = StencilAction::increase_clamp},
          .stencil_reference = 5},
         true,
         false},
        {1, {.stencil_test = true, .front = {.compare = Compare::less}, .stencil_reference = 5}, false, false},
        // 4 under the mask; the depth test fails and inverts it
        {0,
         {.depth_test = true,
          .stencil_test = true,
          .front = {.compare = Compare::not_equal, .depth_fail = StencilAction::invert},
          .stencil_reference = 7,
          .stencil_read_mask = 2},
         false,
         false},
    };
    for (Format format : {Format::depth24_stencil8, Format::depth16, Format::depth32_float}) {
        auto depth = texture_create(device(), {.format = format, .width = size, .height = size});
        ASSERT_TRUE(depth) << last_error().text;
        // The pipeline has to name the format of the depth texture it draws with, so each format
        // gets its own.
        auto white = pipeline(plain_colour, {.depth = format});
        for (const auto& test : cases) {
            // The other two formats have no stencil bits to test.
            if (test.state.stencil_test && format != Format::depth24_stencil8) {
                continue;
            }
            SCOPED_TRACE(&test - cases);
            // The first pass stops after one draw, the second goes on to the next. Each starts
            // from a full clear, so reading the picture of one cannot disturb the other.
            for (u32 draws = 1; draws <= 2; draws++) {
                set_targets(*commands, {target.get()}, {depth.get()});
                clear(*commands, {.colour = {{0, 0, 0, 0}}, .depth = test.depth, .stencil = 5});
                set_pipeline(*commands, *white);
                set_depth_stencil(*commands, test.state);
                for (u32 i = 0; i < draws; i++) {
                    if (i == 1) {
                        // Clears the colour but leaves depth and stencil as the first draw made
                        // them. Without this the first draw's white would still be there and the
                        // second could not be judged.
                        clear(*commands, {.colour = {{0, 0, 0, 0}}});
                    }
                    fill(*commands, {});
                }
                EXPECT_EQ(pixel(8, 8) != 0, draws == 1 ? test.first : test.second) << draws;
            }
        }
    }
}

TEST_F(Canvas, KeepsToViewportScissorAndClearedRectangles) {
    auto white = pipeline(plain_colour);
    set_targets(*commands, {target.get()});
    clear(*commands, {.colour = {{0, 0, 1, 0}}});
    submit(*commands);
    // The target is set again after the submit. The blue from before must still be there, since
    // the pixels outside both shapes are compared with it.
    set_targets(*commands, {target.get()});
    set_pipeline(*commands, *white);
    // The viewport spans columns 4 to 11 and rows 2 to 9, the scissor columns up to 5. White is
    // left in columns 4 and 5 of rows 2 to 9.
    set_viewport(*commands, {4, 2, 8, 8});
    set_scissor(*commands, {-5, 0, 11, 100});
    fill(*commands, {});
    // The first is cut to columns 0 and 1 from row 9 down, the second to the last pixel, and the
    // third lies outside altogether. The last pixel is beyond viewport and scissor, so clearing
    // must ignore them.
    const Rect rects[] = {{-3, 9, 5, 100}, {15, 15, 9, 9}, {40, 0, 2, 2}};
    clear(*commands, {.colour = {{1, 0, 0, 1}}}, rects);
    submit(*commands);

    std::vector<u32> picture = pixels(*target);
    ASSERT_EQ(picture.size(), size * size);
    for (u32 y = 0; y < size; y++) {
        for (u32 x = 0; x < size; x++) {
            bool filled = x >= 4 && x < 6 && y >= 2 && y < 10;
            bool cleared = (x < 2 && y >= 9) || (x == 15 && y == 15);
            // The cleared rectangles come last and would win over white. The rest keeps the first
            // clear: full blue with alpha 0.
            EXPECT_EQ(picture[y * size + x], cleared ? 0xFFFF0000 : filled ? 0xFFFFFFFF : 0x000000FF) << x << " " << y;
        }
    }
}

TEST_F(Canvas, CullsAndFansAsDirect3D) {
    struct Place {
        f32 x, y;
    };
    // As a fan these make the triangles 0, 1, 2 and 0, 2, 3, the upper right and the lower left
    // half. Both are clockwise on the screen, as the shader needs no flip: y points up.
    const Place clockwise[] = {{-1, 1}, {1, 1}, {1, -1}, {-1, -1}};
    const VertexElement elements[] = {{Semantic::texcoord, VertexFormat::float2}};
    // The front gives 1 in all channels and the back 0.2, which is 51 or 0x33. The colour thus
    // tells which side the card saw, and 0 that the triangle was culled.
    auto white = pipeline(R"(
        struct Corner { float4 position : SV_Position; };
        Corner corner(float2 place : TEXCOORD) { Corner c; c.position = float4(place, 0, 1); return c; }
        float4 pixel(Corner corner, bool front : SV_IsFrontFace) : SV_Target { return front ? 1 : 0.2; }
    )",
                          {.elements = elements});
    const struct {
        Raster raster;
        u32 expected;
    } cases[] = {
        {{}, 0xFFFFFFFF},
        {{.front_clockwise = false}, 0x33333333},
        {{.cull = Cull::back}, 0xFFFFFFFF},
        {{.cull = Cull::front}, 0},
        {{.cull = Cull::back, .front_clockwise = false}, 0},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(&test - cases);
        // Each round takes its own slice, so the corners need not outlast the read at the end of
        // the round before.
        Slice slice = scratch(*commands, sizeof clockwise);
        std::memcpy(slice.data, clockwise, sizeof clockwise);
        set_targets(*commands, {target.get()});
        clear(*commands, {.colour = {{0, 0, 0, 0}}});
        set_pipeline(*commands, *white);
        set_primitive(*commands, Primitive::triangle_fan);
        set_vertices(*commands, 0, slice.buffer, slice.offset, sizeof(Place));
        set_raster(*commands, test.raster);
        EXPECT_TRUE(draw(*commands, 4)) << last_error().text;
        // One pixel in each half of the square: (2, 12) at the lower left and (12, 2) at the upper
        // right. A fan that is cut short misses the first.
        EXPECT_EQ(pixel(2, 12), test.expected);
        EXPECT_EQ(pixel(12, 2), test.expected);
    }
}

TEST_F(Canvas, ClipsBiasesAndOutlinesTriangles) {
    // On depth 0.5, where only less is drawn
    const struct {
        // A depth of -0.5 is less than 0.5 but lies in front of the near plane, so it shows just
        // when clipping is off. At 0.5 nothing is less, until a bias of -100 steps of the 16-bit
        // depth, about 0.0015, brings it nearer. The wireframe passes the depth test too, but its
        // lines run along the target's edge and past its corner, far from the pixel that is read.
        PipelineOptions options;
        f32 depth, bias;
        bool drawn;
    } cases[] = {
        {{}, 0.4f, 0, true},  {{}, -0.5f, 0, false},  {{.depth_clip = false}, -0.5f, 0, true},
        {{}, 0.5f, 0, false}, {{}, 0.5f, -100, true}, {{.wireframe = true}, 0.4f, 0, false},
    };
    auto depth = texture_create(device(), {.format = Format::depth16, .width = size, .height = size});
    for (const auto& test : cases) {
        SCOPED_TRACE(&test - cases);
        // The cases are constant, so the depth format goes into a copy. Clipping and wireframe are
        // part of the pipeline, whereas the bias is set with the raster state.
        PipelineOptions options = test.options;
        options.depth = Format::depth16;
        auto white = pipeline(plain_colour, options);
        set_targets(*commands, {target.get()}, {depth.get()});
        // Each case starts at 0.5 again, whatever the one before has left in the depth texture.
        clear(*commands, {.colour = {{0, 0, 0, 0}}, .depth = 0.5f});
        set_pipeline(*commands, *white);
        set_depth_stencil(*commands, {.depth_test = true, .depth_compare = Compare::less});
        set_raster(*commands, {.depth_bias = test.bias});
        fill(*commands, {.depth = test.depth});
        EXPECT_EQ(pixel(5, 5) != 0, test.drawn);
    }
}

TEST_F(Canvas, DrawsPointsInTheirSize) {
    const VertexElement elements[] = {{Semantic::point_size, VertexFormat::float1}};
    auto points = pipeline(R"(
        struct Corner {
            float4 position : SV_Position;
            [[vk::builtin("PointSize")]] float size : PSIZE;
        };
        Corner corner(float size : PSIZE) { Corner c; c.position = float4(0, 0, 0, 1); c.size = size; return c; }
        float4 pixel(Corner corner) : SV_Target { return 1; }
    )",
                           {.elements = elements, .shape = Shape::points});
    // The point's middle is at (8, 8), so it reaches from 5 to 11 both ways: 6 * 6 = 36 pixels,
    // with (5, 5) as the first.
    const f32 point_size = 6;
    Slice slice = scratch(*commands, sizeof point_size);
    std::memcpy(slice.data, &point_size, sizeof point_size);
    set_targets(*commands, {target.get()});
    set_pipeline(*commands, *points);
    // Points are named twice: as the pipeline's shape and as the primitive of the draw.
    set_primitive(*commands, Primitive::points);
    set_vertices(*commands, 0, slice.buffer, slice.offset, 4);
    EXPECT_TRUE(draw(*commands, 1)) << last_error().text;
    std::vector<u32> picture = pixels(*target);
    EXPECT_EQ(std::ranges::count(picture, 0xFFFFFFFF), 36);
    EXPECT_EQ(picture[5 * size + 5], 0xFFFFFFFF);
}

TEST_F(Canvas, SamplesWhatItDrew) {
    // Two levels, 8 and 4 pixels wide, so that one can be drawn to while the other is sampled.
    auto small = texture_create(device(), {.width = 8, .height = 8, .levels = 2, .target = true});
    auto plain = pipeline(plain_colour);
    auto shown = pipeline(textured);
    // Level 0 becomes green, level 1 a copy of it, the target a copy of that: all in one submit.
    set_targets(*commands, {small.get()});
    set_pipeline(*commands, *plain);
    fill(*commands, {.colour = {0, 1, 0, 1}});
    set_pipeline(*commands, *shown);
    set_sampler(*commands, 1, point_sampler);
    ASSERT_TRUE(set_targets(*commands, {small.get(), {1}}));
    // The view ends after level 0. If it reached level 1, it would include the level that is being
    // drawn to, which is the case at the end of this test.
    set_texture(*commands, 3, small.get(), {.levels = 1});
    EXPECT_TRUE(draw(*commands, 3));
    set_targets(*commands, {target.get()});
    // Starts at level 1, so the target turns green only if the copy into that level was finished
    // before this draw sampled it.
    set_texture(*commands, 3, small.get(), {.first_level = 1});
    EXPECT_TRUE(draw(*commands, 3));
    EXPECT_EQ(pixel(7, 7), 0xFF00FF00);

    // A target that is sampled at the same time is black.
    set_targets(*commands, {target.get()});
    set_pipeline(*commands, *shown);
    set_texture(*commands, 3, target.get());
    EXPECT_TRUE(draw(*commands, 3));
    // Black with alpha 0, not the green that the target held before.
    EXPECT_EQ(pixel(7, 7), 0u);
}

TEST_F(Canvas, ResolvesSamples) {
    // The counts are bits of a mask, and the one with the value 4 stands for 4 samples.
    if (!(limits(device()).sample_counts & 4)) {
        GTEST_SKIP() << "the card has no 4 samples";
    }
    auto colours = texture_create(device(), {.width = size, .height = size, .samples = 4, .target = true});
    TextureOptions depth_options{.format = Format::depth32_float, .width = size, .height = size, .samples = 4};
    auto depths = texture_create(device(), depth_options);
    // The rest of the options stays, so the texture to resolve into differs from its source in the
    // sample count alone.
    depth_options.samples = 1;
    auto depth = texture_create(device(), depth_options);
    ASSERT_TRUE(colours && depths && depth) << last_error().text;
    auto white = pipeline(plain_colour, {.depth = Format::depth32_float, .samples = 4});
    set_targets(*commands, {colours.get()}, {depths.get()});
    clear(*commands, {.colour = {{0, 0, 0, 0}}, .depth = 1});
    set_pipeline(*commands, *white);
    set_depth_stencil(*commands, {.depth_test = true, .depth_write = true});
    // Clip space is 2 wide for 16 pixels, so this moves the triangle by 7.5 pixels. Its left edge
    // runs through the middle of column 7 and covers two of the four samples there.
    fill(*commands, {.depth = 0.25f, .shift = 7.5f / size * 2});
    EXPECT_TRUE(texture_resolve(*commands, *target, *colours)) << last_error().text;
    EXPECT_TRUE(texture_resolve(*commands, *depth, *depths)) << last_error().text;

    std::vector<u32> picture = pixels(*target);
    // Column 6 is left of the edge and column 8 right of it. In between, the mean of two white and
    // two black samples is 0x80.
    EXPECT_EQ(picture[6], 0u);
    EXPECT_EQ(picture[7] & 0xFF, 0x80u);  // half covered
    EXPECT_EQ(picture[8], 0xFFFFFFFF);
    std::vector<u32> depth_words = pixels(*depth);
    // Both depths are read far from the edge, where the four samples agree: 0.25 was drawn at
    // column 15, and column 0 keeps the 1 from the clear.
    EXPECT_EQ(std::bit_cast<f32>(depth_words[15]), 0.25f);
    EXPECT_EQ(std::bit_cast<f32>(depth_words[0]), 1.0f);
}

TEST_F(Canvas, CopiesAndScalesBetweenTextures) {
    // Row by row: 1 and 2 above, 3 and 4 below. The number sits in the blue byte.
    const u32 checks[] = {0xFF000001, 0xFF000002, 0xFF000003, 0xFF000004};
    auto source = texture_create(device(), {.width = 2, .height = 2});
    auto other = texture_create(device(), {.format = Format::rgba8, .width = 4, .height = 4});
    texture_update(*commands, *source, {}, {}, checks);
    // A region is x, y, z, width and height. The source's right column, 2 above 4, goes to column
    // 3, rows 1 and 2.
    EXPECT_TRUE(texture_copy(*commands, *target, {}, {3, 1, 0, 1, 2}, *source, {}, {1, 0, 0, 1, 2}));
    // Empty regions mean the whole texture, so 2 by 2 is stretched to 4 by 4 and each texel
    // becomes four. The formats differ too: in rgba8 blue is the third byte, so 0xFF000001 turns
    // into 0xFF010000.
    EXPECT_TRUE(texture_copy(*commands, *other, {}, {}, *source, {}, {}, Filter::point)) << last_error().text;
    std::vector<u32> picture = pixels(*target);
    EXPECT_EQ(picture[size + 3], checks[1]);
    EXPECT_EQ(picture[2 * size + 3], checks[3]);
    // Just beside the copied column. Nothing has drawn or cleared here, so this also expects a new
    // target to start as 0.
    EXPECT_EQ(picture[2 * size + 4], 0u);
    std::vector<u32> scaled = pixels(*other);
    EXPECT_EQ(scaled[0], 0xFF010000);
    // Word 7 is the end of row 1, which still belongs to the upper right texel, 2. Word 15 is the
    // last one and shows 4.
    EXPECT_EQ(scaled[7], 0xFF020000);
    EXPECT_EQ(scaled[15], 0xFF040000);

    // Part of a texture into a buffer, later
    auto buffer = buffer_create(device(), 64, BufferUse::readback);
    EXPECT_TRUE(texture_read(*commands, *source, {}, {1, 0, 0, 1, 2}, *buffer, 16));
    // The read is merely recorded until now. The buffer's bytes can be looked at once the commands
    // are submitted and the fence has been waited for.
    Fence fence = submit(*commands);
    EXPECT_TRUE(fence_wait(device(), fence));
    EXPECT_TRUE(fence_done(device(), fence));
    // The column of two pixels lies packed from byte 16 on, without the gap of a full row: 2 at 16
    // and 4 at 20.
    EXPECT_EQ(std::memcmp(buffer_data(*buffer) + 16, &checks[1], 4), 0);
    EXPECT_EQ(std::memcmp(buffer_data(*buffer) + 20, &checks[3], 4), 0);
}

/// Updates between draws take effect in order, and nothing is overwritten or deleted while the card needs it.
TEST_F(Canvas, KeepsTheOrderOfUpdatesAndDraws) {
    auto shown = pipeline(textured);
    auto texture = texture_create(device(), {.width = 1, .height = 1});
    constexpr u32 first = 0xFF000010;
    set_targets(*commands, {target.get()});
    for (u32 x = 0; x < size; x++) {
        // Gone after this round, so the update has to take its bytes during the call. Each column
        // gets a colour of its own, from 0xFF000010 to 0xFF00001F.
        u32 colour = first + x;
        ASSERT_TRUE(texture_update(*commands, *texture, {}, {}, &colour));
        set_pipeline(*commands, *shown);
        set_sampler(*commands, 1, point_sampler);
        set_texture(*commands, 3, texture.get());
        // Limits the draw to column x. If the updates were gathered ahead of the draws, columns
        // that share a texture would show the same last colour.
        set_scissor(*commands, {s32(x), 0, 1, size});
        EXPECT_TRUE(draw(*commands, 3));
        if (x == 8) {
            // Releases the texture while the recorded draws for columns 0 to 8 still need it. The
            // new one serves columns 9 to 15.
            texture = texture_create(device(), {.width = 1, .height = 1});
        }
    }
    std::vector<u32> picture = pixels(*target);
    for (u32 x = 0; x < size; x++) {
        EXPECT_EQ(picture[x], first + x);
    }
}

TEST_F(Canvas, KeepsConstantsThatStaySetWhileMemoryMovesOn) {
    auto plain = pipeline(plain_colour);
    const PlainColour green{.colour = {0, 1, 0, 1}};
    set_targets(*commands, {target.get()});
    set_pipeline(*commands, *plain);
    // Set once, before the memory below is used up. The draw at the end must still find these
    // values.
    set_constants(*commands, Stage::pixel, 0, green);
    set_constants(*commands, Stage::vertex, 0, green);
    for (u32 i = 0; i < 100; i++) {
        // A hundred slices of 1 MiB, each overwritten with 0xFF. If one of them overlapped the
        // constants, the colour would not be green any more.
        Slice slice = scratch(*commands, 1 << 20);
        ASSERT_TRUE(slice.data);
        std::memset(slice.data, 0xFF, 1 << 20);
    }
    // A single slice of 50 MiB, fifty times as large as those before, has to be served as well.
    Slice large = scratch(*commands, 50 << 20);
    ASSERT_TRUE(large.data);
    std::memset(large.data, 0xFF, 50 << 20);
    EXPECT_TRUE(draw(*commands, 3));
    EXPECT_EQ(pixel(1, 1), 0xFF00FF00);
    EXPECT_EQ(pixel(1, 1), 0xFF00FF00);  // some of the memory has been given back
}

TEST_F(Canvas, ServesSeveralThreads) {
    auto work = [](u32 seed) {
        // Commands belong to one thread, while the device is shared. The fixture's helpers that
        // are called here are static and use that device alone.
        auto own = commands_create(device());
        for (u32 round = 0; round < 10; round++) {
            // Texture and pipeline are made and released in each round, so the threads create,
            // draw and delete side by side.
            auto picture = texture_create(device(), {.width = size, .height = size, .target = true});
            auto plain = pipeline(plain_colour);
            set_targets(*own, {picture.get()});
            set_pipeline(*own, *plain);
            // Each thread has its own red and each round its own blue, so a picture that got mixed
            // up with another shows. Dividing by 255 gives back the same whole number in the byte.
            fill(*own, {.colour = {f32(seed) / 255, 0, f32(round) / 255, 0}});
            std::vector<u8> bytes = texture_read(*own, *picture);
            ASSERT_EQ(bytes.size(), size * size * 4);
            // Bytes lie in the order blue, green, red, alpha.
            EXPECT_EQ(bytes[0], round);
            EXPECT_EQ(bytes[2], seed);
        }
    };
    // The threads are joined when the vector goes at the end of the test, so they finish before
    // the fixture takes down its objects.
    std::vector<std::jthread> threads;
    for (u32 seed = 1; seed <= 4; seed++) {
        threads.emplace_back(work, seed);
    }
}

TEST_F(Canvas, CountsPixels) {
    auto white = pipeline(plain_colour);
    auto counter = pixel_counter_create(device());
    // There is no count before the counter has been used.
    EXPECT_FALSE(pixel_count(*counter));
    set_targets(*commands, {target.get()});
    set_pipeline(*commands, *white);
    // Draws 256 pixels before the counting begins, which must not show in the result.
    fill(*commands, {});
    ASSERT_TRUE(pixel_count_begin(*commands, *counter));
    // Each draw now covers 5 * 3 = 15 pixels. The two between begin and end make 30, and the clear
    // between them adds nothing. The last fill comes after the end and is left out.
    set_scissor(*commands, {0, 0, 5, 3});
    fill(*commands, {});
    clear(*commands, {.colour = {{0, 0, 0, 0}}});
    fill(*commands, {});
    pixel_count_end(*commands);
    fill(*commands, {});
    // The commands have not been submitted, so there is still no count. It arrives once the fence
    // has passed.
    EXPECT_FALSE(pixel_count(*counter));
    fence_wait(device(), submit(*commands));
    EXPECT_EQ(pixel_count(*counter), 30u);
}

TEST_F(Canvas, ReportsShaderErrorsAsText) {
    // Each text is wrong in one way: an unknown name, an unknown semantic, a texture register that
    // is too high, and no `main`, the entry that is looked for when none is given. The error must
    // contain the word that helps to find the mistake.
    const struct {
        const char* text;
        const char* error;
    } cases[] = {
        {"float4 main() : SV_Target { return colour; }", "colour"},
        {"float4 main(float4 x : WEATHER3) : SV_Target { return x; }", "WEATHER3"},
        {"Texture2D t : register(t8); float4 main() : SV_Target { return t.Load(0); }", "register below 8"},
        {"float4 other() : SV_Target { return 1; }", "Entry point not found"},
    };
    for (const auto& test : cases) {
        EXPECT_TRUE(shader_compile(Stage::pixel, test.text).empty()) << test.text;
        EXPECT_EQ(last_error().failure, Failure::shader);
        EXPECT_NE(last_error().text.find(test.error), std::string::npos) << last_error().text;
    }
    std::vector<u32> spirv = shader_compile(Stage::pixel, "float4 main() : SV_Target { return 1; }");
    ASSERT_FALSE(spirv.empty());
    EXPECT_TRUE(shader_create(device(), Stage::pixel, spirv));
    // The same shader without its last word must be refused, not passed on to the driver as if it
    // were whole.
    EXPECT_FALSE(shader_create(device(), Stage::pixel, std::span(spirv).first(spirv.size() - 1)));
}

TEST_F(Canvas, GivesPipelineDataToTheNextDevice) {
    // Made first, so that the device has pipeline data to give.
    auto white = pipeline(plain_colour);
    std::vector<u8> data = pipeline_data(device());
    ASSERT_FALSE(data.empty());
    // The device takes back its own data, but refuses the first 20 bytes of it and, further down,
    // data with a single changed bit.
    EXPECT_TRUE(pipeline_data_add(device(), data)) << last_error().text;
    EXPECT_FALSE(pipeline_data_add(device(), std::span(data).first(20)));
    data[8] ^= 1;  // another maker's card
    EXPECT_FALSE(pipeline_data_add(device(), data));
}

TEST(Device, SaysThatThereIsNoDriver) {
    // The Vulkan loader reads this instead of searching for drivers itself. It holds for the whole
    // process, so it is unset again for the tests that follow.
    setenv("VK_DRIVER_FILES", "/nowhere", 1);
    EXPECT_FALSE(device_create());
    EXPECT_EQ(last_error().text, "no graphics driver with Vulkan is installed");
    unsetenv("VK_DRIVER_FILES");
}

TEST_F(Canvas, RefusesWhatDoesNotFit) {
    // Each breaks one rule. A width of 4 has three levels, 4, 2 and 1, so a fourth is too many.
    // The sides of a cube must be square, compressed blocks cannot be drawn to, 3 is no sample
    // count, and a depth of 2 needs a volume.
    const TextureOptions textures[] = {
        {.width = 0, .height = 4},
        {.width = 4, .height = 4, .levels = 4},
        {.width = 1u << 30, .height = 4},
        {.kind = TextureKind::cube, .width = 4, .height = 8},
        {.format = Format::none, .width = 4, .height = 4},
        {.format = Format::bc1, .width = 4, .height = 4, .target = true},
        {.width = 4, .height = 4, .samples = 3, .target = true},
        {.width = 4, .height = 4, .depth = 2},
    };
    for (const TextureOptions& options : textures) {
        EXPECT_FALSE(texture_create(device(), options)) << &options - textures;
    }

    u32 word = 0;
    // The target has one level and one face, so level 1 and face 1 do not exist. Column 16 is the
    // first one outside.
    EXPECT_FALSE(texture_update(*commands, *target, {1}, {}, &word));
    EXPECT_FALSE(texture_update(*commands, *target, {0, 1}, {}, &word));
    EXPECT_FALSE(texture_update(*commands, *target, {}, {.x = 16, .width = 1, .height = 1}, &word));
    // 15 + 0xFFFFFFFF wraps around to 14 in 32 bits, so a check that simply adds the two would let
    // this pass.
    EXPECT_FALSE(texture_update(*commands, *target, {}, {.x = 15, .width = ~0u, .height = 1}, &word));
    auto buffer = buffer_create(device(), 64);
    EXPECT_FALSE(buffer_create(device(), 0));
    // Four bytes from 61 on end at 65, one past the buffer.
    EXPECT_FALSE(buffer_update(*commands, *buffer, 61, std::as_bytes(std::span(&word, 1))));
    EXPECT_FALSE(texture_copy(*commands, *target, {}, {}, *target, {}, {}));
    // A colour texture cannot serve as the depth target.
    EXPECT_FALSE(set_targets(*commands, {}, {target.get()}));

    const VertexElement elements[] = {{Semantic::position, VertexFormat::float4}};
    constexpr char text[] = R"(
        struct Corner { float4 position : SV_Position; };
        Corner corner(float4 position : POSITION) { Corner c; c.position = position; return c; }
        float4 pixel(Corner corner) : SV_Target { return 1; }
    )";
    auto plain = pipeline(text, {.elements = elements});
    auto with_depth = pipeline(text, {.elements = elements, .depth = Format::depth16});
    // Neither a target nor a pipeline is set yet. The steps below supply what is needed piece by
    // piece, with a refused draw for what is still lacking.
    EXPECT_FALSE(draw(*commands, 3));
    set_targets(*commands, {target.get()});
    set_pipeline(*commands, *plain);
    EXPECT_FALSE(draw(*commands, 3));
    // 64 bytes hold four vertices of 16, numbered 0 to 3. Four can be drawn from vertex 0 but not
    // from vertex 1, and a start of ~0u must not wrap around to a small end.
    set_vertices(*commands, 0, buffer.get(), 0, 16);
    // From byte 60 there is room for two indices of 2 bytes, so a third is refused.
    set_indices(*commands, buffer.get(), 60);
    EXPECT_TRUE(draw(*commands, 4));
    EXPECT_FALSE(draw(*commands, 4, 1));
    EXPECT_FALSE(draw(*commands, 1, ~0u));
    EXPECT_TRUE(draw_indexed(*commands, 2));
    EXPECT_FALSE(draw_indexed(*commands, 3));
    set_vertices(*commands, 0, buffer.get(), 0, 12);  // the vertices overlap
    EXPECT_FALSE(draw(*commands, 1));
    // One vertex from 52 on would end at 68. The indices are in range here, so it is the vertex
    // buffer that must be checked for an indexed draw too.
    set_vertices(*commands, 0, buffer.get(), 52, 16);
    EXPECT_FALSE(draw_indexed(*commands, 1));
    // With a stride of 0 all vertices read the same 16 bytes, 48 to 63, so any number of them
    // fits.
    set_vertices(*commands, 0, buffer.get(), 48, 0);
    EXPECT_TRUE(draw(*commands, 100));
    set_pipeline(*commands, *with_depth);
    // The pipeline expects a 16-bit depth texture, but the target was set without one.
    EXPECT_FALSE(draw(*commands, 3));

    auto vertex = shader(Stage::vertex, text, "corner");
    // Reads an input that the vertex shader does not put out. Each shader is fine by itself, so
    // the mismatch has to be found when they are joined.
    auto pixel = shader(Stage::pixel, "float4 main(float2 p : TEXCOORD5) : SV_Target { return p.xyxy; }");
    EXPECT_FALSE(pipeline_create(device(), {.vertex = vertex.get(), .pixel = pixel.get(), .elements = elements}));
    EXPECT_FALSE(pipeline_create(device(), {.vertex = vertex.get()}));
}

}  // namespace
