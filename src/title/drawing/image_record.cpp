// Pictures in memory: their formats, sizes and files.
#include "title/drawing/image_record.h"

#include <bit>
#include <cstdio>

#include "title/drawing/tga_decoder.h"
#include "title/files/file_stream.h"
#include "title/system/heap.h"

namespace title {

// Builds pixel formats, creates and frees images, works out the size of their data, and holds
// picture files in memory for the decoders. A format starts as four masks, from which the shifts
// and losses follow; the same masks decide how large an image's pixel buffer is. An image owns its
// pixels and palette, so it has to go through image_record_destroy. A PictureFile frees its data
// at the end of its scope, so spans taken from it must not outlive it.
GUEST_FUNCTION(sub_00183DA0, pixel_format_complete);
void pixel_format_complete(PixelFormat& format) {
    for (PixelChannel* channel : {&format.red, &format.green, &format.blue, &format.alpha}) {
        // countr_zero gives 32 for an empty mask, and a shift by 32 is undefined, so such a mask
        // takes shift 0 and ends with a loss of 8. Mask 0xF800 gives shift 11 and loss 3.
        const u32 mask = channel->mask, shift = mask ? static_cast<u32>(std::countr_zero(mask)) : 0;
        channel->shift = static_cast<u16>(shift);
        channel->loss = static_cast<u16>(8 - std::bit_width(mask >> shift));
    }
}

GUEST_RETURNING(sub_00183E00, pixel_format_make, 0);
void pixel_format_make(PixelFormat& out, u32 alpha, u32 red, u32 green, u32 blue, u32 flags) {
    out = {.flags = flags, .red = {red}, .green = {green}, .blue = {blue}, .alpha = {alpha}};
    pixel_format_complete(out);
}

PixelFormat pixel_format_of_bytes(bool has_alpha, u32 flags) {
    PixelFormat format;
    pixel_format_make(format, has_alpha ? 0xFF000000 : 0, 0xFF0000, 0xFF00, 0xFF, flags);
    return format;
}

GUEST_FUNCTION(sub_00183960, pixel_format_bytes_per_pixel);
u32 pixel_format_bytes_per_pixel(PixelFormat format) {
    const u32 bits = format.red.mask | format.green.mask | format.blue.mask | format.alpha.mask;
    // The highest bit of the joined masks decides, so 24-bit colours without alpha still count as
    // 4 bytes.
    return bits >= 0x10000 ? 4 : bits >= 0x100 ? 2 : 1;
}

// The flags cut down the size that the masks give: 256 pixels of 4 bytes are 1024 bytes, or 128
// with the eighth flag and 512 with the half flag. The eighth wins when both are set.
static u64 size_of_pixels(const PixelFormat& format, u64 count) {
    const u64 size = count * pixel_format_bytes_per_pixel(format);
    return format.flags & PixelFormat::is_eighth_size ? size / 8
           : format.flags & PixelFormat::is_half_size ? size / 2
                                                      : size;
}

GUEST_FUNCTION(sub_00183990, image_record_create);
Ptr<ImageRecord> image_record_create(u32 width, u32 height, PixelFormat format) {
    constexpr u64 largest = 1u << 30;
    // The product is taken in 64 bits so that it cannot wrap before it is compared with the limit.
    const u64 pixel_count = u64{width} * height;
    const Ptr<ImageRecord> image = heap_new<ImageRecord>();
    if (!image || pixel_count > largest) {
        heap_free(image);
        return nullptr;
    }
    *image = {.format = format, .width = width, .height = height, .level_count = 1};
    image->pixels = heap_new<u8>(static_cast<u32>(size_of_pixels(format, pixel_count)));
    if (!image->pixels) {
        heap_free(image);
        return nullptr;
    }
    return image;
}

GUEST_FUNCTION(sub_00183A30, image_record_destroy);
void image_record_destroy(Ptr<ImageRecord> image) {
    if (image) {
        heap_free(image->pixels);
        heap_free(image->palette);
        heap_free(image);
    }
}

GUEST_FUNCTION(sub_00183A50, image_record_pixel_count);
u32 image_record_pixel_count(Ptr<ImageRecord> image) {
    u32 width = image->width, height = image->height;
    if (!(image->format.flags & PixelFormat::has_smaller_copies)) {
        return width * height;
    }
    u32 count = 0;
    // Counting stops when a side reaches 0, even if level_count is larger: 8 x 2 gives 16 + 4 = 20
    // pixels, as the third level would have no height.
    for (u32 level = 0; level < image->level_count && width && height; ++level, width /= 2, height /= 2) {
        count += width * height;
    }
    return count;
}

GUEST_FUNCTION(sub_00183AA0, image_record_data_size);
u32 image_record_data_size(Ptr<ImageRecord> image) {
    // Asking for the size can change the image: without smaller copies its level count is put back
    // to 1.
    if (!(image->format.flags & PixelFormat::has_smaller_copies)) {
        image->level_count = 1;
    }
    return static_cast<u32>(size_of_pixels(image->format, image_record_pixel_count(image)));
}

GUEST_FUNCTION(sub_00183820, image_file_load);
Ptr<ImageRecord> image_file_load(Ptr<char> file_name) {
    return tga_decode(file_name);
}

GUEST_FUNCTION(sub_00183270, image_file_release);
void image_file_release(Ptr<char>, Ptr<ImageRecord> image) {
    image_record_destroy(image);
}

u32 picture_read_field(Ptr<u8>& cursor, s32 size) {
    u32 value = 0;
    // Only the first four bytes enter the value, but the cursor moves on by the full size. The
    // bytes 0x36 0x28 give 0x2836. The caller must make sure that the bytes are there.
    for (s32 i = 0; i < std::min(size, 4); ++i) {
        value |= u32{cursor[i]} << (8 * i);
    }
    cursor += size;
    return value;
}

void picture_copy_pixels(const u8* pixels, u32 pixel_size, u64 count, u8* out) {
    // Any size other than 4 is treated as 3, so callers must refuse other sizes beforehand.
    if (pixel_size == 4) {
        std::memcpy(out, pixels, 4 * count);
        return;
    }
    for (u64 i = 0; i < count; ++i) {
        std::memcpy(out + 4 * i, pixels + 3 * i, 3);
    }
}

PictureFile::PictureFile(Ptr<char> name) : name_(name) {
    const TemporaryMemory temporary;
    const GuestLocal<u32> size;
    data_ = file_stream_load_file(name, size).as<u8>();
    size_ = *size;
}

PictureFile::~PictureFile() {
    heap_free(data_);
}

std::span<const u8> PictureFile::bytes_from(u64 offset) const {
    // subspan is undefined for an offset beyond the end, so such an offset yields an empty span
    // that a decoder can refuse by its size.
    return offset < size_ ? bytes().subspan(offset) : std::span<const u8>();
}

std::nullptr_t PictureFile::refuse(std::string_view reason) const {
    // The reason is printed as a C string, so it must end in a zero byte, as string literals do.
    std::fprintf(stderr, "[PICTURE] %s %s, and is not shown\n", name_.get(), reason.data());
    return nullptr;
}

}  // namespace title
