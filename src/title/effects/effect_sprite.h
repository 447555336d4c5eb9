// Draws the slightly flickering glow that many effects have at their centre.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Draws a glow of slightly varying size at a point given in view space.
inline constexpr Original<void(Ptr<EffectSprite> sprite, f32 x, f32 y, f32 z, f32 scale)> effect_sprite_draw{
    0x0013C7F0};

}  // namespace title
