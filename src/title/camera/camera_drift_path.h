// Lets the camera drift along a short curve to the distance it should have.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Lets the camera set out to its place behind the hero.
void camera_drift_begin();

/// Takes it a step farther on that way, at its own height.
void camera_drift_step();

/// Moves the camera one step along its drift path and ends the drift near the anchor.
void camera_drift_path_update();

/// Lays a short curve from the camera to the place that the distance profile asks for.
void camera_drift_path_build();

inline constexpr Ptr<b8> drift_is_barred{0x31FAE4};  // keeps a new drift path from starting

/// The camera's place, the goal and the place that the distance profile asks for.
inline constexpr Array<Vec4, 3> drift_points{0x320230};

/// Over drift_points; 2 points: to the profile's place, 3: to the goal.
inline constexpr Ptr<CurvePath> drift_path{0x320348};

inline constexpr Ptr<s32> drift_is_running{0x320398};

}  // namespace title
