// Draws the shimmering surfaces: renders them off screen, composes them with a moving pattern and puts them on screen.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws one registered surface mesh with the current state, with white vertex colours taken from its flags.
inline constexpr Original<void(u32 index)> surface_effect_pass_draw_mesh{0x00139430};

/// Renders the registered meshes off screen, composes them with the scrolling pattern and draws them on screen.
inline constexpr Original<void()> surface_effect_pass_draw{0x00139800};

}  // namespace title
