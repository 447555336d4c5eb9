// Texels as they lie in guest memory: finding them, and putting rendered pictures there.
#pragma once

#include <span>

#include "gpu/surface.h"

namespace gpu {

/// All texels that belong to a texture or surface, with all levels and faces. Empty when they are not all in memory.
std::span<const u8> guest_texels(const Surface& surface);
std::span<const u8> guest_texels(u32 data, const SurfaceLayout& layout);

/// Writes a picture of words A8R8G8B8 (or depths from 0 to 2^24 - 1) in the surface's own format. False, and
/// nothing written, for formats that cannot be drawn into.
bool guest_texels_write(const Surface& surface, std::span<const u32> pixels);

}  // namespace gpu
