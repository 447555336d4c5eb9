// Keeps flat objects turned to the camera.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Empties the table of frames that turn to the camera.
inline constexpr Original<void()> billboard_clear_all{0x000DC3F0};

/// Lets an object, or its named sub-frame, turn to the camera from now on.
inline constexpr Original<void(Ptr<NamedObject> object)> billboard_add{0x000DC400};

/// Turns all listed frames to the camera once per frame.
inline constexpr Original<void()> billboard_update_all{0x000DC470};

}  // namespace title
