// Draws the fading task-panel icon in the lower left of the screen.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Counts the task panel's picture down and draws it, fading at the end; called in every frame.
void task_panel_overlay_draw();

inline constexpr Ptr<f32> task_panel_time{0x3318DC};  // the picture shows while it is above 0 and fades below 1

}  // namespace title
