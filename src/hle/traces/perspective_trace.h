// Compares the game's own perspective with ours where a camera has something that ours leaves out.
#pragma once

#include "guest/types.h"

namespace hle {

/// Writes both into the log, the first time that it is called with an image that has its own. The arguments are those
/// of render_set_viewport, which calls it.
void compare_perspectives(f32 left, f32 right, f32 top, f32 bottom);

}  // namespace hle
