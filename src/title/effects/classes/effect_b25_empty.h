// Stands in for effects that show nothing, so that their names can still be used.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/records.h"

namespace title {

struct EffectB25 : CommandedEffect {};
static_assert(sizeof(EffectB25) == 272);

inline constexpr Ptr<u32> effect_b25_node_type{0x353900};
inline constexpr Ptr<u32> effect_b25_users{0x353904};

}  // namespace title
