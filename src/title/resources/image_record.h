// Pictures in memory and the pixel formats they have.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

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
