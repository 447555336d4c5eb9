// Draws small pictures with the Direct3D 8 device and looks at their pixels.
#include "d3d8/device.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <cstring>

#include "nv2a/texture_formats.h"
#include "platform/window.h"
#include "support/vertex_assembler.h"
#include "support/virtual_display.h"

// After the others: its headers define names such as None.
#include "support/desktop.h"

namespace d3d8 {
namespace {

constexpr u32 size = 16;  // of the pictures
constexpr u32 red = 0xFFFF0000, green = 0xFF00FF00, blue = 0xFF0000FF, white = 0xFFFFFFFF;

// The order of the fields follows flat_format: 0x004 for a position already in pixels with its w,
// 0x040 for a colour and 0x100 for one pair of texture coordinates. A field moved here would be
// read as another.
struct FlatVertex {
    f32 x, y, z = 0.5f, w = 1;
    u32 colour = white;
    f32 u = 0, v = 0;
};
constexpr u32 flat_format = 0x144;

// Only a view, so the vertices must live as long as it is used.
template <class Vertices>
std::span<const u8> bytes_of(const Vertices& vertices) {
    return {reinterpret_cast<const u8*>(std::data(vertices)), std::size(vertices) * sizeof(vertices[0])};
}

// Each test gets a device of its own that draws without a window into a picture of 16 by 16
// pixels. The usual path is to set states, draw a shape that covers the picture, and read the
// pixels back by locking the surface. A test starts with black, fully transparent pixels, the
// farthest depth, and culling switched off, so what it finds in the picture it has drawn itself.
class Direct3D8Device : public testing::Test {
  protected:
    void SetUp() override {
        setenv("RECOMP_VALIDATE", "1", 1);  // the first wrong use of Vulkan ends the tests
        device = Device::create({.width = size, .height = size});
        // Taken back at once, so that devices created later, such as the one for a window, are not
        // affected.
        unsetenv("RECOMP_VALIDATE");
        // A failure here also skips the body of the test, which would use a null device.
        ASSERT_TRUE(device);
        device->clear(clear_colour | clear_depth, 0, 1, 0);
        device->set_vertex_shader(flat_format);
        // Value 1 draws both faces, so shapes may wind either way.
        device->set_render_state(render_culling, 1);
    }

    /// A strip that covers the whole picture.
    static std::array<FlatVertex, 4> square(u32 colour = white, f32 depth = 0.5f) {
        // The corners go left to right, first at the top and then at the bottom, which makes the
        // strip wind clockwise on the screen. The culling cases below depend on that.
        return {{{0, 0, depth, 1, colour, 0, 0},
                 {size, 0, depth, 1, colour, 1, 0},
                 {0, size, depth, 1, colour, 0, 1},
                 {size, size, depth, 1, colour, 1, 1}}};
    }
    void draw(const std::array<FlatVertex, 4>& corners = square()) {
        // The 2 counts triangles, not vertices; a strip of two needs four corners.
        EXPECT_EQ(device->draw_from(Primitive::triangle_strip, 2, corners.data(), sizeof(FlatVertex)), Result::ok)
            << graphics::last_error().text;
    }

    std::vector<u32> picture() { return pixels(*device->back_buffer()); }
    // Copies all rows in one go, so it suits only surfaces with four bytes per pixel and no gaps
    // between rows. The copy is made before unlocking, as the pointer is good only while locked.
    static std::vector<u32> pixels(Surface& surface) {
        Locked locked;
        EXPECT_EQ(surface.lock(locked, nullptr, true), Result::ok);
        std::vector<u32> words(surface.width() * surface.height());
        std::memcpy(words.data(), locked.data, words.size() * 4);
        EXPECT_EQ(surface.unlock(), Result::ok);
        return words;
    }
    // The pixel at column 8 of row 8, which is word 136.
    u32 middle() { return picture()[size / 2 * size + size / 2]; }

