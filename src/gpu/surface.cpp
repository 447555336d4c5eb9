// The format word: bit 2 cube, bits 4 to 7 dimensions, 8 to 15 format code, 16 to 19 levels, and from 20 on the
// logarithms of width, height and depth, four bits each. The size word: width - 1 and height - 1 in 12 bits each, then
// the pitch in units of 64 bytes, less one.
#include "gpu/surface.h"

#include <algorithm>
#include <bit>

namespace gpu {
namespace {
constexpr u32 cube_bit = 1 << 2;
constexpr u32 pitch_unit = 64;
constexpr u32 word_flags = 1 | 8;  // the texels' memory, and a border colour of the texture's own state
}  // namespace

SurfaceLayout surface_layout(const Surface& surface) {
    const auto bits = [](u32 word, u32 first, u32 count) { return word >> first & ((1u << count) - 1); };
    SurfaceLayout layout{
        .format = bits(surface.format, 8, 8),
        .width = 1u << bits(surface.format, 20, 4),
        .height = 1u << bits(surface.format, 24, 4),
        .depth = 1u << bits(surface.format, 28, 4),
        .levels = std::max(bits(surface.format, 16, 4), 1u),
        .pitch = 0,
        .cube = (surface.format & cube_bit) != 0,
    };
    if (surface.size) {
        layout.width = bits(surface.size, 0, 12) + 1;
        layout.height = bits(surface.size, 12, 12) + 1;
        layout.depth = layout.levels = 1;
        layout.pitch = (bits(surface.size, 24, 8) + 1) * pitch_unit;
    }
    return layout;
}

void surface_layout_set(const SurfaceLayout& layout, Surface& surface) {
    const u32 dimensions = layout.depth > 1 ? 3 : 2;
    surface.format =
        word_flags | (layout.cube ? cube_bit : 0) | dimensions << 4 | layout.format << 8 | layout.levels << 16;
    surface.size = 0;
    if (layout.pitch) {
        surface.size = (layout.width - 1) | (layout.height - 1) << 12 | (layout.pitch / pitch_unit - 1) << 24;
    } else {
        const auto logarithm = [](u32 side) { return static_cast<u32>(std::bit_width(side) - 1); };
        surface.format |=
            logarithm(layout.width) << 20 | logarithm(layout.height) << 24 | logarithm(layout.depth) << 28;
    }
}

}  // namespace gpu
