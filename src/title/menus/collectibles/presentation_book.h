// Opens, turns and closes the two 3-D books that show progress records and finished tasks.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Sets the screen up for the progress book and asks for its pictures.
void progress_book_open();

/// Runs one frame of the progress book: opening, page turns on the pad's page buttons, closing.
void progress_book_update();

/// Runs one frame of the task book: opening, page turns with the picture of the new page, closing.
void task_book_update();

/// How many challenges have a record, and with it a page of the progress book.
s32 progress_book_page_count();

/// Sets the screen up for the task book with its camera, models and lights.
void task_book_open();

}  // namespace title
