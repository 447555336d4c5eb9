// Textures and their texels lie together in one heap block.
#include "title/drawing/texture_creation.h"

#include <algorithm>
#include <bit>
#include <cstdio>
#include <cstring>
#include <ranges>
#include <string>

#include "hle/d3d8/state_values.h"
#include "hle/d3d8_calls.h"
#include "title/drawing/image_record.h"
#include "title/drawing/material_block.h"
#include "title/drawing/texture_record.h"
#include "title/files/data_file_buffer.h"
#include "title/files/resource_loader.h"
#include "title/system/case_table.h"
#include "title/system/heap.h"

namespace title {

namespace {

// Builds texture records from a picture, from a record prepared in a data file, or blank for
// drawing into. Each way settles format and level count and asks texture_data_size for the bytes,
// where 0 leads to a message and a null result. In a block from allocate the record comes first,
// then a palette if the format has one, then the texels, which texture_record_set_header ties to
// the record. texture_count rises by one for each record made.
constexpr u32 alignment = 128;
constexpr u32 palette_length = 256, palette_size = palette_length * sizeof(u32);

constexpr u32 last_format = nv2a::format_lin_r8g8b8a8;

bool is_compressed(u32 format) {
    return format == nv2a::format_dxt1 || format == nv2a::format_dxt3;
}

bool are_powers_of_two(u32 width, u32 height) {
    return std::has_single_bit(width) && std::has_single_bit(height);
}

/// What a texture takes whose sides may be no powers of two: such texels lie in rows, and have no smaller copies.
u32 fitting_format(u32 format, u32 width, u32 height) {
    if (are_powers_of_two(width, height)) {
        return format;
    }
    switch (format) {
        case nv2a::format_a4r4g4b4:
            return nv2a::format_lin_a4r4g4b4;
        case nv2a::format_r5g6b5:
            return nv2a::format_lin_r5g6b5;
        case nv2a::format_a8r8g8b8:
            return nv2a::format_lin_a8r8g8b8;
        case nv2a::format_x8r8g8b8:
            return nv2a::format_lin_x8r8g8b8;
        // Palette and compressed formats stay as they are; whether they can have such sides is
        // left to texture_data_size. A 0 from format_of also passes through.
        default:
            return format;
    }
}

/// Bytes of such a texture; 0 when there can be none.
u32 texture_data_size(u32 width, u32 height, u32 levels, u32 format) {
    const GuestLocal<hle::TextureHeader> header;
    hle::d3d_texture_set_header(width, height, levels, 0, format, 0, header, 0, 0);
    hle::SurfaceDescription first;
    hle::d3d_texture_describe_level(header, 0, first);
    // The header is filled and read back: sides or a format that it cannot hold come out changed,
    // and the texture counts as impossible.
    const bool is_as_wanted =
        first.width == width && first.height == height && first.format == format && format <= last_format;
    return is_as_wanted ? texture_header_data_size(header) : 0;
}

/// How many levels of a prepared texture the file really has; 0 when more than a row of the first is missing. A texture
/// that tells no number has all down to a single texel.
u32 stored_levels(const TextureRecord& record, u32 stored_size) {
    constexpr u32 most_levels = 12;
    // A 256 x 64 texture that tells no number gets 9 levels, as its longer side halves from 256
    // down to 1.
    const u32 told = record.level_count ? record.level_count : std::bit_width(std::max(record.width, record.height));
    const auto size_of = [&](u32 levels) {
        return texture_data_size(record.width, record.height, levels, record.format);
    };
    u32 levels = std::clamp(told, 1u, most_levels);
    while (levels > 1 && size_of(levels) > stored_size) {
        --levels;
    }
    const u32 size = size_of(levels);
    // Once a single level is left, it may lack less than one row. With 16384 bytes in 64 rows, a
    // row has 256: 16200 stored bytes pass, 16128 do not. Testing the size first keeps an
    // impossible texture from the division by its height.
    return size && size < u64{stored_size} + size / record.height ? levels : 0;
}

/// Copies what a file has of something, and clears the rest.
void copy_short(const DataItem& from, Ptr<void> to, u32 size) {
    if (to) {
        const u32 present = std::min(from.size, size);
        std::memcpy(to.get(), from.data.get(), present);
        std::memset(to.as<u8>().get() + present, 0, size - present);
    }
}

/// Allocates a texture with so many bytes behind its record; null when there is no memory.
Ptr<TextureRecord> allocate(u32 size) {
    // The texel bytes behind the record stay uncleared, so each caller must fill them.
    const auto record = heap_allocate_uncleared(sizeof(TextureRecord) + size, alignment).as<TextureRecord>();
    if (record) {
        *record = {};
        ++*texture_count;
    }
    return record;
}

void describe(Ptr<TextureRecord> record, u32 width, u32 height, u32 levels, u32 format) {
    record->width = width;
    record->height = height;
    record->level_count = levels;
    record->format = format;
}

Ptr<TextureRecord> refuse(const std::string& why) {
    std::fprintf(stderr, "[TEXTURE] %s\n", why.c_str());
    return nullptr;
}

// ---- From pictures ----

/// The format that holds the picture; 0 when there is none.
u32 format_of(const ImageRecord& image) {
    constexpr u32 is_dxt1 = 0x1, is_dxt3 = 0x4;
    const PixelFormat& pixels = image.format;
    // The compression flags win over a palette, and a palette over the pixel size.
    if (pixels.flags & is_dxt1) {
        return nv2a::format_dxt1;
    }
    if (pixels.flags & is_dxt3) {
        return nv2a::format_dxt3;
    }
    if (pixels.flags & PixelFormat::has_palette) {
        return nv2a::format_p8;
    }
    const bool has_alpha = pixels.alpha.mask;
    switch (pixel_format_bytes_per_pixel(pixels)) {
        case 2:
            return has_alpha ? nv2a::format_a4r4g4b4 : nv2a::format_r5g6b5;
        case 4:
            return has_alpha ? nv2a::format_a8r8g8b8 : nv2a::format_x8r8g8b8;
        default:
            return 0;
    }
}

/// The levels of the picture that a texture can use: smaller ones than a texel, or a compressed block, have no data.
u32 level_count(const ImageRecord& image, u32 format) {
    if (!are_powers_of_two(image.width, image.height)) {
        return 1;
    }
    const u32 least_side = is_compressed(format) ? 4 : 1;
    // The shorter side ends the chain. For 256 x 64, the bit width of 64 gives 7 levels;
    // compressed, 64 / 4 = 16 gives 5, the last one 4 texels high.
    const u32 most = std::bit_width(std::min(image.width, image.height) / least_side);
    // A compressed picture with a side of 1 or 2 gives 0 above; raising that to 1 keeps the
    // clamp's bounds in order.
    return std::clamp(image.level_count, 1u, std::max(most, 1u));
}

/// The picture's colours as A8R8G8B8.
void copy_palette(const ImageRecord& image, Ptr<u32> colours) {
    const bool has_alpha = image.format.alpha.mask;
    // A picture without a palette counts no entries. All 256 colours are written regardless, since
    // their memory was not cleared; those past the count become 0.
    const u32 entry_size = has_alpha ? 4 : 3, count = image.palette ? image.palette_count : 0;
    for (u32 i = 0; i < palette_length; ++i) {
        const Ptr<const u8> entry = image.palette + i * entry_size;
        const u32 alpha = has_alpha && i < count ? entry[3] : 0xFF;
        // Entries are stored blue first: the bytes 0x10, 0x20, 0x30 without alpha become
        // 0xFF302010.
        colours[i] = i < count ? alpha << 24 | entry[2] << 16 | entry[1] << 8 | entry[0] : 0;
    }
}

/// Copies the picture's levels, which lie one behind the other in rows without gaps.
void copy_levels(const ImageRecord& image, Ptr<TextureRecord> record) {
    // Sizes and target address come from the header, so texture_record_set_header must have run
    // before.
    const auto header = Ptr<hle::TextureHeader>::of(record->colours);
    const bool is_swizzled = hle::d3dx_format_needs_conversion(record->format);
    Ptr<const u8> from = image.pixels;
    Ptr<u8> to{header->data};
    for (u32 level = 0; level < record->level_count; ++level) {
        hle::SurfaceDescription size;
        hle::d3d_texture_describe_level(header, level, size);
        if (is_swizzled) {
            hle::d3d_texels_swizzle(from, to, size.width, size.height, record->format);
        } else if (is_compressed(record->format)) {
            std::memcpy(to.get(), from.get(), size.size);
        } else {
            const u32 row_size = size.width * hle::d3d_format_get_size_factor(record->format);
            // The texture's rows can be longer than the picture's. A picture row of 100 texels
            // with 2 bytes has 200 bytes; at a pitch of 256, rows are read 200 bytes apart and
            // written 256 apart.
            const u32 pitch = size.size / size.height;
            for (u32 row = 0; row < size.height; ++row) {
                std::memcpy(&to[row * pitch], &from[row * row_size], row_size);
            }
        }
        // Padded rows cannot shift a later level, because fitting_format changes to formats in
        // rows only for sides to which level_count gives a single level.
        from += size.size;
        to += size.size;
    }
}

}  // namespace

GUEST_FUNCTION(sub_0015E1E0, texture_record_create_from_image);
Ptr<TextureRecord> texture_record_create_from_image(Ptr<ImageRecord> image) {
    const u32 width = image->width, height = image->height;
    const u32 format = fitting_format(format_of(*image), width, height);
    const u32 levels = level_count(*image, format);
    const u32 size = format ? texture_data_size(width, height, levels, format) : 0;
    if (size == 0 || !image->pixels) {
        return refuse(resource_name_being_read() + " has a size or a format that no texture can have");
    }
    const u32 texels = format == nv2a::format_p8 ? palette_size : 0;  // where they begin, behind the record
    const Ptr<TextureRecord> record = allocate(texels + size);
    if (!record) {
        return refuse("no memory for " + resource_name_being_read());
    }
    describe(record, width, height, levels, format);
    const Ptr<u8> data = (record + 1).as<u8>();
    if (format == nv2a::format_p8) {
        copy_palette(*image, data.as<u32>());
        texture_record_set_palette(record, data.as<u32>());
    }
    texture_record_set_header(width, height, levels, format, record, data + texels);
    copy_levels(*image, record);
    return record;
}

GUEST_FUNCTION(sub_0015E610, texture_record_create_prepared);
Ptr<TextureRecord> texture_record_create_prepared(Ptr<DataFileBuffer> source) {
    DataItemReader items{.buffer = source, .blocks = {}, .alignment = alignment};
    const Ptr<TextureRecord> record = items.take_needed<TextureRecord>();
    const bool has_palette = record && record->format == nv2a::format_p8;
    // The file's order is kept: after the record comes a palette, for format_p8 alone, and then
    // the texels.
    const DataItem palette = has_palette ? items.take() : DataItem{}, texels = items.take();
    const u32 levels = record ? stored_levels(*record, texels.size) : 0;
    if (levels == 0 || (has_palette && !palette.data)) {
        std::ranges::for_each(items.blocks, heap_free);
        return refuse(resource_name_being_read() + " is damaged");
    }
    // Levels that the file does not hold are struck off, or the header would reach past the
    // texels.
    record->level_count = levels;
    // Addresses in the file mean nothing.
    record->extra_resource = nullptr;
    record->on_bind = nullptr;
    // These must be null before the header is set: when no texels are handed over, own_memory[0]
    // is read afterwards as the copy's target.
    std::ranges::fill(record->own_memory, nullptr);

    // Only the heap block of the record goes with it, so what lies in another one is copied.
    const bool lies_together = items.blocks.size() <= 1;
    if (has_palette) {
        const Ptr<u32> colours = lies_together ? palette.records<u32>(palette_length) : nullptr;
        texture_record_set_palette(record, colours);
        // Without colours to use in place, the palette is copied to where record->palette.data
        // points after the call, and a short one ends in zeros.
        if (!colours) {
            copy_short(palette, Ptr<void>{record->palette.data}, palette_size);
        }
    }
    const u32 size = texture_data_size(record->width, record->height, levels, record->format);
    // stored_levels lets a first level through that lacks part of a row. Such texels cannot be
    // used in place, even in the record's block, as reading would run past their end.
    const bool is_usable = lies_together && texels.size >= size;
    texture_record_set_header(record->width, record->height, levels, record->format, record,
                              is_usable ? texels.data : nullptr);
    if (!is_usable) {
        copy_short(texels, record->own_memory[0], size);
    }
    // The first block holds the record and is kept. The others may go only now that palette and
    // texels have been copied out of them.
    std::ranges::for_each(items.blocks | std::views::drop(1), heap_free);
    ++*texture_count;
    return record;
}

GUEST_FUNCTION(sub_0015E7B0, texture_record_create_blank);
Ptr<TextureRecord> texture_record_create_blank(u32 width, u32 height, u32 bits, bool with_depth, Ptr<void> pixels) {
    const bool is_16_bit = bits == 16;
    const u32 format = fitting_format(is_16_bit ? nv2a::format_r5g6b5 : nv2a::format_a8r8g8b8, width, height);
    const u32 size = texture_data_size(width, height, 1, format);
    // When the caller brings pixels, the block holds the record alone and the header is given the
    // caller's memory. A size of 0 is refused either way.
    const Ptr<TextureRecord> record = size ? allocate(pixels ? 0 : size) : nullptr;
    if (!record) {
        return refuse("no memory for a texture to draw into");
    }
    describe(record, width, height, 1, format);
    if (!pixels) {
        pixels = record + 1;
        std::memset(pixels.get(), 0, size);
    }
    texture_record_set_header(width, height, 1, format, record, pixels);
    if (with_depth) {
        // A second header call, with a depth format and no memory, adds the depth surface;
        // has_depth is set when it returns 0.
        record->has_depth =
            texture_record_set_header(width, height, 1, is_16_bit ? nv2a::format_lin_d16 : nv2a::format_lin_d24s8,
                                      record, nullptr) == 0;
    }
    return record;
}

GUEST_FUNCTION(sub_0015E110, texture_record_set_filter);
void texture_record_set_filter(Ptr<TextureRecord> record, u32 minify_mode, u32 magnify_mode) {
    constexpr Ptr<const u32> minify_modes{0x15E18C}, magnify_modes{0x15E1A4};
    constexpr u32 mode_count = 6;
    enum : u32 { none = 0, point = 1, linear = 2 };
    struct Filters {
        u32 minify, level;
    };
    static constexpr Filters filters[mode_count] = {{point, none},   {point, point},   {point, linear},
                                                    {linear, point}, {linear, linear}, {linear, none}};
    const Filters* const chosen = find_ranked(filters, minify_modes, minify_mode);
    // A mode that find_ranked does not place gets linear without levels, the same as the last
    // pair.
    record->minify_filter = chosen ? chosen->minify : linear;
    record->level_filter = chosen ? chosen->level : none;
    // The bound is tested first, so a mode of 6 or more does not index the table and gets linear.
    // Point is for modes whose table entry equals the smallest of the six.
    const bool is_plain =
        magnify_mode < mode_count && magnify_modes[magnify_mode] == std::ranges::min(items(magnify_modes, mode_count));
    record->magnify_filter = is_plain ? point : linear;
}

GUEST_FUNCTION(sub_0015E1C0, texture_record_get_width);
u32 texture_record_get_width(Ptr<TextureRecord> record) {
    return record->width;
}

GUEST_FUNCTION(sub_0015E1D0, texture_record_get_height);
u32 texture_record_get_height(Ptr<TextureRecord> record) {
    return record->height;
}

GUEST_FUNCTION(sub_0015E720, texture_record_apply_material);
void texture_record_apply_material(u32 colours, u32 alphas, Ptr<Ptr<TextureRecord>> textures, u32 source_blend,
                                   u32 destination_blend) {
    // Any destination blend but 0 turns depth writing off. Members not named here keep
    // MaterialBlock's defaults.
    MaterialBlock block{
        .colours = colours,
        .alphas = alphas,
        .source_blend = source_blend,
        .destination_blend = destination_blend,
        .writes_depth = destination_blend == 0,
    };
    // The caller's array must have as many entries as block.textures.
    std::ranges::copy(items(textures, std::size(block.textures)), block.textures);
    material_block_apply(block);
}

}  // namespace title
