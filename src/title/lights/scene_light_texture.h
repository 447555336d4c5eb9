// Paints the moving light picture that belongs to the light spell.
#pragma once

#include "guest/guest.h"
#include "guest/unhooked.h"
#include "title/records.h"

namespace title {

/// Paints the light picture while the light spell burns, or clears it when no fitting character is near.
void scene_light_texture_update();
inline constexpr Unhooked<void()> scene_light_texture_update_unhooked{0x000EDC00};

/// Cleared in this frame: no character in behaviour state 33, 36 or 54 is near the hero.
inline constexpr Ptr<u32> light_spell_picture_is_empty{0x34BD18};

/// By which the phase of a ray grows in a 60th of a second.
inline constexpr Number light_spell_ray_step{0x1FABBC, 0.05};

}  // namespace title
