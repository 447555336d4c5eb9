// Makes texture records from pictures, prepared texture files or nothing, and sets their filters.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Sets the record's three filter values from two mode numbers 0 to 5.
inline constexpr Original<void(Ptr<TextureRecord> record, u32 minify_mode, u32 magnify_mode)> texture_record_set_filter{
    0x0015E110};

/// Returns the texture's width in texels.
inline constexpr Original<u32(Ptr<TextureRecord> record)> texture_record_get_width{0x0015E1C0};

/// Returns the texture's height in texels.
inline constexpr Original<u32(Ptr<TextureRecord> record)> texture_record_get_height{0x0015E1D0};

/// Makes a texture record with all its levels from a decoded picture.
inline constexpr Original<Ptr<TextureRecord>(Ptr<ImageRecord> image)> texture_record_create_from_image{0x0015E1E0};

/// Makes a texture record from the stored blocks of a prepared texture file.
inline constexpr Original<Ptr<TextureRecord>(Ptr<DataFileBuffer> source)> texture_record_create_prepared{0x0015E610};

/// Builds a material block for up to four textures and applies it.
inline constexpr Original<void(s32 colour, s32 alpha, Ptr<Ptr<TextureRecord>> textures, s32 source_blend,
                               s32 destination_blend)>
    texture_record_apply_material{0x0015E720};

/// Makes an empty texture record of 16 or 32 bits per texel to draw into; every caller passes 0 for the last two.
inline constexpr Original<Ptr<TextureRecord>(u32 width, u32 height, u32 bits, bool with_depth, Ptr<void> pixels)>
    texture_record_create_blank{0x0015E7B0};

}  // namespace title
