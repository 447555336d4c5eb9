// Stands in for effects that show nothing, so that their names can still be used.
#pragma once

#include "guest/guest.h"
#include "title/effects/effect_family_b.h"
#include "title/records.h"

namespace title {

/// Effect of class B25. Stands in for effects that show nothing, so that their names can still be used.
struct EffectB25 : CommandedEffect {};
static_assert(sizeof(EffectB25) == 272);

inline constexpr Ptr<u32> effect_b25_node_type{0x353900};
inline constexpr Ptr<u32> effect_b25_users{0x353904};

/// Creates a B25 effect, an effect that is never seen, never runs and ignores all commands.
inline constexpr Original<Ptr<EffectB25>(Ptr<char> name)> effect_b25_create{0x0010E5F0};

}  // namespace title
