// Draws the fading task-panel icon in the lower left of the screen.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<f32> task_panel_time{0x3318DC};  // the picture shows while it is above 0 and fades below 1

/// Counts the task-panel icon down and draws it, fading at the end.
inline constexpr Original<void()> task_panel_overlay_draw{0x00052420};

}  // namespace title
