// Decodes 24- and 32-bit BMP pictures.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Reads a little-endian value of the given size at the BMP read cursor and moves the cursor on.
u32 bmp_read_field(s32 size);

/// Loads and decodes a 24- or 32-bit BMP file; returns the new image, or null when it cannot.
Ptr<ImageRecord> bmp_decode(Ptr<char> file_name);

}  // namespace title
