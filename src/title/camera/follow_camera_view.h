// Turns the follow camera's position into the picture's view and starts looking around when the player asks for it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Turns camera position and anchor into the view's matrix, asks for the look-around camera and times the drift path.
inline constexpr Original<void()> follow_camera_update_view{0x00016450};

}  // namespace title
