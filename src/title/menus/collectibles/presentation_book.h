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

/// How many pages the books have.
s32 progress_book_page_count();
struct TaskBookPages {
    s32 found, tasks;  // pages of found things, and behind them those of finished tasks
};
TaskBookPages task_book_pages();

/// Sets the screen up for the task book with its camera, models and lights.
void task_book_open();

}  // namespace title
