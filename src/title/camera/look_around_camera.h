// Lets the player look around through the hero's eyes.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Puts the view at the hero's eyes and hides his model and the effects on it.
void look_around_camera_enter();

/// Hangs the view back where it was and shows the hero again.
void look_around_camera_exit();

/// Turns the view with the stick and returns to the follow camera when the look control is released.
void look_around_camera_update();

inline constexpr Number eye_height{0x1FADA8, 1.8};  // of the hero, in half heights

}  // namespace title
