// Draws the page that lists the current tasks.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the last four current tasks with their marks, the side box and a counter.
void current_task_page_draw();

/// Changes the page, or posts the task event and closes the screen when confirm is pressed and a binding listens.
void current_task_page_update();

}  // namespace title
