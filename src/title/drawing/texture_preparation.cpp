// Turns decoded pictures into what a texture is made from.
#include "title/drawing/texture_preparation.h"

#include <algorithm>
#include <bit>
#include <vector>

#include "title/system/heap.h"

namespace title {

namespace {

/// Replaces each index by its colour; false when there is no memory. Without a palette the pixels are shades of grey.
bool expand_palette(Ptr<ImageRecord> image) {
    const u32 pixel_count = image->width * image->height;
    const Ptr<u32> pixels = heap_new<u32>(pixel_count);
    if (!pixels) {
        return false;
    }
    // With three bytes an entry fills the low bytes of its colour and the top byte stays 0.
    const u32 entry_size = image->format.alpha.mask ? 4 : 3;
    u32 colours[256] = {};
    // The table has an entry for every value of a byte. Palette entries past 256 are dropped, and
    // indices beyond a shorter palette give 0.
    for (u32 i = 0; i < std::min<u32>(image->palette_count, std::size(colours)); ++i) {
        std::memcpy(&colours[i], &image->palette[i * entry_size], entry_size);
    }
    for (u32 i = 0; i < std::size(colours) && !image->palette_count; ++i) {
        // Multiplying by 0x10101 repeats the byte in three channels: index 0x80 gives 0x808080,
        // and an alpha mask of 0xFF000000 makes that 0xFF808080, which is opaque.
        colours[i] = image->format.alpha.mask | i * 0x10101;
    }
    std::transform(image->pixels.get(), image->pixels.get() + pixel_count, pixels.get(),
                   [&](u8 index) { return colours[index]; });
    heap_free(image->pixels);
    heap_free(image->palette);
    image->pixels = pixels.as<u8>();
    image->palette = nullptr;
    image->palette_count = 0;
    // The channel masks stay, as they describe the colours that now stand in the pixels.
    image->format.flags &= ~PixelFormat::has_palette;
    return true;
}

constexpr PixelChannel PixelFormat::*channels[] = {&PixelFormat::red, &PixelFormat::green, &PixelFormat::blue,
                                                   &PixelFormat::alpha};

/// Where a channel's bits go. The widths of channels count modulo 32, as in the title.
struct ChannelMove {
    u32 mask;
    int right, widen, narrow, left;

