// Makes texture records from pictures, prepared texture files or nothing, and sets their filters.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes a texture with all its levels from a decoded picture; null, with a log line, when that is impossible.
Ptr<TextureRecord> texture_record_create_from_image(Ptr<ImageRecord> image);

/// Makes a texture from the next items of a prepared texture file; null, with a log line, when they are damaged.
Ptr<TextureRecord> texture_record_create_prepared(Ptr<DataFileBuffer> source);

/// Makes a texture of 16 or 32 bits per texel to draw into. Without `pixels` it has memory of its own.
Ptr<TextureRecord> texture_record_create_blank(u32 width, u32 height, u32 bits, bool with_depth = false,
                                               Ptr<void> pixels = nullptr);

/// Chooses how the texture is drawn smaller and larger than it is: 0 to 5, as the image numbers the ways. Other numbers
/// mean a smooth picture without smaller copies.
void texture_record_set_filter(Ptr<TextureRecord> record, u32 minify_mode, u32 magnify_mode);

u32 texture_record_get_width(Ptr<TextureRecord> record);
u32 texture_record_get_height(Ptr<TextureRecord> record);

/// Draws with up to four textures from now on. The numbers are those of a MaterialBlock.
void texture_record_apply_material(u32 colours, u32 alphas, Ptr<Ptr<TextureRecord>> textures, u32 source_blend,
                                   u32 destination_blend);

}  // namespace title
