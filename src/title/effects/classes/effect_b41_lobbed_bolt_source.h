// Stands for the effect from which a bolt is lobbed at the hero and shows nothing itself.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/records.h"

namespace title {

/// Effect of class B41. Stands for the effect from which a bolt is lobbed at the hero and shows nothing itself.
struct EffectB41 : CommandedEffect {};
static_assert(sizeof(EffectB41) == 272);

inline constexpr Ptr<u32> effect_b41_node_type{0x353980};
inline constexpr Ptr<u32> effect_b41_users{0x353984};

/// Launch handler: lobs a bolt at the hero from this effect, at a scaled speed.
inline constexpr Original<void(Ptr<EffectB41> effect, const Mat4* offset, u32 use_strength, AnyCallback hit_routine,
                               u32 hit_argument, f32 speed)>
    effect_b41_launch{0x00118F40};

/// Creates a B41 effect, which shows nothing and only launches the bolt that is lobbed at the hero.
inline constexpr Original<Ptr<EffectB41>(Ptr<char> name)> effect_b41_create{0x00118F80};

}  // namespace title
