// Lets the player swing the camera around the hero and step its zoom.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Swings the camera around the hero with the stick and steps its zoom.
inline constexpr Original<void()> camera_stick_update{0x00014ED0};

}  // namespace title
