// Applies one record that says how the next thing is drawn: textures, blending, depth, alpha test and culling.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Turns a material block into Direct3D states, textures and material under the render lock.
inline constexpr Original<void(const MaterialBlock& block)> material_block_apply{0x0015CCA0};

}  // namespace title
