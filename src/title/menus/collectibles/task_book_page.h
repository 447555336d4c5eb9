// Draws the pages of the task book with found things and finished tasks.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// 64 entries; task at each place of the task pages, four to a page; -1: none.
inline constexpr Ptr<const s32> task_book_tasks{0x211DF8};

/// Draws the task book and, while it is open, a page of found things or finished tasks.
void task_book_draw();

}  // namespace title