    /// A texture with these bytes in its first level.
    std::shared_ptr<Texture> texture(u32 format, u32 width, u32 height, std::span<const u8> texels) {
        std::shared_ptr<Texture> made;
        EXPECT_EQ(device->create_texture({.width = width, .height = height, .format = format}, made), Result::ok);
        Locked locked;
        EXPECT_EQ(made->lock({}, locked), Result::ok);
        EXPECT_EQ(made->lock({}, locked), Result::failed) << "locked twice";
        // The cases hand over eight bytes whatever their format, so the copy ends where the level
        // does.
        std::ranges::copy(texels.first(std::min<size_t>(texels.size(), locked.slice_pitch)), locked.data);
        EXPECT_EQ(made->unlock({}), Result::ok);
        EXPECT_EQ(made->unlock({}), Result::failed);
        return made;
    }

    /// A buffer with these vertices behind some bytes.
    std::shared_ptr<Buffer> vertex_buffer(u32 format, std::span<const u8> vertices, u32 offset = 0) {
        // The bytes before the offset are left unwritten. Locking at the offset already yields a
        // pointer to the first vertex, so nothing is added to it.
        std::shared_ptr<Buffer> made;
        EXPECT_EQ(device->create_vertex_buffer(offset + static_cast<u32>(vertices.size()), format, made), Result::ok);
        u8* data;
        made->lock(offset, data);
        std::memcpy(data, vertices.data(), vertices.size());
        made->unlock();
        return made;
    }

