// Lets the view fly freely under pad control.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Takes position and angles over from the current view when the free camera starts.
void free_camera_enter();

/// Lets the screen fade open again when the free camera ends.
void free_camera_exit();

/// Flies the view under pad control for one frame.
void free_camera_update();

}  // namespace title
