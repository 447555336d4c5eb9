// Writes the verdict on one rated record into the progress book.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the two lines that rate progress record 1, 3, 4 or 5; an unset record draws nothing.
void progress_book_draw_rating(u32 record);

/// Draws the progress book and, while it is open, the page of one rated record or of the best score.
void progress_book_draw();

}  // namespace title
