// Knows the few formats that the console can draw into.
#include "gpu/guest_texels.h"

#include <cstring>
#include <vector>

#include "guest/memory.h"
#include "nv2a/texel_decoding.h"
#include "nv2a/texture_formats.h"
#include "nv2a/texture_layout.h"

namespace gpu {
namespace {

// Finds the bytes of a texture or surface in guest memory and turns rendered pictures back into
// the format that the guest expects there. Both directions rest on the size worked out from the
// layout: a range that is not entirely mapped gives an empty span, and the writer then refuses.
// Writing converts row by row, straight into guest memory for linear formats and through a buffer
// for swizzled ones.
u64 texels_size(const SurfaceLayout& layout);
bool encode(u32 format, std::span<const u32> pixels, u8* out);

}  // namespace

std::span<const u8> guest_texels(const Surface& surface) {
    return guest_texels(surface.data, surface_layout(surface));
}

std::span<const u8> guest_texels(u32 data, const SurfaceLayout& layout) {
    const u64 size = texels_size(layout);
    const u32 address = contiguous_address(data);
    // The size is compared with the RAM first, so that the cast to 32 bits cannot cut it down to a
    // small number that passes. The span is a view of guest memory, not a copy.
    if (data == 0 || size > guest::ram_size || !guest::memory_is_mapped(address, static_cast<u32>(size))) {
        return {};
    }
    return {guest::host(address), size};
}

bool guest_texels_write(const Surface& surface, std::span<const u32> pixels) {
    const SurfaceLayout layout = surface_layout(surface);
    const std::span<const u8> texels = guest_texels(surface);
    if (texels.empty() || pixels.size() != u64{layout.width} * layout.height) {
        return false;
    }

    const std::span<u8> out(guest::host(contiguous_address(surface.data)), texels.size());
    const bool is_swizzled = nv2a::texture_format(layout.format).layout == nv2a::TextureLayout::swizzled;
    const u64 row_size = nv2a::texture_row_size(layout.format, layout.width);
    // Swizzled texels have no rows in memory, so their pitch is ignored and the rows are packed
    // tightly for texels_swizzle. For linear ones the bytes between the end of a row and the pitch
    // stay untouched.
    const u64 pitch = layout.pitch && !is_swizzled ? layout.pitch : row_size;
    std::vector<u8> rows(is_swizzled ? row_size * layout.height : 0);
    u8* row = is_swizzled ? rows.data() : out.data();
    for (; !pixels.empty(); pixels = pixels.subspan(layout.width), row += pitch) {
        // The format is the same for each row, so an unsupported one already fails at the first,
        // before anything is written.
        if (!encode(layout.format, pixels.first(layout.width), row)) {
            return false;
        }
    }
    return !is_swizzled ||
           nv2a::texels_swizzle({.format = layout.format, .width = layout.width, .height = layout.height}, rows, out);
}

namespace {

u64 texels_size(const SurfaceLayout& layout) {
    if (layout.cube) {
        return 6 * nv2a::texture_face_size(layout.format, layout.width, layout.height, layout.levels, layout.pitch);
    }
    // With a pitch of 4096 and 480 rows of 2560 bytes this is 4096 * 479 + 2560 = 1964544.
    // Counting the last row in full could reject a surface that ends right at the edge of mapped
    // memory.
    if (layout.pitch) {
        // The last row may end with its last texel.
        return u64{layout.pitch} * (nv2a::texture_row_count(layout.format, layout.height) - 1) +
               nv2a::texture_row_size(layout.format, layout.width);
    }
    return nv2a::texture_levels_size(layout.format, layout.width, layout.height, layout.levels, layout.depth);
}

template <class Texel, class Convert>
void encode_as(std::span<const u32> pixels, u8* out, Convert convert) {
    for (const u32 pixel : pixels) {
        const Texel texel = static_cast<Texel>(convert(pixel));
        // Copied as bytes, because a row need not be aligned for the texel type.
        std::memcpy(out, &texel, sizeof(texel));
        out += sizeof(texel);
    }
}

/// False for formats that nothing is drawn into.
bool encode(u32 format, std::span<const u32> pixels, u8* out) {
    switch (format) {
        case nv2a::format_a8r8g8b8:
        case nv2a::format_x8r8g8b8:
        case nv2a::format_lin_a8r8g8b8:
        case nv2a::format_lin_x8r8g8b8:
            std::memcpy(out, pixels.data(), pixels.size_bytes());
            return true;
        case nv2a::format_r5g6b5:
        case nv2a::format_lin_r5g6b5:
            // Cuts the low bits off without rounding and drops alpha: 0xFFFF8040 becomes 0xF800 |
            // 0x0400 | 0x0008 = 0xFC08.
            encode_as<u16>(pixels, out, [](u32 pixel) {
                return (pixel >> 8 & 0xF800) | (pixel >> 5 & 0x07E0) | (pixel >> 3 & 0x001F);
            });
            return true;
        case nv2a::format_a1r5g5b5:
        case nv2a::format_x1r5g5b5:
        case nv2a::format_lin_a1r5g5b5:
        case nv2a::format_lin_x1r5g5b5:
            encode_as<u16>(pixels, out, [](u32 pixel) {
                return (pixel >> 16 & 0x8000) | (pixel >> 9 & 0x7C00) | (pixel >> 6 & 0x03E0) | (pixel >> 3 & 0x001F);
            });
            return true;
        case nv2a::format_d24s8:
        case nv2a::format_lin_d24s8:
            // Depth fills the upper 24 bits; the stencil byte below becomes 0, whatever the guest
            // had there.
            encode_as<u32>(pixels, out, [](u32 depth) { return depth << 8; });
            return true;
        case nv2a::format_d16:
        case nv2a::format_lin_d16:
            encode_as<u16>(pixels, out, [](u32 depth) { return depth >> 8; });
            return true;
        default:
            return false;
    }
}

}  // namespace
}  // namespace gpu
