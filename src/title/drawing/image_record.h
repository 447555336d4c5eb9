// Pictures in memory and the pixel formats they have.
#pragma once

#include <array>
#include <bit>
#include <span>
#include <string_view>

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

/// Resource release of the image file kind; the name is not used.
void image_file_release(Ptr<char> name, Ptr<ImageRecord> image);

/// Resource loader of the image file kind: decodes the TGA file of that name.
Ptr<ImageRecord> image_file_load(Ptr<char> file_name);

/// Returns 1, 2 or 4 bytes per pixel from the channel masks; the format is passed by value.
u32 pixel_format_bytes_per_pixel(PixelFormat format);

/// Creates an image with a zeroed pixel buffer of the given size and format; null when there is no memory.
Ptr<ImageRecord> image_record_create(u32 width, u32 height, PixelFormat format);

/// Frees an image with its pixels and palette.
void image_record_destroy(Ptr<ImageRecord> image);

/// Return the number of pixels of all levels, and the size of their data in bytes.
u32 image_record_pixel_count(Ptr<ImageRecord> image);
u32 image_record_data_size(Ptr<ImageRecord> image);

/// Fills the shift and loss of the four channels from their masks.
void pixel_format_complete(PixelFormat& format);

/// Builds a complete pixel format from four masks and the flags.
void pixel_format_make(PixelFormat& out, u32 alpha, u32 red, u32 green, u32 blue, u32 flags);

/// The format of pixels with a byte for each channel, blue first.
PixelFormat pixel_format_of_bytes(bool has_alpha, u32 flags = 0);

/// Reads a little-endian value of the given size and moves the cursor on.
u32 picture_read_field(Ptr<u8>& cursor, s32 size);

/// Copies pixels of three or four bytes into pixels of four, whose last byte the shorter ones leave as it is.
void picture_copy_pixels(const u8* pixels, u32 pixel_size, u64 count, u8* out);

/// A picture's file, in memory for the length of a scope. Without data when there is no such file.
class PictureFile {
  public:
    explicit PictureFile(Ptr<char> name);
    ~PictureFile();
    PictureFile(const PictureFile&) = delete;
    PictureFile& operator=(const PictureFile&) = delete;

    Ptr<u8> data() const { return data_; }
    std::span<const u8> bytes() const { return items(data_.as<const u8>(), size_); }
    /// The fields with which the file begins, of so many bytes each. Two threads can load pictures at the same time, so
    /// the title's own cursors are not used.
    template <class Header, std::size_t count>
    Header read_header(const s32 (&field_sizes)[count]) const {
        std::array<u32, count> fields;
        Ptr<u8> cursor = data_;
        for (std::size_t i = 0; i < count; ++i) {
            fields[i] = picture_read_field(cursor, field_sizes[i]);
        }
        return std::bit_cast<Header>(fields);
    }
    /// What lies behind an offset; nothing when the file ends before it.
    std::span<const u8> bytes_from(u64 offset) const;

    /// Logs why the picture cannot be used; returns null.
    std::nullptr_t refuse(std::string_view reason) const;

  private:
    Ptr<char> name_;
    Ptr<u8> data_;
    u32 size_ = 0;
};

}  // namespace title
