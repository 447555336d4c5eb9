// Textures as the console stores them: colours of each format, swizzling, compressed blocks, and sizes that lie.
#include "nv2a/texel_decoding.h"

#include <gtest/gtest.h>

#include <cstring>
#include <vector>

#include "nv2a/texture_formats.h"
#include "nv2a/texture_layout.h"

namespace nv2a {
namespace {

// Decodes small hand-built textures, either a whole level into rows or one texel at a time, and
// compares the colours. decoded() runs a whole level into a buffer sized for it, and
// numbered_bytes() fills textures for tests that reach the same texels in two ways. The filler
// does not repeat within 256 bytes, because 167 is odd, and the term with 31 shifts the next 256:
// byte 0 is 0 and byte 256 is 31, so a block moved by 256 bytes shows. The last tests cover
// compressed blocks and levels that must be refused.
std::vector<u8> numbered_bytes(size_t count) {
    std::vector<u8> bytes(count);
    for (size_t i = 0; i < count; ++i) {
        bytes[i] = static_cast<u8>(i * 167 + (i >> 8) * 31);
    }
    return bytes;
}

// Checks with EXPECT rather than ASSERT, which cannot be used in a function that returns a value;
// after a failure the caller still gets a buffer of the right size.
std::vector<u8> decoded(const TextureLevel& level, std::span<const u8> texels) {
    const u64 pitch = texels_decoded_pitch(level.format, level.width);
    std::vector<u8> out(pitch * texture_row_count(level.format, level.height) * level.depth);
    EXPECT_TRUE(texels_decode(level, texels, out.data(), pitch));
    return out;
}

TEST(TexelDecoding, ReadsTheColoursOfEachFormat) {
    std::array<u32, 256> palette{};
    palette[7] = 0x12345678;
    const struct {
        u32 format;
        // In memory order, low byte first: {0x34, 0x12} is the 16-bit texel 0x1234. Narrow
        // channels are scaled and cut down, so a 5-bit 16 becomes 16 * 255 / 31 = 131 (0x83),
        // where repeating its bits would give 132.
        std::array<u8, 4> texel;
        u32 colour;
    } cases[] = {
        {format_l8, {0x40}, 0xFF404040},
        {format_al8, {0xF1}, 0xFF111111},
        {format_a8, {0x40}, 0x40FFFFFF},
        {format_a8l8, {0x40, 0x80}, 0x80404040},
        {format_a1r5g5b5, {0x1F, 0x80}, 0xFF0000FF},
        {format_a1r5g5b5, {0x00, 0x40}, 0x00830000},
        {format_x1r5g5b5, {0x1F, 0x00}, 0xFF0000FF},
        {format_a4r4g4b4, {0x34, 0x12}, 0x11223344},
        {format_r5g6b5, {0x20, 0x08}, 0xFF080400},
        {format_a8r8g8b8, {1, 2, 3, 4}, 0x04030201},
        {format_x8r8g8b8, {1, 2, 3, 4}, 0xFF030201},
        {format_p8, {7}, 0x12345678},
        {format_lin_r5g5b5a1, {0x3F, 0x00}, 0xFF0000FF},
        {format_lin_r4g4b4a4, {0x41, 0x23}, 0x11223344},
        {format_lin_a8b8g8r8, {3, 2, 1, 4}, 0x04030201},
        {format_lin_b8g8r8a8, {4, 3, 2, 1}, 0x04030201},
        {format_lin_r8g8b8a8, {4, 1, 2, 3}, 0x04030201},
        {format_b8g8r8a8, {4, 3, 2, 1}, 0x04030201},
        {format_yuy2, {16, 128, 235, 128}, 0xFF000000},
        {format_yuy2, {81, 90, 81, 240}, 0xFFFF0000},
        {format_uyvy, {90, 81, 240, 81}, 0xFFFF0000},
    };
    for (const auto& [format, texel, colour] : cases) {
        u32 read = 0;
        EXPECT_TRUE(
            texel_decode({.format = format, .width = 1, .height = 1, .palette = palette.data()}, texel, 0, 0, read))
            << format;
        // The format is printed before std::hex and stays decimal; the colour after it is
        // hexadecimal.
        EXPECT_EQ(read, colour) << format << std::hex << " gave " << read;
    }
    u32 read;
    // More bytes than one texel needs, so that the refusal comes from the format and not from the
    // size.
    const std::array<u8, 16> depth{};
    EXPECT_FALSE(texel_decode({.format = format_d16, .width = 1, .height = 1}, depth, 0, 0, read));
}

TEST(TexelDecoding, OrdersSwizzledTexels) {
    // x takes the bits 0 and 2 of the index, y bit 1.
    const std::vector<u8> texels{0, 1, 2, 3, 4, 5, 6, 7};
    // Column 2 sets bit 2 of the index, so row 0 reads texels 0, 1, 4, 5; row 1 adds 2 to each.
    const std::vector<u8> rows{0, 1, 4, 5, 2, 3, 6, 7};
    EXPECT_EQ(decoded({.format = format_l8, .width = 4, .height = 2}, texels), rows);
}

TEST(TexelDecoding, SwizzlesBackAndForth) {
    constexpr u32 rgba16_signed = 74, rgba32_integer = 81;
    // Uneven sizes matter because the shorter side runs out of bits first: at 128 x 8, y has 3
    // bits and x has 7, so the top bits of the index belong to x alone.
    const struct {
        u32 width, height, depth;
    } sizes[] = {{1, 1, 1}, {2, 1, 1}, {4, 4, 1}, {64, 64, 1}, {128, 8, 1}, {2, 256, 1}, {8, 4, 16}, {1, 2, 4}};
    for (const u32 format : {u32{format_l8}, u32{format_r5g6b5}, u32{format_a8r8g8b8}, rgba16_signed, rgba32_integer}) {
        for (const auto& [width, height, depth] : sizes) {
            const TextureLevel level{.format = format, .width = width, .height = height, .depth = depth};
            const std::vector<u8> rows = numbered_bytes(texture_level_size(format, width, height, depth));
            std::vector<u8> texels(rows.size());
            ASSERT_TRUE(texels_swizzle(level, rows, texels));
            // Equality also needs both buffers to be equally long, so this suits formats whose
            // texels keep their size when decoded.
            EXPECT_EQ(decoded(level, texels), rows) << format << ": " << width << " x " << height << " x " << depth;
        }
    }
}

TEST(TexelDecoding, FindsTheSameTexelsOneByOne) {
    std::array<u32, 256> palette;
    for (u32 i = 0; i < palette.size(); ++i) {
        // Gives the four channels different multiples of the index, so that swapped channels show;
        // entry 1 is 0x01030507. The largest products wrap around, which is well defined for u32.
        palette[i] = i * 0x01030507;
    }
    for (const u32 format : {format_p8, format_a8r8g8b8, format_lin_a8r8g8b8, format_lin_b8g8r8a8, format_yuy2}) {
        const bool is_linear = texture_format(format).layout == TextureLayout::linear;
        // A linear row of 8 texels at 4 bytes takes 32 bytes, so a pitch of 40 leaves a gap that
        // both ways of reading must skip.
        const TextureLevel level{
            .format = format, .width = 8, .height = 16, .pitch = is_linear ? 40u : 0, .palette = palette.data()};
        const std::vector<u8> texels = numbered_bytes(40 * 16);
        const std::vector<u8> rows = decoded(level, texels);
        for (u32 i = 0; i < 8 * 16; ++i) {
            u32 expected, colour;
            std::memcpy(&expected, &rows[i * 4], 4);
            if (texture_format(format).device == TexelFormat::rgba8) {
                // Swaps red and blue, as rgba8 keeps red in the lowest byte while texel_decode
                // gives blue there: 0x44332211 becomes 0x44112233.
                expected = (expected & 0xFF00FF00) | (expected & 255) << 16 | (expected >> 16 & 255);
            }
            ASSERT_TRUE(texel_decode(level, texels, i % 8, i / 8, colour));
            ASSERT_EQ(colour, expected) << format << " at " << i % 8 << ", " << i / 8;
        }
    }
}

TEST(TexelDecoding, RepeatsTheColourOfAnOddLastColumn) {
    // The first four bytes are a black and a white texel that share their colour parts. The third
    // texel has no partner to complete its own pair, so it comes out white like the second, and
    // its 100 has no effect.
    const std::vector<u8> row =
        decoded({.format = format_yuy2, .width = 3, .height = 1}, std::vector<u8>{16, 128, 235, 128, 100, 0});
    EXPECT_EQ(row, (std::vector<u8>{0, 0, 0, 255, 255, 255, 255, 255, 255, 255, 255, 255}));
}

TEST(TexelDecoding, UnpacksCompressedBlocks) {
    // Red and blue as the two colours; the first four texels take one step each.
    const u8 falling[8] = {0x00, 0xF8, 0x1F, 0x00, 0xE4, 0, 0, 0}, rising[8] = {0x1F, 0x00, 0x00, 0xF8, 0xE4, 0, 0, 0};
    const auto first_four = [](const std::array<u32, 16>& texels) {
        return std::vector<u32>(texels.begin(), texels.begin() + 4);
    };
    // The first colour is the larger number (0xF800 over 0x001F), so steps 2 and 3 are mixes by
    // thirds: 255 * 2 / 3 = 170 (0xAA) and 85 (0x55).
    EXPECT_EQ(first_four(texel_block_decode(format_dxt1, falling)),
              (std::vector<u32>{0xFFFF0000, 0xFF0000FF, 0xFFAA0055, 0xFF5500AA}));
    // With the smaller number first, step 2 is the halfway mix and step 3 is transparent black.
    EXPECT_EQ(first_four(texel_block_decode(format_dxt1, rising)),
              (std::vector<u32>{0xFF0000FF, 0xFFFF0000, 0xFF7F007F, 0x00000000}));

    // Four bits of alpha per texel, low half first: 0, 1, 2 and 15 become 0x00, 0x11, 0x22 and
    // 0xFF. The colours still mix by thirds here, although the smaller one comes first.
    u8 block[16] = {0x10, 0xF2};
    std::memcpy(block + 8, rising, 8);
    EXPECT_EQ(first_four(texel_block_decode(format_dxt3, block)),
              (std::vector<u32>{0x000000FF, 0x11FF0000, 0x225500AA, 0xFFAA0055}));

    // Alpha steps 0, 1, 2 and 7, which are 3 bits each.
    const u8 indices[2] = {0b10001000, 0b00001110};
    // The third index straddles the bytes: its low two bits end the first byte and its high bit
    // starts the second.
    const auto alphas = [&](u8 first, u8 second) {
        block[0] = first, block[1] = second, block[2] = indices[0], block[3] = indices[1];
        std::vector<u32> found = first_four(texel_block_decode(format_dxt5, block));
        for (u32& texel : found) {
            texel >>= 24;
        }
        return found;
    };
    // First above second gives mixes by sevenths: step 2 is (6 * 140 + 70) / 7 = 130, step 7 is
    // (140 + 6 * 70) / 7 = 80.
    EXPECT_EQ(alphas(140, 70), (std::vector<u32>{140, 70, 130, 80}));
    // Otherwise the mixes are by fifths, (4 * 70 + 140) / 5 = 84, and step 7 is fixed at 255.
    EXPECT_EQ(alphas(70, 140), (std::vector<u32>{70, 140, 84, 255}));
}

TEST(TexelDecoding, RefusesWhatDoesNotFit) {
    const std::vector<u8> texels(4096);
    u8 out[16] = {0x77};
    // Some need slightly more than the 4096 bytes: 32 * 33 * 4 = 4224 and 65 * 64 = 4160. Others
    // would wrap in 32 bits: 32768 * 32768 * 4 becomes 0, as would the number of blocks across the
    // widest dxt1 level. The last one has no palette.
    const TextureLevel refused[] = {
        {.format = format_a8r8g8b8, .width = 32, .height = 33},
        {.format = format_a8r8g8b8, .width = 32768, .height = 32768},
        {.format = 81, .width = 0xFFFFFFFF, .height = 0xFFFFFFFF, .depth = 0xFFFFFFFF},
        {.format = 121, .width = 0xFFFFFFFF, .height = 0xFFFFFFFF, .depth = 0xFFFFFFFF},
        {.format = format_lin_a8r8g8b8, .width = 1, .height = 2, .pitch = 0xFFFFFFFF},
        {.format = format_lin_a8r8g8b8, .width = 16, .height = 65, .pitch = 64},
        {.format = format_dxt1, .width = 0xFFFFFFFF, .height = 4},
        {.format = format_p8, .width = 4, .height = 4},
    };
    for (const TextureLevel& level : refused) {
        EXPECT_FALSE(texels_decode(level, texels, out, 0)) << level.format << ": " << level.width;
    }
    // A refused level must leave the output as it was.
    EXPECT_EQ(out[0], 0x77);

    u32 colour;
    // The last texel of 64 x 64 starts at byte 4095 * 4 = 16380, past the end; the next check has
    // enough bytes but a column outside the level.
    EXPECT_FALSE(texel_decode({.format = format_a8r8g8b8, .width = 64, .height = 64}, texels, 63, 63, colour));
    EXPECT_FALSE(texel_decode({.format = format_a8r8g8b8, .width = 4, .height = 4}, texels, 4, 0, colour));
    EXPECT_TRUE(texels_decode({.format = format_a8r8g8b8}, {}, out, 0));
}

}  // namespace
}  // namespace nv2a
