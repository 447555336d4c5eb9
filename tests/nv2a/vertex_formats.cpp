// What vertex format codes say about the parts of a vertex.
#include "nv2a/vertex_formats.h"

#include <gtest/gtest.h>

namespace nv2a {
namespace {

// Decodes vertex format codes and checks the byte offset of each part, the floats per texture
// coordinate and the whole size. Parts follow one another without gaps: 0x2D2 has 12 bytes of
// position, the normal at 12, colours at 24 and 28, coordinates at 32 and 40, and ends at 48.
TEST(VertexFormats, PlaceEveryPart) {
    // An offset of 0 is a real place: in the last case, which has no position, diffuse starts
    // there.
    constexpr u8 none = VertexFormat::absent;
    const struct {
        u32 code;
        bool transformed;
        u8 normal, diffuse, specular, texcoord_count;
        // The upper half of the code holds two bits per set: 0xE4 reads as 0, 1, 2, 3 from the low
        // end, which mean 2, 3, 4 and 1 floats.
        std::array<u8, 4> texcoords, floats;
        u8 size;
    } cases[] = {
        {0x104, true, none, none, none, 1, {16}, {2}, 24},
        {0x142, false, none, 12, none, 1, {16}, {2}, 24},
        {0x242, false, none, 12, none, 2, {16, 24}, {2, 2}, 32},
        {0x2D2, false, 12, 24, 28, 2, {32, 40}, {2, 2}, 48},
        {0x112 | 1 << 16, false, 12, none, none, 1, {24}, {3}, 36},
        {0x402 | 0xE4 << 16, false, none, none, none, 4, {12, 20, 32, 48}, {2, 3, 4, 1}, 52},
        {0x106, false, none, none, none, 1, {16}, {2}, 24},  // one weight
        {0xF0E, false, none, none, none, 4, {32, 40, 48, 56}, {2, 2, 2, 2}, 64},
        {0x040, false, none, 0, none, 0, {}, {}, 4},
    };
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.code);
        const VertexFormat format = vertex_format(expected.code);
        EXPECT_EQ(format.transformed, expected.transformed);
        EXPECT_EQ(format.normal, expected.normal);
        EXPECT_EQ(format.diffuse, expected.diffuse);
        EXPECT_EQ(format.specular, expected.specular);
        EXPECT_EQ(format.texcoord_count, expected.texcoord_count);
        EXPECT_EQ(format.texcoords, expected.texcoords);
        EXPECT_EQ(format.texcoord_floats, expected.floats);
        EXPECT_EQ(format.size, expected.size);
    }
}

}  // namespace
}  // namespace nv2a
