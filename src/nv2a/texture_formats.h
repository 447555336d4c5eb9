// The formats of the console's textures and surfaces, and how a graphics device of today holds their texels.
#pragma once

#include "guest/types.h"
#include "platform/graphics/graphics.h"

namespace nv2a {

/// Format codes with a name in the console's Direct3D. There are more, up to 122.
enum FormatCode : u32 {
    format_l8 = 0,
    format_al8 = 1,
    format_a1r5g5b5 = 2,
    format_x1r5g5b5 = 3,
    format_a4r4g4b4 = 4,
    format_r5g6b5 = 5,
    format_a8r8g8b8 = 6,
    format_x8r8g8b8 = 7,
    format_p8 = 11,
    format_dxt1 = 12,
    format_dxt3 = 14,
    format_dxt5 = 15,
    format_lin_a1r5g5b5 = 16,
    format_lin_r5g6b5 = 17,
    format_lin_a8r8g8b8 = 18,
    format_lin_l8 = 19,
    format_lin_r8b8 = 22,
    format_lin_g8b8 = 23,
    format_a8 = 25,
    format_a8l8 = 26,
    format_lin_al8 = 27,
    format_lin_x1r5g5b5 = 28,
    format_lin_a4r4g4b4 = 29,
    format_lin_x8r8g8b8 = 30,
    format_lin_a8 = 31,
    format_lin_a8l8 = 32,
    format_yuy2 = 36,
    format_uyvy = 37,
    format_l6v5u5 = 39,
    format_v8u8 = 40,
    format_r8b8 = 41,
    format_d24s8 = 42,
    format_f24s8 = 43,
    format_d16 = 44,
    format_f16 = 45,
    format_lin_d24s8 = 46,
    format_lin_f24s8 = 47,
    format_lin_d16 = 48,
    format_lin_f16 = 49,
    format_l16 = 50,
    format_v16u16 = 51,
    format_lin_l16 = 53,
    format_lin_v16u16 = 54,
    format_lin_l6v5u5 = 55,
    format_r5g5b5a1 = 56,
    format_r4g4b4a4 = 57,
    format_a8b8g8r8 = 58,
    format_b8g8r8a8 = 59,
    format_r8g8b8a8 = 60,
    format_lin_r5g5b5a1 = 61,
    format_lin_r4g4b4a4 = 62,
    format_lin_a8b8g8r8 = 63,
    format_lin_b8g8r8a8 = 64,
    format_lin_r8g8b8a8 = 65,
};

/// The order of the texels in guest memory.
enum class TextureLayout : u8 {
    swizzled,  // the bits of x, y and z take turns in the index of a texel
    linear,    // rows, with a pitch of their own
    blocks,    // compressed blocks of 4 x 4 texels
    stored,    // depth and indices; never changed on their way
};

/// Formats of a graphics device, in the order of their twins in platform/graphics, so that a cast turns one into the
/// other. The last three have none.
enum class TexelFormat : u8 {
    none,
    bgra8,  // a word 0xAARRGGBB
    rgba8,
    r8,
    rg8,
    rgb565,    // red in the highest bits
    argb1555,  // alpha in the highest bit, then red
    argb4444,  // alpha in the highest bits, then red
    rgb10a2,   // red in the lowest bits
    rg11b10_float,
    bc1,
    bc2,
    bc3,
    bc5,
    r8_signed,
    rg8_signed,
    rgba8_signed,
    r16,
    rg16,
    rgba16,
    rg16_signed,
    rgba16_signed,
    r16_float,
    rg16_float,
    rgba16_float,
    r32_float,
    rg32_float,
    rgba32_float,
    depth16,
    depth24_stencil8,
    depth32_float,
    r16_integer,
    r32_integer,
    rgba32_integer,
};

using graphics::Channel;
using graphics::Channels;

/// What has to be done to each texel before a device can read it.
enum class TexelConversion : u8 {
    unchanged,
    palette,        // look the index up
    split_nibbles,  // two channels of 4 bits become two of 8
    signed_pair,    // the lowest and the highest 5 bits become two signed channels
    yuy2,           // pairs of texels share their colour: Y0 U Y1 V
    uyvy,           // U Y0 V Y1
    rotate_1,       // turn the word right by so many bits
    rotate_4,
    rotate_8,
    reverse_16,  // turn the order of the 16-bit channels round
    reverse_32,
    swap_tens,  // exchange the lowest and the highest field of 10 bits
};

struct TextureFormat {
    u8 bits;  // of one texel in guest memory
    TextureLayout layout;
    TexelFormat device;
    Channels channels = {};
    TexelConversion conversion = TexelConversion::unchanged;
};

/// Any code has a row; unknown ones are swizzled words of red, green, blue and alpha.
const TextureFormat& texture_format(u32 code);
inline constexpr u32 texture_format_count = 123;

bool texture_format_is_depth(u32 code);

/// True when texture coordinates run from 0 to 1 over the texture; otherwise they count texels.
bool texture_format_is_normalised(u32 code);

/// Bytes of one texel, or of one compressed block, as the device holds it.
u32 texel_format_bytes(TexelFormat format);

}  // namespace nv2a
