// The matrix that turns upright effects to the camera.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<Mat4> facing_matrix{0x343760};  // turns upright effects to the camera

/// Makes the matrix that turns upright effects to the camera anew each frame.
inline constexpr Original<void()> facing_matrix_update{0x000E1490};

}  // namespace title
