// Saves pictures, for developers and the checks.
#pragma once

#include <string>

#include "guest/types.h"

namespace gpu {

/// Rows of words 0xAARRGGBB, the highest first.
struct Picture {
    const void* pixels;
    u32 width, height;
    u32 pitch;  // bytes from row to row
};

/// Writes a BMP file without the alpha. False when that cannot be done; then a file of this name stays as it was.
bool picture_file_write(const std::string& path, const Picture& picture);

}  // namespace gpu
