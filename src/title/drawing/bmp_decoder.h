// Decodes 24- and 32-bit BMP pictures.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<Ptr<u8>> bmp_cursor{0x374664};  // next byte to read

/// Reads a little-endian value of the given size at the BMP read cursor and moves the cursor on.
inline constexpr Original<u32(s32 size)> bmp_read_field{0x00186780};

/// Loads and decodes a 24- or 32-bit BMP file; returns the new image, or 0 when it cannot.
inline constexpr Original<Ptr<ImageRecord>(Ptr<char> file_name)> bmp_decode{0x001867C0};

}  // namespace title
