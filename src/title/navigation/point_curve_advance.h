// Moves objects at an even speed along a curve through a list of points.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives the point at a curve parameter and advances the parameter by one frame at an even speed.
void point_curve_advance_step(Ptr<CurvePath> curve, f32& parameter, Vec3& position, Vec3* direction, f32 speed);

/// Advances along a point curve for one frame in a number of equal sub-steps.
void point_curve_advance(Ptr<CurvePath> curve, f32& parameter, Vec3& position, Vec3* direction, f32 speed, s32 steps);

}  // namespace title
