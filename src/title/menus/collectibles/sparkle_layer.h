// Lets sparkles drift behind the collectibles screen.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws the 160 sparkles behind the collectibles screen.
void sparkle_layer_draw();

/// Moves the 160 sparkles one step and brings those that left the screen back in on the other side.
void sparkle_layer_update();

inline constexpr Ptr<SparkleField> collectibles_sparkles{0x32E97C};
inline constexpr Ptr<MaterialBlock> collectibles_sparkle_material{0x330594};

}  // namespace title
