// Lets the camera drift along a short curve to the distance it should have.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Moves the camera one step along its drift path and ends the drift near the anchor.
inline constexpr Original<void()> camera_drift_path_update{0x00012EB0};

/// Lays a short curve from the camera to the place that the distance profile asks for.
inline constexpr Original<void()> camera_drift_path_build{0x000157E0};

}  // namespace title
