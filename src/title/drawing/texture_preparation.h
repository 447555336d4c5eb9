// Converts a decoded picture to 32 bits and adds the smaller filtered copies that a texture needs.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns the number of pixels of all levels of an image.
inline constexpr Original<u32(Ptr<ImageRecord> image)> image_record_pixel_count{0x00183A50};

/// Converts an image in place to another pixel format, which is passed by value.
inline constexpr Original<void(Ptr<ImageRecord> image, PixelFormat format)> image_record_convert{0x00183B50};

/// Converts an image to 32 bits and adds filtered mip levels when both sides are powers of two.
inline constexpr Original<void(Ptr<ImageRecord> image)> image_record_prepare{0x00183E70};

}  // namespace title
