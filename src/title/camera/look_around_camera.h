// Lets the player look around through the hero's eyes.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Puts the view at the hero's eyes and hides his model and the effects on it.
inline constexpr Original<void()> look_around_camera_enter{0x000189E0};

/// Hangs the view back where it was and shows the hero again.
inline constexpr Original<void()> look_around_camera_exit{0x00018E00};

/// Turns the view with the stick and returns to the follow camera when the look control is released.
inline constexpr Original<void()> look_around_camera_update{0x00019950};

}  // namespace title
