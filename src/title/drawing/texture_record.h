// Sets up and releases texture records.
#pragma once

#include "guest/guest.h"
#include "hle/d3d8/graphics_records.h"
#include "title/records.h"

namespace title {

/// A texture of the title with its Direct3D header, filters and palette.
struct TextureRecord {
    u32 width;   // texels
    u32 height;  // texels
    u32 level_count;
    /// Nv2a::FormatCode: 11 with a palette, 36 and 37 YUV, 46 and 48 depth, ...
    u32 format;
    /// It is a render target with a depth texture of its own.
    u32 has_depth;
    u32 minify_filter;           // 1 point, 2 linear; 0 leaves the stage as it is
    u32 magnify_filter;          // 1 point, 2 linear; 0 leaves the stage as it is
    u32 level_filter;            // 0 none, 1 point, 2 linear
    hle::TextureHeader colours;  // all formats but 46 and 48
    /// Formats 46 and 48, and the depths of a render target.
    hle::TextureHeader depths;
    hle::GraphicsResource palette;                                 // format 11 only; 256 colours
    Ptr<hle::GraphicsResource> extra_resource;                     // released with the record; may be null
    Callback<void(u32 stage, Ptr<TextureRecord> record)> on_bind;  // called when it is bound to a stage; may be null
    Ptr<void> own_memory[3];  // of texels, depths and palette, where these do not lie in the record's heap block
    u8 unknown_104[24];
};
static_assert(sizeof(TextureRecord) == 128);

/// Frees a texture when it is no longer drawn with.
void texture_record_release(Ptr<TextureRecord> record);

/// Describes the record's colours, or for a depth format its depths, which lie at `data`. Without data they get memory
/// of their own. Returns 0, or a negative result when there is no memory.
s32 texture_record_set_header(u32 width, u32 height, u32 levels, u32 format, Ptr<TextureRecord> record, Ptr<void> data);

/// Describes the record's palette of 256 colours A8R8G8B8. Without colours it gets memory of its own.
s32 texture_record_set_palette(Ptr<TextureRecord> record, Ptr<u32> colours);

/// Returns the bytes that the texels of all levels take.
u32 texture_header_data_size(Ptr<hle::TextureHeader> header);

inline constexpr Ptr<u32> texture_count{0x35A9D0};  // living TextureRecords

}  // namespace title
