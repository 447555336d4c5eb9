// Keeps the list of current and finished tasks and announces new ones.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

namespace TaskStates {
enum TaskState : s8 { never_added, open, completed, retired };
}
using TaskStates::TaskState;

/// Loads the panel picture, the sound and the texts of the task list at level start.
void task_list_load();

/// Gives the panel picture and the sound of the task list back.
void task_list_release();

/// Adds a task that was never added before, with panel, sound and a free slot of the list.
void task_list_add(u16 task);

/// Returns the number of used slots, 0 to 10.
u32 task_list_count();

/// Marks an open task as completed.
void task_list_complete(u16 task);

/// Retires all completed tasks and empties the list.
void task_list_retire();

/// Shows the task panel without adding a task.
void task_list_raise_panel();

inline constexpr Ptr<Ptr<ResourceRecord>> task_panel_picture{0x3317D0};  // null: none
inline constexpr Array<Ptr<char>, 64> task_texts{0x3317D8};              // null for tasks 42 to 63

}  // namespace title
