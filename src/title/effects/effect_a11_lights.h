// Lights the hero and chosen objects with the colour and flicker of the nearest flip-book sprite.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives an object a light that follows the nearest flip-book sprite; not the hero, and at most fifty objects.
inline constexpr Original<void(Ptr<NamedObject> object)> effect_a11_light_add{0x000FBFC0};

/// Takes that light away from an object again.
inline constexpr Original<void(Ptr<NamedObject> object)> effect_a11_light_remove{0x000FC090};

/// Puts a light at the sprite nearest to an object, in its colour and flickering, or detaches it when none is near.
inline constexpr Original<void(Ptr<NamedObject> object, Ptr<EffectLight> light, bool shared)> effect_a11_light_follow{
    0x000FC0E0};

/// Moves the light of the hero and those of the listed objects on by one frame.
inline constexpr Original<void()> effect_a11_lights_update{0x000FC530};

}  // namespace title
