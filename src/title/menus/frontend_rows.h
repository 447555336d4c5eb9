// Draws the backdrop and the rows that all menu pages share.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the label of one page row on its background; what its arguments mean is not all known.
inline constexpr Original<void(Ptr<char> key, f32 x, f32 y, const Vec4& colour, bool selected)> frontend_row_draw_label{
    0x0001C9C0};

/// Draws the value of one page row on its background; what its arguments mean is not all known.
inline constexpr Original<void(Ptr<char> key, f32 x, f32 y, const Vec4& colour, bool selected)> frontend_row_draw_value{
    0x0001CB60};

/// Draws the full-screen backdrop of the frontend pages.
inline constexpr Original<void()> frontend_backdrop_draw{0x0001D340};

}  // namespace title
