// Draws the slightly flickering glow that many effects have at their centre.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_material.h"
#include "title/records.h"

namespace title {

/// Flickering glow at the centre of an effect.
struct EffectSprite : EffectMaterial {
    f32 size;     // half the edge of the square at scale 1
    Vec4 colour;  // red, green, blue, alpha
};
static_assert(sizeof(EffectSprite) == 116);

/// Draws a glow of slightly varying size at a place in the camera's space.
void effect_sprite_draw(EffectSprite& sprite, const Vec3& place, f32 scale);

}  // namespace title
