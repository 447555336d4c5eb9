// Sizes of textures in guest memory, and the order of the texels of swizzled ones.
#pragma once

#include "guest/types.h"

namespace nv2a {

/// The bits of a texel's index that come from x, y and z. They take turns from the lowest bit, and a side whose bits
/// are used up is left out.
struct SwizzleMasks {
    u64 x = 0, y = 0, z = 0;
};
SwizzleMasks swizzle_masks(u32 width, u32 height, u32 depth = 1);

/// Spreads the bits of a coordinate over its mask, and brings them together again. The index of a texel is the sum of
/// its spread coordinates.
u64 swizzle_spread(u32 coordinate, u64 mask);
u32 swizzle_gather(u64 index, u64 mask);

/// The next coordinate in its spread form.
constexpr u64 swizzle_next(u64 spread, u64 mask) {
    return (spread - mask) & mask;
}

/// Bytes of one row of texels; for compressed formats of one row of blocks.
u64 texture_row_size(u32 format, u32 width);
/// Rows of texels or blocks.
u32 texture_row_count(u32 format, u32 height);
/// Any size may be asked for; what no memory can hold gives 2^62.
u64 texture_level_size(u32 format, u32 width, u32 height, u32 depth = 1);

/// Bytes of the first `levels` levels of one image, one after the other.
u64 texture_levels_size(u32 format, u32 width, u32 height, u32 levels, u32 depth = 1);

/// Distance of two faces of a cube in guest memory. Linear ones have one level, with a pitch.
u64 texture_face_size(u32 format, u32 width, u32 height, u32 levels, u32 pitch = 0);

/// Levels down to 1 x 1, of which the console uses 12 at most.
u32 texture_level_count(u32 width, u32 height, u32 depth = 1);

/// A side of the texture at one of its levels.
constexpr u32 texture_level_side(u32 side, u32 level) {
    const u32 smaller = level < 32 ? side >> level : 0;
    return smaller ? smaller : 1;
}

}  // namespace nv2a
