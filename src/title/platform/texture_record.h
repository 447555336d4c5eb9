// Sets up and releases texture records.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Unbinds all stages, waits until the GPU is done with the texture and frees its record.
inline constexpr Original<void(Ptr<TextureRecord> record)> texture_record_release{0x0015C910};

/// Sets up the record's colour or depth texture header over the pixel data, allocating the data when none is given.
inline constexpr Original<s32(u32 width, u32 height, u32 levels, u32 format, Ptr<TextureRecord> record, Ptr<void> data)>
    texture_record_set_header{0x0015CA70};

}  // namespace title
