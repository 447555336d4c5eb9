// Turns texels as they lie in guest memory into rows that a graphics device can read, and back.
#pragma once

#include <array>
#include <span>

#include "guest/types.h"

namespace nv2a {

/// One level of a texture, of a face of a cube, or of a volume.
struct TextureLevel {
    u32 format = 0;  // a format code
    u32 width = 0, height = 0, depth = 1;
    u32 pitch = 0;                 // bytes between two rows of a linear format; 0: the rows touch
    const u32* palette = nullptr;  // 256 words A8R8G8B8, for p8 only
};

/// Bytes of one decoded row of texels, or of compressed blocks, which stay compressed.
u64 texels_decoded_pitch(u32 format, u32 width);

/// Decodes a whole level for the device format that texture_format names. Rows in `out` lie `out_pitch` bytes apart,
/// slices follow each other. False, and nothing written, when `texels` is too short for the level or a palette is
/// missing.
bool texels_decode(const TextureLevel& level, std::span<const u8> texels, u8* out, u64 out_pitch);

/// Puts rows of texels, which have the guest's format already, into the order of a swizzled level. False, and nothing
/// written, when the format is not swizzled or a span is too short.
bool texels_swizzle(const TextureLevel& level, std::span<const u8> rows, std::span<u8> texels);

/// One texel as A8R8G8B8, for code that samples textures itself. False for formats that have no such colours, and when
/// the texel does not lie in `texels`.
bool texel_decode(const TextureLevel& level, std::span<const u8> texels, u32 x, u32 y, u32& colour);

/// The 16 texels of a dxt1, dxt3 or dxt5 block as A8R8G8B8, row by row.
std::array<u32, 16> texel_block_decode(u32 format, const u8* block);

}  // namespace nv2a
