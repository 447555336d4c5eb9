// Stands for the effect from which a projectile is launched and shows nothing itself.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/records.h"

namespace title {

/// Effect of class B56. Stands for the effect from which a projectile is launched and shows nothing itself.
struct EffectB56 : CommandedEffect {};
static_assert(sizeof(EffectB56) == 272);

inline constexpr Ptr<u32> effect_b56_node_type{0x354508};
inline constexpr Ptr<u32> effect_b56_users{0x35450C};

}  // namespace title
