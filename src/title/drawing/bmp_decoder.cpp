// BMP pictures: plain pixels, the lowest row first.
#include "title/drawing/bmp_decoder.h"

#include "title/drawing/image_record.h"

namespace title {

/// What stands in front of the pixels, as one number for each field.
struct BmpHeader {
    // Bytes that each field takes in the file, in the order of the members below; they add up to
    // file_size. The members are all u32, so the header is read field by field and cannot be laid
    // over the file.
    static constexpr s32 field_sizes[] = {1, 1, 4, 2, 2, 4, 4, 4, 4, 2, 2, 4, 4, 4, 4, 4, 4};
    static constexpr u32 file_size = 54;
    enum Compression : u32 { none = 0, channel_masks = 3 };

    u32 signature[2];
    u32 size;
    u32 reserved[2];
    u32 pixel_offset;
    u32 header_size;
    u32 width;
    u32 height;  // negative: the highest row comes first
    u32 planes;
    u32 pixel_bits;
    u32 compression;
    u32 unknown[5];  // sizes, resolutions and colour counts
};

constexpr Ptr<Ptr<u8>> bmp_cursor{0x374664};  // next byte to read

GUEST_FUNCTION(sub_00186780, bmp_read_field);
u32 bmp_read_field(s32 size) {
    return picture_read_field(*bmp_cursor, size);
}

GUEST_FUNCTION(sub_001867C0, bmp_decode);
Ptr<ImageRecord> bmp_decode(Ptr<char> file_name) {
    const PictureFile file(file_name);
    if (!file.data()) {
        return nullptr;
    }
    if (file.bytes().size() < BmpHeader::file_size) {
        return file.refuse("is no BMP picture");
    }
    const auto header = file.read_header<BmpHeader>(BmpHeader::field_sizes);

    const u32 pixel_size = header.pixel_bits / 8;
    const bool has_plain_pixels = header.compression == BmpHeader::none ||
                                  (header.compression == BmpHeader::channel_masks && header.pixel_bits == 32);
    if ((header.pixel_bits != 24 && header.pixel_bits != 32) || !has_plain_pixels) {
        return file.refuse("has neither 24 nor 32 plain bits for a pixel");
    }
    // Rows in the file are padded to a multiple of 4 bytes: 5 pixels of 3 bytes make a row of 15
    // and a stride of 16. The 64 bits keep a huge width from wrapping.
    const u64 row_size = u64{header.width} * pixel_size, stride = (row_size + 3) & ~u64{3};
    const std::span<const u8> pixels = file.bytes_from(header.pixel_offset);
    const s32 row_count = static_cast<s32>(header.height);
    // The last row may lack its padding, so 3 rows of 15 bytes need 2 * 16 + 15 = 47. The order
    // matters: the first test keeps the stride from being 0 in the division, and the third keeps
    // the subtraction from wrapping. A height that is negative when signed is refused.
    if (row_size == 0 || row_count <= 0 || row_size > pixels.size() ||
        (pixels.size() - row_size) / stride < header.height - 1) {
        return file.refuse("has an impossible size");
    }
    const Ptr<ImageRecord> image = image_record_create(header.width, header.height, pixel_format_of_bytes(true));
    if (!image) {
        return file.refuse("finds no memory");
    }
    u8* out = image->pixels.get();
    // The image begins with the top row and the file with the bottom one, so the file's last row
    // is copied first.
    for (u32 row = header.height; row-- > 0; out += 4 * header.width) {
        picture_copy_pixels(&pixels[row * stride], pixel_size, header.width, out);
    }
    return image;
}

}  // namespace title
