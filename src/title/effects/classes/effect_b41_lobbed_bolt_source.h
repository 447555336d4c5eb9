// Stands for the effect from which a bolt is lobbed at the hero and shows nothing itself.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/records.h"

namespace title {

struct EffectB41 : CommandedEffect {};
static_assert(sizeof(EffectB41) == 272);

inline constexpr Ptr<u32> effect_b41_node_type{0x353980};
inline constexpr Ptr<u32> effect_b41_users{0x353984};

}  // namespace title
