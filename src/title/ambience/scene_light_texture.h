// Paints the moving light picture that belongs to the light spell.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Paints the light picture while the light spell burns, or clears it when no fitting character is near.
inline constexpr Original<void()> scene_light_texture_update{0x000EDC00};

}  // namespace title
