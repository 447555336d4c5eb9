// Brings texels from one format or order into another, for pictures that the title makes or saves.
#include <algorithm>
#include <cstring>
#include <vector>

#include "gpu/guest_texels.h"
#include "hle/d3d8/device.h"
#include "hle/system_calls.h"
#include "nv2a/texel_decoding.h"
#include "nv2a/texture_formats.h"
#include "nv2a/texture_layout.h"

namespace hle {
namespace {

// Converts guest texels by way of plain 32-bit pixels. A surface conversion decodes the whole
// source into A8R8G8B8, rescales that picture to the destination's size, and then either hands it
// to the renderer's texel writer or packs it into DXT1 blocks itself. An empty pixel vector is the
// sign of failure that passes through these steps. The smaller functions tell the title about
// formats and reorder rows into a swizzled layout.
constexpr s32 invalid_call = static_cast<s32>(0x8876086C);

std::span<u8> texels_of(const SurfaceHeader& surface);
std::vector<u32> read_pixels(const SurfaceHeader& surface, Ptr<u8> palette);
std::vector<u32> scale(const std::vector<u32>& pixels, const SurfaceDescription& from, const SurfaceDescription& to);
void write_blocks(const std::vector<u32>& pixels, u32 width, u32 height, std::span<u8> texels);

}  // namespace

GUEST_STDCALL(sub_001A4312, d3dx_format_needs_conversion);
bool d3dx_format_needs_conversion(u32 format) {
    return nv2a::texture_format(format).layout == nv2a::TextureLayout::swizzled;
}

GUEST_STDCALL(sub_001A4356, d3d_format_get_size_factor);
// Whole bytes per texel, but at least 1: a format of 4 bits gives 4 / 8 = 0, which is raised to 1
// so that a product with it does not vanish.
u32 d3d_format_get_size_factor(u32 format) {
    return std::max(nv2a::texture_format(format).bits / 8, 1);
}

// Both spans get the byte size of one whole level, so the caller must have that much memory at
// both addresses. No pitch is handed over.
void d3d_texels_swizzle(Ptr<const void> rows, Ptr<void> texels, u32 width, u32 height, u32 format) {
    const u64 size = nv2a::texture_level_size(format, width, height);
    nv2a::texels_swizzle({.format = format, .width = width, .height = height}, {rows.as<const u8>().get(), size},
                         {texels.as<u8>().get(), size});
}

GUEST_STDCALL(sub_001EB7E7, sdk_surface_convert);
// The unnamed arguments, which are the destination palette, the filter and the colour key, have no
// effect on the result.
s32 sdk_surface_convert(Ptr<SurfaceHeader> destination, Ptr<void>, Ptr<GraphicsRectangle> destination_rectangle,
                        Ptr<SurfaceHeader> source, Ptr<void> source_palette, Ptr<GraphicsRectangle> source_rectangle,
                        u32, u32) {
    if (!destination || !source || destination_rectangle || source_rectangle) {
        return invalid_call;  // the title always takes whole surfaces
    }
    LockedRectangle from, to;
    d3d_surface_lock(source, from, nullptr, lock_read_only);
    d3d_surface_lock(destination, to, nullptr, 0);
    SurfaceDescription from_size, to_size;
    d3d_surface_get_description(source, from_size);
    d3d_surface_get_description(destination, to_size);

    // Scaling comes before encoding, so both ways of writing below get exactly as many pixels as
    // the destination has.
    const std::vector<u32> pixels = scale(read_pixels(*source, source_palette.as<u8>()), from_size, to_size);
    // Empty when the source's format could not be decoded; scale passes an empty picture on as it
    // is.
    if (pixels.empty()) {
        return invalid_call;
    }
    if (to_size.format != nv2a::format_dxt1) {
        return gpu::guest_texels_write(d3d::surface_of(destination), pixels) ? 0 : invalid_call;
    }
    write_blocks(pixels, to_size.width, to_size.height, texels_of(*destination));
    return 0;
}

namespace {

// The span runs from the surface's first texel to the end of guest memory, not to the end of the
// surface: data at offset 0x1000 of the window leaves ram_size - 0x1000 bytes. Its length
// therefore says nothing about the size of the picture.
std::span<u8> texels_of(const SurfaceHeader& surface) {
    const u32 address = gpu::contiguous_address(surface.data);
    return {guest::host(address), guest::contiguous_window + guest::ram_size - address};
}

/// All pixels as A8R8G8B8, row by row; none when the format holds no colours. The palette has red first.
std::vector<u32> read_pixels(const SurfaceHeader& surface, Ptr<u8> palette) {
    std::array<u32, 256> colours{};
    // Without a palette the condition fails at once and nothing is read. Otherwise 1,024 bytes are
    // read, and the bytes 10 20 30 FF become FF102030.
    for (u32 i = 0; palette && i < colours.size(); ++i) {
        const Ptr<u8> entry = palette + 4 * i;
        colours[i] = entry[3] << 24 | entry[0] << 16 | entry[1] << 8 | entry[2];
    }
    const gpu::SurfaceLayout layout = gpu::surface_layout({.format = surface.format, .size = surface.size});
    const nv2a::TextureLevel level{.format = layout.format,
                                   .width = layout.width,
                                   .height = layout.height,
                                   .pitch = layout.pitch,
                                   .palette = palette ? colours.data() : nullptr};
    std::vector<u32> pixels(std::size_t{layout.width} * layout.height);
    for (u32 y = 0; y < layout.height; ++y) {
        for (u32 x = 0; x < layout.width; ++x) {
            // A single texel that cannot be decoded discards the whole picture, so callers never
            // see one that is partly filled.
            if (!nv2a::texel_decode(level, texels_of(surface), x, y, pixels[std::size_t{y} * layout.width + x])) {
                return {};
            }
        }
    }
    return pixels;
}

// Takes the nearest source pixel at or before each place, without blending. `from` must be the
// size at which `pixels` was read, since its width is used as the row length.
std::vector<u32> scale(const std::vector<u32>& pixels, const SurfaceDescription& from, const SurfaceDescription& to) {
    if (pixels.empty() || (from.width == to.width && from.height == to.height)) {
        return pixels;
    }
    std::vector<u32> scaled;
    scaled.reserve(std::size_t{to.width} * to.height);
    for (u32 y = 0; y < to.height; ++y) {
        for (u32 x = 0; x < to.width; ++x) {
            // Multiplying before dividing keeps the fraction: from 2 to 4 columns, x = 0, 1, 2, 3
            // reads columns 0, 0, 1, 1. As x stays below to.width, the result stays below
            // from.width.
            scaled.push_back(pixels[std::size_t{y * from.height / to.height} * from.width + x * from.width / to.width]);
        }
    }
    return scaled;
}

// ---- Compressed blocks: two colours, and for each texel which of them or of the two between ----

struct Rgb {
    s32 red, green, blue;
};

// Alpha is dropped here, so it counts neither in the choice of colours nor in the block.
Rgb unpack(u32 pixel) {
    return {static_cast<s32>(pixel >> 16 & 0xFF), static_cast<s32>(pixel >> 8 & 0xFF), static_cast<s32>(pixel & 0xFF)};
}

// Adding 127 rounds to the nearest step instead of down: a red of 128 gives (3968 + 127) / 255 =
// 16, and 255 gives 31, the most that five bits hold.
u16 pack(const Rgb& colour) {
    return static_cast<u16>((colour.red * 31 + 127) / 255 << 11 | (colour.green * 63 + 127) / 255 << 5 |
                            (colour.blue * 31 + 127) / 255);
}

s32 distance(const Rgb& a, const Rgb& b) {
    const s32 red = a.red - b.red, green = a.green - b.green, blue = a.blue - b.blue;
    return red * red + green * green + blue * blue;
}

/// The two colours that lie farthest apart become the ends.
void encode_block(const std::array<u32, 16>& pixels, u8* block) {
    // Both ends start as the first pixel, so a block of one colour, where no distance exceeds 0,
    // still has valid ends.
    Rgb ends[2] = {unpack(pixels[0]), unpack(pixels[0])};
    s32 farthest = 0;
    for (u32 i = 0; i < pixels.size(); ++i) {
        for (u32 k = i + 1; k < pixels.size(); ++k) {
            if (const s32 apart = distance(unpack(pixels[i]), unpack(pixels[k])); apart > farthest) {
                farthest = apart;
                ends[0] = unpack(pixels[i]);
                ends[1] = unpack(pixels[k]);
            }
        }
    }
    u16 colours[2] = {pack(ends[0]), pack(ends[1])};
    if (colours[0] < colours[1]) {  // the greater one first: the order says that all texels are opaque
        std::swap(colours[0], colours[1]);
    }
    std::memcpy(block, colours, sizeof(colours));
    std::memset(block + 4, 0, 4);
    // Different pixels can also become equal by packing. The indices are already zero, so every
    // texel takes the first colour and no search is needed.
    if (colours[0] == colours[1]) {
        return;
    }

    // The decoder itself supplies the four colours, so the search below compares with exactly what
    // will be seen later, including the rounding of the two between.
    const std::array<u32, 16> choices = [&] {
        // The first four texels of this block are its four colours.
        u8 sample[8];
        std::memcpy(sample, block, 4);
        // Two bits for each texel from the lowest up: texel 0 gets index 0, texel 1 index 1, up to
        // texel 3 with index 3.
        constexpr u32 each_index_once = 0b11'10'01'00;
        std::memcpy(sample + 4, &each_index_once, 4);
        return nv2a::texel_block_decode(nv2a::format_dxt1, sample);
    }();
    u32 indices = 0;
    for (u32 i = 0; i < pixels.size(); ++i) {
        const auto error = [&](u32 choice) { return distance(unpack(pixels[i]), unpack(choice)); };
        const auto best =
            std::min_element(choices.begin(), choices.begin() + 4, [&](u32 a, u32 b) { return error(a) < error(b); });
        // Texel i has its index at bit 2 * i: index 3 for texel 5 adds 3 << 10 = 0xC00. Among
        // equally good colours the first one wins.
        indices |= static_cast<u32>(best - choices.begin()) << 2 * i;
    }
    std::memcpy(block + 4, &indices, 4);
}

// Blocks follow each other row by row without gaps, and a started block counts in full: 6 x 6
// pixels take 2 x 2 blocks, or 32 bytes, which `texels` must hold.
void write_blocks(const std::vector<u32>& pixels, u32 width, u32 height, std::span<u8> texels) {
    constexpr u32 side = 4, block_size = 8;
    u8* block = texels.data();
    for (u32 top = 0; top < height; top += side) {
        for (u32 left = 0; left < width; left += side, block += block_size) {
            std::array<u32, side * side> part;
            for (u32 i = 0; i < part.size(); ++i) {
                // Past the right or lower edge the last column or row repeats: with a width of 6
                // the second block reads columns 4, 5, 5, 5. This keeps colours from outside the
                // picture out of the search for the ends.
                part[i] = pixels[std::size_t{std::min(top + i / side, height - 1)} * width +
                                 std::min(left + i % side, width - 1)];
            }
            encode_block(part, block);
        }
    }
}

}  // namespace

}  // namespace hle
