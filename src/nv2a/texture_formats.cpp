// The table of texture formats.
#include "nv2a/texture_formats.h"

#include <iterator>

namespace nv2a {
namespace {

using enum TextureLayout;
using enum TexelFormat;
using enum TexelConversion;

// The value that a row also gets when it names no channels. Rows that end in a conversion have to
// write it out, because the fields of a row are filled by position and the conversion stands after
// the channels.
constexpr Channels plain;
// Alpha reads as one whatever the unused bits of the texel hold. order_channels in the sampler
// tests for this same entry and sets the top byte itself.
constexpr Channels opaque{.alpha = Channel::one};
// Spreads a single channel over the three colours: an l8 byte of 0x80 reads as 0x80 in red, green
// and blue, with an alpha of one.
constexpr Channels luminance{Channel::red, Channel::red, Channel::red, Channel::one};
// The first byte is the brightness, the second the alpha. For al8 and lin_al8 the two bytes exist
// only after split_nibbles has widened the 4-bit halves, hence rg8 for a texel of 8 bits.
constexpr Channels luminance_alpha{Channel::red, Channel::red, Channel::red, Channel::green};
constexpr Channels alpha{Channel::one, Channel::one, Channel::one, Channel::red};
// Two bytes that stand for blue and green, or blue and red; bump mapping reads its offsets there.
constexpr Channels green_blue{Channel::red, Channel::green, Channel::red, Channel::green};
// Differs from green_blue in the first two entries alone: here red reads the second byte and green
// the first. Blue reads the first byte and alpha the second in both.
constexpr Channels red_blue{Channel::green, Channel::red, Channel::red, Channel::green};

// The position of a row is its format code, so a row put in between changes the meaning of all
// codes behind it. The number in front is the size in guest memory, which need not be that of the
// device format: p8 has 8 bits here and becomes 32. For blocks it is the share of one texel: dxt1
// with 4 bits makes 16 * 4 / 8 = 8 bytes a block, the size that texel_format_bytes gives for bc1.
constexpr TextureFormat formats[] = {
    {8, swizzled, r8, luminance},                        // 0 l8
    {8, swizzled, rg8, luminance_alpha, split_nibbles},  // 1 al8
    {16, swizzled, argb1555},                            // 2 a1r5g5b5
    {16, swizzled, argb1555, opaque},                    // 3 x1r5g5b5
    {16, swizzled, argb4444},                            // 4 a4r4g4b4
    {16, swizzled, rgb565},                              // 5 r5g6b5
    {32, swizzled, bgra8},                               // 6 a8r8g8b8
    {32, swizzled, bgra8, opaque},                       // 7 x8r8g8b8
    {32, swizzled, rgba8_signed},                        // 8
    {16, swizzled, rg8_signed, plain, signed_pair},      // 9
    {16, swizzled, rg8_signed},                          // 10
    {8, swizzled, bgra8, plain, palette},                // 11 p8
    {4, blocks, bc1},                                    // 12 dxt1
    {32, swizzled, rgba8_signed},                        // 13
    {8, blocks, bc2},                                    // 14 dxt3
    {8, blocks, bc3},                                    // 15 dxt5
    {16, linear, argb1555},                              // 16 lin_a1r5g5b5
    {16, linear, rgb565},                                // 17 lin_r5g6b5
    {32, linear, bgra8},                                 // 18 lin_a8r8g8b8
    {8, linear, r8, luminance},                          // 19 lin_l8
    {32, linear, rgba8},                                 // 20
    {16, linear, rg8_signed},                            // 21
    {16, linear, rg8, red_blue},                         // 22 lin_r8b8
    {16, linear, rg8, green_blue},                       // 23 lin_g8b8
    {16, linear, rg8_signed, plain, signed_pair},        // 24
    {8, swizzled, r8, alpha},                            // 25 a8
    {16, swizzled, rg8, luminance_alpha},                // 26 a8l8
    {8, linear, rg8, luminance_alpha, split_nibbles},    // 27 lin_al8
    {16, linear, argb1555, opaque},                      // 28 lin_x1r5g5b5
    {16, linear, argb4444},                              // 29 lin_a4r4g4b4
    {32, linear, bgra8, opaque},                         // 30 lin_x8r8g8b8
    {8, linear, r8, alpha},                              // 31 lin_a8
    {16, linear, rg8, luminance_alpha},                  // 32 lin_a8l8
    {16, swizzled, r16_float},                           // 33
    {32, swizzled, r32_float},                           // 34
    {32, swizzled, rg16_float},                          // 35
    {16, linear, bgra8, plain, yuy2},                    // 36 yuy2
    {16, linear, bgra8, plain, uyvy},                    // 37 uyvy
    {64, swizzled, rg32_float},                          // 38
    {16, swizzled, rgb565},                              // 39 l6v5u5
    {16, swizzled, rg8, green_blue},                     // 40 v8u8
    {16, swizzled, rg8, red_blue},                       // 41 r8b8
    {32, stored, depth24_stencil8},                      // 42 d24s8
    {32, stored, depth24_stencil8},                      // 43 f24s8
    {16, stored, depth16},                               // 44 d16
    {16, stored, r16_float},                             // 45 f16
    {32, linear, depth24_stencil8},                      // 46 lin_d24s8
    {32, linear, depth24_stencil8},                      // 47 lin_f24s8
    {16, linear, depth16},                               // 48 lin_d16
    {16, linear, r16_float},                             // 49 lin_f16
    {16, swizzled, r16, luminance},                      // 50 l16
    {32, swizzled, rg16_signed},                         // 51 v16u16
    {64, swizzled, rgba16_float, plain, reverse_16},     // 52
    {16, linear, r16, luminance},                        // 53 lin_l16
    {32, linear, rg16_signed},                           // 54 lin_v16u16
    {16, linear, rgb565},                                // 55 lin_l6v5u5
    {16, swizzled, argb1555, plain, rotate_1},           // 56 r5g5b5a1
    {16, swizzled, argb4444, plain, rotate_4},           // 57 r4g4b4a4
    {32, swizzled, rgba8},                               // 58 a8b8g8r8
    {32, swizzled, rgba8, plain, rotate_8},              // 59 b8g8r8a8
    {32, swizzled, bgra8, plain, rotate_8},              // 60 r8g8b8a8
    {16, linear, argb1555, plain, rotate_1},             // 61 lin_r5g5b5a1
    {16, linear, argb4444, plain, rotate_4},             // 62 lin_r4g4b4a4
    {32, linear, rgba8},                                 // 63 lin_a8b8g8r8
    {32, linear, rgba8, plain, rotate_8},                // 64 lin_b8g8r8a8
    {32, linear, bgra8, plain, rotate_8},                // 65 lin_r8g8b8a8
    {32, swizzled, rg16},                                // 66
    {32, swizzled, rg16},                                // 67
    {64, swizzled, rgba16, plain, reverse_16},           // 68
    {128, swizzled, rgba32_float, plain, reverse_32},    // 69
    {64, swizzled, rg32_float},                          // 70
    {32, swizzled, r32_float},                           // 71
    {64, swizzled, rg32_float},                          // 72
    {64, swizzled, rg32_float},                          // 73
    {64, swizzled, rgba16_signed},                       // 74
    {128, swizzled, rgba32_float, plain, reverse_32},    // 75
    {32, swizzled, rgb10a2, plain, swap_tens},           // 76
    {32, swizzled, rgba8},                               // 77
    {32, swizzled, rgb10a2, plain, swap_tens},           // 78
    {32, swizzled, rgb10a2},                             // 79
    {32, swizzled, rgb10a2},                             // 80
    {128, swizzled, rgba32_integer},                     // 81
    {32, swizzled, rg11b10_float},                       // 82
    {32, swizzled, rg11b10_float},                       // 83
    {32, stored, depth24_stencil8},                      // 84
    {32, stored, depth24_stencil8},                      // 85
    {32, stored, depth32_float},                         // 86
    {8, blocks, bc5},                                    // 87
    {4, blocks, bc1},                                    // 88
    {8, blocks, bc2},                                    // 89
    {8, blocks, bc3},                                    // 90
    {16, linear, r16_float},                             // 91
    {32, linear, r32_float},                             // 92
    {32, linear, rg16_float},                            // 93
    {64, linear, rg32_float},                            // 94
    {64, linear, rgba16_float, plain, reverse_16},       // 95
    {128, linear, rgba32_float, plain, reverse_32},      // 96
    {32, linear, rg16},                                  // 97
    {32, linear, rg16},                                  // 98
    {64, linear, rgba16, plain, reverse_16},             // 99
    {32, swizzled, rgba8},                               // 100
    {16, stored, r16_integer},                           // 101
    {32, stored, r32_integer},                           // 102
    {32, linear, r32_float},                             // 103
    {64, linear, rg32_float},                            // 104
    {64, linear, rg32_float},                            // 105
    {64, linear, rgba16_signed},                         // 106
    {128, linear, rgba32_integer},                       // 107
    {32, linear, rgb10a2, plain, swap_tens},             // 108
    {32, linear, rgb10a2, plain, swap_tens},             // 109
    {32, linear, rgb10a2},                               // 110
    {32, linear, rgb10a2},                               // 111
    {32, linear, rg11b10_float},                         // 112
    {32, linear, rg11b10_float},                         // 113
    {32, linear, depth24_stencil8},                      // 114
    {32, linear, depth24_stencil8},                      // 115
    {32, linear, depth32_float},                         // 116
    {8, blocks, bc5},                                    // 117
    {8, blocks, bc2},                                    // 118
    {8, blocks, bc3},                                    // 119
    {4, blocks, bc1},                                    // 120
    {128, linear, rgba32_float, plain, reverse_32},      // 121
    {64, linear, rg32_float},                            // 122
};
// A row too few or too many stops the build, and texture_format relies on this for its range
// check. Two rows in the wrong order pass unnoticed, so the codes at the row ends have to be kept
// in step by hand.
static_assert(std::size(formats) == texture_format_count);

// Serves all codes from 123 up. Its 32 bits matter beyond the size: the sampler keeps colour
// tables for formats of 8 and 16 bits, with one slot for each known code, and a code without a
// slot must not get there.
constexpr TextureFormat unknown{32, swizzled, rgba8, plain};

}  // namespace

// One comparison is enough, since the code is unsigned: 122 gives the last row, 123 the row for
// unknown codes. Both live as long as the program, so callers may keep the reference.
const TextureFormat& texture_format(u32 code) {
    return code < texture_format_count ? formats[code] : unknown;
}

// Goes by code because neither the layout nor the device format tells depth apart: f16 and code 33
// are both r16_float, and the integer formats 101 and 102 are stored too. The first range counts
// on the codes from d24s8 to lin_f16, 42 to 49, being depth without a gap.
bool texture_format_is_depth(u32 code) {
    return (code >= format_d24s8 && code <= format_lin_f16) || (code >= 84 && code <= 86) ||
           (code >= 114 && code <= 116);
}

// The second test lets in dxt1, dxt3 and dxt5, which are blocks and fail the first one. A linear
// or stored format, such as lin_a8r8g8b8 or d16, gives false, and the sampler then takes
// coordinates as texels of the largest level.
bool texture_format_is_normalised(u32 code) {
    return texture_format(code).layout == swizzled || code <= format_dxt5;
}

// This can differ from the size in guest memory: an al8 texel takes 1 byte there and 2 here.
// Blocks stay compressed, so texture_row_size can use the same number for the guest's side. The
// answer for none is 0, which must not become a divisor.
u32 texel_format_bytes(TexelFormat format) {
    // In the order of the enumerators, one line for each group of them.
    constexpr u8 bytes[] = {
        0,                        // none
        4, 4,  1,  2,  2, 2,  2,  // bgra8 to argb4444
        4, 4,                     // rgb10a2, rg11b10_float
        8, 16, 16, 16,            // bc1 to bc5
        1, 2,  4,                 // r8_signed to rgba8_signed
        2, 4,  8,  4,  8,         // r16 to rgba16_signed
        2, 4,  8,  4,  8, 16,     // r16_float to rgba32_float
        2, 4,  4,                 // depth16 to depth32_float
        2, 4,  16,                // r16_integer to rgba32_integer
    };
    // Compares against the last enumerator, so a format added behind rgba32_integer has to be
    // named here as well. The check sees the number of entries, not their order.
    static_assert(std::size(bytes) == static_cast<size_t>(rgba32_integer) + 1);
    return bytes[static_cast<size_t>(format)];
}

}  // namespace nv2a