    std::unique_ptr<Device> device;
};

TEST_F(Direct3D8Device, DrawsEveryPrimitiveFromEverySource) {
    constexpr f32 side = size;
    // The corners clockwise from the top left. Every case joins them so that the whole picture is
    // covered once; the two quads at the end share it as an upper and a lower half.
    const FlatVertex a{0, 0}, b{side, 0}, c{side, side}, d{0, side};
    const struct {
        Primitive kind;
        u32 count;
        std::vector<FlatVertex> vertices;
    } cases[] = {
        {Primitive::triangles, 2, {a, b, c, a, c, d}},
        {Primitive::triangle_strip, 2, {a, b, d, c}},
        {Primitive::triangle_fan, 2, {a, b, c, d}},
        {Primitive::quads, 1, {a, b, c, d}},
        {Primitive::quads, 2, {a, b, {side, side / 2}, {0, side / 2}, {0, side / 2}, {side, side / 2}, c, d}},
    };
    for (const auto& [kind, count, vertices] : cases) {
        // In the buffers, the primitives begin behind a vertex and an index that would spoil them.
        const u32 number = static_cast<u32>(vertices.size());
        std::shared_ptr<Buffer> index_buffer;
        ASSERT_EQ(device->create_index_buffer(number * 2 + 2, graphics::IndexSize::two_bytes, index_buffer),
                  Result::ok);
        // The same numbers go into memory as four-byte indices and into the buffer as two-byte
        // ones, behind one index that is skipped.
        u8* indices;
        index_buffer->lock(2, indices);
        std::vector<u32> words(number);
        for (u32 i = 0; i < number; ++i) {
            words[i] = i;
            indices[2 * i] = static_cast<u8>(i);
        }
        index_buffer->unlock();
        const auto vertex_data = vertex_buffer(flat_format, bytes_of(vertices), sizeof(FlatVertex));
        device->set_vertices(vertex_data, sizeof(FlatVertex));
        // The 1 is added to every index, so index 0 finds the vertex behind the spare one. Both
        // buffers are bound only once for all four ways, hence drawing from memory must leave them
        // bound.
        device->set_indices(index_buffer, 1);

        const auto draw = [&](u32 way) {
            switch (way) {
                case 0:
                    return device->draw_from(kind, count, vertices.data(), sizeof(FlatVertex));
                case 1:
                    return device->draw_indexed_from(kind, count, words.data(), graphics::IndexSize::four_bytes,
                                                     vertices.data(), number, sizeof(FlatVertex));
                case 2:
                    return device->draw(kind, 1, count);
                default:
                    return device->draw_indexed(kind, 1, count);
            }
        };
        for (u32 way = 0; way < 4; ++way) {
            device->clear(clear_colour | clear_depth, 0, 1, 0);
            EXPECT_EQ(draw(way), Result::ok) << graphics::last_error().text;
            EXPECT_EQ(picture(), std::vector<u32>(size * size, white))
                << "primitive " << static_cast<u32>(kind) << ", way " << way;
        }
        // Starting one later needs one entry more than there is: six indices and the spare make
        // seven, and from number 2 on only five are left for two triangles.
        EXPECT_EQ(device->draw_indexed(kind, 2, count), Result::invalid_argument) << "past the last index";
        EXPECT_EQ(device->draw(kind, 2, count), Result::invalid_argument) << "past the last vertex";
    }
}

TEST_F(Direct3D8Device, ReadsTexelsOfEveryKindOfFormat) {
    // Two texels beside each other, the left one looked for.
    const struct {
        u32 format;
        std::array<u8, 8> texels;
        u32 colour;
    } cases[] = {
        {nv2a::format_lin_a8r8g8b8, {0x30, 0x20, 0x10, 0x40}, 0x40102030},
        {nv2a::format_x8r8g8b8, {0x30, 0x20, 0x10, 0x40}, 0xFF102030},
        {nv2a::format_l8, {0x50}, 0xFF505050},
        {nv2a::format_a8, {0x50}, 0x50FFFFFF},
        {nv2a::format_a8l8, {0x50, 0x60}, 0x60505050},
        {nv2a::format_b8g8r8a8, {0x40, 0x10, 0x20, 0x30}, 0x40102030},
        {nv2a::format_r8g8b8a8, {0x40, 0x30, 0x20, 0x10}, 0x40102030},
        {nv2a::format_p8, {7}, 0xFF070707},
    };
    // Passes the first argument, the texture, through unchanged in colour and alpha, so the vertex
    // colour has no part in the result.
    for (const u32 state : {stage_colour_operation, stage_alpha_operation}) {
        device->set_stage_state(0, state, static_cast<u32>(nv2a::TextureOperation::select_argument1));
    }
    for (const auto& [format, texels, colour] : cases) {
        // Must outlive the draw, because the device does not keep bound textures alive.
        const std::shared_ptr<Texture> bound = texture(format, 2, 1, texels);
        device->set_texture(0, bound);
        draw();
        EXPECT_EQ(picture()[0], colour) << "format " << format;
    }
}

TEST_F(Direct3D8Device, ReadsCubesAndVolumes) {
    struct Vertex {
        f32 x, y, z, w, texcoord[3];
    };
    // Face 3 looks along negative y. Slice 2 of 4 has its centre at (2 + 0.5) / 4 = 0.625, so a
    // neighbouring slice cannot be read instead.
    const struct {
        graphics::TextureKind kind;
        u32 depth;
        graphics::Level level;
        u32 slice;
        f32 texcoord[3];
    } cases[] = {
        {graphics::TextureKind::cube, 1, {.level = 0, .face = 3}, 0, {0, -1, 0}},
        {graphics::TextureKind::volume, 4, {}, 2, {0.5f, 0.5f, 0.625f}},
    };
    // The format of a position in pixels and one set of texture coordinates; the high bit makes
    // that set three numbers instead of two.
    device->set_vertex_shader(0x0001'0104);
    for (const auto& [kind, depth, level, slice, texcoord] : cases) {
        std::shared_ptr<Texture> bound;
        ASSERT_EQ(
            device->create_texture(
                {.kind = kind, .width = 4, .height = 4, .depth = depth, .format = nv2a::format_lin_a8r8g8b8}, bound),
            Result::ok);
        Locked locked;
        ASSERT_EQ(bound->lock(level, locked), Result::ok);
        // One slice, or one face, is 4 * 4 = 16 texels. Only the one looked for turns green.
        std::fill_n(reinterpret_cast<u32*>(locked.data + slice * locked.slice_pitch), 16, green);
        bound->unlock(level);
        device->set_texture(0, bound);
        std::array<Vertex, 4> corners;
        for (u32 i = 0; i < 4; ++i) {
            // i % 2 is the column and i / 2 the row, which gives the order of a strip. All corners
            // have the same texture coordinates, so every pixel reads the same texel.
            corners[i] = {static_cast<f32>(i % 2 * size),
                          static_cast<f32>(i / 2 * size),
                          0.5f,
                          1,
                          {texcoord[0], texcoord[1], texcoord[2]}};
        }
        EXPECT_EQ(device->draw_from(Primitive::triangle_strip, 2, corners.data(), sizeof(Vertex)), Result::ok);
        EXPECT_EQ(middle(), green) << static_cast<u32>(kind);
    }
}

TEST_F(Direct3D8Device, RecoloursTexturesWithTheirStagesPalette) {
    const std::shared_ptr<Texture> bound = texture(nv2a::format_p8, 1, 1, std::array<u8, 1>{9});
    device->set_texture(0, bound);
    Palette colours{};
    colours[9] = red;
    // Stage 1 gets the colours first, while the texture is in stage 0. Its texel 9 must stay grey
    // until stage 0 has them too, and then change without the texture being bound or filled again.
    EXPECT_EQ(device->set_palette(1, &colours), Result::ok);
    draw();
    EXPECT_EQ(middle(), 0xFF090909) << "another stage's palette";
    EXPECT_EQ(device->set_palette(0, &colours), Result::ok);
    draw();
    EXPECT_EQ(middle(), red);
    EXPECT_EQ(device->palette(7), colours) << "the first one stands for those that do not exist";
    // Palettes exist for stages 0 to 3. Asking for one beyond them yields the first, but setting
    // one is refused.
    EXPECT_EQ(device->set_palette(4, &colours), Result::invalid_argument);
}

TEST_F(Direct3D8Device, KeepsNothingBoundThatHasGone) {
    std::shared_ptr<Texture> bound = texture(nv2a::format_lin_a8r8g8b8, 1, 1, std::array<u8, 4>{0, 0, 255, 255});
    device->set_texture(0, bound);
    draw();
    EXPECT_EQ(middle(), red);
    // Drops the last owner. The device holds no share of its own, so the stage finds its texture
    // gone and the square keeps its vertex colour.
    bound.reset();
    EXPECT_FALSE(device->texture(0));
    draw();
    EXPECT_EQ(middle(), white);

    // A texture that merely vanished leaves the operation at 4, which multiplies. Only unbinding
    // it turns the stage off with 1, and binding another brings the 4 back.
    EXPECT_EQ(device->states().stages[0][stage_colour_operation], 4u);
    device->set_texture(0, nullptr);
    EXPECT_EQ(device->states().stages[0][stage_colour_operation], 1u) << "a stage without texture is off";
    bound = texture(nv2a::format_lin_a8r8g8b8, 1, 1, std::array<u8, 4>{255, 0, 0, 255});
    device->set_texture(0, bound);
    EXPECT_EQ(device->states().stages[0][stage_colour_operation], 4u);
}

TEST_F(Direct3D8Device, TestsAndBlendsAsItsStatesSay) {
    using States = std::vector<std::pair<u32, u32>>;
    // The values are those of Direct3D 8. Blended, green is 255 * 128 / 255 = 0x80 and blue 255 *
    // 127 / 255 = 0x7F. Subtracted, the new colour is taken from the old: alpha 0xFF - 0x80 =
    // 0x7F, and green stops at 0. The alpha 0x80 equals the reference of 128, so a test for equal
    // passes and one for greater fails.
    const struct {
        const char* what;
        States states;
        f32 depth;
        u32 colour;  // of half-transparent green over blue at depth 0.5
    } cases[] = {
        {"plain", {}, 0.5f, 0x8000FF00},
        {"behind", {}, 0.6f, blue},
        {"without depth", {{render_depth_test, 0}}, 0.6f, 0x8000FF00},
        {"greater", {{render_depth_function, 5}}, 0.6f, 0x8000FF00},
        {"blended", {{render_blend, 1}, {render_source_blend, 5}, {render_target_blend, 6}}, 0.5f, 0xBF00807F},
        {"subtracted", {{render_blend, 1}, {render_target_blend, 2}, {render_blend_equation, 3}}, 0.5f, 0x7F0000FF},
        {"masked", {{render_colour_mask, 2}}, 0.5f, 0xFF00FFFF},
        {"alpha passes",
         {{render_alpha_test, 1}, {render_alpha_function, 3}, {render_alpha_reference, 128}},
         0.5f,
         0x8000FF00},
        {"alpha fails",
         {{render_alpha_test, 1}, {render_alpha_function, 5}, {render_alpha_reference, 128}},
         0.5f,
         blue},
        {"never", {{render_alpha_test, 1}, {render_alpha_function, 1}}, 0.5f, blue},
        {"clockwise left out", {{render_culling, 2}}, 0.5f, blue},
        {"others left out", {{render_culling, 3}}, 0.5f, 0x8000FF00},
        {"stencil fails", {{render_stencil_test, 1}, {render_stencil_function, 1}}, 0.5f, blue},
    };
    // Takes alpha from the vertices, so that the 0x80 of the green square reaches the alpha test
    // and the blending.
    device->set_stage_state(0, stage_alpha_argument1, nv2a::argument_diffuse);
    // A copy made before any case, from which each one restores the states it has changed.
    // Otherwise they would leak into the next.
    const auto initial = device->states().render;
    for (const auto& [what, states, depth, colour] : cases) {
        // Depth has to be cleared as well, and the blue square is drawn before the states are set,
        // so that every case finds the same blue at depth 0.5.
        device->clear(clear_colour | clear_depth, 0, 1, 0);
        draw(square(blue));
        for (const auto& [state, value] : states) {
            device->set_render_state(state, value);
        }
        draw(square(0x8000FF00, depth));
        EXPECT_EQ(middle(), colour) << what << std::hex << " " << middle();
        for (const auto& [state, value] : states) {
            device->set_render_state(state, initial[state]);
        }
    }
}

TEST_F(Direct3D8Device, TransformsLightsAndFogs) {
    struct Vertex {
        f32 x, y, z;
        f32 normal[3] = {0, 0, -1};
    };
    const Vertex corners[] = {{-1, 1, 4}, {1, 1, 4}, {-1, -1, 4}, {1, -1, 4}};
    const auto draw_corners = [&] {
        device->clear(clear_colour | clear_depth, 0, 1, 0);
        EXPECT_EQ(device->draw_from(Primitive::triangle_strip, 2, corners, sizeof(Vertex)), Result::ok);
    };
    device->set_vertex_shader(0x012);
    // Leaves x and y alone, so corners at -1 and 1 reach the edges of the picture, and turns z = 4
    // into a depth of 0.4. With w at 1 there is no perspective.
    device->set_transform(transform_projection, {{{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 0.1f, 0}, {0, 0, 0, 1}}});
    device->set_render_state(render_lighting, 1);
    device->set_render_state(render_ambient, 0xFF330000);
    device->set_material(
        {.diffuse = {0, 1, 0, 1}, .ambient = {1, 1, 1, 1}, .specular = {}, .emissive = {}, .power = 0});
    // Shines along positive z straight at the normals, so the diffuse part is full once the light
    // is on. Setting a light does not enable it, and the first picture shows only the ambient red
    // of 0x33.
    device->set_light(2, {.type = nv2a::LightType::directional, .diffuse = {1, 1, 1, 1}, .direction = {0, 0, 1}});
    draw_corners();
    EXPECT_EQ(middle(), 0xFF330000);
    device->enable_light(2, true);
    draw_corners();
    EXPECT_EQ(middle(), 0xFF33FF00);

    device->set_render_state(render_fog, 1);
    device->set_render_state(render_vertex_fog_mode, 3);
    device->set_render_state(render_fog_colour, blue);
    // Render states are plain words, so a float is handed over by its bits. The corners at
    // distance 4 lie beyond the end at 2, and linear fog hides them completely.
    device->set_render_state(render_fog_end, std::bit_cast<u32>(2.0f));
    draw_corners();
    EXPECT_EQ(middle(), blue);

    device->set_render_state(render_fog, 0);
    // Squeezes the shape into columns 0 to 7. Column 8 still holds the blue of the fog before
    // this, so the clear has to reach beyond the viewport for it to become 0.
    device->set_viewport({.x = 0, .y = 0, .width = size / 2, .height = size});
    draw_corners();
    EXPECT_EQ(picture()[size / 2 - 1], 0xFF33FF00);
    EXPECT_EQ(picture()[size / 2], 0u);
}

TEST_F(Direct3D8Device, RunsVertexProgramsAndCombiners) {
    using nv2a::VectorOperation;
    // Mask 15 writes all four components, while 14 leaves out w, which must not be scaled. The
    // adding step reads its operands from a and c, not b. The last instruction is marked, as
    // nothing else ends the program.
    const nv2a::VertexInstruction program[] = {
        // From clip space to pixels, as every program of the console ends; the colour is a constant.
        {.vector = VectorOperation::mov, .a = nv2a::constant(100), .output = 3, .output_mask = 15},
        {.vector = VectorOperation::mov, .a = nv2a::input(0), .temporary = 0, .vector_mask = 15},
        {.vector = VectorOperation::mul,
         .a = nv2a::temporary(0),
         .b = nv2a::constant(nv2a::viewport_scale_constant),
         .temporary = 0,
         .vector_mask = 14},
        {.vector = VectorOperation::add,
         .a = nv2a::temporary(0),
         .c = nv2a::constant(nv2a::viewport_offset_constant),
         .output = 0,
         .output_mask = 15,
         .is_last = true},
    };
    std::vector<std::array<u32, 4>> words;
    for (const nv2a::VertexInstruction& instruction : program) {
        words.push_back(nv2a::vertex_instruction_encode(instruction));
    }
    u32 handle = 0;
    ASSERT_EQ(device->create_vertex_shader(words, handle), Result::ok);
    EXPECT_EQ(handle, 0x10000u);
    device->set_vertex_shader(handle);
    device->set_vertex_constants(100, std::array<nv2a::Register, 1>{{{1, 0.5f, 0, 1}}});
    const Vec3 corners[] = {{-1, 1, 0.5f}, {0, 1, 0.5f}, {-1, -1, 0.5f}, {0, -1, 0.5f}};  // the left half
    // Holds only three coordinates per vertex; the program's input 0 gets 1 for the missing w.
    const auto buffer = vertex_buffer(0x002, bytes_of(corners));
    device->set_vertices(buffer, sizeof(Vec3));
    EXPECT_EQ(device->draw(Primitive::triangle_strip, 0, 2), Result::ok);
    std::vector<u32> drawn = picture();
    // Green is masked out, because a half may round either way. Red at column 7 and nothing at
    // column 8 show that the shape ends in the middle.
    EXPECT_EQ(drawn[size / 2 - 1] & 0xFFFF00FF, red);
    EXPECT_EQ(drawn[size / 2], 0u);

    // One stage: R0 = diffuse x constant 0. The handle alone says that there is one.
    constexpr u32 diffuse_times_constant = 0x04010000, sum_to_r0 = 0xC00;
    device->set_pixel_shader(1);
    device->set_render_state(210, diffuse_times_constant);
    device->set_render_state(226, sum_to_r0);
    device->set_render_state(200, 0x14110000);
    device->set_render_state(218, sum_to_r0);
    // Green is 0.5 from the vertices times 1 from this constant, so about 128. Red is 1 * 0 and
    // vanishes, which shows that the two are multiplied and not added.
    device->set_render_state(235, 0xFF00FF00);
    EXPECT_EQ(device->draw(Primitive::triangle_strip, 0, 2), Result::ok);
    EXPECT_NEAR(picture()[0] >> 8 & 255, 128, 1);
    EXPECT_EQ(picture()[0] & 0xFFFF00FF, 0xFF000000);

    // A second one adds a constant of its own.
    device->set_pixel_shader(2);
    // The states of the second stage are numbered one higher than those of the first: 211 after
    // 210, 227 after 226 and so on. Its constant brings the blue 0x40.
    device->set_render_state(211, 0x0C200120);
    device->set_render_state(227, sum_to_r0);
    device->set_render_state(201, 0x1C300000);
    device->set_render_state(219, sum_to_r0);
    device->set_render_state(236, 0xFF000040);
    EXPECT_EQ(device->draw(Primitive::triangle_strip, 0, 2), Result::ok);
    EXPECT_EQ(picture()[0] & 0xFFFF00FF, 0xFF000040);

    EXPECT_EQ(device->delete_vertex_shader(handle), Result::ok);
    // Handles run from 0x10000 to 0x1007F, so this is the first one past the end.
    EXPECT_EQ(device->delete_vertex_shader(0x10080), Result::invalid_argument);
    // There is room for 128 programs. All of them fit only because the first was deleted above,
    // and one more is refused.
    for (u32 i = 0; i < 128; ++i) {
        ASSERT_EQ(device->create_vertex_shader(words, handle), Result::ok);
    }
    EXPECT_EQ(device->create_vertex_shader(words, handle), Result::out_of_memory);
}

TEST_F(Direct3D8Device, DrawsIntoOtherSurfaces) {
    std::shared_ptr<Texture> texture;
    ASSERT_EQ(
        device->create_texture(
            {.width = 2 * size, .height = 2 * size, .levels = 0, .format = nv2a::format_a8r8g8b8, .is_target = true},
            texture),
        Result::ok);
    EXPECT_EQ(texture->options().levels, 6u);
    std::shared_ptr<Surface> level, depth, smooth, smooth_depth, missing;
    ASSERT_EQ(device->get_surface(texture, {.level = 1}, level), Result::ok);
    EXPECT_EQ(device->get_surface(texture, {.level = 6}, missing), Result::invalid_argument);
    ASSERT_EQ(device->set_targets(level, nullptr), Result::ok);
    draw(square(red));
    EXPECT_EQ(pixels(*level), std::vector<u32>(size * size, red));
    // The back buffer must not have changed while the level was the target.
    EXPECT_EQ(middle(), 0u);

    Locked part;
    // The second rectangle spans columns 15 and 16 and thus leaves the picture. Locking a part
    // yields a pointer to its own first pixel, here column 3 of row 4, so the word is written
    // without an offset.
    constexpr graphics::Rect corner{3, 4, 1, 1}, outside{15, 0, 2, 1};
    EXPECT_EQ(level->lock(part, &outside), Result::invalid_argument);
    ASSERT_EQ(level->lock(part, &corner), Result::ok);
    std::memcpy(part.data, &green, 4);
    EXPECT_EQ(level->unlock(), Result::ok);
    EXPECT_EQ(pixels(*level)[4 * size + 3], green);
    EXPECT_EQ(pixels(*level)[4 * size + 4], red);

    constexpr u32 four_samples = 0x22;
    ASSERT_EQ(device->create_render_target(size, size, nv2a::format_a8r8g8b8, four_samples, smooth), Result::ok);
    ASSERT_EQ(device->create_depth_surface(size, size, nv2a::format_f16, four_samples, smooth_depth), Result::ok);
    // A surface tells the format it really has, which can differ from the one asked for.
    EXPECT_EQ(smooth_depth->format(), nv2a::format_d16);
    ASSERT_EQ(device->set_targets(smooth, smooth_depth), Result::ok);
    device->clear(clear_colour | clear_depth, 0, 1, 0);
    // The last two corners coincide, so the second triangle has no area. The edge from the top
    // right to the bottom left cuts the pixel at column 15 of row 0 in half. One to three of its
    // four samples give an alpha of about 64 to 191, which the wide margin below allows.
    draw({{{0, 0}, {size, 0}, {0, size}, {0, size}}});  // a triangle with a slanting edge
    const std::vector<u32> edge = pixels(*smooth);
    EXPECT_EQ(edge[0], white);
    EXPECT_NEAR(edge[size - 1] >> 24, 128, 70) << "only half of it is covered";

    EXPECT_EQ(device->set_targets(smooth_depth, nullptr), Result::invalid_argument);
    // A null target means the back buffer again. The second surface holds colours and cannot serve
    // as depth.
    ASSERT_EQ(device->set_targets(nullptr, level), Result::ok) << "the device's own depth stands in";
    draw(square(blue));
    EXPECT_EQ(middle(), blue);
}

TEST_F(Direct3D8Device, ShowsPicturesThroughItsGammaRamp) {
    // Has to exist before the window is opened and outlive it.
    const VirtualDisplay display;
    SDL_Window* const window = platform::window_open({.title = "test", .size = {160, 120}});
    if (!window) {
        GTEST_SKIP() << "no display";
    }
    device = Device::create({.window = window, .width = size, .height = size});
    ASSERT_TRUE(device);
    GammaRamp ramp = device->gamma_ramp();
    EXPECT_EQ(ramp[1][0x80], 0x8080);
    // Ramp 1 is green, and its entries have 16 bits. Of 0x4321 the screen shows the upper byte, so
    // 0x108020 becomes 0x104320.
    ramp[1][0x80] = 0x4321;
    {
        Desktop desktop(window);
        const auto present_until = [&](u32 colour) {
            // A presented picture reaches the desktop with some delay, so it is shown again until
            // the pixel fits. After 300 tries the last colour is returned, and the comparison
            // fails instead of hanging.
            for (u32 frame = 0; frame < 300 && desktop.pixel(80, 60) != colour; ++frame) {
                SDL_PumpEvents();
                EXPECT_EQ(device->present(), Result::ok);
            }
            return desktop.pixel(80, 60);
        };
        device->clear(clear_colour, 0xFF108020, 1, 0);
        EXPECT_EQ(present_until(0x108020), 0x108020u);
        device->set_gamma_ramp(ramp);
        EXPECT_EQ(present_until(0x104320), 0x104320u);
        EXPECT_EQ(middle(), 0xFF108020) << "the back buffer keeps its picture";
    }
    // The device draws into the window, so it has to go first.
    device.reset();
    platform::window_close(window);
}

TEST_F(Direct3D8Device, RefusesWhatMakesNoSense) {
    const std::array<FlatVertex, 4> corners = square();
    const auto draw_from = [&](u32 kind, u32 count, u32 stride) {
        return device->draw_from(static_cast<Primitive>(kind), count, corners.data(), stride);
    };
    EXPECT_EQ(draw_from(7, 1, sizeof(FlatVertex)), Result::invalid_argument);
    EXPECT_EQ(draw_from(9, 1, sizeof(FlatVertex)), Result::invalid_argument);
    EXPECT_EQ(draw_from(4, 0, sizeof(FlatVertex)), Result::invalid_argument);
    EXPECT_EQ(draw_from(4, 1, 0), Result::invalid_argument);
    // Kind 4 is a list of triangles. Three vertices each make 0x1'2000'0000, which no longer fits
    // into 32 bits, so the request itself is wrong. The next one counts 0x3000'0000 vertices,
    // which fits, but at 28 bytes each needs about 21 GiB. Both must be refused before any vertex
    // is read, as there are only four.
    EXPECT_EQ(draw_from(4, 0x6000'0000, 4), Result::invalid_argument);
    EXPECT_EQ(draw_from(4, 0x1000'0000, sizeof(FlatVertex)), Result::out_of_memory);
    EXPECT_EQ(device->draw(Primitive::triangles, 0, 1), Result::invalid_argument) << "without vertices";
    std::shared_ptr<Texture> texture;
    EXPECT_EQ(device->create_texture({.width = 0, .height = 4}, texture), Result::invalid_argument);
    // A width of zero is a wrong argument. This one is well formed but larger than the graphics
    // device can make, hence the other result.
    EXPECT_EQ(device->create_texture({.width = 1 << 20, .height = 4}, texture), Result::failed);
    EXPECT_EQ(device->set_texture(4, nullptr), Result::invalid_argument);
    std::shared_ptr<Surface> surface;
    EXPECT_EQ(device->create_render_target(4, 0, nv2a::format_a8r8g8b8, 0x11, surface), Result::invalid_argument);
}

}  // namespace
}  // namespace d3d8
