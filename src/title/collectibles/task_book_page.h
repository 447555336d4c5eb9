// Draws the pages of the task book with found things and finished tasks.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the task book and, while it is open, a page of found things or finished tasks.
inline constexpr Original<void()> task_book_draw{0x0003D1B0};

}  // namespace title
