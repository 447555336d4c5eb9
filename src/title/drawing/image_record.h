// Pictures in memory and the pixel formats they have.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Where a pixel keeps one of its colour channels.
struct PixelChannel {
    u32 mask;
    u16 shift;  // zero bits below the mask
    u16 loss;   // 8 minus the bits of the mask
};
static_assert(sizeof(PixelChannel) == 8);

/// Bits and masks of a picture's pixels.
struct PixelFormat {
    enum Flag : u32 {
        is_eighth_size = 0x1,  // the data takes an eighth of the size that the masks give
        has_palette = 0x20,    // pixels are indices of one byte
        is_half_size = 0x80,
        has_smaller_copies = 0x10000,
    };

    u32 flags;
    PixelChannel red;
    PixelChannel green;
    PixelChannel blue;
    PixelChannel alpha;  // mask 0: no alpha
};
static_assert(sizeof(PixelFormat) == 36);

/// Decoded picture with its pixel format.
struct ImageRecord {
    PixelFormat format;
    u32 width;        // pixels
    u32 height;       // pixels
    u32 level_count;  // 1, or the number of copies, each half as wide and high as the one before
    Ptr<u8> pixels;   // rows without gaps, the largest level first; owned
    u32 palette_count;
    Ptr<u8> palette;  // blue, green, red and perhaps alpha of each colour; null without one; owned
};
static_assert(sizeof(ImageRecord) == 60);

/// Resource release of the image file kind: frees the image; the name is not used.
inline constexpr Original<void(Ptr<char> name, Ptr<ImageRecord> image)> image_file_release{0x00183270};

/// Resource loader of the image file kind: decodes the TGA file of that name.
inline constexpr Original<Ptr<ImageRecord>(Ptr<char> file_name)> image_file_load{0x00183820};

/// Returns 1, 2 or 4 bytes per pixel from the channel masks; the format is passed by value.
inline constexpr Original<u32(PixelFormat format)> pixel_format_bytes_per_pixel{0x00183960};

/// Creates an image with a zeroed pixel buffer of the given size and format.
inline constexpr Original<Ptr<ImageRecord>(u32 width, u32 height, PixelFormat format)> image_record_create{0x00183990};

/// Frees an image and its pixel buffer.
inline constexpr Original<void(Ptr<ImageRecord> image)> image_record_destroy{0x00183A30};

/// Returns the size in bytes of the pixel data of all levels.
inline constexpr Original<u32(Ptr<ImageRecord> image)> image_record_data_size{0x00183AA0};

/// Fills the shift and loss of the four channels from their masks.
inline constexpr Original<void(PixelFormat& format)> pixel_format_complete{0x00183DA0};

/// Builds a complete pixel format from four masks and the flags; the guest form also returns the address of out.
inline constexpr Original<void(PixelFormat& out, u32 alpha, u32 red, u32 green, u32 blue, u32 flags)> pixel_format_make{
    0x00183E00};

}  // namespace title
