// Draws the spinning marker over the hero's target and drops a target that can no longer be reached.
#pragma once

#include "guest/guest.h"
#include "guest/unhooked.h"
#include "title/records.h"

namespace title {

/// Keeps or drops the focus object each frame and draws the spinning marker over it.
void focus_marker_update();
inline constexpr Unhooked<void()> focus_marker_update_unhooked{0x001535E0};

inline constexpr Ptr<f32> focus_marker_angle{0x21BF5C};  // degrees, 0 to 360

inline constexpr Ptr<f32> focus_marker_screen_y{0x359FA0};  // the camera compares it with the screen's height

/// Of the marker's square; also the least screen position at which a target is kept.
inline constexpr Number focus_marker_low_corner{0x20C16C, -64};

}  // namespace title
