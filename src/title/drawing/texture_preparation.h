// Converts a decoded picture to 32 bits and adds the smaller filtered copies that a texture needs.
#pragma once

#include "guest/guest.h"
#include "title/drawing/image_record.h"

namespace title {

/// Converts an image in place to another pixel format without a palette. An image that there is no memory for stays as
/// it is.
void image_record_convert(Ptr<ImageRecord> image, PixelFormat format);

/// Converts an image to 32 bits and adds filtered mip levels when both sides are powers of two.
void image_record_prepare(Ptr<ImageRecord> image);

}  // namespace title