    // Isolates the channel, moves it to bit 0, widens it by the bits its source lacks, drops those
    // the target lacks and puts it in place. With mask 0xF800, right 11, widen 3, narrow 0 and
    // left 16, the pixel 0xF800 becomes 31, then 248, then 0xF80000. Widened bits are filled with
    // zeros.
    u32 operator()(u32 pixel) const { return (pixel & mask) >> right << widen >> narrow << left; }
};

// Each pixel is read before its place is written, so input and output may be the same buffer when
// both pixel sizes are equal.
template <class From, class To>
void convert_pixels(const void* in, void* out, u32 count, const ChannelMove (&moves)[4]) {
    const auto [red, green, blue, alpha] = moves;
    const auto* const from = static_cast<const From*>(in);
    auto* const to = static_cast<To*>(out);
    for (u32 i = 0; i < count; ++i) {
        const u32 pixel = from[i];
        to[i] = static_cast<To>(red(pixel) | green(pixel) | blue(pixel) | alpha(pixel));
    }
}

using ConvertPixels = void(const void* in, void* out, u32 count, const ChannelMove (&moves)[4]);

/// By the bytes of a pixel before and after: 1, 2 or 4.
constexpr ConvertPixels* conversions[3][3] = {
    {convert_pixels<u8, u8>, convert_pixels<u8, u16>, convert_pixels<u8, u32>},
    {convert_pixels<u16, u8>, convert_pixels<u16, u16>, convert_pixels<u16, u32>},
    {convert_pixels<u32, u8>, convert_pixels<u32, u16>, convert_pixels<u32, u32>},
};

/// Makes a copy half as wide and high. Each pixel is the mean of 3 x 3, where nearer ones count more; beyond the left
/// and the upper edge they repeat.
void halve(const u8* source, u32 width, u32 height, u8* out) {
    std::vector<u16> sums(4 * (width + 1));  // of three rows, with the pixel beyond the left edge
    // Every second row is a centre. Sides are even here, so the row below the last centre still
    // lies in the picture and only the upper and left edges need repeating.
    for (u32 y = 0; y < height; y += 2) {
        const u8* const row = source + std::size_t{4} * width * y;
        const u8* const above = y ? row - 4 * width : row;
        const u8* const below = row + 4 * width;
        u16* const sum = sums.data() + 4;
        for (u32 i = 0; i < 4 * width; ++i) {
            // At most 4 * 255 = 1020, which fits 16 bits.
            sum[i] = static_cast<u16>(above[i] + 2 * row[i] + below[i]);
        }
        // The first pixel's sums also stand in for the column left of it.
        std::copy_n(sum, 4, sums.data());
        for (u32 x = 0; x < width; x += 2, out += 4) {
            const u16* const left = &sums[4 * x];
            for (u32 i = 0; i < 4; ++i) {
                // The weights 1, 2, 1 in both directions add up to 16, hence the shift by 4.
                // Adding 2 rounds up only from a remainder of 14: a total of 14 gives 1, 13 gives
                // 0, and all 255 stays 255.
                out[i] = static_cast<u8>((left[i] + 2 * left[i + 4] + left[i + 8] + 2) >> 4);
            }
        }
    }
}

// Zero has no single bit set and 1 cannot be halved, so both are refused.
bool can_be_halved(u32 side) {
    constexpr u32 greatest_side = 1024;
    return std::has_single_bit(side) && side >= 2 && side <= greatest_side;
}

}  // namespace

GUEST_FUNCTION(sub_00183B50, image_record_convert);
void image_record_convert(Ptr<ImageRecord> image, PixelFormat format) {
    const bool is_same = std::ranges::all_of(
        channels, [&](auto channel) { return (image->format.*channel).mask == (format.*channel).mask; });
    if (is_same && image->format.flags == format.flags) {
        return;
    }
    // Indices must become colours first, because the moves below work on channel bits. Without
    // memory the image keeps its palette and format.
    if (image->format.flags & PixelFormat::has_palette && !expand_palette(image)) {
        return;
    }
    ChannelMove moves[4];
    std::ranges::transform(channels, moves, [&](auto channel) {
        const PixelChannel &from = image->format.*channel, &to = format.*channel;
        // A channel that the source lacks has mask 0 and gives 0 whatever its shifts are.
        return ChannelMove{from.mask, from.shift % 32, from.loss % 32, to.loss % 32, to.shift % 32};
    });
    const u32 count = image_record_pixel_count(image), size_before = pixel_format_bytes_per_pixel(image->format),
              size = pixel_format_bytes_per_pixel(format);
    // Pixels of unchanged size are converted in place and need no memory.
    const Ptr<u8> pixels = size == size_before ? image->pixels : heap_new<u8>(count * size);
    if (!pixels) {
        return;
    }
    // Halving the sizes 1, 2 and 4 gives the table indices 0, 1 and 2.
    conversions[size_before / 2][size / 2](image->pixels.get(), pixels.get(), count, moves);
    if (pixels != image->pixels) {
        heap_free(image->pixels);
        image->pixels = pixels;
    }
    image->format = format;
}

GUEST_FUNCTION(sub_00183E70, image_record_prepare);
void image_record_prepare(Ptr<ImageRecord> image) {
    const u32 flags = image->format.flags & ~PixelFormat::has_palette;
    image_record_convert(image,
                         pixel_format_of_bytes(image->format.alpha.mask, flags | PixelFormat::has_smaller_copies));

    // The conversion reports no failure, so its success is read from the format it left behind.
    const bool is_converted =
        pixel_format_bytes_per_pixel(image->format) == 4 && !(image->format.flags & PixelFormat::has_palette);
    // Levels go down until the shorter side is 1: 64 x 16 has 5 levels, the last 4 x 1. Thus halve
    // never receives a side of 1.
    image->level_count = static_cast<u32>(std::bit_width(std::min(image->width, image->height)));
    const Ptr<u8> pixels = is_converted && can_be_halved(image->width) && can_be_halved(image->height)
                               ? heap_new<u8>(4 * image_record_pixel_count(image))
                               : nullptr;
    // Sides that cannot be halved, a failed conversion and lack of memory all end here, with the
    // picture as its only level.
    if (!pixels) {
        image->format.flags &= ~PixelFormat::has_smaller_copies;
        image->level_count = 1;
        return;
    }
    std::memcpy(pixels.get(), image->pixels.get(), 4 * image->width * image->height);
    heap_free(image->pixels);
    image->pixels = pixels;
    u8* level = pixels.get();
    for (u32 i = 1, width = image->width, height = image->height; i < image->level_count; ++i) {
        // Levels lie directly behind one another: for 64 x 16 the second starts at byte 4096 and
        // the third 1024 bytes later.
        u8* const next = level + std::size_t{4} * width * height;
        halve(level, width, height, next);
        level = next, width /= 2, height /= 2;
    }
}

}  // namespace title
