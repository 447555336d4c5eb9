// Opens, turns and closes the two 3-D books that show progress records and finished tasks.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Sets the screen up for the progress book and asks for its pictures.
inline constexpr Original<void()> progress_book_open{0x0003C520};

/// Runs one frame of the progress book: opening, page turns on the pad's page buttons, closing.
inline constexpr Original<void()> progress_book_update{0x0003C5E0};

/// Runs one frame of the task book: opening, page turns with the picture of the new page, closing.
inline constexpr Original<void()> task_book_update{0x0003CE10};

/// Sets the screen up for the task book with its camera, models and lights.
inline constexpr Original<void()> task_book_open{0x0003D980};

}  // namespace title
