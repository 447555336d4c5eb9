// Draws the page that lists the current tasks.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the last four current tasks with their marks, the side box and a counter.
inline constexpr Original<void()> current_task_page_draw{0x00040380};

/// Changes the page, or posts the task event and closes the screen when confirm is pressed and a binding listens.
inline constexpr Original<void()> current_task_page_update{0x00045830};

}  // namespace title
