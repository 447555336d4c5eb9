// Draws the page that lists the current tasks.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<const f32> task_icon_rise{0x2012EC};  // of the icon above the text

inline constexpr Ptr<char> challenge_count_format{0x2012C8};     // for the challenge count and challenge_count_ending
inline constexpr Ptr<char> challenge_count_ending{0x2012D0};     // behind the challenge count
inline constexpr Ptr<char> task_event_hint_key{0x2012D4};        // in levels 6, 8, 11, 15, 19, 23 and 31
inline constexpr Ptr<char> task_event_other_hint_key{0x2012DC};  // in all other levels that have the hint
inline constexpr Ptr<char> tasks_heading_key{0x2012F0};

/// Draws the last four current tasks with their marks, the side box and a counter.
void current_task_page_draw();

/// Changes the page, or posts the task event and closes the screen when confirm is pressed and a binding listens.
void current_task_page_update();

}  // namespace title
