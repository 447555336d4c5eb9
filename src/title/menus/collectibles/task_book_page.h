// Draws the pages of the task book with found things and finished tasks.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the task book and, while it is open, a page of found things or finished tasks.
void task_book_draw();

}  // namespace title
