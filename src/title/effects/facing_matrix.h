// The matrix that turns upright effects to the camera.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Makes the matrix that turns upright effects to the camera anew each frame.
void facing_matrix_update();

inline constexpr Ptr<Mat4> facing_matrix{0x343760};  // turns upright effects to the camera

}  // namespace title
