// Writes the verdict on one rated record into the progress book.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<const f32> rating_box_left{0x20187C};   // left edge of the first of five boxes
inline constexpr Ptr<const f32> rating_box_right{0x201880};  // right edge of the first of five boxes

/// Draws the two lines that rate progress record 1, 3, 4 or 5; an unset record draws nothing.
void progress_book_draw_rating(u32 record);

/// Draws the progress book and, while it is open, the page of one rated record or of the best score.
void progress_book_draw();

}  // namespace title
