// Lets green or blue ribbons wind upwards round a place and fade, once for each start.
#pragma once

#include "guest/guest.h"
#include "title/effects/classes/effect_b34_winding_ribbons.h"
#include "title/records.h"

namespace title {

/// Effect of class B37. Lets green or blue ribbons wind upwards round a place and fade, once for each start.
struct EffectB37 : EffectB34 {};
static_assert(sizeof(EffectB37) == 416);

inline constexpr Ptr<u32> effect_b37_node_type{0x353960};
inline constexpr Ptr<u32> effect_b37_users{0x353964};

/// Builds an idle B37 effect with its 75 random ribbons in one of three colour ranges and returns it.
inline constexpr Original<Ptr<EffectB37>(Ptr<char> name, u32 node_type, u32 size, Ptr<char> texture_name, u32 variant)>
    effect_b37_construct{0x00117450};

/// Creates a B37 effect, ribbons that wind upwards round a place, in blue (variant 2).
inline constexpr Original<Ptr<EffectB37>(Ptr<char> name)> effect_b37_create_blue{0x001176C0};

/// Creates a B37 effect, ribbons that wind upwards round a place, in green (variant 1).
inline constexpr Original<Ptr<EffectB37>(Ptr<char> name)> effect_b37_create_green{0x00122AD0};

}  // namespace title
