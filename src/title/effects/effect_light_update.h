// Keeps the light of an effect where the effect is, and a light of the hero's never far from him.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Update callback of an effect's light: keeps its renderer light at the light's place, and a light of the hero's at
/// most a fixed distance from him.
inline constexpr Original<void(Ptr<EffectLight> light)> effect_light_update{0x000FCF40};

}  // namespace title
