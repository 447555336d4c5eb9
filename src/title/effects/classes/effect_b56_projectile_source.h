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

/// Launch handler: launches the next ready projectile from this effect, at a scaled speed.
inline constexpr Original<void(Ptr<EffectB56> effect, const Mat4* offset, u32 use_strength, AnyCallback hit_routine,
                               u32 hit_argument, f32 speed)>
    effect_b56_launch{0x00122AF0};

/// Creates a B56 effect, which shows nothing and only launches projectiles.
inline constexpr Original<Ptr<EffectB56>(Ptr<char> name)> effect_b56_create{0x00122B30};

}  // namespace title
