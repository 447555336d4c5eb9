// Sizes of textures in guest memory.
#include "nv2a/texture_layout.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "nv2a/texture_formats.h"

namespace nv2a {
namespace {

// Checks how many bytes rows, levels and faces take, how coordinates are woven into swizzled
// indices, and what the format table says about each code. The size tests build on one another: a
// row gives a level, levels add up, and a face rounds that sum up.
TEST(TextureLayout, TellsSizes) {
    EXPECT_EQ(texture_row_size(format_dxt1, 3), 8);
    EXPECT_EQ(texture_row_size(format_dxt5, 3), 16);
    EXPECT_EQ(texture_level_size(format_dxt1, 1, 1), 8);
    EXPECT_EQ(texture_level_size(format_a8r8g8b8, 16, 8, 2), 1024);
    // Levels of 16, 8, 4, 2 and 1 texels; below 4 a level still takes a whole block of 8 bytes.
    EXPECT_EQ(texture_levels_size(format_dxt1, 16, 16, 5), 128 + 32 + 8 + 8 + 8);
    // The 184 bytes above are rounded up to 256.
    EXPECT_EQ(texture_face_size(format_dxt1, 16, 16, 5), 256);
    EXPECT_EQ(texture_face_size(format_r5g6b5, 8, 8, 0), 128);
    EXPECT_EQ(texture_face_size(format_lin_r5g6b5, 3, 3, 1, 64), 256);
    EXPECT_EQ(texture_levels_size(format_l8, 1, 1, 15), 15);
    // The true product does not fit in 64 bits, so the size stops at a limit instead of wrapping.
    EXPECT_EQ(texture_level_size(121, 0xFFFFFFFF, 0xFFFFFFFF, 0xFFFFFFFF), u64{1} << 62);

    EXPECT_EQ(texture_level_count(256, 256), 9);
    EXPECT_EQ(texture_level_count(4096, 16), 12);
    EXPECT_EQ(texture_level_count(0, 0), 1);
}

TEST(TextureLayout, SpreadsAndGathersCoordinates) {
    // Bits are dealt in turn to x, y and z until a side has none left: x, y, z, x, z, x from the
    // lowest.
    const SwizzleMasks masks = swizzle_masks(8, 2, 4);
    EXPECT_EQ(masks.x, 0b101001);
    EXPECT_EQ(masks.y, 0b000010);
    EXPECT_EQ(masks.z, 0b010100);
    u64 spread = 0;
    // The spread values run 0, 1, 8, 9, 32 and so on, carrying across the bits of y and z.
    for (u32 x = 0; x < 8; ++x, spread = swizzle_next(spread, masks.x)) {
        EXPECT_EQ(swizzle_spread(x, masks.x), spread);
        EXPECT_EQ(swizzle_gather(spread | masks.y | masks.z, masks.x), x);
    }
}

TEST(TextureFormats, KnowWhoseCoordinatesAreNormalised) {
    // First and last codes of each range.
    constexpr u32 ranges[][2] = {{0x00, 0x0F}, {0x19, 0x1A}, {0x21, 0x23}, {0x26, 0x29}, {0x32, 0x34},
                                 {0x38, 0x3C}, {0x42, 0x53}, {0x64, 0x64}, {0x7B, 0xFF}};
    for (u32 code = 0; code < 256; ++code) {
        const bool expected = std::any_of(std::begin(ranges), std::end(ranges), [code](const u32(&range)[2]) {
            return code >= range[0] && code <= range[1];
        });
        EXPECT_EQ(texture_format_is_normalised(code), expected) << code;
    }
}

TEST(TextureFormats, KeepTheSizeOfUnconvertedTexels) {
    for (u32 code = 0; code < texture_format_count; ++code) {
        const TextureFormat& format = texture_format(code);
        if (format.conversion == TexelConversion::unchanged && format.layout != TextureLayout::blocks) {
            EXPECT_EQ(texel_format_bytes(format.device) * 8, format.bits) << code;
        }
    }
}

}  // namespace
}  // namespace nv2a
