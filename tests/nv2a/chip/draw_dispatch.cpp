// Small pictures that command streams draw and clear.
#include "nv2a/chip/draw_dispatch.h"

#include <bit>

#include "nv2a/texture_formats.h"
#include "support/graphics_chip_test.h"

namespace nv2a {
namespace {

// Draws and clears a picture of 32 by 16 pixels with command streams and compares pixels in guest
// memory. SetUp puts the surface and a first clear at the head of the stream, and the tests append
// their own commands. Nothing is drawn until run lets the chip follow the stream, so pixels may be
// read only after it.
constexpr u32 width = 32, height = 16, picture_place = 0x10'0000, depth_place = 0x18'0000, texture_place = 0x20'0000;
constexpr u32 green = 0xFF00FF00, grey = 0xFF808080;

class DrawDispatchTest : public GraphicsChipTest {
  protected:
    void SetUp() override {
        GraphicsChipTest::SetUp();
        // The words go to successive registers: the clip in x and in y with the size in the upper
        // half, the format, the two pitches of 32 * 4 = 128 bytes, and the places of colours and
        // depths.
        put(Method::clip_x, {width << 16, height << 16, 1 << 8 | 2 << 4 | 8, width * 4 << 16 | width * 4,
                             physical(picture_place), physical(depth_place)});
        // The third word starts the clear, so the depth value and the colour 0 have to stand
        // before it.
        put(Method::clear_depth_stencil, {0xFFFF'FF00, 0, 0xF3});
    }

    u32 pixel(u32 x, u32 y) { return word(picture_place + (y * width + x) * 4); }

    /// A green quad over the whole picture, whose corners are pixels. Its colours are this attribute.
    void draw_quad(u32 colours) {
        // Attributes that a quad does not bring get format 0. A format left over from an earlier
        // quad would change the size of a vertex.
        for (u32 attribute = 0; attribute < attribute_count; ++attribute) {
            constexpr u32 three_floats = 3 << 4 | 2, colour = 4 << 4;
            put(static_cast<Method>(static_cast<u32>(Method::array_formats) + 4 * attribute),
                {attribute == position_attribute ? three_floats
                 : attribute == colours          ? colour
                                                 : 0});
        }
        put(Method::begin_end, {static_cast<u32>(Primitive::quads)});
        constexpr f32 right = width, bottom = height;
        for (const Vec2 corner : {Vec2{0, 0}, Vec2{right, 0}, Vec2{right, bottom}, Vec2{0, bottom}}) {
            // Three floats and one packed colour make the 4 words. The false sends them all to the
            // same register instead of successive ones.
            put_words({header(Method::inline_vertices, 4, false), std::bit_cast<u32>(corner.x),
                       std::bit_cast<u32>(corner.y), 0, green});
        }
        put(Method::begin_end, {0});
    }
};

TEST_F(DrawDispatchTest, ClearsThePartThatTheTitleHasChosen) {
    put(Method::clear_colour, {grey, 0xF0});
    // The upper half is the last pixel, itself included, and the lower half the first: columns 4
    // to 20 and rows 8 to 200, of which the picture has those up to 15.
    put(Method::clear_rect_x, {20 << 16 | 4, 200 << 16 | 8});
    put(Method::clear_colour, {green, 0xF0});
    // The last column, 3, lies before the first, 4, so the clear to 0 must leave the picture
    // alone.
    put(Method::clear_rect_x, {3 << 16 | 4});  // nothing
    put(Method::clear_colour, {0, 0xF0});
    run();
    for (u32 y = 0; y < height; ++y) {
        for (u32 x = 0; x < width; ++x) {
            EXPECT_EQ(pixel(x, y), x >= 4 && x <= 20 && y >= 8 ? green : grey) << x << ", " << y;
        }
    }
}

TEST_F(DrawDispatchTest, DrawsVerticesWithoutProgramInTheirColours) {
    // Fog that leaves nothing, and a texture that the vertices have no coordinates for.
    put(Method::fog_enable, {1, 0});
    put(Method::texture_offset, {physical(texture_place), 1 << 16 | format_a8r8g8b8 << 8});
    for (const u32 colours : {u32{diffuse_attribute}, 7u}) {  // another array of colours stands in for the usual one
        // Without this the second round could pass on the green that the first has left.
        put(Method::clear_colour, {0, 0xF0});
        draw_quad(colours);
        run();
        EXPECT_EQ(pixel(0, 0), green) << colours;
        EXPECT_EQ(pixel(width - 1, height - 1), green) << colours;
    }
    put(Method::combiner_final_abcd, {0x1304'0300, 0x0000'1400});  // the diffuse colour in fog
    put(Method::combiner_control, {0});
    draw_quad(diffuse_attribute);
    run();
    EXPECT_EQ(pixel(5, 5), green);
}

}  // namespace
}  // namespace nv2a
