// Lights the hero and chosen objects with the colour and flicker of the nearest flame.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

Ptr<EffectLight> flame_light_create();

/// Forget all lit objects; the second one destroys their lights.
void flame_lights_clear();
void flame_lights_release();

/// Gives an object a light that follows the nearest flame; not the hero, and at most fifty objects.
void flame_light_add(Ptr<NamedObject> object);

/// Takes that light away from an object again.
void flame_light_remove(Ptr<NamedObject> object);

/// Puts a light at the sprite nearest to an object, in its colour and flickering, or detaches it when none is near.
void flame_light_follow(Ptr<NamedObject> object, Ptr<EffectLight> light, bool shared);

/// Moves the light of the hero and those of the listed objects on by one frame.
void flame_lights_update();

inline constexpr Array<Ptr<EffectLight>, 50> flame_lights{held<0x351730>};       // of flame_lit_objects
inline constexpr Array<Ptr<NamedObject>, 50> flame_lit_objects{held<0x352108>};  // null for a free entry

}  // namespace title
