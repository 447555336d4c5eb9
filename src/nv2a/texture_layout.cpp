// Sizes and swizzling of textures.
#include "nv2a/texture_layout.h"

#include <algorithm>
#include <bit>

#include "nv2a/texture_formats.h"

namespace nv2a {
namespace {

// Sizes come from texture headers, which can claim anything: what no memory can hold stays at this number.
constexpr u64 too_large = u64{1} << 62;

// The division tests for overflow before it can happen. A product that has reached the limit stays
// there through later factors, except 0, which gives 0.
u64 multiply(u64 a, u64 b) {
    return b != 0 && a > too_large / b ? too_large : a * b;
}

}  // namespace

// A level of 8 x 2 gives x the bits 1101 and y 0010, as y is used up after the first round. A side
// of 1 gets an empty mask, and a side of 5 gets three bits like one of 8.
SwizzleMasks swizzle_masks(u32 width, u32 height, u32 depth) {
    SwizzleMasks masks;
    const u32 largest = std::max({width, height, depth});
    u64 next = 1;
    const auto take = [&next](u64& mask, bool wanted) {
        if (wanted) {
            mask |= next;
            next <<= 1;
        }
    };
    // 64 bits wide, because in 32 bits the shift would reach 0 for a side above 2^31 and the loop
    // would not end.
    for (u64 bit = 1; bit < largest; bit <<= 1) {
        take(masks.x, bit < width);
        take(masks.y, bit < height);
        take(masks.z, bit < depth);
    }
    return masks;
}

// Takes the mask bits from the lowest up: 3 over the mask 1101 gives 0101. Coordinate bits beyond
// the mask are dropped.
u64 swizzle_spread(u32 coordinate, u64 mask) {
    u64 index = 0;
    for (; mask; mask &= mask - 1, coordinate >>= 1) {
        if (coordinate & 1) {
            index |= mask & -mask;
        }
    }
    return index;
}

u32 swizzle_gather(u64 index, u64 mask) {
    u32 coordinate = 0;
    for (u32 bit = 1; mask; mask &= mask - 1, bit <<= 1) {
        if (index & mask & -mask) {
            coordinate |= bit;
        }
    }
    return coordinate;
}

u64 texture_row_size(u32 format, u32 width) {
    const TextureFormat& row = texture_format(format);
    if (row.layout == TextureLayout::blocks) {
        return (u64{width} + 3) / 4 * texel_format_bytes(row.device);
    }
    return u64{width} * row.bits / 8;
}

u32 texture_row_count(u32 format, u32 height) {
    // Adding 3 first, as for the width, would wrap near 2^32 in 32 bits.
    return texture_format(format).layout == TextureLayout::blocks ? height / 4 + (height % 4 != 0) : height;
}

u64 texture_level_size(u32 format, u32 width, u32 height, u32 depth) {
    return multiply(multiply(texture_row_size(format, width), texture_row_count(format, height)), depth);
}

u64 texture_levels_size(u32 format, u32 width, u32 height, u32 levels, u32 depth) {
    u64 size = 0;
    for (u32 level = 0; level < levels; ++level) {
        const u64 level_size = texture_level_size(format, texture_level_side(width, level),
                                                  texture_level_side(height, level), texture_level_side(depth, level));
        // Adds no more than is left up to the limit, so the sum cannot overflow.
        size += std::min(level_size, too_large - size);
    }
    return size;
}

// Three levels of a 4 x 4 face in a8r8g8b8 have 64 + 16 + 4 = 84 bytes and take 128.
u64 texture_face_size(u32 format, u32 width, u32 height, u32 levels, u32 pitch) {
    constexpr u64 alignment = 128;
    const u64 size = pitch ? u64{pitch} * texture_row_count(format, height)
                           : texture_levels_size(format, width, height, std::max(levels, 1u));
    return (size + alignment - 1) & ~(alignment - 1);
}

u32 texture_level_count(u32 width, u32 height, u32 depth) {
    constexpr u32 most_levels = 12;
    return std::min<u32>(std::bit_width(std::max({width, height, depth, 1u})), most_levels);
}

}  // namespace nv2a
