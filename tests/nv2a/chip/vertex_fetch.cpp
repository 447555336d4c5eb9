// Vertices in the title's memory and in its commands, in all formats.
#include "nv2a/chip/vertex_fetch.h"

#include "support/graphics_chip_test.h"

namespace nv2a {
namespace {

class VertexFetchTest : public GraphicsChipTest {
  protected:
    // The format word holds the stride from bit 8, the component count from bit 4 and the type
    // below: three components of type 5 without a stride give 0x35. An offset of 0 is written as
    // 0, without translation.
    void set_array(u32 attribute, u32 offset, u32 type, u32 components, u32 stride) {
        chip_->word(Method::array_offsets, attribute) = offset ? physical(offset) : 0;
        chip_->word(Method::array_formats, attribute) = stride << 8 | components << 4 | type;
    }
};

TEST_F(VertexFetchTest, ReadsEveryFormat) {
    const struct {
        u32 type, components;
        u32 words[2];
        // Components that a format lacks are filled from 0, 0, 0, 1. Type 0 takes red from bits 16
        // to 23, type 4 starts at the lowest byte, and type 6 reads 11 bits with a sign.
        Register value;
    } cases[] = {
        {0, 4, {0x33FF0000 | 0x99}, {1, 0, 0.6f, 0.2f}},
        {1, 2, {0x80017FFF}, {1, -1, 0, 1}},
        {2, 1, {0x3FC00000}, {1.5f, 0, 0, 1}},
        {4, 3, {0x00FF3300}, {0, 0.2f, 1, 1}},
        {5, 3, {0xFFFE0003, 7}, {3, -2, 7, 1}},
        {6, 1, {0x7FF}, {-1 / 1023.0f, 0, 0, 1}},
        {3, 4, {1, 1}, {8, 8, 8, 8}},  // there is no such type: the latest value stays
    };
    for (const auto& [type, components, words, value] : cases) {
        set_array(2, 0x100, type, components, 8);
        // Vertex 1 starts one stride of 8 bytes after 0x100.
        word(0x108) = words[0];
        word(0x10C) = words[1];
        VertexInputs inputs;
        inputs[2] = {8, 8, 8, 8};
        VertexReader(*chip_).read(1, inputs);
        EXPECT_EQ(inputs[2], value) << "type " << type;
    }
}

TEST_F(VertexFetchTest, StaysInsideTheMemory) {
    // In 32 bits, 0xFFFFFFFF times 255 would wrap to -255 and land just below the array.
    set_array(0, 0x100, 2, 4, 255);
    VertexInputs inputs;
    inputs[0] = {8, 8, 8, 8};
    VertexReader(*chip_).read(0xFFFF'FFFF, inputs);
    EXPECT_EQ(inputs[0], (Register{0, 0, 0, 1}));
}

TEST_F(VertexFetchTest, LaysOutVerticesInCommands) {
    // Positions of three short numbers take eight bytes, colours four.
    set_array(0, 0, 5, 3, 0);
    set_array(3, 0, 0, 4, 0);
    const u32 words[] = {0x0002'0001, 3, 0xFF00'0000, 0x0005'0004, 6, 0xFFFF'FFFF, 9};
    u32 size = 0;
    // size returns the 12 bytes of one vertex. The 28 bytes hold two vertices, and vertex 2 would
    // need bytes 24 to 35.
    const VertexReader reader(*chip_, {reinterpret_cast<const u8*>(words), sizeof(words)}, size);
    EXPECT_EQ(size, 12);
    VertexInputs inputs{};
    reader.read(1, inputs);
    EXPECT_EQ(inputs[0], (Register{4, 5, 6, 1}));
    EXPECT_EQ(inputs[3], (Register{1, 1, 1, 1}));
    reader.read(2, inputs);  // is not whole
    EXPECT_EQ(inputs[0], (Register{0, 0, 0, 1}));
}

}  // namespace
}  // namespace nv2a
